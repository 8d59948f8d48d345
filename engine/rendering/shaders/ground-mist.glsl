#pragma shader Effects/GroundMist
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Drifting mist near the ground. The world position of each pixel is calculated from its depth.
property vec4 _Color = vec4(0.6, 0.7, 0.8, 0.4);
property float _Low = 0.0;
property float _High = 1.0;
uniform sampler2D _CameraDepthTexture;
uniform mat4 _Camera2World;

#ifndef VERTEX
void main()
{
    vec4 shown = texture(_MainTex, place);
    float depth = texture(_CameraDepthTexture, place).r;
    float away = (_Depth.x + _Depth.y * depth) / (_Depth.z + _Depth.w * depth);
    vec2 seen = (place * 2.0 - 1.0) / vec2(_Projection[0].x, _Projection[1].y);
    vec3 world = _Eye.xyz + _Camera2World[0].xyz * seen.x + _Camera2World[1].xyz * seen.y + _Ahead.xyz * away;
    // Banks of mist that move past each other. The different scales make them longer than wide.
    vec2 at = world.xz * vec2(0.24, 0.55);
    float t = _Time.x * 0.13;
    float bank = sin(at.x + t + 1.3 * sin(at.y * 0.8 - t)) * sin(at.y - t * 0.6 + 1.1 * sin(at.x * 0.7))
        + 0.35 * sin(at.x * 2.3 - at.y * 1.7 + t * 1.9);
    float cover = smoothstep(_High, _Low, world.y) * smoothstep(-0.5, 1.0, bank);
    pixel = vec4(mix(shown.rgb, _Color.rgb, cover * _Color.a), shown.a);
}
#endif
