#pragma shader Level/Grass
#pragma keywords FOG
#pragma switch _DOCLOUDS CLOUDS
#pragma switch _FOGTEX FOG_RAMP
#pragma switch _MainTex TEXTURED
#pragma pass cull=off stencil=sways
#include "paper-body.glsl"

// Position of the hero, from which the grass bends away.
uniform vec4 _PlayerPos = vec4(0.0, -100000.0, 0.0, 0.0);

// Additional time for the animation of the wind, in seconds. Increases faster while the wind is strong.
uniform float _WINDTIME;

#ifdef VERTEX
void main()
{
    Placement card = placement();
    vec3 at = toWorld(card, position);
    float up = max(at.y - card.y.w, 0.0);
    vec2 away = at.xz - _PlayerPos.xz;
    float near = 1.0 - smoothstep(0.3, 1.4, length(away) + abs(card.y.w - _PlayerPos.y) * 0.5);
    float wind = sin((_Time.x + _WINDTIME) * 1.7 + at.x * 0.9 + at.z * 0.6) * 0.12;
    at.xz += (normalize(away + vec2(1e-4)) * near * 0.9 + vec2(wind, wind * 0.5)) * up;
    at.y -= near * up * 0.35;
    // Grass is lit like the ground below it, because each blade would otherwise be a dark line.
    stand(card, at, vec3(0.0, 1.0, 0.0));
}
#else
void main()
{
    pixel = paint();
}
#endif
