// For shaders that process a whole image. Vertices are in clip space; "place" is the texture coordinate, starting at the bottom left.
#include "frame.glsl"

property sampler2D _MainTex;
varying vec2 place;

#ifdef VERTEX
void main()
{
    place = uv;
    gl_Position = vec4(position.xy, 0.0, 1.0);
}
#endif
