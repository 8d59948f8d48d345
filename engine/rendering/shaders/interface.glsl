#pragma shader Interface/Plain
#pragma queue overlay
#pragma pass blend=alpha write=off cull=off
#include "graphic.glsl"

property sampler2D _MainTex;

#ifndef VERTEX
void main()
{
    pixel = texture(_MainTex, place) * tint;
}
#endif
