#pragma shader Level/DarknessWave
#pragma queue transparent
#pragma pass blend=alpha write=off cull=off
#include "frame.glsl"

// A wave of darkness that moves across the level. It leaves a lane of light behind each blocker.
property vec4 _Color = vec4(0.09, 0.07, 0.16, 0.92);
property vec4 _Edge = vec4(0.36, 0.90, 0.68, 0.7); // colour and strength (alpha) of the torn rim
property vec4 _BoxPos1 = vec4(0.0);
property vec4 _BoxPos2 = vec4(0.0);
property float _BoxScale1 = 1.0;
property float _BoxScale2 = 1.0;
property float _Rotation = 0.0;
property float _Opacity = 1.0;
uniform sampler2D _GRAINTEX; // grain
varying vec3 world;
varying vec2 place;

#ifdef VERTEX
void main()
{
    world = toWorld(placement(), position);
    place = uv;
    gl_Position = _ViewProjection * vec4(world, 1.0);
}
#else
float lane(vec4 blocker, float scale)
{
    vec2 away = world.xz - blocker.xy;
    float sine = sin(_Rotation), cosine = cos(_Rotation);
    // x is the distance across the direction of the wave, y the distance along it. A blocker is 2 units wide at scale 1. The lane behind it
    // is slightly narrower, like the sheltered area in "DarknessColliders.cs".
    vec2 turned = vec2(away.x * cosine - away.y * sine, away.x * sine + away.y * cosine) * scale;
    return blocker.w * (1.0 - smoothstep(0.85, 0.95, abs(turned.x))) * smoothstep(-1.2, -0.9, turned.y);
}

void main()
{
    float torn = texture(_GRAINTEX, world.xz * 0.08 + vec2(0.0, _Time.x * 0.06)).r - 0.5;
    float shelter = max(lane(_BoxPos1, _BoxScale1), lane(_BoxPos2, _BoxScale2));
    float rim = smoothstep(0.0, 0.12, place.x + torn * 0.08) * smoothstep(0.0, 0.12, 1.0 - place.x + torn * 0.08)
        * smoothstep(0.0, 0.08, place.y + torn * 0.06) * smoothstep(0.0, 0.08, 1.0 - place.y + torn * 0.06);
    // Folds that move forward through the wave, as if it were made of cloth.
    float fold = smoothstep(0.55, 1.0, sin(place.y * 26.0 + torn * 7.0 + sin(place.x * 9.0) - _Time.x * 4.0));
    vec3 cloth = _Color.rgb * (1.0 + torn * 0.8) + vec3(0.16, 0.12, 0.27) * fold;
    // The rim's colour is strongest where the wave is half transparent.
    float edge = 4.0 * max(rim * (1.0 - rim), shelter * (1.0 - shelter));
    cloth = mix(cloth, _Edge.rgb, edge * _Edge.a);
    pixel = vec4(cloth, _Color.a * _Opacity * rim * (1.0 - shelter));
}
#endif
