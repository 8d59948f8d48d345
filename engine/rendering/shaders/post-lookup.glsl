#pragma shader Hidden/VimbrelPostLUT
#pragma pass test=always write=off cull=off
#include "picture.glsl"

property sampler3D _ClutTex;
uniform sampler2D _GLOWPICTURE; // black
uniform vec4 _GLOWTINT;

// An overlay for the whole image, such as dark corners.
uniform sampler2D _OVERPICTURE; // clear
uniform vec4 _OVERTINT;

#ifndef VERTEX
// Compresses values above 0.85, so that bright colours approach white instead of being cut off.
vec3 soften(vec3 light)
{
    return min(light, 0.85) + 0.15 * (1.0 - exp(min(0.85 - light, 0.0) / 0.15));
}

void main()
{
    vec4 shown = texelFetch(_MainTex, ivec2(gl_FragCoord.xy), 0);
    // Bright colours get less glow, so that they don't turn into plain white.
    shown.rgb += texture(_GLOWPICTURE, place).rgb * _GLOWTINT.rgb * (1.0 - 0.5 * clamp(shown.rgb, 0.0, 1.0));
    // The colour values 0 and 1 are at the centres of the outer texels, not at the edges of the table.
    float size = float(textureSize(_ClutTex, 0).x);
    shown.rgb = texture(_ClutTex, soften(max(shown.rgb, 0.0)) * ((size - 1.0) / size) + 0.5 / size).rgb;
    float cover = min(texture(_OVERPICTURE, place).a * _OVERTINT.a, 1.0);
    pixel = vec4(mix(shown.rgb, _OVERTINT.rgb, cover), shown.a);
}
#endif
