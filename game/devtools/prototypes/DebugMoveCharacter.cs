using Engine;

/// <summary>Marks a place where makers of levels try the hero out.</summary>
public sealed class DebugMoveCharacter : Component
{
    public bool testingMode;
    public Transform? player;
    public Mesh? playerMesh;

    protected override void OnStart() => player = player.OrNull() ?? PlayerManager.Transform;
}
