#pragma shader Level/Splat
#pragma queue transparent
#pragma pass blend=alpha write=off offset=on
#include "thrown.glsl"

// A puddle that spreads. The blue channel of its texture contains the moment at which a point gets wet, from 0 to 1, and green the
// thickness of the liquid there. "Splat.IsDamagePixel" uses the same texture to determine where the puddle causes damage.
property sampler2D _MainTex; // puddle
property vec4 _Color = vec4(0.45, 0.25, 0.55, 0.9);
property float _Step = 1.0;
property float _Opacity = 1.0;
property float _Fade = 0.0;

#ifndef VERTEX
float thickness(vec2 place)
{
    vec4 map = texture(_MainTex, place);
    return map.g * smoothstep(map.b, map.b + 0.05, 1.1 * _Step);
}

void main()
{
    vec2 place = inside.xy * 0.5 + 0.5;
    float here = thickness(place);
    // A highlight on the raised rim, lit from the upper left.
    float rim = here - thickness(place + vec2(-0.02, 0.02));
    vec3 shown = _Color.rgb * (1.0 + rim * 0.6) + max(rim, 0.0) * 0.12;
    pixel = vec4(shown, _Color.a * smoothstep(0.08, 0.3, here) * hit() * _Opacity * (1.0 - _Fade));
}
#endif
