#pragma shader Level/DeepParticle
#pragma queue transparent
#pragma pass blend=alpha write=off cull=off
#include "stream.glsl"
#include "paint.glsl"

// Particles that fade into the backdrop if they come from far below the ground. Their red value contains the height of their emitter.
property sampler2D _MainTex; // spot
property vec4 _TintColor = vec4(1.0);
property float _Ground = 0.5;

#ifndef VERTEX
void main()
{
    vec4 shown = texture(_MainTex, place) * _TintColor;
    pixel = vec4(mix(shown.rgb, backdrop(), clamp((_Ground - tint.r) * 5.0, 0.0, 0.85)), shown.a * tint.a);
}
#endif
