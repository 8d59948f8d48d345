namespace Engine;

/// <summary>All of a view that has to stay the same for its picture to be kept; the eye may slide.</summary>
internal readonly record struct StillView(int Width, int Height, TextureFormat Format, Quaternion Rotation, float Near, float Far,
    int Layers, Color Background, bool IsSmooth, int TextureMipLimit, int Generation);
