#pragma shader Level/Glass
#pragma queue transparent
#pragma pass blend=alpha write=off cull=off
#include "frame.glsl"

// A round magnifying glass. The magnification decreases towards the rim, so that the image there matches the surroundings.
property float _Zoom = 2.0;
uniform sampler2D _BEHINDGLASS;
varying vec2 place;
varying vec2 middle;

#ifdef VERTEX
void main()
{
    Placement card = placement();
    vec4 seen = _ViewProjection * vec4(card.x.w, card.y.w, card.z.w, 1.0);
    middle = seen.xy / seen.w * 0.5 + 0.5;
    place = uv * 2.0 - 1.0;
    gl_Position = _ViewProjection * vec4(toWorld(card, position), 1.0);
}
#else
void main()
{
    float away = length(place);
    if (away > 1.0) discard;
    vec2 seen = gl_FragCoord.xy * _Size.zw;
    vec3 shown = texture(_BEHINDGLASS, middle + (seen - middle) * mix(1.0 / _Zoom, 1.0, pow(away, 7.0))).rgb;
    // The reflection of a window at the upper left.
    float sheen = smoothstep(0.10, 0.06, abs(length(place - vec2(0.12, -0.12)) - 0.86))
        * smoothstep(0.55, 0.95, dot(place / max(away, 0.01), vec2(-0.707, 0.707)));
    pixel = vec4(shown * (1.0 - 0.22 * pow(away, 9.0)) + vec3(0.02, 0.035, 0.04) + vec3(0.32, 0.36, 0.38) * sheen, 1.0);
}
#endif
