#pragma shader Effects/DepthGreyscale
#pragma pass test=always write=off cull=off
#include "picture.glsl"

uniform sampler2D _CameraDepthTexture;

#ifndef VERTEX
void main()
{
    pixel = vec4(vec3(1.0 - texture(_CameraDepthTexture, place).r), 1.0);
}
#endif
