#pragma shader Level/Shadow
#pragma queue transparent
#pragma pass blend=multiply write=off offset=on
#include "frame.glsl"

// A soft round shadow under whatever carries the projector.
property vec4 _Color = vec4(0.36, 0.36, 0.55, 1.0);
property float _Str = 1.0;
property float _Opacity = 1.0;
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
    towards = -dot(normalToWorld(card, normal), vec3(_Projector[0].z, _Projector[1].z, _Projector[2].z));
    gl_Position = _ViewProjection * vec4(world, 1.0);
}
#else
void main()
{
    float away = length(inside.xy);
    // Dense in the middle, and fading with the height of the fall.
    float cover = smoothstep(1.0, 0.35, away) * step(abs(inside.z), 1.0) * (1.0 - 0.4 * clamp(inside.z * 0.5 + 0.5, 0.0, 1.0));
    cover *= step(0.0, towards) * _Str * _Opacity * _Color.a;
    pixel = vec4(mix(vec3(1.0), _Color.rgb, cover), 1.0);
}
#endif
