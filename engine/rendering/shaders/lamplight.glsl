#pragma shader Interface/Lamplight
#pragma queue overlay
#pragma pass blend=alpha write=off cull=off
#include "graphic.glsl"

// Darkens the screen around one element of the interface, as if a lamp were held over it. The darkness increases with the distance.
uniform vec4 _MASKCOORDS = vec4(0.0, 0.0, 1.0, 1.0);

#ifndef VERTEX
void main()
{
    vec2 seen = gl_FragCoord.xy * _Size.zw, low = _MASKCOORDS.xy, high = low + _MASKCOORDS.zw;
    float away = length(max(max(low - seen, seen - high), 0.0) * vec2(_Size.x * _Size.w, 1.0));
    vec3 dusk = mix(vec3(0.20, 0.11, 0.05), vec3(0.05, 0.03, 0.07), smoothstep(0.0, 0.35, away));
    pixel = vec4(dusk, tint.a * mix(0.30, 0.88, smoothstep(0.0, 0.55, away)));
}
#endif
