using QuenbyCore.Identifiable;

/// <summary>Rotates a windmill's head while activated. Both must have the same parent object.</summary>
public sealed class WindmillRotation : ActivatableStateBehaviour
{
    private Windmill? windmill;

    protected override void OnStart()
    {
        base.OnStart();
        windmill = Transform.Parent?.GetInChildren<Windmill>(includeInactive: true);
        if (windmill is null) this.Error("WindmillRotation needs a Windmill on its parent object or on one of the parent's descendants.");
        windmill?.SetRotationActivated(isEnabled);
    }

    // The head reacts immediately, regardless of the signal's delay.
    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay) =>
        windmill?.SetRotationActivated(isEnabled);

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
    }
}
