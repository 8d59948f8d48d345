using System;

namespace Vimbrel.Content;

/// <summary>Adds the reverb of a small theatre: a network of eight delay lines, each of which feeds all others.</summary>
internal sealed class Room
{
    private const int Count = 8;

    // Delays in seconds. None is a multiple of another, which would give the reverb an audible pitch.
    private static readonly double[] Ways = [0.0131, 0.0173, 0.0199, 0.0239, 0.0283, 0.0331, 0.0379, 0.0433];

    private readonly float[][] lines = new float[Count][];
    private readonly int[] at = new int[Count];
    private readonly float[] back = new float[Count];
    private readonly float[] loss = new float[Count];
    private readonly float darkness;
    private readonly double seconds;

    /// <param name="seconds">Seconds until the reverb has faded by 60 dB.</param>
    /// <param name="darkness">Share of the high frequencies that is absorbed at each reflection, 0 to 1.</param>
    public Room(double seconds, double darkness = 0.4)
    {
        (this.seconds, this.darkness) = (seconds, (float)darkness);
        for (var i = 0; i < Count; i++)
        {
            lines[i] = new float[(int)(Ways[i] * Tape.Rate)];
            loss[i] = (float)Math.Pow(10, -3 * Ways[i] / seconds);
        }
    }

    /// <summary>Adds reverb to a sound. In a loop, the reverb of the end is heard at the beginning.</summary>
    public void Fill(float[] left, float[] right, float amount, bool loops)
    {
        var end = loops ? Math.Min(left.Length, (int)(2 * seconds * Tape.Rate)) : 0;
        Pass(left.AsSpan(left.Length - end), right.AsSpan(right.Length - end), 0f);
        Pass(left, right, amount);
    }

    private void Pass(Span<float> left, Span<float> right, float amount)
    {
        var isOneEar = left == right;
        for (var i = 0; i < left.Length; i++)
        {
            float sum = 0f, toLeft = 0f, toRight = 0f;
            for (var line = 0; line < Count; line++)
            {
                back[line] += (lines[line][at[line]] * loss[line] - back[line]) * (1f - darkness);
                sum += back[line];
                var heard = (line & 2) == 0 ? back[line] : -back[line];
                if ((line & 1) == 0) toLeft += heard;
                else toRight += heard;
            }

            sum *= 2f / Count;
            float l = left[i], r = right[i];
            for (var line = 0; line < Count; line++)
            {
                lines[line][at[line]] = ((line & 1) == 0 ? l : r) + back[line] - sum;
                if (++at[line] == lines[line].Length) at[line] = 0;
            }

            left[i] = l + (isOneEar ? (toLeft + toRight) * 0.7f : toLeft) * amount;
            if (!isOneEar) right[i] = r + toRight * amount;
        }
    }
}
