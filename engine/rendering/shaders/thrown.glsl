// For projectors: calculates which point of the projected image is at a pixel.
#include "frame.glsl"

uniform mat4 _Projector;
// Divided by w for each pixel, because a perspective projection isn't linear between the vertices of a large floor.
varying vec4 thrown;
#define inside (thrown.xyz / thrown.w)
varying float towards;

#ifdef VERTEX
void main()
{
    Placement card = placement();
    vec3 world = toWorld(card, position);
    thrown = _Projector * vec4(world, 1.0);
    // Positive if the surface faces the projector. Other surfaces aren't drawn.
    towards = -dot(normalize(normalToWorld(card, normal)), normalize(vec3(_Projector[0].z, _Projector[1].z, _Projector[2].z)));
    gl_Position = _ViewProjection * vec4(world, 1.0);
}
#else
// Surfaces parallel to the projection are left out: rounding alone would decide whether they are hit.
float hit()
{
    return step(max(abs(inside.x), max(abs(inside.y), abs(inside.z))), 1.0) * step(0.05, towards) * step(1e-4, thrown.w);
}
#endif
