using System.Collections;
using System.Collections.Generic;
using Engine;

/// <summary>Switches colliders on and off, for example to let the hero pass a wall.</summary>
public sealed class ColliderPingable : SwitchPingable
{
    public bool searchChildren;

    private readonly List<Collider> colliders = [];

    public void SetCollidersEnabled(bool enabled) => Switch(enabled);

    // Waits one frame, because other components may add colliders to the object when they start.
    protected override IEnumerator OnStartRoutine()
    {
        yield return Wait.FrameEnd;
        if (searchChildren) GetAllInChildren(colliders, includeInactive: true);
        else GetAll(colliders);
        foreach (var collider in colliders) collider.Enabled = active;
    }

    protected override void Apply(bool on)
    {
        foreach (var collider in colliders)
        {
            if (!collider.Exists()) continue;
            if (on && !collider.Enabled && HoldsHero(collider))
                Log.Error(collider, "Turning on {0} even though it intersects the player!", collider.Name);
            collider.Enabled = on;
        }
    }

    private static bool HoldsHero(Collider collider) =>
        PlayerManager.PlayerExists && Layers.Meet(collider.Object.Layer, PlayerManager.Layer) && collider.Check(1 << PlayerManager.Layer);
}
