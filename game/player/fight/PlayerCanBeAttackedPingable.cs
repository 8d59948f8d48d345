using QuenbyCore.Identifiable;

/// <summary>Lets foes attack the hero, or keeps them from it.</summary>
public sealed class PlayerCanBeAttackedPingable : StatelessPingable
{
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (PlayerManager.Fight is { } fight) fight.attackable = parameter.boolParameter;
    }
}
