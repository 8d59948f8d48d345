#pragma shader Hidden/Line
#pragma pass blend=alpha write=off cull=off
#include "frame.glsl"

varying vec4 tint;

#ifdef VERTEX
void main()
{
    tint = color;
    gl_Position = _ViewProjection * vec4(position, 1.0);
}
#else
void main()
{
    pixel = tint;
}
#endif
