using QuenbyCore.Identifiable;

/// <summary>Forces the hero's sword to be visible or hidden, until reset.</summary>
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
