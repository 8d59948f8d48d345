#pragma shader Effects/SMAA
#pragma pass test=always write=off cull=off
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
    pixel = vec4(step(vec2(THRESHOLD), steps) * step(vec2(most * 0.5), steps), 0.0, 1.0);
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
#else
    vec4 own = texelFetch(_Weights, at, 0);
    float right = texelFetch(_Weights, min(at + ivec2(1, 0), textureSize(_Weights, 0) - 1), 0).a;
    float high = texelFetch(_Weights, min(at + ivec2(0, 1), textureSize(_Weights, 0) - 1), 0).g;
    vec4 shares = vec4(right, high, own.b, own.r);
    vec4 shown = texture(_MainTex, place);
    if (max(shares.x, shares.z) > max(shares.y, shares.w)) shares.yw = vec2(0.0);
    else shares.xz = vec2(0.0);
    float sum = shares.x + shares.y + shares.z + shares.w;
    if (sum > 1e-4)
    {
        vec2 ahead = shares.xy * _Size.zw, back = -shares.zw * _Size.zw;
        shown = (texture(_MainTex, place + ahead) * (shares.x + shares.y) + texture(_MainTex, place + back) * (shares.z + shares.w)) / sum;
    }

    pixel = shown;
#endif
}
#endif
