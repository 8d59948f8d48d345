#pragma shader Effects/Soften
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Averages four samples around each pixel. Several passes with increasing offsets blur the image.
uniform vec4 _BlurOffsets = vec4(1.0, 1.0, 0.0, 0.0);

#ifndef VERTEX
void main()
{
    vec2 texel = _BlurOffsets.xy / vec2(textureSize(_MainTex, 0));
    pixel = 0.25 * (texture(_MainTex, place + texel) + texture(_MainTex, place - texel)
        + texture(_MainTex, place + vec2(texel.x, -texel.y)) + texture(_MainTex, place + vec2(-texel.x, texel.y)));
}
#endif
