// For projectors: where a point of the level lies in the thrown picture.
#include "frame.glsl"

uniform mat4 _Projector;
varying vec3 inside;
varying float towards;

#ifdef VERTEX
void main()
{
    Placement card = placement();
    vec3 world = toWorld(card, position);
    vec4 thrown = _Projector * vec4(world, 1.0);
    inside = thrown.xyz / thrown.w;
    // Only what faces the projector is hit.
    towards = -dot(normalToWorld(card, normal), vec3(_Projector[0].z, _Projector[1].z, _Projector[2].z));
    gl_Position = _ViewProjection * vec4(world, 1.0);
}
#else
float hit()
{
    return step(max(abs(inside.x), max(abs(inside.y), abs(inside.z))), 1.0) * step(0.0, towards);
}
#endif
