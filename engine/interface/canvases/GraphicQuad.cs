namespace Engine;

/// <summary>A quad of a graphic in the graphic's own space, with its texture coordinates.</summary>
internal readonly record struct GraphicQuad(float Left, float Bottom, float Right, float Top, float ULeft, float VBottom, float URight,
    float VTop);
