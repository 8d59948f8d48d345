#pragma shader Effects/Miniature
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// As a lens close to small things sees them: what lies far before or behind the middle is soft.
property float _Strength = 1.0;
property float _Middle = 42.0; // how far ahead of the eye everything is sharp
property float _Sharp = 1.8;
property float _Soft = 7.0;    // so far from there nothing is
uniform sampler2D _CameraDepthTexture;
uniform sampler2D _SOFTPICTURE;

#ifndef VERTEX
void main()
{
    vec4 shown = texture(_MainTex, place);
    float depth = texture(_CameraDepthTexture, place).r;
    float away = (_Depth.x + _Depth.y * depth) / (_Depth.z + _Depth.w * depth);
    float blur = smoothstep(_Sharp, _Soft, abs(away - _Middle)) * _Strength;
    vec2 texel = 1.0 / vec2(textureSize(_SOFTPICTURE, 0));
    vec3 soft = 0.25 * (texture(_SOFTPICTURE, place + texel * vec2(1.3, 0.5)).rgb
        + texture(_SOFTPICTURE, place + texel * vec2(-0.5, 1.3)).rgb
        + texture(_SOFTPICTURE, place + texel * vec2(-1.3, -0.5)).rgb + texture(_SOFTPICTURE, place + texel * vec2(0.5, -1.3)).rgb);
    pixel = vec4(mix(shown.rgb, soft, blur), shown.a);
}
#endif
