#pragma shader Interface/Premultiplied
#pragma queue overlay
#pragma pass blend=premultiplied write=off cull=off
#include "graphic.glsl"

// For pictures that were drawn into a texture, such as particles above a menu: their colours bring their opacity along.
property sampler2D _MainTex;

#ifndef VERTEX
void main()
{
    pixel = texture(_MainTex, place) * vec4(tint.rgb * tint.a, tint.a);
}
#endif
