#pragma shader Level/Shadow
#pragma queue transparent
#pragma pass blend=multiply write=off offset=on
#include "thrown.glsl"

// A soft round shadow below the object that carries the projector.
property vec4 _Color = vec4(0.46, 0.45, 0.62, 1.0);
property float _Str = 1.0;
property float _Opacity = 1.0;

#ifndef VERTEX
void main()
{
    // Darkest in the centre. The shadow gets weaker with the distance from the projector.
    float cover = smoothstep(1.0, 0.35, length(inside.xy)) * (1.0 - 0.4 * clamp(inside.z * 0.5 + 0.5, 0.0, 1.0));
    cover *= hit() * _Str * _Opacity * _Color.a;
    pixel = vec4(mix(vec3(1.0), _Color.rgb, cover), 1.0);
}
#endif
