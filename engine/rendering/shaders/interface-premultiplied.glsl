#pragma shader Interface/Premultiplied
#pragma queue overlay
#pragma pass blend=premultiplied write=off cull=off
#include "graphic.glsl"

// For images that were drawn into a texture, such as particles in front of a menu. Their colours are already multiplied by their alpha.
property sampler2D _MainTex;

#ifndef VERTEX
void main()
{
    pixel = texture(_MainTex, place) * vec4(tint.rgb * tint.a, tint.a);
}
#endif
