using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Lets the level enable and disable a navmesh obstacle, and saves its state.</summary>
public sealed class ControlledNavMeshObstacle : ErrorLessStateBehaviour, IEnableable
{
    public NavigationObstacle navMeshObstacle = null!;

    public bool IsActive
    {
        get => navMeshObstacle.Enabled;
        set => navMeshObstacle.Enabled = value;
    }

    public override void SetState(IReader reader) => IsActive = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(IsActive);

    protected override void OnReset() => navMeshObstacle = navMeshObstacle.OrNull() ?? Get<NavigationObstacle>()!;
}
