using Engine;
using QuenbyCore.Rendering;

namespace QuenbyCore.Identifiable;

/// <summary>The single material of a projector.</summary>
public sealed class ProjectorMaterialCollection(Projector projector) : MaterialCollection
{
    protected override int AllocationCount => 1;

    public override string? GetName(int index) => index == 0 ? projector.Material?.Name : null;

    // Copied, because the original material is shared with other projectors and with later visits to the level.
    protected override MaterialWrapper CreateMaterialWrapper(int index) => new(projector.Material = new Material(projector.Material!));
}
