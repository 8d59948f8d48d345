using Engine;
using QuenbyCore.Identifiable;

/// <summary>Sets a boolean parameter of an animator. A ping without a value sets it to true.</summary>
public sealed class AnimatorBoolPingable : AnimatorParameterPingable
{
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (Accepts(parameter.parameterType))
            controlledAnimator.OrNull()?.SetBool(parameterHash, parameter.parameterType == PingParameterType.None
                || parameter.boolParameter);
        else LogWrongTypeError(parameter);
    }
}
