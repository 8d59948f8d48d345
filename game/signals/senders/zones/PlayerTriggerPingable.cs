using System.Collections.Generic;
using Engine;

/// <summary>Signals that the hero enters or leaves.</summary>
public sealed class PlayerTriggerPingable : ZoneSender
{
    public BehaviourTriggerCollection activations = new("On (Enter/Exit)");
    public TriggerState triggerState;

    /// <summary>Fires at every contact of the hero, wherever he was before.</summary>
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

    /// <summary>Whether the hero stands in the zones that he has to leave.</summary>
    public bool IsWithinOuterBounds()
    {
        var exits = new List<global::TriggerExit>();
        GetAllInChildren(exits, includeInactive: true);
        return exits.Exists(PlayerManager.IsInside);
    }
}
