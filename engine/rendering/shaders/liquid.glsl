#pragma shader Interface/Liquid
#pragma queue overlay
#pragma pass blend=alpha write=off cull=off
#include "graphic.glsl"

// The moving liquid in a gauge. "_ScaleRatio" contains the width and height of the liquid and, in w, the height of its surface if the top
// is hidden.
property sampler2D _MainTex;
property vec4 _ScaleRatio = vec4(1.0, 1.0, 0.0, 0.0);

#ifndef VERTEX
void main()
{
    vec2 at = place * _ScaleRatio.xy;
    float wave = sin(at.x * 5.0 + _Time.y * 2.6) * 0.035 + sin(at.x * 8.3 - _Time.y * 1.7) * 0.02;
    float surface = _ScaleRatio.w > 0.0 ? _ScaleRatio.w : _ScaleRatio.y;
    float depth = surface - 0.06 + wave - at.y;
    vec4 shown = texture(_MainTex, at + vec2(wave * 0.5, _Time.y * 0.05)) * tint;
    // A light line along the surface.
    shown.rgb += 0.25 * (1.0 - smoothstep(0.0, 0.05, depth));
    pixel = vec4(shown.rgb, shown.a * smoothstep(0.0, 0.012, depth));
}
#endif
