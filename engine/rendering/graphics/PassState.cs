namespace Engine;

/// <summary>How a shader's pass treats the picture: what it mixes, tests and writes.</summary>
internal struct PassState
{
    public BlendMode Blend;
    public bool DepthWrite;

    /// <summary>Draws also behind what is there.</summary>
    public bool IgnoresDepth;

    public bool ShowsBothSides;

    /// <summary>Draws a little nearer than the surface it lies on.</summary>
    public bool Offset;

    public StencilTest Stencil;

    /// <summary>Reads the stencil's reference and mask from the properties "_Stencil" and "_StencilMask".</summary>
    public bool StencilFromProperties;

    public static PassState Default => new() { DepthWrite = true, Stencil = StencilTest.None };
}
