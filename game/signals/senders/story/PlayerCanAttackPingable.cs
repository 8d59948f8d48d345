/*
 * Copies the value of a Bool ping to attackEnabled of PlayerManager.Fight; while Fight is null,
 * the value is dropped and not applied later.
 */
using QuenbyCore.Identifiable;

/// <summary>Sets whether the hero can draw his sword.</summary>
public sealed class PlayerCanAttackPingable : StatelessPingable
{
    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType != PingParameterType.Bool) LogWrongTypeError(parameter);
        else if (PlayerManager.Fight is { } fight) fight.attackEnabled = parameter.boolParameter;
    }
}
