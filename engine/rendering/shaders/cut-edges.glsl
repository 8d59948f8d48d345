#pragma shader Hidden/CutEdges
#pragma pass test=always write=off cull=off
#pragma pass test=always write=off cull=off blend=twofold
#pragma pass test=always write=off cull=off blend=twofold stencil=swaying
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Draws the edges, folds and soft shadows of card. They are found in the depth texture: on a flat surface depth changes evenly, so every
// deviation is a fold or an edge.
property sampler2D _Depths;
property float _LineWidth = 1.0;

#ifndef VERTEX
// Converts a stored depth to the distance in front of the camera, in world units.
float away(float depth)
{
    return (_Depth.x + _Depth.y * depth) / (_Depth.z + _Depth.w * depth);
}

float at(vec2 pixels)
{
    return away(texture(_Depths, place + pixels * _Size.zw).r);
}

// Returns how much of a pixel is covered by a fold that runs at a right angle to the given direction. Positive values are ridges and the
// edges of layers, where the surface falls away on both sides; negative values are valleys. A fold between two pixels bends both of them
// slightly, so each draws its share of the line, which avoids jagged lines.
float fold(vec2 way, float here, float unit)
{
    float back = at(-way), ahead = at(way);
    vec3 bends = vec3(at(-2.0 * way) + here - 2.0 * back, back + ahead - 2.0 * here, here + at(2.0 * way) - 2.0 * ahead) / unit;
    vec3 alike = max(bends * sign(bends.y), 0.0);
    float whole = alike.x + alike.y + alike.z;
    return bends.y / max(whole, 1e-4) * smoothstep(0.35, 1.2, whole);
}

#if PASS == 1 || PASS == 2
// Second output for blending: the fraction of the existing colour that remains.
layout(location = 0, index = 1) out vec4 stays;
#endif

void main()
{
    float here = at(vec2(0.0)), end = away(1.0);
    float wide = _LineWidth;
    float unit = (_Eye.w > 0.5 ? 2.0 / _Projection[1].y : 2.0 * here / _Projection[1].y) / _Size.y;

    // The depth outside the image is unknown, so folds can't be detected at its border.
    vec2 inside = step(vec2(wide), min(gl_FragCoord.xy, _Size.xy - gl_FragCoord.xy));
    float across = fold(vec2(wide, 0.0), here, unit * wide) * inside.x, along = fold(vec2(0.0, wide), here, unit * wide) * inside.y;
    float bend = abs(across) > abs(along) ? across : along, ridge = max(bend, 0.0), valley = max(-bend, 0.0);

    // The light comes from the upper left. Layers on that side that are closer to the camera cast a shadow on this pixel.
    float covered = 0.0;
    for (int i = 1; i <= 5; i++)
    {
        float above = here - at(vec2(-1.95, 2.34) * float(i) * wide);
        covered += smoothstep(0.04, 0.22, above) * (1.0 - smoothstep(1.2, 2.6, above)) * (1.2 - float(i) * 0.2);
    }

    covered = clamp(covered * 0.30, 0.0, 1.0);
    // Shadows and valleys darken the colour. Ridges are mixed with white, because coloured card has a white core.
    vec3 share = mix(vec3(1.0), vec3(0.66, 0.64, 0.80), covered) * (1.0 - 0.18 * valley * (1.0 - covered)) * (1.0 - 0.2475 * ridge);
    vec3 core = vec3(0.275, 0.264, 0.242) * ridge;
    // Pixels without a solid object stay unchanged.
    if (here >= end * 0.9999) share = vec3(1.0), core = vec3(0.0);
#if PASS == 0
    vec4 shown = texture(_MainTex, place);
    pixel = vec4(shown.rgb * share + core, shown.a);
#elif PASS == 3
    // For cached scenery, alpha stores how much this pixel is shaded, so that fog that is added later can be shaded as well.
    vec4 shown = texture(_MainTex, place);
    pixel = vec4(shown.rgb * share + core, here < end * 0.9999 ? covered + 0.5 * valley * (1.0 - covered) : 0.0);
#else
    pixel = vec4(core, 0.0);
    stays = vec4(share, 1.0);
#endif
}
#endif
