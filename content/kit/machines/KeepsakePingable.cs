namespace Vimbrel.Content;

/// <summary>Component that spawns a keepsake, a small present for the hero, at its own position when it is pinged.</summary>
public sealed class KeepsakePingable : StatelessPingable
{
    public Bauble? keepsake;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(QuenbyCore.Identifiable.ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (keepsake is not null) PoolManager.Allocate(keepsake, Transform.Position);
    }
}
