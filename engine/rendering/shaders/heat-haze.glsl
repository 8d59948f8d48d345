#pragma shader Effects/HeatHaze
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Distorts the image like hot air. The effect is strongest at the top of the image.
property float _Strength = 1.0;

#ifndef VERTEX
void main()
{
    vec2 at = place * vec2(_Size.x * _Size.w, 1.0);
    float wave = sin(at.y * 46.0 - _Time.x * 3.1 + sin(at.x * 9.0 + _Time.x) * 1.7) + sin(at.y * 27.0 - _Time.x * 2.3 + at.x * 13.0);
    pixel = texture(_MainTex, place + vec2(wave * 0.0008 * _Strength * smoothstep(0.25, 0.9, place.y), 0.0));
}
#endif
