/*
 * Forwards a ping as an "on" signal to its targets, with a switch that other pings open or close.
 * Ping checks the type with PingRelay before the base class queues it, and AppearPinged hands the
 * due ping to AppearPingedRelay, which acts on it. A subclass that supports another type must
 * extend both virtual methods, since an error is logged when either returns false.
 */
using System.Collections.Generic;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Passes on pings without a value while it is switched on.</summary>
public class PingableRelay : PingableStateBehaviour
{
    public bool transmit = true;
    public BehaviourTriggerCollection targets = new("Targets");

    /// <summary>Whether the latest signal to the targets switched them on.</summary>
    private bool targetsActivated;

    /// <summary>
    /// ActivatableManager counts the senders of each receiver from this list, to know how many
    /// signals it must wait for.
    /// </summary>
    public override IEnumerable<IActivationNode> Receivers => targets.Receivers;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    public override void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        if (PingRelay(sender, parameter, animationDelay)) base.Ping(sender, parameter, animationDelay, index);
        else LogWrongTypeError(parameter);
    }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (!AppearPingedRelay(sender, parameter)) LogWrongTypeError(parameter);
    }

    public virtual bool PingRelay(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay) =>
        parameter.parameterType is PingParameterType.None or PingParameterType.Bool or PingParameterType.Reset;

    public virtual bool AppearPingedRelay(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        switch (parameter.parameterType)
        {
            case PingParameterType.None:
                // The switch is checked when the ping is due, not when it is sent. If a Bool ping
                // with false is due at 5, a None ping due at 6 has no effect, even if it was sent
                // first.
                if (transmit) SetTargetsPinged(true, 0f);
                return true;
            case PingParameterType.Bool:
                transmit = parameter.boolParameter;
                return true;
            case PingParameterType.Reset:
                TriggerManager.RemoveBySender(this);
                return true;
            default:
                return false;
        }
    }

    public virtual void SetTargetsPinged(bool activated, float animationDelay)
    {
        targets.Invoke(this, activated, animationDelay);
        // An override that skips the base call leaves the previous value in place for Propagate
        // and for saves.
        targetsActivated = activated;
    }

    public override void Propagate() => targets.Propagate(this, targetsActivated, 0f);

    /// <summary>
    /// The flags must be read in the order in which GetState writes them.
    /// </summary>
    public override void SetState(IReader reader) => (transmit, targetsActivated) = reader.ReadFlags();
    public override void GetState(IWriter writer) => writer.WriteFlags(transmit, targetsActivated);
}
