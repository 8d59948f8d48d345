using QuenbyCore.Identifiable;

/// <summary>Sets whether enemies can attack the hero.</summary>
public sealed class PlayerCanBeAttackedPingable : StatelessPingable
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (PlayerManager.Fight is { } fight) fight.attackable = parameter.boolParameter;
    }
}
