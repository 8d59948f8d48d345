#include "frame.glsl"

// What all graphics of the interface share: their corners lie in the world already, and bring their own tint.
property vec4 _Color = vec4(1.0);

// Texts lay these into their corners.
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
