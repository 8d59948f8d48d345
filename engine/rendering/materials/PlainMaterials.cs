/*
 * Creates each material when it is first read and returns the same instance afterwards, so a
 * change to it affects all its users. The registered callback drops all four, and the next read
 * creates a new one.
 */
namespace Engine;

/// <summary>Default materials for renderers without a material.</summary>
internal static class PlainMaterials
{
    private static Material? sprite, particle, line, canvas;

    static PlainMaterials() => CleanStart.Register(() => sprite = particle = line = canvas = null);

    public static Material Sprite => sprite ??= new Material("Level/Sprite") { Name = "Sprite" };
    public static Material Particle => particle ??= new Material("Level/Particle") { Name = "Particle" };
    public static Material Line => line ??= new Material("Level/Trail") { Name = "Line" };
    public static Material Canvas => canvas ??= new Material("Interface/Plain") { Name = "Interface" };
}
