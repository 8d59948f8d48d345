#pragma shader Effects/ColorLookup
#pragma pass test=always write=off cull=off
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Pass 0 is for colours in gamma space, pass 1 for linear colours.
property float _Scale = 0.96875;
property float _Offset = 0.015625;
property sampler3D _ClutTex;

#ifndef VERTEX
void main()
{
    vec4 shown = clamp(texture(_MainTex, place), 0.0, 1.0);
#if PASS == 0
    pixel = vec4(texture(_ClutTex, shown.rgb * _Scale + _Offset).rgb, shown.a);
#else
    vec3 found = texture(_ClutTex, sqrt(shown.rgb) * _Scale + _Offset).rgb;
    pixel = vec4(found * found, shown.a);
#endif
}
#endif
