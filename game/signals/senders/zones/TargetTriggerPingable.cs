/*
 * Filters a zone's contacts by text instead of by collider reference. Zones on child objects
 * report to the base class, which calls Matches and updates isEntered. If that changes the state
 * while transmit is on, it invokes activations with the level derived from IsOnInside.
 */
using Engine;

/// <summary>Sends a signal when an object with a certain name or tag enters or leaves the zone.</summary>
public sealed class TargetTriggerPingable : ZoneSender
{
    public BehaviourTriggerCollection activations = new("On (Enter/Exit)");
    public TriggerState triggerState;
    public MatchType matchType;
    public string matchingName = "";

    public enum TriggerState
    {
        OnEnter = 0,
        OnExit = 1,
    }

    public enum MatchType
    {
        TransformName = 0,
        Tag = 1,
    }

    protected override BehaviourTriggerCollection Output => activations;
    protected override bool IsOnInside => triggerState == TriggerState.OnEnter;
    protected override bool CanBeReset => false;

    /// <summary>
    /// Both comparisons are exact, including case; an undefined matchType matches nothing.
    /// </summary>
    protected override bool Matches(Collider collider) => matchType switch
    {
        MatchType.TransformName => collider.Name == matchingName,
        MatchType.Tag => collider.Object.Tag == matchingName,
        _ => false,
    };
}
