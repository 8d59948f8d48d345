#pragma shader Level/Decal
#pragma queue transparent
#pragma pass blend=alpha write=off offset=on
#include "thrown.glsl"

// A picture on the ground: splashes that spread, cracks, marks that warn.
property sampler2D _ShadowTex; // blot
property sampler2D _MainTex;
property vec4 _Color = vec4(1.0);
uniform sampler2D _GRAINTEX; // grain
property float _Str = 1.0;
property float _Opacity = 1.0;
property float _Step = 1.0;
property float _Fade = 0.0;
property float _Length = 1.0;

#ifndef VERTEX
void main()
{
    vec2 place = inside.xy * vec2(0.5, 0.5 / max(_Length, 1e-3)) + 0.5;
    vec4 shown = texture(_ShadowTex, place) * texture(_MainTex, place) * _Color;
    // It runs outwards while "_Step" goes from 0 to 1, as far as the paper lets it.
    float away = length(inside.xy) + (texture(_GRAINTEX, inside.xy * 0.12).r - 0.5) * 0.9;
    float spread = 1.0 - smoothstep(_Step * 1.5 - 0.06, _Step * 1.5, away);
    float within = step(abs(place.y - 0.5), 0.5);
    pixel = vec4(shown.rgb, shown.a * spread * within * hit() * _Str * _Opacity * (1.0 - _Fade));
}
#endif
