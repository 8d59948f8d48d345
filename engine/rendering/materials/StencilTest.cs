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

    /// <summary>A test that draws all pixels and writes no stencil value.</summary>
    public static StencilTest None => new() { comparison = StencilComparison.Always, readMask = 255 };

    /// <summary>A test that marks objects that sway all the time, such as grass, with a separate bit.</summary>
    internal static StencilTest Sways => Mark(SwaysBit, SwaysBit);

    /// <summary>A test that draws only pixels that belong to swaying objects.</summary>
    internal static StencilTest Swaying => Where(StencilComparison.Equal, SwaysBit, SwaysBit);

    /// <summary>Returns a test that writes a stencil value for every pixel drawn.</summary>
    public static StencilTest Mark(byte reference, byte writeMask = 255) =>
        new() { comparison = StencilComparison.Always, reference = reference, readMask = 255, writeMask = writeMask };

    /// <summary>Returns a test that draws only pixels whose stencil value passes the comparison with the reference value.</summary>
    public static StencilTest Where(StencilComparison comparison, byte reference, byte readMask = 255) =>
        new() { comparison = comparison, reference = reference, readMask = readMask };
}
