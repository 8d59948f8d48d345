#pragma shader Hidden/VimbrelPostLUT
#pragma pass test=always write=off cull=off
#include "picture.glsl"

property sampler3D _ClutTex;

#ifndef VERTEX
void main()
{
    vec4 shown = texture(_MainTex, place);
    // The outer texels' centres stand for 0 and 1.
    float size = float(textureSize(_ClutTex, 0).x);
    pixel = vec4(texture(_ClutTex, clamp(shown.rgb, 0.0, 1.0) * ((size - 1.0) / size) + 0.5 / size).rgb, shown.a);
}
#endif
