/*
 * Writes the integer of a ping to one story variable, which holds a byte: 0 to 255 is stored,
 * whereas 256, which the cast could turn into 0, is logged as an error and changes nothing.
 */
using QuenbyCore.Identifiable;

public sealed class VariablePingable : StatelessPingable
{
    public Variable variable;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Int;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType != PingParameterType.Int) LogWrongTypeError(parameter);
        else if (parameter.intParameter is >= byte.MinValue and <= byte.MaxValue)
            VariableManager.Set(variable, (byte)parameter.intParameter);
        else this.Error("{0} is not a valid value for variables.", parameter.intParameter);
    }
}
