using System;
using System.Numerics;

namespace Engine;

/// <summary>Compresses loud samples softly at the end of the mix, so that many simultaneous sounds don't cause clipping.</summary>
internal static class Limiter
{
    /// <summary>Samples up to this amplitude aren't changed.</summary>
    private const float Knee = 0.6f;

    /// <summary>Maximum amplitude of the result.</summary>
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
