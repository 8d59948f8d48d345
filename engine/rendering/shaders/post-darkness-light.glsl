#pragma shader Hidden/VimbrelPostDarknessLight
#pragma keywords NSWITCH_SIMPLE_DARKNESS
#pragma pass test=always write=off cull=off
#include "picture.glsl"
#include "darkness.glsl"

property vec4 _Color = vec4(1.0);
property float _Lrp1 = 0.0;
property float _Lrp2 = 0.0;
property float _OverBoost = 1.0;

#ifndef VERTEX
void main()
{
    vec4 shown = texture(_MainTex, place);
    pixel = vec4(darken(shown.rgb, _Color.rgb, _Lrp1, _Lrp2, _OverBoost), shown.a);
}
#endif
