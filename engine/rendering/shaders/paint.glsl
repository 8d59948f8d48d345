// The painted look of the level: three tones of light, the grain of card, and distant objects that fade into a painted backdrop.

// The colours of the three light tones. The default is daylight; each scene can set its own.
uniform vec4 _WASHLIGHT = vec4(1.10, 1.04, 0.93, 1.0);
uniform vec4 _WASHMIDDLE = vec4(0.84, 0.81, 0.84, 1.0);
uniform vec4 _WASHSHADE = vec4(0.54, 0.53, 0.70, 1.0);

// Direction towards the light, which comes from the front and the upper left.
const vec3 LAMP = normalize(vec3(-0.46, 0.70, -0.55));

// Returns the light on a surface with the given normal. Each side of folded card has one of three tones; the soft transitions between them
// are only visible on round objects.
vec3 wash(vec3 n)
{
    float turned = dot(n, LAMP);
    vec3 tone = mix(mix(_WASHSHADE.rgb, _WASHMIDDLE.rgb, smoothstep(-0.25, 0.30, turned)), _WASHLIGHT.rgb, smoothstep(0.30, 0.70, turned));
    // Surfaces with the same tone still differ slightly, because folds between them would otherwise be invisible.
    return tone * (0.90 + 0.14 * turned);
}

// Returns how far a point is inside the fog: 0 at its start, 1 at its end. The value changes linearly, so it can be calculated per vertex.
float farAway(vec3 world)
{
    return (dot(world - _Eye.xyz, _Ahead.xyz) - _Fog.y) * _Fog.w;
}

#ifndef VERTEX

uniform sampler2D _GRAINTEX; // grain
uniform sampler2D _BGTEX; // grey
uniform sampler2D _FOGTEX;
uniform vec4 _BGSCALEOFFSET = vec4(1.0, 1.0, 0.0, 0.0);
uniform vec4 _SKYWASH = vec4(1.0);
uniform float _BGSCROLLSPEED;
uniform float _FOGSTARTAMOUNT;
uniform float _FOGAMOUNT = 0.8;
uniform vec4 _GLOWSTARTCOLOR = vec4(1.0);
uniform vec4 _GLOWMIDDLECOLOR = vec4(1.0, 0.6, 0.0, 1.0);
uniform vec4 _GLOWENDCOLOR = vec4(1.0, 0.0, 0.0, 1.0);
uniform sampler2D _CLOUDTEXTURE; // clear
uniform vec4 _CLOUDCOLOR;
uniform vec4 _CLOUDDIRECTION;

// Returns the variation in brightness of painted card: its fibres, projected along the main axis of the normal, and unevenly applied paint.
float grain(vec3 world, vec3 n)
{
    vec3 side = abs(n);
    vec2 at = side.y > side.x && side.y > side.z ? world.xz : side.x > side.z ? world.zy : world.xy;
    vec2 pool = sin(at * vec2(0.83, 0.71) + sin(at.yx * vec2(0.57, 0.64)) * 2.1);
    return (textureLod(_GRAINTEX, at * 0.40, _Time.w).r - 0.5) * 0.26 + pool.x * pool.y * 0.07;
}

// Returns a colour factor for horizontal surfaces, which have broad brush strokes in a warmer and a cooler tone.
vec3 strokes(vec3 world, float flatness)
{
    float broad = textureLod(_GRAINTEX, world.xz * vec2(0.045, 0.11), 0.0).r
        + textureLod(_GRAINTEX, world.zx * vec2(0.16, 0.07) + 0.37, 0.0).r - 1.0;
    float wet = clamp(broad * 2.4, -1.0, 1.0) * flatness;
    return 1.0 + wet * vec3(0.085, 0.065, 0.01);
}

vec3 glowColor(float heat)
{
    return heat < 0.5 ? mix(_GLOWENDCOLOR.rgb, _GLOWMIDDLECOLOR.rgb, heat * 2.0)
        : mix(_GLOWMIDDLECOLOR.rgb, _GLOWSTARTCOLOR.rgb, heat * 2.0 - 1.0);
}

vec3 clouds(vec3 shown, vec3 world)
{
    float cover = textureLod(_CLOUDTEXTURE, world.xz * 0.03 + _CLOUDDIRECTION.xz * _Time.x, 0.0).a;
    return mix(shown, shown * _CLOUDCOLOR.rgb, cover * _CLOUDCOLOR.a);
}

vec3 backdrop()
{
    vec2 at = gl_FragCoord.xy * _Size.zw * _BGSCALEOFFSET.xy + _BGSCALEOFFSET.zw + vec2(_BGSCROLLSPEED * _Time.x, 0.0);
    return textureLod(_BGTEX, at, 0.0).rgb * _SKYWASH.rgb;
}

// Blends a colour with the painted backdrop. The share is the position inside the fog, from 0 (start) to 1 (end).
vec3 distanceWash(vec3 shown, float share)
{
    share = clamp(share, 0.0, 1.0);
#ifdef FOG_RAMP
    vec4 ramp = textureLod(_FOGTEX, vec2(share, 0.5), 0.0);
#else
    vec4 ramp = vec4(1.0);
#endif
    return mix(shown, backdrop() * ramp.rgb, mix(_FOGSTARTAMOUNT, _FOGAMOUNT, share) * ramp.a);
}

#endif
