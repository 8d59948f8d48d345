using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Vimbrel.Content;

/// <summary>
/// Key poses over time. A pose is a plain structure of floats; between two keys every one of them glides,
/// passes through keys on its way without a stop, and never swings beyond a key where it turns back.
/// </summary>
internal sealed class Score<T> where T : unmanaged
{
    private readonly List<(float Time, T Pose)> keys = [];

    public Score<T> At(float time, T pose)
    {
        keys.Add((time, pose));
        return this;
    }

    public T Read(float time)
    {
        var next = 0;
        while (next < keys.Count && keys[next].Time <= time) next++;
        if (next == 0) return keys[0].Pose;
        if (next == keys.Count) return keys[^1].Pose;

        var result = keys[next].Pose;
        ReadOnlySpan<float> before = Values(keys[Math.Max(next - 2, 0)].Pose), from = Values(keys[next - 1].Pose), to = Values(keys[next].Pose), after = Values(keys[Math.Min(next + 1, keys.Count - 1)].Pose);
        float start = keys[next - 1].Time, length = keys[next].Time - start, t = (time - start) / length;
        float lengthBefore = next >= 2 ? start - keys[next - 2].Time : 0f, lengthAfter = next + 1 < keys.Count ? keys[next + 1].Time - keys[next].Time : 0f;
        var values = MemoryMarshal.Cast<T, float>(MemoryMarshal.CreateSpan(ref result, 1));
        for (var i = 0; i < values.Length; i++)
        {
            var slope = (to[i] - from[i]) / length;
            var slopeIn = lengthBefore > 0f ? Pass((from[i] - before[i]) / lengthBefore, slope) : 0f;
            var slopeOut = lengthAfter > 0f ? Pass(slope, (after[i] - to[i]) / lengthAfter) : 0f;
            float t2 = t * t, t3 = t2 * t;
            values[i] = (2f * t3 - 3f * t2 + 1f) * from[i] + (t3 - 2f * t2 + t) * length * slopeIn + (3f * t2 - 2f * t3) * to[i] + (t3 - t2) * length * slopeOut;
        }

        return result;
    }

    // The slope at a key between two stretches: none where the value turns back, else never steeper than either allows.
    private static float Pass(float a, float b) => a * b <= 0f ? 0f : 2f * a * b / (a + b);

    private static ReadOnlySpan<float> Values(in T pose) => MemoryMarshal.Cast<T, float>(new T[] { pose });
}
