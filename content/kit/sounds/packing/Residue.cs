using System;
using System.Linq;

namespace Vimbrel.Content;

/// <summary>
/// Writes the spectral values of a block, alternating between both channels, as multiples of the step sizes from each channel's noise
/// curve. Each part of the block uses the codebook that fits its largest number.
/// </summary>
internal sealed class Residue
{
    private const int Part = 32, PartsInWord = 4;

    /// <summary>
    /// "Reach" is the largest number that a single codebook can store. Greater numbers are split into up to "LargeSteps" steps of the size
    /// "LargeStep" and a remainder.
    /// </summary>
    private const int Reach = 15, LargeStep = 2 * Reach + 1, LargeSteps = 16, Most = LargeSteps * LargeStep + Reach;

    private readonly CodeBook kinds;

    /// <summary>
    /// The codebooks, each with the count of numbers per entry and the largest possible number. Large numbers are first written in large
    /// steps; the last codebook stores their remainders.
    /// </summary>
    private readonly (CodeBook Book, int Numbers, int Most)[] kindBooks =
        [BookFor(4, 1), BookFor(4, 2), BookFor(2, 4), BookFor(2, 8), BookFor(2, Reach), BookFor(2, Reach)];

    private readonly CodeBook large = new(2, LargeSteps * LargeStep, LargeStep);

    /// <summary>The kind of each part of the block: 0 is silence, other values are the number of the codebook.</summary>
    private readonly int[] kind;

    public Residue(int size)
    {
        kinds = new CodeBook((int)Math.Pow(kindBooks.Length + 1, PartsInWord), PartsInWord);
        kind = new int[size / Part];
    }

    /// <summary>All codebooks, in the order in which the header refers to them.</summary>
    public CodeBook[] Books => [kinds, .. kindBooks.Select(static kind => kind.Book), large];

    public void WriteSetup(BitWriter bits, int firstBook)
    {
        bits.Write(2, 16);
        bits.Write(0, 24);
        bits.Write((uint)(kind.Length * Part), 24);
        bits.Write(Part - 1, 24);
        bits.Write((uint)kindBooks.Length, 6);
        bits.Write((uint)firstBook, 8);
        // A block is divided into parts of several kinds. The first kind is silence and needs no codebook; the last kind is written in two
        // passes.
        bits.Write(0, 4);
        for (var i = 1; i <= kindBooks.Length; i++) bits.Write(i == kindBooks.Length ? 3u : 1u, 4);
        for (var i = 1; i < kindBooks.Length; i++) bits.Write((uint)(firstBook + i), 8);
        bits.Write((uint)(firstBook + kindBooks.Length + 1), 8);
        bits.Write((uint)(firstBook + kindBooks.Length), 8);
    }

    public void Write(Span<int> steps, Draft draft)
    {
        var parts = steps.Length / Part;
        for (var i = 0; i < parts; i++) kind[i] = KindOf(steps.Slice(i * Part, Part));
        for (var i = 0; i < parts; i++)
        {
            if (i % PartsInWord == 0)
            {
                var word = 0;
                for (var next = i; next < i + PartsInWord; next++) word = word * (kindBooks.Length + 1) + kind[next];
                draft.Add(word, kinds);
            }

            if (kind[i] == 0) continue;
            var part = steps.Slice(i * Part, Part);
            if (kind[i] < kindBooks.Length) Write(part, kindBooks[kind[i] - 1], draft);
            else WriteLarge(part, draft);
        }

        for (var i = 0; i < parts; i++)
            if (kind[i] == kindBooks.Length) Write(steps.Slice(i * Part, Part), kindBooks[^1], draft);
    }

    private static (CodeBook Book, int Numbers, int Most) BookFor(int numbers, int most) =>
        (new CodeBook(numbers, most, step: 1), numbers, most);

    private int KindOf(ReadOnlySpan<int> part)
    {
        var most = 0;
        foreach (var step in part) most = Math.Max(most, Math.Abs(step));
        if (most == 0) return 0;
        for (var i = 0; i < kindBooks.Length; i++)
            if (most <= kindBooks[i].Most) return i + 1;
        return kindBooks.Length;
    }

    private static void Write(ReadOnlySpan<int> part, (CodeBook Book, int Numbers, int Most) kind, Draft draft)
    {
        for (var at = 0; at < part.Length; at += kind.Numbers)
        {
            var entry = 0;
            for (var i = kind.Numbers - 1; i >= 0; i--) entry = entry * (2 * kind.Most + 1) + part[at + i] + kind.Most;
            draft.Add(entry, kind.Book);
        }
    }

    /// <summary>Writes the numbers rounded to large steps, and leaves the remainders in <c>part</c> for the second pass.</summary>
    private void WriteLarge(Span<int> part, Draft draft)
    {
        for (var at = 0; at < part.Length; at += 2)
            draft.Add(Large(ref part[at]) + (2 * LargeSteps + 1) * Large(ref part[at + 1]), large);

        static int Large(ref int step)
        {
            step = Math.Clamp(step, -Most, Most);
            var steps = (int)Math.Round(step / (double)LargeStep);
            step -= steps * LargeStep;
            return steps + LargeSteps;
        }
    }
}
