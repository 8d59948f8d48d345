using Engine;

/// <summary>Shows one of four slash effects when the animation of an attack requests it.</summary>
public sealed class PlayerWeaponTrail : Component
{
    public Transform? slash01Transform;
    public Transform? slash02Transform;
    public Transform? slash03Transform;
    public Transform? slash04Transform;
    public SlashEffect? slash01;
    public SlashEffect? slash02;
    public SlashEffect? slash03;
    public SlashEffect? slash04;

    /// <param name="animationEvent">The event's number selects the effect, from 1 to 4. Events with a value below 0.5 are ignored.</param>
    public void WeaponTrailAnimationHandler(ClipEvent animationEvent)
    {
        if (animationEvent.value < 0.5f) return;
        var (place, slash) = animationEvent.number switch
        {
            1 => (slash01Transform, slash01),
            2 => (slash02Transform, slash02),
            3 => (slash03Transform, slash03),
            4 => (slash04Transform, slash04),
            _ => (null, null),
        };
        slash.OrNull()?.StartEffect();
        if (place.Exists()) place.SetPlacement(Transform.Position, Transform.Rotation);
    }

    // A slash effect must stay where the attack took place, so it has no parent.
    protected override void OnCreated()
    {
        foreach (var place in (Transform?[])[slash01Transform, slash02Transform, slash03Transform, slash04Transform])
            if (place.Exists()) place.SetParent(null);
    }
}
