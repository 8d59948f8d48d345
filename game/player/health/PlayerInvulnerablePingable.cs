using QuenbyCore.Identifiable;

public sealed class PlayerInvulnerablePingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (PlayerManager.Health is { } health) health.isInvulnerable = parameter.boolParameter;
    }
}
