#pragma shader Level/LightColumn
#pragma queue transparent
#pragma pass blend=additive write=off cull=off
#include "frame.glsl"

// A shaft of light in the darkness, brightest near its top.
property vec4 _Color = vec4(1.0, 0.9, 0.6, 0.5);
uniform float _GLOBALLIGHTCOLUMNSFACTOR = 1.0;
varying vec2 place;

#ifdef VERTEX
void main()
{
    place = uv;
    gl_Position = _ViewProjection * vec4(toWorld(placement(), position), 1.0);
}
#else
void main()
{
    // Fades from the centre to both sides, because light in the air has no sharp edge.
    float side = 0.5 - 0.5 * cos(6.2832 * place.x);
    pixel = vec4(_Color.rgb, _Color.a * side * place.y * place.y * smoothstep(1.0, 0.8, place.y) * _GLOBALLIGHTCOLUMNSFACTOR);
}
#endif
