#pragma shader Hidden/Brightness
#pragma pass blend=multiply test=always write=off cull=off
#include "picture.glsl"

property float _Factor = 1.0;

#ifndef VERTEX
void main()
{
    pixel = vec4(vec3(_Factor), 1.0);
}
#endif
