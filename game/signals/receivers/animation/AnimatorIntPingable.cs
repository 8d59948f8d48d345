/*
 * Writes the integer of an Int ping to the animator's parameter at once; pings of other types are
 * logged as errors, and without an animator nothing happens.
 */
using Engine;
using QuenbyCore.Identifiable;

public sealed class AnimatorIntPingable : AnimatorParameterPingable
{
    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (Accepts(parameter.parameterType)) controlledAnimator.OrNull()?.SetInteger(parameterHash, parameter.intParameter);
        else LogWrongTypeError(parameter);
    }
}
