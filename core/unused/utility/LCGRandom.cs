using System;
using QuenbyCore.State;

namespace QuenbyCore.Utility;

/// <summary>A linear congruential source of chance. With a seed of its own it goes on where the save was
/// made; without, each load begins anew.</summary>
public sealed class LCGRandom(ulong seed) : Randomness.Random
{
    public const ulong MULTIPLIER = 2862933555777941757;
    public const ulong INCREMENT = 3037000493;

    public LCGRandom() : this(0)
    {
    }

    /// <summary>The state, which is also the number given last.</summary>
    public ulong Seed { get; private set; } = seed != 0 ? seed : CreateSeed();

    /// <summary>0 when none was given.</summary>
    public ulong OriginalSeed { get; } = seed;

    public static ulong CreateSeed() => (ulong)DateTime.UtcNow.Ticks;

    public override ulong GetULong() => Seed = unchecked(Seed * MULTIPLIER + INCREMENT);
    public override void SetState(IReader reader) => Seed = OriginalSeed != 0 ? reader.ReadUInt64() : CreateSeed();

    public override void GetState(IWriter writer)
    {
        if (OriginalSeed != 0) writer.Write(Seed);
    }
}
