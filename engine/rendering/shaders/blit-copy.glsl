#pragma shader Hidden/Command Buffer/BlitCopy
#pragma pass test=always write=off cull=off
#include "frame.glsl"

// Declared as uniforms instead of properties, because callers set them as global values just before they draw a quad.
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);
uniform vec4 _Color = vec4(1.0);
varying vec2 place;

#ifdef VERTEX
void main()
{
    place = uv * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = vec4(toWorld(placement(), position).xy, 0.0, 1.0);
}
#else
void main()
{
    pixel = texture(_MainTex, place) * _Color;
}
#endif
