#pragma shader Interface/Marked
#pragma queue overlay
#pragma pass blend=alpha write=off cull=off
#include "graphic.glsl"

// For materials that write a stencil value. Transparent pixels are discarded, so that only visible ones are marked.
property sampler2D _MainTex;

#ifndef VERTEX
void main()
{
    pixel = texture(_MainTex, place) * tint;
    if (pixel.a < 0.5) discard;
}
#endif
