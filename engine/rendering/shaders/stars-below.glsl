#pragma shader Level/StarsBelow
#pragma queue transparent
#pragma pass blend=additive write=off cull=off offset=on
#include "frame.glsl"

// Stars reflected in dark water. They keep their positions on the screen when the camera moves, because they are infinitely far away.
property vec4 _Color = vec4(1.25, 1.20, 1.45, 1.0);
property float _Rows = 17.0;

#ifdef VERTEX
void main()
{
    gl_Position = _ViewProjection * vec4(toWorld(placement(), position), 1.0);
}
#else
void main()
{
    vec2 at = (gl_FragCoord.xy * _Size.w - vec2(0.5 * _Size.x * _Size.w, 0.5)) * _Rows;
    // The surface of the water moves slightly.
    at.x += 0.02 * sin(_Time.x * 1.7 + at.y * 3.0);
    vec2 cell = floor(at);
    float chance = fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453);
    float size = mix(0.03, 0.11, fract(chance * 13.7) * fract(chance * 31.1));
    vec2 away = fract(at) - 0.2 - 0.6 * fract(vec2(chance * 57.3, chance * 91.7));
    float star = smoothstep(size, size * 0.4, length(away * vec2(0.8, 1.2))) * step(chance, 0.5);
    pixel = vec4(_Color.rgb, star * (0.5 + 0.5 * sin(_Time.x * (0.4 + chance * 2.2) + chance * 40.0)) * _Color.a);
}
#endif
