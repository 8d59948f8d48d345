#pragma shader Level/Mirrored
#pragma tag Mirror Water
#pragma pass
#include "frame.glsl"
#include "paint.glsl"

// Draws an object for the reflection in the water: only its colours and light tones, and only the part above the water.
property vec4 _Color = vec4(1.0);
uniform float _WATERLEVEL;
varying vec3 world;
varying vec3 facing;
varying vec4 tint;

#ifdef VERTEX
void main()
{
    Placement card = placement();
    world = toWorld(card, position);
    facing = normalToWorld(card, normal);
    tint = color * _Color;
    gl_Position = _ViewProjection * vec4(world, 1.0);
}
#else
void main()
{
    if (world.y < _WATERLEVEL) discard;
    // The reflection shows objects from below. They are lit as if seen from above, because dark undersides would hardly be recognizable.
    vec3 n = normalize(facing);
    pixel = vec4(tint.rgb * wash(vec3(n.x, abs(n.y), n.z)), 1.0);
}
#endif
