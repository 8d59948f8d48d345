#pragma shader Level/Trail
#pragma queue transparent
#pragma pass blend=alpha write=off cull=off
#include "stream.glsl"

property sampler2D _MainTex;

property vec4 _TintColor = vec4(1.0);
property float _Alpha = 1.0;

#ifndef VERTEX
void main()
{
    pixel = texture(_MainTex, place) * tint * _TintColor;
    pixel.a *= _Alpha;
}
#endif
