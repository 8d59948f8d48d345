using Engine;
using QuenbyCore.Identifiable;

/// <summary>Sets an integer parameter of an animator.</summary>
public sealed class AnimatorIntPingable : AnimatorParameterPingable
{
    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (Accepts(parameter.parameterType)) controlledAnimator.OrNull()?.SetInteger(parameterHash, parameter.intParameter);
        else LogWrongTypeError(parameter);
    }
}
