#pragma shader Interface/Masked
#pragma queue overlay
#pragma pass blend=alpha write=off cull=off
#include "graphic.glsl"

// Draws only inside a rectangle of the screen. "_MASKCOORDS" contains its lower left corner and its size, as fractions of the screen.
property sampler2D _MainTex; // spot
uniform vec4 _MASKCOORDS = vec4(0.0, 0.0, 1.0, 1.0);

#ifndef VERTEX
void main()
{
    vec2 seen = (gl_FragCoord.xy * _Size.zw - _MASKCOORDS.xy) / max(_MASKCOORDS.zw, vec2(1e-6));
    if (min(seen.x, seen.y) < 0.0 || max(seen.x, seen.y) > 1.0) discard;
    pixel = texture(_MainTex, place) * tint;
}
#endif
