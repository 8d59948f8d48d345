#include "frame.glsl"

// Code for all shaders of the interface. The vertices are already in world space and have their own tint.
property vec4 _Color = vec4(1.0);

// The shaders don't use these properties. Texts read them from their material and add quads for outlines and shadows.
property float _OutlineWidth;
property vec4 _OutlineColor;
property vec4 _ShadowOffset;
property vec4 _ShadowColor;
property float _ShadowSoftness;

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
