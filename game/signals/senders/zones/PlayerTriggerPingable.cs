using System.Collections.Generic;
using Engine;

/// <summary>Sends a signal when the hero enters or leaves the zone.</summary>
public sealed class PlayerTriggerPingable : ZoneSender
{
    public BehaviourTriggerCollection activations = new("On (Enter/Exit)");
    public TriggerState triggerState;

    /// <summary>Whether each contact sends a signal, even if the hero was already inside.</summary>
    public bool dontWaitForExit;

    public enum TriggerState
    {
        OnEnter = 0,
        OnExit = 1,
    }

    protected override BehaviourTriggerCollection Output => activations;
    protected override bool IsOnInside => triggerState == TriggerState.OnEnter;
    protected override bool CanBeReset => true;
    protected override bool CountsEveryContact => dontWaitForExit;

    protected override bool Matches(Collider collider) => PlayerManager.IsPlayer(collider);
    protected override bool IsStillInside() => IsWithinOuterBounds();

    /// <summary>Returns whether the hero is inside one of the child zones that report when he leaves.</summary>
    public bool IsWithinOuterBounds()
    {
        var exits = new List<global::TriggerExit>();
        GetAllInChildren(exits, includeInactive: true);
        return exits.Exists(PlayerManager.IsInside);
    }
}
