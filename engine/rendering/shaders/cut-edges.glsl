#pragma shader Hidden/CutEdges
#pragma pass test=always write=off cull=off
#pragma pass test=always write=off cull=off blend=twofold
#pragma pass test=always write=off cull=off blend=twofold stencil=swaying
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Reads folds and layers from the depths: on a flat surface depth changes evenly, so whatever bends stands out.
property sampler2D _Depths;
property float _LineWidth = 1.0;

#ifndef VERTEX
// Distance ahead of the eye, in units of the level.
float away(float depth)
{
    return (_Depth.x + _Depth.y * depth) / (_Depth.z + _Depth.w * depth);
}

float at(vec2 pixels)
{
    return away(texture(_Depths, place + pixels * _Size.zw).r);
}

// How much of a pixel a fold across a direction covers: above 0 the surface falls away on both sides, a ridge or the rim of a layer;
// below 0 it is a valley. A fold that runs between two pixels bends both a little, so each takes its share of the line, and no stairs show.
float fold(vec2 way, float here, float unit)
{
    float back = at(-way), ahead = at(way);
    vec3 bends = vec3(at(-2.0 * way) + here - 2.0 * back, back + ahead - 2.0 * here, here + at(2.0 * way) - 2.0 * ahead) / unit;
    vec3 alike = max(bends * sign(bends.y), 0.0);
    float whole = alike.x + alike.y + alike.z;
    return bends.y / max(whole, 1e-4) * smoothstep(0.35, 1.2, whole);
}

#if PASS == 1 || PASS == 2
// Drawn over the picture as it is: this much of it stays.
layout(location = 0, index = 1) out vec4 stays;
#endif

void main()
{
    float here = at(vec2(0.0)), end = away(1.0);
    float wide = _LineWidth;
    float unit = (_Eye.w > 0.5 ? 2.0 / _Projection[1].y : 2.0 * here / _Projection[1].y) / _Size.y;

    // Beyond the picture's border nothing is known, and a slope that ends there is no fold.
    vec2 inside = step(vec2(wide), min(gl_FragCoord.xy, _Size.xy - gl_FragCoord.xy));
    float across = fold(vec2(wide, 0.0), here, unit * wide) * inside.x, along = fold(vec2(0.0, wide), here, unit * wide) * inside.y;
    float bend = abs(across) > abs(along) ? across : along, ridge = max(bend, 0.0), valley = max(-bend, 0.0);

    // The lamp hangs up left: layers nearer to the eye on that side throw their shadow here.
    float covered = 0.0;
    for (int i = 1; i <= 5; i++)
    {
        float above = here - at(vec2(-1.95, 2.34) * float(i) * wide);
        covered += smoothstep(0.04, 0.22, above) * (1.0 - smoothstep(1.2, 2.6, above)) * (1.2 - float(i) * 0.2);
    }

    covered = clamp(covered * 0.30, 0.0, 1.0);
    // What lies below is darker, and coloured card has a white core.
    vec3 share = mix(vec3(1.0), vec3(0.66, 0.64, 0.80), covered) * (1.0 - 0.18 * valley * (1.0 - covered)) * (1.0 - 0.2475 * ridge);
    vec3 core = vec3(0.275, 0.264, 0.242) * ridge;
    // Where nothing solid stands, nothing is finished.
    if (here >= end * 0.9999) share = vec3(1.0), core = vec3(0.0);
#if PASS == 0
    vec4 shown = texture(_MainTex, place);
    pixel = vec4(shown.rgb * share + core, shown.a);
#elif PASS == 3
    // A kept picture also remembers how dark the layers above make it, for the distance that is laid on later.
    vec4 shown = texture(_MainTex, place);
    pixel = vec4(shown.rgb * share + core, here < end * 0.9999 ? covered + 0.5 * valley * (1.0 - covered) : 0.0);
#else
    pixel = vec4(core, 0.0);
    stays = vec4(share, 1.0);
#endif
}
#endif
