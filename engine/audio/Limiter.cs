using System;
using System.Numerics;

namespace Engine;

/// <summary>
/// The last bend before the output. Loud moments of a fight reach higher than a loudspeaker can go; they are bent softly instead
/// of being cut off.
/// </summary>
internal static class Limiter
{
    /// <summary>Up to here nothing changes.</summary>
    private const float Knee = 0.6f;

    /// <summary>Nothing gets beyond this.</summary>
    private const float Ceiling = 0.98f;

    public static void Bend(Span<float> samples)
    {
        var i = 0;
        for (; i <= samples.Length - Vector<float>.Count; i += Vector<float>.Count)
            if (Vector.GreaterThanAny(Vector.Abs(new Vector<float>(samples[i..])), new Vector<float>(Knee)))
                BendEach(samples.Slice(i, Vector<float>.Count));
        BendEach(samples[i..]);
    }

    private static void BendEach(Span<float> samples)
    {
        foreach (ref var sample in samples)
        {
            var beyond = MathF.Abs(sample) - Knee;
            if (beyond > 0f) sample = MathF.CopySign(Knee + (Ceiling - Knee) * MathF.Tanh(beyond / (Ceiling - Knee)), sample);
        }
    }
}
