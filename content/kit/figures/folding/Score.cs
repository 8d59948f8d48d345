using System;
using System.Collections.Generic;
using System.Runtime.InteropServices;

namespace Vimbrel.Content;

/// <summary>
/// Key poses over time. A pose is a structure of floats. Each float is interpolated smoothly: it passes through the keys without stopping
/// and never overshoots a key at which it changes direction.
/// </summary>
internal sealed class Score<T> where T : unmanaged
{
    private readonly List<(float Time, float[] Pose)> keys = [];

    public Score<T> At(float time, T pose)
    {
        keys.Add((time, Values(ref pose).ToArray()));
        return this;
    }

    public T Read(float time)
    {
        var next = 0;
        while (next < keys.Count && keys[next].Time <= time) next++;
        var (start, from) = keys[Math.Max(next - 1, 0)];
        var (end, to) = keys[Math.Min(next, keys.Count - 1)];
        T result = default;
        var values = Values(ref result);
        if (end <= start || next == 0)
        {
            from.CopyTo(values);
            return result;
        }

        var length = end - start;
        var before = next >= 2 ? keys[next - 2] : default;
        var after = next + 1 < keys.Count ? keys[next + 1] : default;
        float t = (time - start) / length, t2 = t * t, t3 = t2 * t;
        for (var i = 0; i < values.Length; i++)
        {
            var slope = (to[i] - from[i]) / length;
            var leaving = before.Pose is null ? 0f : Pass((from[i] - before.Pose[i]) / (start - before.Time), slope);
            var arriving = after.Pose is null ? 0f : Pass(slope, (after.Pose[i] - to[i]) / (after.Time - end));
            values[i] = (2f * t3 - 3f * t2 + 1f) * from[i] + (t3 - 2f * t2 + t) * length * leaving + (3f * t2 - 2f * t3) * to[i] +
                (t3 - t2) * length * arriving;
        }

        return result;
    }

    // Returns the slope at a key from the slopes on both sides: 0 where the value changes direction, otherwise at most twice the flatter
    // one.
    private static float Pass(float a, float b) => a * b <= 0f ? 0f : 2f * a * b / (a + b);

    private static Span<float> Values(ref T pose) => MemoryMarshal.Cast<T, float>(MemoryMarshal.CreateSpan(ref pose, 1));
}
