namespace Vimbrel.Content;

/// <summary>Takes a keepsake from the pool and leaves it where it stands.</summary>
public sealed class KeepsakePingable : StatelessPingable
{
    public Bauble? keepsake;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(QuenbyCore.Identifiable.ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (keepsake is not null) PoolManager.Allocate(keepsake, Transform.Position);
    }
}
