using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>Lets somebody throw only once nothing of his is in the air or ticks: till then it may come back.</summary>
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
