using QuenbyCore.Identifiable;

/// <summary>Changes the hero's clothes to a later stage of the story.</summary>
public sealed class PlayerAppearancePingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        PlayerManager.PlayerAppearance?.TransitionTo(parameter.intParameter);
}
