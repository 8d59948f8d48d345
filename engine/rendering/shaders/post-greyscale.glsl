#pragma shader Hidden/VimbrelPostGreyscale
#pragma pass test=always write=off cull=off stencil=spare
#include "picture.glsl"

property float _GreyScaleIntensity = 0.0;
// Used by the stencil test: pixels with this stencil value keep their colour.
property int _Stencil = 2;
property int _StencilMask = 2;

#ifndef VERTEX
void main()
{
    vec4 shown = texture(_MainTex, place);
    pixel = vec4(mix(shown.rgb, vec3(dot(shown.rgb, vec3(0.30, 0.59, 0.11))), _GreyScaleIntensity), shown.a);
}
#endif
