using System.Collections.Generic;
using System.Text;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Turns who enters and leaves the zones on its children into a signal, as long as it transmits.</summary>
public abstract class ZoneSender : PingableStateBehaviour, ITriggerable
{
    public bool transmit = true;

    protected bool isEntered;

    // Known from a save, and not met since: who is put elsewhere meanwhile never leaves.
    private bool isRemembered;

    protected abstract BehaviourTriggerCollection Output { get; }

    /// <summary>Whether the output is on while somebody is inside, rather than while nobody is.</summary>
    protected abstract bool IsOnInside { get; }

    /// <summary>Whether a Reset ping makes the zone forget that somebody is inside.</summary>
    protected abstract bool CanBeReset { get; }

    /// <summary>Whether every contact counts, also a second one of the same kind.</summary>
    protected virtual bool CountsEveryContact => false;

    public override IEnumerable<IActivationNode> Receivers => Output.Receivers;

    private bool Level => isEntered == IsOnInside;

    public override StringBuilder? ErrorCheck(StringBuilder? builder) =>
        HasZone<global::TriggerEnter>() || HasZone<global::TriggerExit>() || HasZone<global::TriggerStay>()
        ? builder
        : builder.AddToBuilderFormat(
            "Nobody can enter it: none of its children has a trigger collider with a TriggerEnter, TriggerExit or TriggerStay");

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override void OnPhysicsStep()
    {
        if (!isRemembered || IsStillInside()) return;
        isRemembered = isEntered = false;
        if (transmit) Output.Invoke(this, Level, 0f);
    }

    protected abstract bool Matches(Collider collider);

    /// <summary>Asked before what was on at an earlier time is switched on again.</summary>
    protected virtual bool IsStillInside() => true;

    public virtual void TriggerEnter(Collider collider, SceneObject? trigger) => Change(collider, entered: true);
    public virtual void TriggerExit(Collider collider, SceneObject? trigger) => Change(collider, entered: false);

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool || (CanBeReset && type == PingParameterType.Reset);

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Reset)
        {
            isRemembered = isEntered = false;
            return;
        }

        var didTransmit = transmit;
        transmit = parameter.parameterType == PingParameterType.Bool ? parameter.boolParameter : !transmit;
        if (!didTransmit && transmit && Level && IsStillInside()) Output.Invoke(this, true, 0f);
    }

    public override void Propagate() => Output.Propagate(this, Level, 0f);

    public override void SetState(IReader reader)
    {
        (transmit, isEntered) = reader.ReadFlags();
        isRemembered = isEntered = isEntered && IsStillInside();
    }

    public override void GetState(IWriter writer) => writer.WriteFlags(transmit, isEntered);

    private bool HasZone<T>() where T : Component => GetInChildren<T>(includeInactive: true)?.Get<Collider>() is { IsTrigger: true };

    private void Change(Collider collider, bool entered)
    {
        if (!Matches(collider)) return;
        isRemembered = false;
        if (isEntered == entered && !CountsEveryContact) return;
        isEntered = entered;
        if (transmit) Output.Invoke(this, Level, 0f);
    }
}
