using Engine;

/// <summary>Passes pings on only while the hero can be hurt. Used for traps.</summary>
public sealed class CanHurtPlayerPingableRelay : PingableRelay
{
    /// <summary>Whether pings are passed on even while the hero is dodging.</summary>
    public bool ignoreDodge;

    public override void SetTargetsPinged(bool activated, float animationDelay)
    {
        if (PlayerManager.Health.OrNull() is { CanBeHit: true } && (ignoreDodge || !PlayerManager.InState(PlayerState.Dodging)))
            base.SetTargetsPinged(activated, animationDelay);
    }
}
