using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Gives tests access to the memory that sounds use.</summary>
public static class Unpacked
{
    /// <summary>Returns the number of bytes that the decoded samples of a compressed clip use.</summary>
    public static long Of(AudioClip packed) => packed.Packed!.MemoryInUse;
}
