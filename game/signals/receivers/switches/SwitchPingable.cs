using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Is switched on and off by pings; a plain one does the opposite of the last.</summary>
public abstract class SwitchPingable : PingableStateBehaviour
{
    /// <summary>Whether it is on, from the start and as it was last switched.</summary>
    public bool active;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) Switch(parameter.boolParameter);
        else if (parameter.parameterType == PingParameterType.None) Switch(!active);
        else LogWrongTypeError(parameter);
    }

    public override void SetState(IReader reader) => Switch(reader.ReadBoolean());
    public override void GetState(IWriter writer) => writer.Write(active);

    protected abstract void Apply(bool on);

    protected void Switch(bool on)
    {
        active = on;
        Apply(on);
    }
}
