#pragma shader Effects/Miniature
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Makes the level look like a photographed miniature: everything far in front of or behind the focus is blurred.
property float _Strength = 1.0;
property float _Middle = 42.0; // distance of the focus from the camera
property float _Sharp = 1.8;
property float _Soft = 7.0;    // distance from the focus at which the blur reaches its maximum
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
