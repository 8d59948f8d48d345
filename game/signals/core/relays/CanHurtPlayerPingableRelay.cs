using Engine;

/// <summary>Passes pings on only while the hero can be hurt, for traps.</summary>
public sealed class CanHurtPlayerPingableRelay : PingableRelay
{
    /// <summary>Also hurts a hero who dodges.</summary>
    public bool ignoreDodge;

    public override void SetTargetsPinged(bool activated, float animationDelay)
    {
        if (PlayerManager.Health.OrNull() is { CanBeHit: true } && (ignoreDodge || !PlayerManager.InState(PlayerState.Dodging)))
            base.SetTargetsPinged(activated, animationDelay);
    }
}
