#pragma shader Interface/Blur
#pragma queue overlay
#pragma grab
#pragma pass blend=alpha write=off cull=off
#include "graphic.glsl"

// Lays the picture drawn so far, softened, behind a window of the interface.
uniform sampler2D _PictureSoFar; // black
property sampler2D _MainTex;
property float _Amount = 1.0;

#ifndef VERTEX
void main()
{
    vec2 at = gl_FragCoord.xy * _Size.zw, texel = _Size.zw * _Amount * 6.0;
    vec3 soft = texture(_PictureSoFar, at).rgb * 0.2;
    for (int i = 0; i < 8; i++)
    {
        float turn = float(i) * 0.7854;
        soft += texture(_PictureSoFar, at + vec2(cos(turn), sin(turn)) * texel * (1.0 + float(i & 1))).rgb * 0.1;
    }

    pixel = vec4(soft * tint.rgb, texture(_MainTex, place).a * tint.a);
}
#endif
