using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>A wire from an output of a sender to a receiver.</summary>
[Serializable]
public sealed class BehaviourTrigger
{
    public BehaviourTargetType targetType = BehaviourTargetType.Ping;

    /// <summary>Seconds added to the signal's delay.</summary>
    public float animationDelay;

    /// <summary>A ping's value and receiver.</summary>
    public PingParameter? pingParameter;

    /// <summary>The receiver of an activation.</summary>
    public ActivatableStateBehaviour? target;

    /// <summary>Whether an activation is passed on unchanged instead of inverted.</summary>
    public bool activate = true;

    public BehaviourTrigger() => pingParameter = new PingParameter();

    public BehaviourTrigger(ActivatableStateBehaviour? target) : this(target, true, 0f)
    {
    }

    public BehaviourTrigger(ActivatableStateBehaviour? target, bool activate, float animationDelay)
        : this(BehaviourTargetType.Activate, animationDelay, null, target, activate)
    {
    }

    public BehaviourTrigger(BehaviourTargetType targetType, float animationDelay, PingParameter? pingParameter,
        ActivatableStateBehaviour? activatableTarget, bool activate)
    {
        this.targetType = targetType;
        this.animationDelay = animationDelay;
        this.pingParameter = pingParameter;
        target = activatableTarget;
        this.activate = activate;
    }

    public IActivationNode? Target => targetType == BehaviourTargetType.Activate ? target : pingParameter?.pingableTarget;

    public string Name => (Target as Component).OrNull()?.Name ?? "_Null";

    public BehaviourTrigger Clone() => new(targetType, animationDelay, pingParameter?.Clone(), target, activate);

    /// <summary>Sends a signal to the receiver, if it exists. Pings are sent only when the output is switched on.</summary>
    public void Invoke(ErrorLessStateBehaviour? sender, bool activated, float animationDelay, int index)
    {
        if (targetType == BehaviourTargetType.Activate)
        {
            if (target.Exists()) target.SetActivated(sender, activated == activate, this.animationDelay + animationDelay);
        }
        else if (activated && pingParameter is { } parameter && parameter.pingableTarget.Exists())
        {
            parameter.pingableTarget.Ping(sender, parameter, this.animationDelay + animationDelay, index);
        }
    }
}
