using Engine;

/// <summary>Marks a position at which level designers test the hero.</summary>
public sealed class DebugMoveCharacter : Component
{
    public bool testingMode;
    public Transform? player;
    public Mesh? playerMesh;

    protected override void OnStart() => player = player.OrNull() ?? PlayerManager.Transform;
}
