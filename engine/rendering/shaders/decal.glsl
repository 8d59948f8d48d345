#pragma shader Level/Decal
#pragma queue transparent
#pragma pass blend=alpha write=off offset=on
#include "thrown.glsl"

// Projects an image onto the ground, such as cracks, arrows or warning marks.
property sampler2D _ShadowTex; // blot
property sampler2D _MainTex;
property vec4 _Color = vec4(1.0);
property float _Str = 1.0;
property float _Opacity = 1.0;
property float _Length = 1.0;

#ifndef VERTEX
void main()
{
    vec2 place = inside.xy * vec2(0.5, 0.5 / max(_Length, 1e-3)) + 0.5;
    vec4 shown = texture(_ShadowTex, place) * texture(_MainTex, place) * _Color;
    float within = step(abs(place.y - 0.5), 0.5);
    pixel = vec4(shown.rgb, shown.a * within * hit() * _Str * _Opacity);
}
#endif
