using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;

namespace Vimbrel.Content;

/// <summary>A codebook that assigns short bit patterns to frequent entries. An entry can represent several small numbers at once.</summary>
internal sealed class CodeBook
{
    private readonly int dimensions;
    private readonly int least;
    private readonly int step;
    private readonly int numbers;
    private readonly int[] counts;
    private readonly int[] lengths;
    private readonly uint[] words;

    /// <summary>Creates a codebook for the numbers from 0 to <paramref name="entries"/> - 1.</summary>
    public CodeBook(int entries, int dimensions = 1)
    {
        counts = new int[entries];
        lengths = new int[entries];
        words = new uint[entries];
        this.dimensions = dimensions;
    }

    /// <summary>
    /// Creates a codebook in which each entry represents several numbers. The numbers lie between -<c>most</c> and <c>most</c>, at
    /// intervals of <c>step</c>.
    /// </summary>
    public CodeBook(int dimensions, int most, int step) : this((int)Math.Pow(2 * most / step + 1, dimensions), dimensions) =>
        (least, this.step, numbers) = (-most, step, 2 * most / step + 1);

    /// <summary>Index of this codebook among all codebooks of a sound.</summary>
    public int Number { get; set; }

    public void Count(int entry) => counts[entry]++;

    public void Write(BitWriter bits, int entry) => bits.Write(words[entry], lengths[entry]);

    /// <summary>Chooses the bit patterns and writes their description. Must be called after all entries have been counted.</summary>
    public void WriteSetup(BitWriter bits)
    {
        ChooseLengths();
        ChooseWords();
        bits.Write(0x564342, 24);
        bits.Write((uint)dimensions, 16);
        bits.Write((uint)lengths.Length, 24);
        // Two flags: the lengths aren't in ascending order, and some entries are unused.
        bits.Write(0b10, 2);
        foreach (var length in lengths)
        {
            bits.Write(length > 0 ? 1u : 0u, 1);
            if (length > 0) bits.Write((uint)length - 1, 5);
        }

        bits.Write(numbers > 0 ? 1u : 0u, 4);
        if (numbers == 0) return;
        bits.Write(Float(least), 32);
        bits.Write(Float(step), 32);
        var width = BitOperations.Log2((uint)numbers) + 1;
        bits.Write((uint)width - 1, 4);
        bits.Write(0, 1);
        for (var i = 0u; i < numbers; i++) bits.Write(i, width);
    }

    /// <summary>
    /// Chooses the lengths of the bit patterns with Huffman's algorithm: the two rarest groups of entries are merged repeatedly, which adds
    /// one bit to all of their patterns.
    /// </summary>
    private void ChooseLengths()
    {
        // At least two entries get a bit pattern, because a single entry would have zero bits, which some decoders don't accept.
        for (var entry = 0; entry < 2; entry++) counts[entry] = Math.Max(counts[entry], 1);
        var queue = new PriorityQueue<int[], (long Count, int Entry)>();
        for (var entry = 0; entry < counts.Length; entry++)
            if (counts[entry] > 0) queue.Enqueue([entry], (counts[entry], entry));
        while (queue.TryDequeue(out var rare, out var first) && queue.TryDequeue(out var next, out var second))
        {
            int[] joined = [.. rare, .. next];
            foreach (var entry in joined) lengths[entry]++;
            queue.Enqueue(joined, (first.Count + second.Count, Math.Min(first.Entry, second.Entry)));
        }
    }

    /// <summary>
    /// Assigns bit patterns to the entries in order. Each entry gets the first free position in the code tree, because the decoder assigns
    /// the positions in the same way.
    /// </summary>
    private void ChooseWords()
    {
        // The free nodes of the code tree, from left to right. The further left a node is, the deeper it is in the tree.
        var free = new List<(uint Word, int Depth)> { (0, 0) };
        for (var entry = 0; entry < lengths.Length; entry++)
        {
            if (lengths[entry] == 0) continue;
            var at = free.FindIndex(place => place.Depth <= lengths[entry]);
            var (word, depth) = free[at];
            free.RemoveAt(at);
            // Descends the code tree to the entry's position. At each level, the branch that isn't taken stays free for later entries.
            for (; depth < lengths[entry]; depth++) free.Insert(at, (word | 1u << depth, depth + 1));
            words[entry] = word;
        }
    }

    private static uint Float(int value) => (value < 0 ? 1u << 31 : 0) | 788u << 21 | (uint)Math.Abs(value);
}
