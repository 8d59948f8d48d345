using System;

namespace Engine;

/// <summary>
/// Determines which pixels a material can draw, based on the stencil values of previous draw calls, and which stencil value it writes.
/// </summary>
[Serializable]
public struct StencilTest
{
    private const byte SwaysBit = 128;

    public StencilComparison comparison;
    public byte reference;
    public byte readMask;
    public byte writeMask;

    /// <summary>Draws all pixels and writes no stencil value.</summary>
    public static StencilTest None => new() { comparison = StencilComparison.Always, readMask = 255 };

    /// <summary>Marks the pixels of objects that sway all the time, such as grass, with a stencil bit of their own.</summary>
    internal static StencilTest Sways => Mark(SwaysBit, SwaysBit);

    /// <summary>Draws only pixels of swaying objects.</summary>
    internal static StencilTest Swaying => Where(StencilComparison.Equal, SwaysBit, SwaysBit);

    /// <summary>Writes a stencil value for every pixel drawn.</summary>
    public static StencilTest Mark(byte reference, byte writeMask = 255) =>
        new() { comparison = StencilComparison.Always, reference = reference, readMask = 255, writeMask = writeMask };

    /// <summary>Draws only pixels whose stencil value passes the comparison with the reference value.</summary>
    public static StencilTest Where(StencilComparison comparison, byte reference, byte readMask = 255) =>
        new() { comparison = comparison, reference = reference, readMask = readMask };
}
