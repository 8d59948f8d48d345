/*
 * With a given generator, swaps each item from the last down to the second with one at a lower
 * index: Range excludes its upper bound i, so never with itself.
 */
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Shuffles a list so that no item keeps its position.</summary>
public static class FisherYatesShuffle
{
    public static void Shuffle<T>(this IList<T> list, QuenbyRandom? random = null)
    {
        for (var i = list.Count - 1; i > 0; i--)
        {
            var other = GetRandomIndex(random, 0, i);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }

    public static int GetRandomIndex(QuenbyRandom? random, int min, int max) => random?.Range(min, max) ?? SharedRandom.Range(min, max);
}
