// For what is built anew in every picture, with its vertices already in the world: particles, sprites, trails.
// Each brings its own "_MainTex".
#include "frame.glsl"

property vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);
property vec4 _Color = vec4(1.0);

varying vec2 place;
varying vec4 tint;

#ifdef VERTEX
void main()
{
    place = uv * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = color * _Color;
    gl_Position = _ViewProjection * vec4(position, 1.0);
}
#endif
