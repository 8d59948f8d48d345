using Engine;

namespace QuenbyCore.Rendering;

/// <summary>The materials of one renderer. Touching one gives the renderer copies of its own, so others keep their look.</summary>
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
