#pragma shader Image Effects/ImageEffectTexture
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Pictures count from the bottom left everywhere, so nothing needs to be turned over.
#ifndef VERTEX
void main()
{
    pixel = texture(_MainTex, place);
}
#endif
