using System;

namespace QuenbyCore.Utility;

/// <summary>The runtime's own source of chance with a seed.</summary>
public sealed class QuenbyRandom(int seed)
{
    private System.Random random = new(seed);

    public QuenbyRandom() : this(Guid.NewGuid().GetHashCode())
    {
    }

    /// <summary>Setting the number alone does not begin anew; <see cref="SetSeed"/> does.</summary>
    public int Seed { get; set; } = seed;

    public void SetSeed(int seed)
    {
        random = new System.Random(seed);
        Seed = seed;
    }

    public int Range(int minInclusive, int maxExclusive) => random.Next(minInclusive, maxExclusive);
    public float Range(float minInclusive, float maxExclusive) => (maxExclusive - minInclusive) * (float)random.NextDouble() + minInclusive;
}
