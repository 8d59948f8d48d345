#pragma shader Interface/Blur
#pragma queue overlay
#pragma grab
#pragma pass blend=alpha write=off cull=off
#include "graphic.glsl"

// Draws a blurred copy of the image drawn so far as the background of a window of the interface.
uniform sampler2D _PictureSoFar; // black
property sampler2D _MainTex;
property float _Amount = 1.0;

#ifndef VERTEX
void main()
{
    vec2 at = gl_FragCoord.xy * _Size.zw, texel = _Size.zw * _Amount * 6.0;
    // The samples lie on a spiral. Each has a different direction, so that few samples are enough and letters don't appear doubled.
    const int looks = 32;
    vec3 soft = vec3(0.0);
    float sum = 0.0;
    for (int i = 0; i < looks; i++)
    {
        float far = sqrt((float(i) + 0.5) / float(looks)), turn = float(i) * 2.39996, weight = exp(-2.0 * far * far);
        soft += texture(_PictureSoFar, at + vec2(cos(turn), sin(turn)) * texel * far * 2.6).rgb * weight;
        sum += weight;
    }

    pixel = vec4(soft / sum * tint.rgb, texture(_MainTex, place).a * tint.a);
}
#endif
