using QuenbyCore.Identifiable;

/// <summary>Turns the head of the windmill beside it, for as long as it is on.</summary>
public sealed class WindmillRotation : ActivatableStateBehaviour
{
    private Windmill? windmill;

    protected override void OnStart()
    {
        base.OnStart();
        windmill = Transform.Parent?.GetInChildren<Windmill>(includeInactive: true);
        if (windmill is null) this.Error("{0} finds no windmill beside it.", Name);
        windmill?.SetRotationActivated(isEnabled);
    }

    // The head obeys at once, whatever delay the signal has for others.
    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay) =>
        windmill?.SetRotationActivated(isEnabled);

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
    }
}
