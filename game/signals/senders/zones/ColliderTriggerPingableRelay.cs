/*
 * Watches child zones for the colliders listed in colliderTargets and switches the output on or
 * off. A TriggerEnter or TriggerExit on a child calls the base class, which asks Matches about the
 * collider, updates isEntered and invokes Output while transmit is on. OnCreated only checks the
 * setup and logs errors.
 */
using System;
using Engine;

/// <summary>Sends a signal when one of the given colliders enters or leaves the zone.</summary>
public sealed class ColliderTriggerPingableRelay : ZoneSender
{
    public BehaviourTriggerCollection targets = new("Targets");
    public TriggerState triggerState;
    public Collider[] colliderTargets = [];

    public enum TriggerState
    {
        OnEnter = 0,
        OnExit = 1,
    }

    protected override BehaviourTriggerCollection Output => targets;
    /// <summary>
    /// The output is on when isEntered equals this value. With OnExit, a target that enters
    /// therefore sends off, and one that leaves sends on.
    /// </summary>
    protected override bool IsOnInside => triggerState == TriggerState.OnEnter;
    protected override bool CanBeReset => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        // Contact between two colliders is detected only if at least one of them has a rigid body. Otherwise, an error is logged.
        var (enter, exit) = GetTriggers();
        // Bodies on both zones suffice, as do bodies on all targets. TrueForAll is true for an
        // empty list, so without targets no missing body is reported.
        if (enter is null || exit is null) this.Error("Missing Enter/Exit Triggers on {0}", this);
        else if (!(HasBody(enter) && HasBody(exit)) && !Array.TrueForAll(colliderTargets, HasBody))
            this.Error("Enter and Exit Triggers or all Collider Targets must have a rigidbody");
    }

    protected override bool Matches(Collider collider) => Array.IndexOf(colliderTargets, collider) >= 0;

    private static bool HasBody(Component? component) =>
        component.Exists() && component.GetInParents<RigidBody>(includeInactive: true) is not null;

    private (global::TriggerEnter? Enter, global::TriggerExit? Exit) GetTriggers()
    {
        global::TriggerEnter? enter = null;
        global::TriggerExit? exit = null;
        foreach (var child in this.GetChildren())
        {
            if (child.TryGet<global::TriggerEnter>(out var entrance))
            {
                // The first zone found is kept, and each further one is only reported.
                if (enter is null) enter = entrance;
                else this.Error("Multiple TriggerEnter found on children of {0}", this);
            }

            if (!child.TryGet<global::TriggerExit>(out var way)) continue;
            if (exit is null) exit = way;
            else this.Error("Multiple TriggerExit found on children of {0}", this);
        }

        return (enter, exit);
    }
}
