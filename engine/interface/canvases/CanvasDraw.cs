namespace Engine;

/// <summary>A run of quads that share material and texture. Without a material the interface's own is meant,
/// without a texture a white one.</summary>
internal readonly record struct CanvasDraw(Material? Material, Texture? Texture, int FirstQuad, int QuadCount);
