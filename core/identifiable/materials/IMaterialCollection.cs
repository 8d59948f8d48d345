namespace QuenbyCore.Rendering;

/// <summary>The materials of a renderer, in the order of its submeshes.</summary>
public interface IMaterialCollection
{
    string? GetName(int index);
    IMaterial this[int index] { get; }
    int Count { get; }
}
