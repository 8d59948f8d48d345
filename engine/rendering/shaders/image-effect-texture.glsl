#pragma shader Image Effects/ImageEffectTexture
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Copies the image unchanged. All textures start at the bottom left, so nothing needs to be flipped.
#ifndef VERTEX
void main()
{
    pixel = texture(_MainTex, place);
}
#endif
