using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>Blocks a throw while an earlier bomb of the same thrower is still active, because the hero may still send it back.</summary>
public sealed class OneAfterAnother : PingableRelay
{
    public ThrowBombsPingable thrower = null!;

    public override void SetTargetsPinged(bool activated, float animationDelay)
    {
        if (!IsUnderWay()) base.SetTargetsPinged(activated, animationDelay);
    }

    private bool IsUnderWay()
    {
        foreach (var harmable in HarmableManager.Instance)
            if (harmable is GenericBombProjectile { State: not GenericBombProjectile.BombState.Idle } lump
                && ReferenceEquals(lump.Sender, thrower)) return true;
        return false;
    }
}
