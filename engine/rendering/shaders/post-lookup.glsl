#pragma shader Hidden/VimbrelPostLUT
#pragma pass test=always write=off cull=off
#include "picture.glsl"

property sampler3D _ClutTex;
uniform sampler2D _GLOWPICTURE; // black
uniform vec4 _GLOWTINT;

// What lies over all of it, such as dark corners.
uniform sampler2D _OVERPICTURE; // clear
uniform vec4 _OVERTINT;

#ifndef VERTEX
// Painted light never burns out: what is brighter than card only closes in on white.
vec3 soften(vec3 light)
{
    return min(light, 0.85) + 0.15 * (1.0 - exp(min(0.85 - light, 0.0) / 0.15));
}

void main()
{
    vec4 shown = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0);
    // Painted light never burns out: it fills what is left up to white.
    shown.rgb += texture(_GLOWPICTURE, place).rgb * _GLOWTINT.rgb * (1.0 - 0.5 * clamp(shown.rgb, 0.0, 1.0));
    // The outer texels' centres stand for 0 and 1.
    float size = float(textureSize(_ClutTex, 0).x);
    shown.rgb = texture(_ClutTex, soften(max(shown.rgb, 0.0)) * ((size - 1.0) / size) + 0.5 / size).rgb;
    float cover = min(texture(_OVERPICTURE, place).a * _OVERTINT.a, 1.0);
    pixel = vec4(mix(shown.rgb, _OVERTINT.rgb, cover), shown.a);
}
#endif
