namespace Engine;

/// <summary>A piece of a graphic in its own space, with the part of the texture that it shows.</summary>
internal readonly record struct GraphicQuad(float Left, float Bottom, float Right, float Top, float ULeft, float VBottom, float URight,
    float VTop);
