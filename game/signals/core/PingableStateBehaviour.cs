using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Receives pings: events that can carry a value. Reacts when the ping's delay has passed.</summary>
public abstract partial class PingableStateBehaviour : ErrorLessStateBehaviour, IActivationNode
{
    public static readonly IActivationNode[] EMPTY = [];

    public DisabledOnStartBehaviour disabledAtStartBehaviour;

    /// <summary>Whether a component accepts pings before it has started or while its object is inactive.</summary>
    public enum DisabledOnStartBehaviour
    {
        IgnorePings = 0,
        AllowPings = 1,
    }

    public virtual bool CanBeInvoked => WasEnabledAtStart || disabledAtStartBehaviour == DisabledOnStartBehaviour.AllowPings;
    public virtual IEnumerable<IActivationNode> Receivers => EMPTY;
    public virtual Vector3 Position => Transform.Position;

    /// <summary>Returns whether the receiver handles pings of this type. Others are rejected with an error in the log.</summary>
    protected virtual bool Accepts(PingParameterType type) => true;

    /// <summary>Receives a ping, which takes effect after the delay.</summary>
    /// <param name="index">Index of the wire in its collection. If two pings are due at the same time, the one with the lower index comes
    /// first.</param>
    public virtual void Ping(ErrorLessStateBehaviour? sender, PingParameter parameter, float animationDelay, int index)
    {
        if (!Accepts(parameter.parameterType))
        {
            LogWrongTypeError(parameter);
            return;
        }

        if (!Object.ActiveSelf && disabledAtStartBehaviour != DisabledOnStartBehaviour.AllowPings) return;
        TriggerManager.Enqueue(new TimedPing(sender, this, parameter, new Priority(Time.Now + animationDelay, index)));
    }

    /// <summary>Called when a ping is due.</summary>
    public abstract void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter);

    public virtual void Propagate()
    {
    }

    public void LogWrongTypeError(PingParameter parameter) =>
        this.Error("{0} cannot handle parameter type {1}", GetType().Name, parameter.parameterType);
}
