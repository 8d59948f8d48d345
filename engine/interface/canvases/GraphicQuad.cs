namespace Engine;

/// <summary>A quad in its graphic's own space, with texture coordinates.</summary>
internal readonly record struct GraphicQuad(float Left, float Bottom, float Right, float Top, float ULeft, float VBottom, float URight,
    float VTop);
