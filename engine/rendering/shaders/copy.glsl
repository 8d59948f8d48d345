#pragma shader Hidden/Copy
#pragma pass test=always write=off cull=off
#include "picture.glsl"

#ifndef VERTEX
void main()
{
    pixel = texture(_MainTex, place);
}
#endif
