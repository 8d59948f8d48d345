/*
 * Pins down the edge cases of the collection helpers: bit strings, array editing and sorting,
 * wrapped and circular arrays, enumerators and enum lookup. Several helpers take the array by
 * reference and replace it, so the steps within a test build on each other and cannot be
 * reordered. Text turns string arrays into one line, which makes order, length and null entries
 * visible in a single comparison.
 */
using System;
using System.Collections.Generic;
using QuenbyCore.Utility;
using QuenbyCore.Utility.EnumeratorExtensions;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class CollectionTests
{
    [Fact]
    public void Bit_string_grows_when_a_higher_bit_is_used()
    {
        byte[]? bits = null;
        // Even a read allocates: bit 20 lies in byte 20 / 8 = 2, so null becomes an array of three
        // bytes.
        Assert.False(BitString.GetBit(ref bits, 20));
        Assert.Equal(3, bits.Length);
        // Bit 9 is bit 1 of byte 1, hence the value 2. Clearing it later leaves the length at
        // three.
        BitString.SetBit(ref bits, 9, true);
        Assert.Equal([0, 2, 0], bits);
        BitString.SetBit(ref bits, 9, false);
        Assert.Equal([0, 0, 0], bits);

        var mask = new BitStringEnumMask(typeof(DayOfWeek));
        Assert.False(mask.Contains(DayOfWeek.Friday));
        mask.SetBit(5, true);
        // DayOfWeek has no value 12, but the mask stores the bit anyway: byte 1, bit 4, which is
        // 0x10. Friday is 5, giving 0x20 in byte 0.
        mask.SetBit(12, true);
        Assert.True(mask.Contains(DayOfWeek.Friday));
        Assert.Equal([0x20, 0x10], mask.Value);
        Assert.Equal(typeof(DayOfWeek), mask.EnumType);
    }

    [Fact]
    public void Array_items_keep_their_order_when_others_are_inserted_or_removed()
    {
        string?[] letters = ["a", "b"];
        // Inserting past the end pads the gap with nulls: "x" lands at index 5 and indices 2 to 4
        // stay empty.
        ArrayUtility.Insert(ref letters, 5, "x");
        Assert.Equal("a b - - - x", Text(letters));
        Assert.True(ArrayUtility.ResizeToRemoveNullReferences(ref letters!));
        Assert.False(ArrayUtility.ResizeToRemoveNullReferences(ref letters!));
        // Source and target are the same array here. Two items from index 0 go in at index 1, so
        // "a b x" becomes "a a b b x".
        ArrayUtility.Insert(letters, 0, ref letters, 1, 2);
        Assert.Equal("a a b b x", Text(letters));
        Assert.True(ArrayUtility.RemoveLast(ref letters, "a"));
        Assert.True(ArrayUtility.RemoveAll(ref letters, "b"));
        Assert.False(ArrayUtility.Remove(ref letters, "b"));
        Assert.Equal("a x", Text(letters));
        ArrayUtility.AddFirst(ref letters, "0");
        // A count beyond the end is cut off: from "0 a x" everything after index 0 goes.
        ArrayUtility.RemoveIndex(ref letters, 1, 10);
        Assert.Equal("0", Text(letters));
    }

    [Fact]
    public void Sorting_an_array_puts_null_items_first()
    {
        string?[] words = ["c", "a", null, "b"];
        words.SelectionSort();
        Assert.Equal("- a b c", Text(words));
    }

    [Fact]
    public void Read_only_array_can_be_shorter_than_the_array_it_wraps()
    {
        var view = new ReadOnlyArray<int>([1, 2, 3, 4], 2);
        var sum = 0;
        foreach (var number in view) sum += number;
        Assert.Equal(3, sum);
        // The limit is the view's length of 2, although the wrapped array has an item there.
        // Clone, in contrast, returns all four.
        Assert.Throws<IndexOutOfRangeException>(() => view[2]);
        Assert.Equal(4, view.Clone().Length);
    }

    [Fact]
    public void Circular_buffer_keeps_the_newest_items()
    {
        var ring = new CircularBuffer<string>(3);
        foreach (var letter in new[] { "a", "b", "c", "d" }) ring.Push(letter);
        Assert.Equal((3, "d", "c", "b"), (ring.Length, ring[0], ring[1], ring[2]));
    }

    [Fact]
    public void Counting_the_items_of_an_enumerator_consumes_them()
    {
        var odd = new List<int> { 1, 2, 3 }.Where(static number => number % 2 == 1);
        Assert.Equal(2, EnumeratorExtensions.Count(odd));
        // The first count has run the enumerator to its end, so nothing is left.
        Assert.Equal(0, EnumeratorExtensions.Count(odd));
        Assert.Equal("A, NULL, B", new[] { "A", null, "B" }.ToElementString());
    }

    [Theory]
    [InlineData(14, Steps.Ten)]
    [InlineData(15, Steps.Ten)]
    [InlineData(16, Steps.Twenty)]
    [InlineData(-7, Steps.None)]
    public void Undefined_enum_value_is_replaced_by_the_nearest_defined_one(int number, Steps expected)
    {
        Assert.False(EnumUtility.IsValid((Steps)number));
        // 15 is equally far from 10 and 20, and the lower value wins the tie.
        Assert.Equal(expected, EnumUtility.GetNearestValid((Steps)number));
        Assert.True(EnumUtility.TryParse("twenty", out Steps parsed) && parsed == Steps.Twenty);
        Assert.False(EnumUtility.TryParse("thirty", out parsed));
    }

    private static string Text(string?[] letters) => string.Join(" ", Array.ConvertAll(letters, static letter => letter ?? "-"));

    public enum Steps
    {
        None = 0,
        Ten = 10,
        Twenty = 20,
    }
}
