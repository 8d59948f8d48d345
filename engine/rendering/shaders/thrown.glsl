// For projectors: where a point of the level lies in the thrown picture.
#include "frame.glsl"

uniform mat4 _Projector;
// Divided for each pixel: between the corners of a large floor a perspective is no straight line.
varying vec4 thrown;
#define inside (thrown.xyz / thrown.w)
varying float towards;

#ifdef VERTEX
void main()
{
    Placement card = placement();
    vec3 world = toWorld(card, position);
    thrown = _Projector * vec4(world, 1.0);
    // Only what faces the projector is hit.
    towards = -dot(normalToWorld(card, normal), vec3(_Projector[0].z, _Projector[1].z, _Projector[2].z));
    gl_Position = _ViewProjection * vec4(world, 1.0);
}
#else
float hit()
{
    return step(max(abs(inside.x), max(abs(inside.y), abs(inside.z))), 1.0) * step(0.0, towards) * step(1e-4, thrown.w);
}
#endif
