using Engine;
using QuenbyCore.Rendering;

namespace QuenbyCore.Identifiable;

/// <summary>The one material of a projector.</summary>
public sealed class ProjectorMaterialCollection(Projector projector) : MaterialCollection
{
    protected override int AllocationCount => 1;

    public override string? GetName(int index) => index == 0 ? projector.Material?.Name : null;

    // A copy: the projector shares its material with others, and with the next visit to the level.
    protected override MaterialWrapper CreateMaterialWrapper(int index) => new(projector.Material = new Material(projector.Material!));
}
