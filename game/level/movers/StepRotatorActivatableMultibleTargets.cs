/*
 * Wraps those targets that exist at creation for the base StepRotator and leaves out missing ones,
 * so null entries do no harm.
 */
using System.Linq;
using Engine;

/// <summary>Rotates several objects together.</summary>
public sealed class StepRotatorActivatableMultibleTargets : StepRotator
{
    public Transform[] targets = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        stepRotationTargets = targets.Where(static target => target.Exists()).Select(target => new StepRotationTarget(target, space))
            .ToArray();
    }
}
