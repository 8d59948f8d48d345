#include "frame.glsl"

// What all graphics of the interface share: their corners lie in the world already, and bring their own tint.
property vec4 _Color = vec4(1.0);
varying vec2 place;
varying vec4 tint;

#ifdef VERTEX
void main()
{
    place = uv;
    tint = color * _Color;
    gl_Position = _ViewProjection * vec4(position, 1.0);
}
#endif
