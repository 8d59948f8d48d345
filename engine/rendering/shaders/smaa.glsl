#pragma shader Effects/SMAA
#pragma pass test=always write=off cull=off stencil=mark
#pragma pass test=always write=off cull=off stencil=marked
#pragma pass test=always write=off cull=off
#pragma pass test=always write=off cull=off
#include "picture.glsl"

// Pass 0 finds the edges towards the left and the lower neighbour, 1 measures them, 2 mixes the neighbours.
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

// Whether a crossing edge meets the line here: 3 on the pixel's own side, 1 on the other.
int crossing(ivec2 at, ivec2 across, int kind)
{
    return int(edge(at)[kind]) * 3 + int(edge(at - across)[kind]);
}

// The way to both ends of a line, and what meets it there. One loop for both sides and directions keeps the program small.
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

// Steep edges are stairs of single steps. Their line lies off the stair's middle by half a pixel wherever a step is twice as long (1)
// or twice as high (-1), and the other way round at the other end. Answers how many single steps there are up to such a place.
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

// What an edge covers as a part of a stair; false when it is none. Either its flat or its upright edges stand for the whole stair.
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
    // An edge beside a much stronger one is not seen.
    float most = max(max(steps.x, steps.y), max(abs(light(at + ivec2(1, 0)) - here), abs(light(at + ivec2(0, 1)) - here)));
    vec2 found = step(vec2(THRESHOLD), steps) * step(vec2(most * 0.5), steps);
    // Only what is marked is measured.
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
    // In one go: neighbours along an edge are mixed, the longer the flatter it runs.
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
    // Each neighbour counts by its share, and that share counts by itself: as much as a smooth reading between both would give.
    taken *= taken / max(taken.x + taken.y, 1e-4);
    pixel = texelFetch(_MainTex, at, 0) * (1.0 - taken.x - taken.y) + texelFetch(_MainTex, min(at + way, last), 0) * taken.x
        + texelFetch(_MainTex, max(at - way, ivec2(0)), 0) * taken.y;
#endif
}
#endif
