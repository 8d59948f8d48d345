using System;

namespace Engine;

/// <summary>Which pixels a material may touch, by the marks that others left, and what mark it leaves itself.</summary>
[Serializable]
public struct StencilTest
{
    private const byte SwaysBit = 128;

    public StencilComparison comparison;
    public byte reference;
    public byte readMask;
    public byte writeMask;

    /// <summary>Draws everywhere and leaves no mark.</summary>
    public static StencilTest None => new() { comparison = StencilComparison.Always, readMask = 255 };

    /// <summary>Marks what always sways, such as grass, with a bit of its own.</summary>
    internal static StencilTest Sways => Mark(SwaysBit, SwaysBit);

    /// <summary>Draws only where something sways.</summary>
    internal static StencilTest Swaying => Where(StencilComparison.Equal, SwaysBit, SwaysBit);

    /// <summary>Marks every pixel drawn.</summary>
    public static StencilTest Mark(byte reference, byte writeMask = 255) =>
        new() { comparison = StencilComparison.Always, reference = reference, readMask = 255, writeMask = writeMask };

    /// <summary>Draws only where the comparison of the reference with the mark holds.</summary>
    public static StencilTest Where(StencilComparison comparison, byte reference, byte readMask = 255) =>
        new() { comparison = comparison, reference = reference, readMask = readMask };
}
