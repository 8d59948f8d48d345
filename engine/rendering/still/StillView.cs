namespace Engine;

/// <summary>The properties of a view that must stay the same for its cached image to remain valid. The camera may still move.</summary>
internal readonly record struct StillView(int Width, int Height, TextureFormat Format, Quaternion Rotation, float Near, float Far,
    int Layers, Color Background, bool IsSmooth, int TextureMipLimit, int Generation);
