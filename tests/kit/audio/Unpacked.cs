using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>What tests ask a sound besides what is heard of it.</summary>
public static class Unpacked
{
    /// <summary>So many bytes the unpacked samples of a packed sound take.</summary>
    public static long Of(AudioClip packed) => packed.Packed!.MemoryInUse;
}
