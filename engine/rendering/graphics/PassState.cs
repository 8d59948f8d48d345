namespace Engine;

/// <summary>The settings of a shader pass: how it blends, which tests it uses and what it writes.</summary>
internal struct PassState
{
    public BlendMode Blend;
    public bool DepthWrite;

    /// <summary>Whether the pass has no depth test, so that objects in front don't hide it.</summary>
    public bool IgnoresDepth;

    public bool ShowsBothSides;

    /// <summary>Whether the pass draws slightly in front of its surface.</summary>
    public bool Offset;

    public StencilTest Stencil;

    /// <summary>Whether the stencil's reference and mask come from "_Stencil" and "_StencilMask".</summary>
    public bool StencilFromProperties;

    public static PassState Default => new() { DepthWrite = true, Stencil = StencilTest.None };
}
