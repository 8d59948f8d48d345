#pragma shader Interface/Plain
#pragma queue overlay
#pragma pass blend=alpha write=off cull=off
#include "frame.glsl"

property sampler2D _MainTex;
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
#else
void main()
{
    pixel = texture(_MainTex, place) * tint;
}
#endif
