namespace Engine;

/// <summary>How a shader's pass treats the picture: what it mixes, tests and writes.</summary>
internal struct PassState
{
    public BlendMode Blend;
    public bool DepthWrite;
    public DepthTest DepthTest;
    public CullMode Cull;

    /// <summary>Draws a little nearer than the surface it lies on.</summary>
    public bool Offset;

    /// <summary>Off for passes that only leave depth or stencil marks.</summary>
    public bool Color;

    public StencilTest Stencil;

    /// <summary>Reads the stencil's reference and mask from the properties "_Stencil" and "_StencilMask".</summary>
    public bool StencilFromProperties;

    public static PassState Default => new() { DepthWrite = true, DepthTest = DepthTest.LessOrEqual, Cull = CullMode.Back, Color = true, Stencil = StencilTest.None };
}
