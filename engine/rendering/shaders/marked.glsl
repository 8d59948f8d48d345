#pragma shader Interface/Marked
#pragma queue overlay
#pragma pass blend=alpha write=off cull=off
#include "graphic.glsl"

// For materials that leave a mark on the picture: only where there is something to see.
property sampler2D _MainTex;

#ifndef VERTEX
void main()
{
    pixel = texture(_MainTex, place) * tint;
    if (pixel.a < 0.5) discard;
}
#endif
