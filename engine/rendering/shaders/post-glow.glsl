#pragma shader Hidden/VimbrelPostGlow
#pragma keywords BLOOM BLOOM_LOW
#pragma pass test=always write=off cull=off
#pragma pass test=always write=off cull=off
#pragma pass test=always write=off cull=off
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Pass 0 extracts bright areas, pass 1 scales them down, pass 2 scales them up again, and pass 3 adds the glow to the image.
uniform sampler2D _BloomTex; // black
property vec4 _Params = vec4(65472.0, 1.05, 0.25, 0.0);
property float _SampleScale = 1.0;
property float _Share = 1.0;
property vec4 _Bloom_Settings = vec4(1.0);
property vec4 _Bloom_Color = vec4(1.0);

#ifndef VERTEX
vec3 small(vec2 at)
{
    vec2 texel = 1.0 / vec2(textureSize(_MainTex, 0));
#ifdef BLOOM_LOW
    return texture(_MainTex, at).rgb;
#else
    return (texture(_MainTex, at + texel * vec2(-1.0, -1.0)).rgb + texture(_MainTex, at + texel * vec2(1.0, -1.0)).rgb
        + texture(_MainTex, at + texel * vec2(-1.0, 1.0)).rgb + texture(_MainTex, at + texel * vec2(1.0, 1.0)).rgb) * 0.25;
#endif
}

void main()
{
#if PASS == 0
    vec3 shown = min(small(place), vec3(_Params.x));
    float light = max(shown.r, max(shown.g, shown.b));
    // The glow sets in gradually around the minimum brightness, so that bright areas have no hard edge.
    float over = clamp(light - _Params.y + _Params.z, 0.0, 2.0 * _Params.z);
    over = max(over * over / (4.0 * _Params.z + 1e-4), light - _Params.y);
    pixel = vec4(shown * max(over, 0.0) / max(light, 1e-4), 1.0);
#elif PASS == 1
    pixel = vec4(small(place), 1.0);
#elif PASS == 2
    vec2 step = _SampleScale / vec2(textureSize(_MainTex, 0));
    vec3 soft = texture(_MainTex, place + step * vec2(-1.0, 0.0)).rgb + texture(_MainTex, place + step * vec2(1.0, 0.0)).rgb
        + texture(_MainTex, place + step * vec2(0.0, -1.0)).rgb + texture(_MainTex, place + step * vec2(0.0, 1.0)).rgb;
    pixel = vec4(texture(_BloomTex, place).rgb * _Share + soft * 0.25, 1.0);
#else
    vec4 shown = texture(_MainTex, place);
#if defined(BLOOM) || defined(BLOOM_LOW)
    vec3 glow = texture(_BloomTex, place).rgb * _Bloom_Settings.y * _Bloom_Color.rgb;
    // Bright colours get less glow, so that they don't turn into plain white.
    shown.rgb += glow * (1.0 - 0.5 * clamp(shown.rgb, 0.0, 1.0));
#endif
    pixel = shown;
#endif
}
#endif
