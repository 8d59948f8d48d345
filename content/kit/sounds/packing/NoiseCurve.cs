using System;
using System.Linq;
using System.Numerics;

namespace Vimbrel.Content;

/// <summary>
/// Chooses how coarsely each frequency of a block can be stored without an audible difference. The curve has levels at some positions and
/// straight lines between them.
/// </summary>
internal sealed class NoiseCurve
{
    /// <summary>The lowest of the decoder's 256 volume levels, and the difference between two adjacent levels, in decibels.</summary>
    private const float Lowest = -140f, Height = 140f / 256f;
    private const int Step = 4, Levels = 256 / Step, LevelBits = 6;

    private const int Group = 8;

    /// <summary>
    /// Number of decibels by which the noise caused by compression must be quieter than the sound, so that it is inaudible. The first value
    /// is for tones, the second for sounds that are noise themselves.
    /// </summary>
    private const float BelowTones = 20f, BelowRush = 12f;

    /// <summary>
    /// Loud frequencies mask noise at neighbouring frequencies. Decrease of this masking per position of the curve in decibels, towards
    /// higher and towards lower frequencies.
    /// </summary>
    private const float Up = 12f, Down = 20f;

    /// <summary>Lower limits of the curve in decibels, for long and for short blocks. Noise below them is inaudible.</summary>
    private const float Silence = -102f, SilenceInShort = -93f;

    private static readonly float[] Amplitudes =
        [.. Enumerable.Range(1, 256).Select(static i => MathF.Pow(10f, (Lowest + i * Height) / 20f))];

    private readonly CodeBook book;
    private readonly int size;
    private readonly int[] places;

    /// <summary>Indices of the curve's positions, sorted from low to high frequencies.</summary>
    private readonly int[] sorted;

    /// <summary>
    /// For each position of the curve, the indices of the closest positions to its left and right. Only positions that are stored before it
    /// are considered.
    /// </summary>
    private readonly (int Left, int Right)[] neighbours;

    private readonly float[] energies;
    private readonly int[] heights;
    private readonly bool[] isDrawn;

    /// <param name="size">Number of frequencies.</param>
    /// <param name="between">All positions of the curve except the first and the last. Their number must be a multiple of eight.</param>
    public NoiseCurve(CodeBook book, int size, params ReadOnlySpan<int> between)
    {
        (this.book, this.size) = (book, size);
        // The middle position is stored first, then the quarters and so on, so that each level can be predicted from its neighbours.
        var inner = between.ToArray();
        places = [0, size, .. Enumerable.Range(0, inner.Length)
            .OrderByDescending(i => BitOperations.TrailingZeroCount(i + 1)).ThenBy(static i => i).Select(i => inner[i])];
        sorted = [.. Enumerable.Range(0, places.Length).OrderBy(i => places[i])];
        neighbours = [.. places.Select((place, i) => (
            Enumerable.Range(0, i).Where(other => places[other] < place).DefaultIfEmpty().MaxBy(other => places[other]),
            Enumerable.Range(0, i).Where(other => places[other] > place).DefaultIfEmpty().MinBy(other => places[other])))];
        energies = new float[places.Length];
        heights = new int[places.Length];
        isDrawn = new bool[places.Length];
    }

    public void WriteSetup(BitWriter bits, int bookNumber)
    {
        var groups = (places.Length - 2) / Group;
        bits.Write(1, 16);
        bits.Write((uint)groups, 5);
        for (var i = 0; i < groups; i++) bits.Write(0, 4);
        bits.Write(Group - 1, 3);
        bits.Write(0, 2);
        bits.Write((uint)bookNumber + 1, 8);
        bits.Write(Step - 1, 2);
        var width = BitOperations.Log2((uint)size);
        bits.Write((uint)width, 4);
        foreach (var place in places.AsSpan(2)) bits.Write((uint)place, width);
    }

    /// <summary>Chooses the curve for a spectrum and adds it to the draft.</summary>
    /// <param name="steps">Receives the step size for each frequency.</param>
    public void Follow(ReadOnlySpan<float> spectrum, Span<float> steps, Draft draft)
    {
        Listen(spectrum);
        draft.Add(1, 1);
        draft.Add(heights[0] = LevelOf(0), LevelBits);
        draft.Add(heights[1] = LevelOf(1), LevelBits);
        Array.Fill(isDrawn, false);
        isDrawn[0] = isDrawn[1] = true;
        for (var i = 2; i < places.Length; i++)
        {
            var (left, right) = neighbours[i];
            var guess = heights[left] + (heights[right] - heights[left]) * (places[i] - places[left]) / (places[right] - places[left]);
            var away = LevelOf(i) - guess;
            heights[i] = guess + away;
            if (away != 0) isDrawn[i] = isDrawn[left] = isDrawn[right] = true;
            // The difference from the predicted level is stored as a number without a sign: 0, -1, 1, -2, 2 and so on become 0, 1, 2, 3, 4.
            // When one side has no values left, those of the other side follow in order.
            var room = Math.Min(guess, Levels - guess);
            draft.Add(away >= room ? away + guess : away < -room ? Levels - 1 - guess - away : away >= 0 ? 2 * away : -2 * away - 1, book);
        }

        Draw(steps);
    }

    private int LevelOf(int place) => Math.Clamp((int)MathF.Round(((energies[place] - Lowest) / Height - 1) / Step), 0, Levels - 1);

    /// <summary>Calculates the maximum level of inaudible noise at each position, in decibels.</summary>
    private void Listen(ReadOnlySpan<float> spectrum)
    {
        for (var i = 0; i < sorted.Length; i++)
        {
            var place = places[sorted[i]];
            var from = i == 0 ? 0 : (places[sorted[i - 1]] + place) / 2;
            var to = i == sorted.Length - 1 ? size : Math.Max(from + 1, (place + places[sorted[i + 1]]) / 2);
            var energy = 0f;
            for (var at = from; at < to; at++)
            {
                // The energy of a steady tone at a single frequency fluctuates from block to block. Adding the difference between the two
                // neighbouring frequencies compensates for this.
                var slope = (at + 1 < size ? spectrum[at + 1] : 0f) - (at > 0 ? spectrum[at - 1] : 0f);
                energy += spectrum[at] * spectrum[at] + slope * slope;
            }

            // Between 1 and 8 kHz, sounds are increasingly treated as noise instead of tones.
            var rush = Math.Clamp(MathF.Log2(Math.Max(place, 1) * (Tape.Rate / 2000f) / size) / 3f, 0f, 1f);
            energies[sorted[i]] = 10f * MathF.Log10(energy / (to - from) + 1e-14f) - BelowTones + (BelowTones - BelowRush) * rush;
        }

        for (var i = 1; i < sorted.Length; i++)
            energies[sorted[i]] = Math.Max(energies[sorted[i]], energies[sorted[i - 1]] - Up);
        for (var i = sorted.Length - 2; i >= 0; i--)
            energies[sorted[i]] = Math.Max(energies[sorted[i]], energies[sorted[i + 1]] - Down);
        foreach (ref var energy in energies.AsSpan()) energy = Math.Max(energy, size < 1024 ? SilenceInShort : Silence);
    }

    /// <summary>
    /// Calculates the step size of each frequency from the curve's levels and the straight lines between them. The lines must be rounded
    /// exactly as in a decoder.
    /// </summary>
    private void Draw(Span<float> steps)
    {
        int x = 0, y = heights[0] * Step;
        foreach (var next in sorted.AsSpan(1))
        {
            if (!isDrawn[next]) continue;
            int width = places[next] - x, rise = heights[next] * Step - y;
            int whole = rise / width, rest = Math.Abs(rise % width), sign = Math.Sign(rise);
            for (int i = 0, error = 0; i < width; i++)
            {
                steps[x + i] = Amplitudes[y];
                y += whole;
                error += rest;
                if (error < width) continue;
                error -= width;
                y += sign;
            }

            (x, y) = (places[next], heights[next] * Step);
        }
    }
}
