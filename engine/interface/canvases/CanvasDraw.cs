namespace Engine;

/// <summary>
/// A range of quads with the same material and texture. A null material stands for the interface's default material, a null texture for a
/// white one.
/// </summary>
internal readonly record struct CanvasDraw(Material? Material, Texture? Texture, int FirstQuad, int QuadCount);
