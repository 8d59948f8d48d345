#pragma shader Level/Mirrored
#pragma tag Mirror Water
#pragma pass
#include "frame.glsl"
#include "paint.glsl"

// What water shows of a thing: its colours and washes, as far as it stands out of the water.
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
    // One sees it from below, but painted as from above: a dark belly would say nothing.
    vec3 n = normalize(facing);
    pixel = vec4(tint.rgb * wash(vec3(n.x, abs(n.y), n.z)), 1.0);
}
#endif
