#pragma shader Effects/SMAA
#pragma pass test=always write=off cull=off stencil=mark
#pragma pass test=always write=off cull=off stencil=marked
#pragma pass test=always write=off cull=off
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Pass 0 detects edges between each pixel and its left and lower neighbours, pass 1 calculates how much of a pixel they cover, and pass 2
// blends neighbouring pixels accordingly. Pass 3 is a faster method that replaces the other passes.
property sampler2D areaTex; // black
property sampler2D luminTex; // black
property sampler2D _Edges; // black
property sampler2D _Weights; // black

#ifndef VERTEX
const int MOST_STEPS = 14;
const int MOST_STAIRS = 10;
const float THRESHOLD = 0.08;

float light(ivec2 at)
{
    return dot(min(texelFetch(_MainTex, clamp(at, ivec2(0), ivec2(_Size.xy) - 1), 0).rgb, vec3(1.0)), vec3(0.30, 0.59, 0.11));
}

vec2 edge(ivec2 at)
{
    return texelFetch(_Edges, clamp(at, ivec2(0), ivec2(_Size.xy) - 1), 0).rg;
}

// Returns which edges cross a line at this point: 3 for an edge on the pixel's own side, 1 for one on the other side, 4 for both, or 0.
int crossing(ivec2 at, ivec2 across, int kind)
{
    return int(edge(at)[kind]) * 3 + int(edge(at - across)[kind]);
}

// Follows a line to both ends, and looks up how much of the pixel it covers according to its length and the edges that cross it there. A
// single loop for both sides and directions keeps the shader small.
vec2 measure(ivec2 at, int line)
{
    ivec2 along = ivec2(line, 1 - line), across = ivec2(1 - line, line), ends = ivec2(0), steps = ivec2(0);
    for (int side = 0; side < 2; side++)
    {
        int turn = side * 2 - 1, walked = -1, met = 0;
        do
        {
            walked++;
            met = crossing(at + along * (side + turn * walked), across, 1 - line);
        }
        while (met == 0 && walked < MOST_STEPS && edge(at + along * turn * (walked + 1))[line] > 0.5);
        ends[side] = met;
        steps[side] = walked;
    }

    ivec2 texel = ends * 16 + ivec2(sqrt(vec2(steps)) + 0.5);
    return vec2(texelFetch(areaTex, texel, 0).a, texelFetch(luminTex, texel, 0).a);
}

// Follows a stair, which is a diagonal edge with steps of one pixel, and returns the number of steps up to its end. There, a step can be
// twice as long (end = 1) or twice as high (end = -1). This moves the line that replaces the stair by half a pixel, in opposite directions
// at both ends.
int climb(ivec2 at, int line, int rise, int turn, out int end, out int edges)
{
    ivec2 along = ivec2(line, 1 - line), up = ivec2(1 - line, line) * rise * turn;
    ivec2 corner = along * max(turn, 0) - ivec2(1 - line, line) * int(rise != turn);
    end = edges = 0;
    for (int steps = 0; steps < MOST_STAIRS; steps++)
    {
        bool turns = edge(at + corner)[1 - line] > 0.5;
        if (!turns || edge(at + along * turn + up)[line] < 0.5)
        {
            end = turns ? -int(edge(at + corner + up)[1 - line]) : int(edge(at + along * turn)[line]);
            edges = steps * 2 + int(turns);
            return steps;
        }

        at += along * turn + up;
    }

    edges = MOST_STAIRS * 2;
    return MOST_STAIRS;
}

// Calculates how much of the pixel an edge covers as a part of a stair. Returns false if the edge doesn't belong to a stair. Only the
// horizontal or only the vertical edges of a stair are used, so that nothing is blended twice.
bool stair(ivec2 at, int line, out vec2 shares)
{
    shares = vec2(0.0);
    for (int rise = -1; rise < 2; rise += 2)
    {
        int endBack, endAhead, edgesBack, edgesAhead;
        int back = climb(at, line, rise, -1, endBack, edgesBack), ahead = climb(at, line, rise, 1, endAhead, edgesAhead);
        if (edgesBack + edgesAhead < 4) continue;
        int kind = endBack + endAhead;
        if (kind < 0 || (kind == 0 && line == 0)) return true;
        float length = float(back + ahead + 1), part = (float(back) + 0.5) / length, slope = 1.0 - 0.5 * float(kind) / length;
        float off = 0.5 * float(rise) * (part < 0.5 ? float(endBack) * (1.0 - 2.0 * part) : float(endAhead) * (1.0 - 2.0 * part));
        vec2 reach = max(vec2(0.5 * slope + off, 0.5 * slope - off), 0.0);
        shares = reach * reach / (2.0 * slope);
        return true;
    }

    return false;
}

void main()
{
    ivec2 at = ivec2(gl_FragCoord.xy);
#if PASS == 0
    float here = light(at), left = light(at - ivec2(1, 0)), low = light(at - ivec2(0, 1));
    vec2 steps = abs(vec2(here) - vec2(left, low));
    // An edge next to one that is more than twice as strong isn't visible.
    float most = max(max(steps.x, steps.y), max(abs(light(at + ivec2(1, 0)) - here), abs(light(at + ivec2(0, 1)) - here)));
    vec2 found = step(vec2(THRESHOLD), steps) * step(vec2(most * 0.5), steps);
    // Discarded pixels aren't marked in the stencil, so the next pass skips them.
    if (found.x + found.y == 0.0) discard;
    pixel = vec4(found, 0.0, 1.0);
#elif PASS == 1
    vec2 found = edge(at);
    pixel = vec4(0.0);
    for (int line = 0; line < 2; line++)
    {
        if (found[line] < 0.5) continue;
        vec2 shares;
        if (!stair(at, line, shares)) shares = measure(at, line);
        pixel = line == 1 ? vec4(shares, pixel.ba) : vec4(0.0, 0.0, shares);
    }
#elif PASS == 3
    // The faster method: blends pixels along the edge. They are farther apart if the edge is almost horizontal or vertical.
    vec4 own = texture(_MainTex, place);
    float here = light(at), a = light(at + ivec2(-1, 1)), b = light(at + ivec2(1, 1)), c = light(at + ivec2(-1, -1)), d = light(at + ivec2(1, -1));
    float least = min(here, min(min(a, b), min(c, d))), most = max(here, max(max(a, b), max(c, d)));
    vec2 way = vec2(c + d - a - b, a + c - b - d);
    way = clamp(way / (min(abs(way.x), abs(way.y)) + max((a + b + c + d) * 0.03, 0.008)), -6.0, 6.0) * _Size.zw;
    vec3 near = (texture(_MainTex, place - way / 6.0).rgb + texture(_MainTex, place + way / 6.0).rgb) * 0.5;
    vec3 far = near * 0.5 + (texture(_MainTex, place - way * 0.5).rgb + texture(_MainTex, place + way * 0.5).rgb) * 0.25;
    float mixed = dot(min(far, vec3(1.0)), vec3(0.30, 0.59, 0.11));
    vec3 smoothed = mixed < least || mixed > most ? near : far;
    pixel = vec4(most - least < max(0.08, most * 0.125) ? own.rgb : smoothed, own.a);
#else
    vec4 own = texelFetch(_Weights, at, 0);
    float right = texelFetch(_Weights, min(at + ivec2(1, 0), textureSize(_Weights, 0) - 1), 0).a;
    float high = texelFetch(_Weights, min(at + ivec2(0, 1), textureSize(_Weights, 0) - 1), 0).g;
    vec4 shares = vec4(right, high, own.b, own.r);
    bool lies = max(shares.x, shares.z) > max(shares.y, shares.w);
    vec2 taken = lies ? shares.xz : shares.yw;
    ivec2 way = lies ? ivec2(1, 0) : ivec2(0, 1), last = ivec2(_Size.xy) - 1;
    // Each neighbour's share is weighted by the share itself, which gives the same result as an interpolated read between both neighbours.
    taken *= taken / max(taken.x + taken.y, 1e-4);
    pixel = texelFetch(_MainTex, at, 0) * (1.0 - taken.x - taken.y) + texelFetch(_MainTex, min(at + way, last), 0) * taken.x
        + texelFetch(_MainTex, max(at - way, ivec2(0)), 0) * taken.y;
#endif
}
#endif
