/*
 * Checks random numbers, weighted choice, item sequences and shuffling. Fixed seeds make the
 * results repeatable, so exact values and narrow ranges can be asserted. The save tests write
 * state through a StateTape and load it into a second object, which must carry on where the first
 * one stood.
 */
using System;
using System.Linq;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class RandomAndSequenceTests
{
    [Fact]
    public void Random_generator_returns_a_known_sequence_of_numbers()
    {
        var random = new LCGRandom(1);
        // The first number is the seed 1 × a + c, with the constants of the generator. Each further number follows from the previous one in
        // the same way, modulo 2^64.
        Assert.Equal(new ulong[] { 2862933558814942250, 11788423209769308335, 16127330271062048800 },
            Enumerable.Range(0, 3).Select(_ => random.GetULong()));
        // The first generator has already advanced, so a new one with the same seed is needed. Its
        // first three results match the numbers above: true for even, false for odd.
        var fresh = new LCGRandom(1);
        Assert.Equal([true, false, true, false], Enumerable.Range(0, 4).Select(_ => fresh.GetBool()));
    }

    [Fact]
    public void Seeded_random_generator_continues_its_sequence_after_loading()
    {
        var tape = new StateTape();
        var random = new LCGRandom(7);
        random.GetULong();
        random.GetState(tape.Writer);
        new LCGRandom().GetState(tape.Writer);
        // Drawn after saving, so the loaded generator must produce this second number and not
        // repeat the first.
        var next = random.GetULong();
        var loaded = new LCGRandom(7);
        loaded.SetState(tape.Reader);
        Assert.Equal(next, loaded.GetULong());
        // The seeded source saves a tag, a count of 4 bytes and a state of 8 bytes. The source without a seed saves nothing.
        Assert.Equal(13, tape.Length);
    }

    [Fact]
    public void Random_choice_follows_the_given_weights()
    {
        var random = new LCGRandom(99);
        // All calls draw from the same generator, so adding or reordering them changes the later
        // counts.
        int[] Count(params float[] weights)
        {
            var counts = new int[weights.Length];
            for (var i = 0; i < 4000; i++) counts[random.GetWeightedIndex(weights)]++;
            return counts;
        }

        Assert.Equal([0, 0, 4000], Count(0f, 0f, 1f));
        Assert.Equal(0, Count(1f, 1f, 0f)[2]);
        // A negative weight counts as zero, which leaves 1 and 2 of a total of 3. Index 0 is
        // therefore expected about 4000 / 3 ≈ 1333 times, and the range allows some 235 either
        // way.
        var thirds = Count(1f, -5f, 2f, 0f);
        Assert.Equal((0, 0), (thirds[1], thirds[3]));
        Assert.InRange(thirds[0], 1100, 1570);
        Assert.Throws<ArgumentException>(() => random.GetWeightedIndex([0f, -1f]));
        // An empty or negative range gives its lower bound instead of throwing.
        Assert.Equal((0, 0, 5), (random.Range(0), random.Range(-3), random.Range(5, 5)));
        // The width of this range, 4294967295, does not fit in an int.
        for (var i = 0; i < 100; i++) Assert.InRange(random.Range(int.MinValue, int.MaxValue), int.MinValue, int.MaxValue - 1);
    }

    [Theory]
    [InlineData(SequenceMode.SequentialCycle, "cabca")]
    [InlineData(SequenceMode.Sequential, "ccccc")]
    [InlineData(SequenceMode.Stay, "ccccc")]
    public void Sequence_mode_determines_the_next_item(SequenceMode mode, string expected)
    {
        // The first Get returns the item at the starting index, and only later calls show the
        // step: the cycle wraps from c to a, while Sequential stays on the last item.
        var sequence = new Sequence<char>("abc", 2);
        Assert.Equal(expected, string.Concat(Enumerable.Range(0, 5).Select(_ => sequence.Get(mode))));
    }

    [Fact]
    public void Sequence_continues_at_the_same_item_after_loading()
    {
        var tape = new StateTape();
        new Sequence<char>("abc", SequenceMode.Sequential).GetState(tape.Writer);
        Assert.Equal(0, tape.Length);
        new Sequence<char>("abc", SequenceMode.Sequential, 2).GetState(tape.Writer);
        var loaded = new Sequence<char>("abc", SequenceMode.Sequential, 0);
        loaded.SetState(tape.Reader);
        Assert.Equal(2, loaded.Index);
        // The sequence has become shorter since the save, for example because clips were removed.
        var shorter = new Sequence<char>("a", SequenceMode.Sequential, 0);
        // Each access to Reader starts again at the beginning of the tape, so this loads the same
        // index 2.
        shorter.SetState(tape.Reader);
        Assert.Equal('a', shorter.Get(SequenceMode.Sequential));
    }

    [Fact]
    public void Sequence_rejects_an_index_that_is_out_of_range()
    {
        using var game = new SteppedGame();
        Assert.Null(new Sequence<string>(["a"]).Get(3, SequenceMode.Stay));
        Assert.Equal("Index 3 is not in range.", Assert.Single(game.Log).Message);
        // An empty sequence has no valid index, so it gives null and the next index is -1.
        Assert.Null(new Sequence<string>([]).Get(SequenceMode.Random));
        Assert.Equal(-1, Sequence<string>.GetNextIndex(SequenceMode.Random, 0, 0));
    }

    [Fact]
    public void Shuffling_a_list_moves_every_item()
    {
        var cards = Enumerable.Range(0, 20).ToList();
        cards.Shuffle(new QuenbyRandom(3));
        // Sorting shows that no card was lost or doubled. The next check is stricter than an
        // ordinary shuffle, which may leave a card in its place.
        Assert.Equal(Enumerable.Range(0, 20), cards.Order());
        Assert.DoesNotContain(Enumerable.Range(0, 20), i => cards[i] == i);
    }
}
