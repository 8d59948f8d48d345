using QuenbyCore.Identifiable;

/// <summary>Shows the hero's sword or hides it, until it is reset.</summary>
public sealed class PlayerSwordPingable : StatelessPingable
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Normal;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (PlayerManager.Sword is { } sword)
            sword.ForceVisibility = parameter.parameterType == PingParameterType.Bool ? parameter.boolParameter : null;
    }
}
