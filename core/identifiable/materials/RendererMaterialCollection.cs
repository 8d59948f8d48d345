using Engine;

namespace QuenbyCore.Rendering;

/// <summary>
/// The materials of one renderer. Accessing a material gives the renderer its own copy, so that other renderers aren't affected.
/// </summary>
public sealed class RendererMaterialCollection(Renderer renderer) : MaterialCollection
{
    protected override int AllocationCount => renderer.SharedMaterials.Length;

    public override string? GetName(int index)
    {
        if (!renderer.Exists() || index < 0 || index >= renderer.SharedMaterials.Length) return null;
        return renderer.SharedMaterials[index].OrNull()?.Name;
    }

    protected override MaterialWrapper CreateMaterialWrapper(int index) => new(renderer.Materials[index]!);
}
