using System;
using QuenbyCore.State;

namespace QuenbyCore.Utility;

/// <summary>
/// A linear congruential random number generator. With an explicit seed, loading a save restores the position in the sequence; without one,
/// it starts a new sequence.
/// </summary>
public sealed class LCGRandom(ulong seed) : Randomness.Random
{
    public const ulong MULTIPLIER = 2862933555777941757;
    public const ulong INCREMENT = 3037000493;

    public LCGRandom() : this(0)
    {
    }

    /// <summary>The current state: the last generated number.</summary>
    public ulong Seed { get; private set; } = seed != 0 ? seed : CreateSeed();

    /// <summary>0 if the constructor was called without a seed.</summary>
    public ulong OriginalSeed { get; } = seed;

    public static ulong CreateSeed() => (ulong)DateTime.UtcNow.Ticks;

    public override ulong GetULong() => Seed = unchecked(Seed * MULTIPLIER + INCREMENT);
    public override void SetState(IReader reader) => Seed = OriginalSeed != 0 ? reader.ReadUInt64() : CreateSeed();

    public override void GetState(IWriter writer)
    {
        if (OriginalSeed != 0) writer.Write(Seed);
    }
}
