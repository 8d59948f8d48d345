namespace QuenbyCore.Rendering;

/// <summary>The materials of something that is drawn, in the order of its parts.</summary>
public interface IMaterialCollection
{
    string? GetName(int index);
    IMaterial this[int index] { get; }
    int Count { get; }
}
