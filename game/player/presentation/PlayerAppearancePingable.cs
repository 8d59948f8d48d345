using QuenbyCore.Identifiable;

/// <summary>Dresses the hero for the next part of the play.</summary>
public sealed class PlayerAppearancePingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        PlayerManager.PlayerAppearance?.TransitionTo(parameter.intParameter);
}
