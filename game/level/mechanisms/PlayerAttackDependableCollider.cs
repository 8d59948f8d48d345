using Engine;

/// <summary>An obstacle, for example a cobweb, that blocks the way while the hero has no sword to cut through it.</summary>
public sealed class PlayerAttackDependableCollider : Component
{
    private Collider? col;

    protected override void OnStart() => col = Get<Collider>();

    protected override void OnFrame()
    {
        if (col.Exists()) col.Enabled = PlayerManager.Fight is not { attackEnabled: true };
    }
}
