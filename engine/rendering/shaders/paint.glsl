// The paper theatre's way of painting: light in three washes, grain of the card, distance as a painted backdrop.

// The three washes of paint, in broad daylight unless the scene says otherwise.
uniform vec4 _WASHLIGHT = vec4(1.10, 1.04, 0.93, 1.0);
uniform vec4 _WASHMIDDLE = vec4(0.84, 0.81, 0.84, 1.0);
uniform vec4 _WASHSHADE = vec4(0.54, 0.53, 0.70, 1.0);

// The lamp hangs in front of the stage, high and to the left.
const vec3 LAMP = normalize(vec3(-0.46, 0.70, -0.55));

// Each side of a folded card takes one of three washes; only round things show the soft borders between them.
vec3 wash(vec3 n)
{
    float turned = dot(n, LAMP);
    vec3 tone = mix(mix(_WASHSHADE.rgb, _WASHMIDDLE.rgb, smoothstep(-0.25, 0.30, turned)), _WASHLIGHT.rgb, smoothstep(0.30, 0.70, turned));
    // Neighbouring strips of one wash still differ a little, or folds would vanish in the light.
    return tone * (0.90 + 0.14 * turned);
}

// How much of the distance lies before a place: 0 where it begins, 1 where it ends. It changes evenly, so vertices may answer for pixels.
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

// The card's fibres, laid on from the side that the surface faces most, and the uneven wash of paint over them.
float grain(vec3 world, vec3 n)
{
    vec3 side = abs(n);
    vec2 at = side.y > side.x && side.y > side.z ? world.xz : side.x > side.z ? world.zy : world.xy;
    vec2 pool = sin(at * vec2(0.83, 0.71) + sin(at.yx * vec2(0.57, 0.64)) * 2.1);
    return (textureLod(_GRAINTEX, at * 0.40, _Time.w).r - 0.5) * 0.26 + pool.x * pool.y * 0.07;
}

// What lies flat was painted with a broad brush: strokes of a warmer and a cooler mixture beside each other.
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

// Far things dissolve into the painted backdrop behind them.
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
