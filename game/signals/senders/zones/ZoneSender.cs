using System.Collections.Generic;
using System.Text;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Sends a signal when something enters or leaves the zones on its child objects, while transmit is on.</summary>
public abstract class ZoneSender : PingableStateBehaviour, ITriggerable
{
    public bool transmit = true;

    protected bool isEntered;

    // Whether the object in the zone is only known from a loaded save. If the object has been moved elsewhere since, no exit event is
    // raised, so its position must be checked.
    private bool isRemembered;

    protected abstract BehaviourTriggerCollection Output { get; }

    /// <summary>Whether the output is on while something is inside, instead of while the zone is empty.</summary>
    protected abstract bool IsOnInside { get; }

    /// <summary>Whether a Reset ping marks the zone as empty.</summary>
    protected abstract bool CanBeReset { get; }

    /// <summary>Whether each contact sends a signal, even if the zone's state doesn't change.</summary>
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

    /// <summary>
    /// Returns whether the object that was last detected is still inside the zone. Called before the zone is reported as occupied again,
    /// for example after a save has been loaded.
    /// </summary>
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
