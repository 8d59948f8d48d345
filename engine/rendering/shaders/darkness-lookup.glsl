#pragma shader Effects/DarknessLight
#pragma keywords NSWITCH_SIMPLE_DARKNESS
#pragma pass test=always write=off cull=off
#pragma pass test=always write=off cull=off
#include "picture.glsl"
#include "darkness.glsl"

property float _Scale = 0.96875;
property float _Offset = 0.015625;
property sampler3D _ClutTex1;
property float _Lrp1 = 0.0;
property float _Lrp2 = 0.0;
property vec4 _Color = vec4(1.0);

#ifndef VERTEX
void main()
{
    vec4 shown = texture(_MainTex, place);
    // The lookup table only contains colours up to 1. What exceeds 1 in brighter colours is added afterwards.
    vec3 graded = texture(_ClutTex1, clamp(shown.rgb, 0.0, 1.0) * _Scale + _Offset).rgb + max(shown.rgb - 1.0, 0.0);
    pixel = vec4(darken(mix(shown.rgb, graded, _Lrp1), _Color.rgb, _Lrp1, _Lrp2, 1.0), shown.a);
}
#endif
