#pragma shader Hidden/VimbrelPostVignette
#pragma pass test=always write=off cull=off blend=alpha
#include "picture.glsl"

property sampler2D _Vignette; // clear
property vec4 _Color = vec4(0.0, 0.18, 0.24, 1.0);
property vec4 _InventoryColor = vec4(0.03, 0.12, 0.07, 1.0);
property vec4 _CombatColor = vec4(0.16, 0.10, 0.07, 1.0);
property vec4 _HurtColor = vec4(0.40, 0.0, 0.0, 1.0);
property float _Inventory = 0.0;
property float _Combat = 0.0;
property float _Hurt = 0.0;

#ifndef VERTEX
void main()
{
    vec4 rim = texture(_Vignette, place);
    vec4 tint = mix(mix(mix(_Color, _CombatColor, _Combat), _InventoryColor, _Inventory), _HurtColor, _Hurt);
    // The vignette reaches further towards the centre when the hero is hurt, and slightly further during a fight.
    float cover = clamp(rim.a * (1.0 + max(_Hurt * 0.8, _Combat * 0.5)), 0.0, 1.0) * tint.a;
    pixel = vec4(tint.rgb, cover);
}
#endif
