using System;

namespace Vimbrel.Content;

/// <summary>The little theatre around the players: four ways between soft walls, each a little longer than the last.</summary>
internal sealed class Room
{
    private static readonly double[] Ways = [0.0197, 0.0239, 0.0311, 0.0373];

    private readonly float[][] lines = new float[4][];
    private readonly int[] at = new int[4];
    private readonly float[] dark = new float[4];
    private readonly float[] loss = new float[4];
    private readonly float darkness;

    /// <param name="seconds">Until the room is silent again (-60 dB).</param>
    public Room(double seconds, double darkness = 0.35)
    {
        this.darkness = (float)darkness;
        for (var i = 0; i < 4; i++)
        {
            lines[i] = new float[(int)(Ways[i] * Tape.Rate)];
            loss[i] = (float)Math.Pow(10, -3 * Ways[i] / seconds);
        }
    }

    /// <summary>Adds the room to what is heard. A loop passes twice: the first time only fills the room with its end.</summary>
    public void Fill(float[] left, float[] right, float amount, bool loops)
    {
        if (loops) Pass(left, right, 0f);
        Pass(left, right, amount);
    }

    private void Pass(float[] left, float[] right, float amount)
    {
        Span<float> back = stackalloc float[4];
        for (var i = 0; i < left.Length; i++)
        {
            var sum = 0f;
            for (var line = 0; line < 4; line++)
            {
                dark[line] += (lines[line][at[line]] * loss[line] - dark[line]) * (1f - darkness);
                back[line] = dark[line];
                sum += back[line];
            }

            // Every wall sends sound to all the others.
            sum *= 0.5f;
            float l = left[i], r = right[i];
            for (var line = 0; line < 4; line++)
            {
                lines[line][at[line]] = (line % 2 == 0 ? l : r) + back[line] - sum;
                if (++at[line] == lines[line].Length) at[line] = 0;
            }

            if (amount == 0f) continue;
            var isOneEar = ReferenceEquals(left, right);
            left[i] = l + (isOneEar ? (back[0] - back[1] + back[2] - back[3]) * 0.7f : back[0] - back[2]) * amount;
            if (!isOneEar) right[i] = r + (back[1] - back[3]) * amount;
        }
    }
}
