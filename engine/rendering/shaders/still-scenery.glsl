#pragma shader Hidden/StillScenery
#pragma keywords FOG
#pragma switch _DOCLOUDS CLOUDS
#pragma switch _FOGTEX FOG_RAMP
#pragma pass test=always cull=off
#pragma pass test=always cull=off
#pragma pass test=always cull=off
#include "frame.glsl"

// Draws the cached image of static scenery, with its depth, as the background of the current frame. The shadows of clouds and, in passes 0
// and 1, the fog are added here, because they change by themselves. Pass 0 draws the finished image, whose alpha contains the shadows
// between layers of card. These shadows also darken the fog.
property sampler2D _MainTex;
property sampler2D _Depths;
property vec4 _From = vec4(0.0); // cached pixel at the lower left of the screen, and size of the cached image, which wraps around
property vec4 _Away = vec4(0.0); // converts a cached depth d to a distance from the camera: x + y d

// Texture coordinate of the clouds for this pixel at distance 0. The actual distance is added for each pixel.
varying vec2 over;

#include "paint.glsl"

#ifdef VERTEX

uniform vec4 _CLOUDDIRECTION;

void main()
{
    gl_Position = vec4(position.xy, 0.0, 1.0);
    vec2 seen = position.xy / vec2(_Projection[0].x, _Projection[1].y);
    over = (_Eye.xz + _CameraToWorld[0].xz * seen.x + _CameraToWorld[1].xz * seen.y) * 0.03 + _CLOUDDIRECTION.xz * _Time.x;
}

#else

void main()
{
    ivec2 span = ivec2(_From.zw), at = ivec2(gl_FragCoord.xy) + ivec2(_From.xy);
    at -= span * ivec2(greaterThanEqual(at, span));
    float depth = texelFetch(_Depths, at, 0).r, away = _Away.x + _Away.y * depth;
    vec4 kept = texelFetch(_MainTex, at, 0);
    vec3 shown = kept.rgb;
    bool isSolid = depth < 1.0;
#ifdef CLOUDS
    float cover = textureLod(_CLOUDTEXTURE, over + _Ahead.xz * 0.03 * away, 0.0).a * _CLOUDCOLOR.a;
    shown *= 1.0 + (_CLOUDCOLOR.rgb - 1.0) * cover;
#endif
#if defined(FOG) && PASS < 2
    float share = (away - _Fog.y) * _Fog.w;
    shown = distanceWash(shown, share);
#if PASS == 0
    shown -= distanceWash(vec3(0.0), share) * vec3(0.34, 0.36, 0.20) * kept.a;
#endif
#endif
    pixel = vec4(isSolid ? shown : kept.rgb, 1.0);
    gl_FragDepth = isSolid ? (away - _Depth.x) / _Depth.y : 1.0;
}

#endif
