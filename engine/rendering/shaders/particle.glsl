#pragma shader Level/Particle
#pragma queue transparent
#pragma pass blend=alpha write=off cull=off
#include "stream.glsl"

property sampler2D _MainTex; // spot

#ifndef VERTEX
void main()
{
    pixel = texture(_MainTex, place) * tint;
}
#endif
