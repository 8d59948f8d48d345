using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Receives pings: events with a payload, each acted on when its delay has run out.</summary>
public abstract partial class PingableStateBehaviour : ErrorLessStateBehaviour, IActivationNode
{
    public static readonly IActivationNode[] EMPTY = [];

    public DisabledOnStartBehaviour disabledAtStartBehaviour;

    /// <summary>What becomes of pings to a component that has not started or whose object is inactive.</summary>
    public enum DisabledOnStartBehaviour
    {
        IgnorePings = 0,
        AllowPings = 1,
    }

    public virtual bool CanBeInvoked => WasEnabledAtStart || disabledAtStartBehaviour == DisabledOnStartBehaviour.AllowPings;
    public virtual IEnumerable<IActivationNode> Receivers => EMPTY;
    public virtual Vector3 Position => Transform.Position;

    /// <summary>Whether a ping of this kind means anything here. Others are refused as they are sent, and the log says so.</summary>
    protected virtual bool Accepts(PingParameterType type) => true;

    /// <summary>Takes a ping that is due after the delay.</summary>
    /// <param name="index">The wire's place in its collection; of two pings due at once the lower one comes first.</param>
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

    /// <summary>Acts on a ping that is due.</summary>
    public abstract void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter);

    public virtual void Propagate()
    {
    }

    public void LogWrongTypeError(PingParameter parameter) =>
        this.Error("{0} cannot handle parameter type {1}", GetType().Name, parameter.parameterType);
}
