using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>One wire from a sender's output to a receiver.</summary>
[Serializable]
public sealed class BehaviourTrigger
{
    public BehaviourTargetType targetType = BehaviourTargetType.Ping;

    /// <summary>Seconds that this wire adds to the delay of the signal.</summary>
    public float animationDelay;

    /// <summary>What a ping carries, and to whom.</summary>
    public PingParameter? pingParameter;

    /// <summary>Whom an activation goes to.</summary>
    public ActivatableStateBehaviour? target;

    /// <summary>An activation wire that is not set here passes on the opposite.</summary>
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

    /// <summary>Sends a level. Only "on" pings; a wire whose receiver has gone is silent.</summary>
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
