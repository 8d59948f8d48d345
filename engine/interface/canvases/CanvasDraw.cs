namespace Engine;

/// <summary>Quads with the same material and texture. Null stands for the interface's default material, or for a white texture.</summary>
internal readonly record struct CanvasDraw(Material? Material, Texture? Texture, int FirstQuad, int QuadCount);
