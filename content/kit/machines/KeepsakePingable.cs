namespace Vimbrel.Content;

/// <summary>Spawns a keepsake, a small present for the hero, at this object's position when pinged.</summary>
public sealed class KeepsakePingable : StatelessPingable
{
    public Bauble? keepsake;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(QuenbyCore.Identifiable.ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (keepsake is not null) PoolManager.Allocate(keepsake, Transform.Position);
    }
}
