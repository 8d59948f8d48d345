/*
 * Keeps a single on/off state and leaves its effect to Apply in the derived class. Pings and
 * loading both go through Switch, which stores the state first and then calls Apply. Apply also
 * runs if the state hasn't changed, so it must tolerate repeated calls.
 */
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Base class of receivers that pings switch on and off. A ping without a value reverses the state.</summary>
public abstract class SwitchPingable : PingableStateBehaviour
{
    /// <summary>
    /// Writing this field directly has no visible effect until Apply runs; use Switch for that.
    /// </summary>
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
