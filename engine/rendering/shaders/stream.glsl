// For geometry that is rebuilt in every frame and whose vertices are already in world space: particles, sprites and trails.
// Each shader declares its own "_MainTex", because the default textures differ.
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
