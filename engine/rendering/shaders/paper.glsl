#pragma shader Level/Paper
#pragma keywords FOG
#pragma switch _DOCLOUDS CLOUDS
#pragma switch _GlowAmt GLOW
#pragma switch _Overlay OVERLAY
#pragma switch _Cutout CUTOUT
#pragma switch _DISCARD DISCARD
#pragma pass
#include "frame.glsl"
#include "paint.glsl"

property sampler2D _MainTex;
property vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);
property vec4 _Color = vec4(1.0);
property vec4 _Color2 = vec4(1.0);
property float _ColorLerp = 0.0;
property vec4 _ExtraColor = vec4(0.0);
property float _GlowAmt = 0.0;

varying vec3 world;
varying vec3 facing;
varying vec2 place;
varying vec4 tint;
varying float height;

#ifdef VERTEX
void main()
{
    Placement card = placement();
    world = toWorld(card, position);
    facing = normalToWorld(card, normal);
    place = uv * _MainTex_ST.xy + _MainTex_ST.zw;
    tint = color * mix(_Color, _Color2, _ColorLerp);
    height = world.y - card.y.w;
    gl_Position = _ViewProjection * vec4(world, 1.0);
}
#else
void main()
{
    vec3 n = normalize(facing);
    vec4 card = texture(_MainTex, place) * tint;
    vec3 shown = card.rgb * wash(n) * (1.0 + grain(world, n));
    // Walls grow darker towards their foot, as if the brush had stayed there a little longer.
    shown *= 1.0 - 0.25 * (1.0 - abs(n.y)) * (1.0 - smoothstep(0.0, 1.2, abs(height)));
    shown += _ExtraColor.rgb * _ExtraColor.a;
#ifdef CLOUDS
    shown = clouds(shown, world);
#endif
#ifdef GLOW
    shown += glowColor(dot(card.rgb, vec3(0.3, 0.6, 0.1)) * 0.8) * _GlowAmt;
#endif
#ifdef FOG
    shown = distanceWash(shown, world);
#endif
    pixel = vec4(shown, 1.0);
}
#endif
