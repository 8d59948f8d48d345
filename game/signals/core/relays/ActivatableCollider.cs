/*
 * Switches a cached list of child colliders along with the visible state, so a signal takes effect
 * on them only after its delay. Starting and loading set them at once.
 */
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Enables its colliders while activated, for example for a wall that appears and disappears.</summary>
public sealed class ActivatableCollider : ActivatableStateBehaviour
{
    private readonly List<Collider> cachedColliders = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        GetAllInChildren(cachedColliders);
    }

    protected override void OnStart()
    {
        base.OnStart();
        // Must follow the base call, which sets isEnabled from enabledByDefault.
        Switch(isEnabled);
    }

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled) => Switch(enabled);

    public override void SetState(IReader reader)
    {
        base.SetState(reader);
        // The base call sets the flags without calling HandleAppearanceChanged, so the colliders
        // are updated here.
        Switch(isEnabled);
    }

    private void Switch(bool on)
    {
        foreach (var collider in cachedColliders)
            if (collider.Exists()) collider.Enabled = on;
    }
}
