using Engine;

/// <summary>Stands in the way as long as the hero has no sword to cut it with: a cobweb.</summary>
public sealed class PlayerAttackDependableCollider : Component
{
    private Collider? col;

    protected override void OnStart() => col = Get<Collider>();

    protected override void OnFrame()
    {
        if (col.Exists()) col.Enabled = PlayerManager.Fight is not { attackEnabled: true };
    }
}
