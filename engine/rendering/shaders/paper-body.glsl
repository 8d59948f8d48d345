// Solid objects of the level, made of coloured card. The switches at the top of each shader leave out features that a material doesn't use.
#include "frame.glsl"
#include "paint.glsl"

property sampler2D _MainTex;
property vec4 _MainTex_ST = vec4(1.0, 1.0, 0.0, 0.0);
property vec4 _Color = vec4(1.0);
property vec4 _Color2 = vec4(1.0);
property float _ColorLerp = 0.0;
property vec4 _ExtraColor = vec4(0.0);
property float _GlowAmt = 0.0;

// A second texture on top of the first one, such as the pupil of an eye.
property sampler2D _MainTex2; // clear
property vec4 _MainTex2_ST = vec4(1.0, 1.0, 0.0, 0.0);

// Textures for a character whose look changes, and the progress of the change from 0 to 1.
property sampler2D _OriginTex;
property sampler2D _TargetTex;
property float _TargetAmount = 1.0;

// The strength and colours of a flash, for example when a character is hit.
property float _Overlay = 0.0;
property vec4 _OverlayAdditive = vec4(0.9, 0.1, 0.05, 1.0);
property vec4 _OverlaySubtractive = vec4(0.0, 0.5, 0.5, 1.0);

property float _EdgeLight = 0.0;
property float _Opacity = 1.0;
property float _Cutout = 1.0;

// Heights in the world below which nothing is drawn, for enemies that dig themselves in and lifts that rise through a floor.
property float _DigCutoffHeight = -100000.0;
property float _DiscardHeight = -100000.0;

// The offset of a belt's texture, which follows the rotation of its wheel, and the slant of the texture on a twisted rope.
property float _Rotations = 0.0;
property float _Skew = 0.0;

varying vec3 world;
varying vec3 facing;
varying vec4 place;
varying vec4 tint;
varying float height;
varying float away; // position inside the fog, see farAway()
varying vec4 lit;   // light on the card; the alpha is 1 for horizontal surfaces

#ifdef VERTEX

void stand(Placement card, vec3 at, vec3 n)
{
    world = at;
    facing = n;
    vec2 turned = uv + vec2(_Rotations + uv.y * _Skew, 0.0);
    place = vec4(turned * _MainTex_ST.xy + _MainTex_ST.zw, uv * _MainTex2_ST.xy + _MainTex2_ST.zw);
    tint = color * mix(_Color, _Color2, _ColorLerp);
    height = world.y - card.y.w;
    away = farAway(world);
    lit = vec4(wash(n), smoothstep(0.7, 0.95, n.y));
    gl_Position = _ViewProjection * vec4(world, 1.0);
}

#else

vec4 paint()
{
#ifdef SKINNED
    vec3 n = normalize(facing);
#else
    // Card is flat between its folds, so the interpolated normal doesn't have to be normalized.
    vec3 n = facing;
#endif
#ifdef CUT_OFF
    if (world.y < max(_DigCutoffHeight, _DiscardHeight)) discard;
#endif
#ifdef DISSOLVES
    // Paper dissolves in flakes, which follow its grain.
    float flakes = texture(_GRAINTEX, (world.xy + world.zz) * 0.3).r * 0.5 + texture(_GRAINTEX, (world.xz + world.yy) * 0.05).r * 0.5;
    if (flakes > _Opacity * _Cutout * 1.4 - 0.2) discard;
#endif

    vec4 card = tint;
#ifdef TEXTURED
    card *= texture(_MainTex, place.xy);
#endif
#ifdef TWO_BODIES
    card *= mix(texture(_OriginTex, place.xy), texture(_TargetTex, place.xy), _TargetAmount);
#endif
#ifdef SECOND_LAYER
    vec4 above = texture(_MainTex2, place.zw);
    card.rgb = mix(card.rgb, above.rgb, above.a);
#endif

#ifdef SKINNED
    vec3 light = wash(n);
    // Characters get extra light and a light line along their upper edges, so that they stand out from every background.
    light = mix(light, vec3(1.12, 1.08, 1.02), 0.25);
    float edge = 1.0 - abs(dot(n, _Ahead.xyz));
    light += vec3(0.60, 0.56, 0.46) * edge * edge * smoothstep(-0.2, 0.6, n.y);
#else
    vec3 light = lit.rgb;
#endif
    vec3 shown = card.rgb * light * strokes(world, lit.a) * (1.0 + grain(world, n));
#ifdef SKINNED
    // Dark card reflects little light, so its edges are lit additionally. Dark enemies then stand out from a dark background.
    float dark = 1.0 - clamp(dot(card.rgb, vec3(0.4)), 0.0, 0.9);
    shown += vec3(0.62, 0.60, 0.74) * _EdgeLight * dark * edge * smoothstep(-0.5, 0.5, n.y);
#endif
    // Walls get darker towards their base, as if more paint had been applied there.
    shown *= 1.0 - 0.25 * (1.0 - abs(n.y)) * (1.0 - smoothstep(0.0, 1.2, abs(height)));
    shown += _ExtraColor.rgb * _ExtraColor.a;
#ifdef CLOUDS
    shown = clouds(shown, world);
#endif
    shown = max(shown + (_OverlayAdditive.rgb - _OverlaySubtractive.rgb) * _Overlay, 0.0);
    shown += glowColor(dot(card.rgb, vec3(0.3, 0.6, 0.1)) * 0.8) * _GlowAmt;
#ifdef FOG
    shown = distanceWash(shown, away);
#endif
    return vec4(shown, 1.0);
}

#endif
