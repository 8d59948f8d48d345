using QuenbyCore.Identifiable;

/// <summary>Sets whether the hero can use an object, or makes him let go of it.</summary>
public sealed class UsePingable : StatelessPingable
{
    public Useable useable = null!;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) useable.CanBeUsed = parameter.boolParameter;
        else if (parameter.parameterType == PingParameterType.None) useable.BreakInteraction();
        else LogWrongTypeError(parameter);
    }
}
