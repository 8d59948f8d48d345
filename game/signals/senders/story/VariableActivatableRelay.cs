/*
 * Lets an activation through only if the story variables meet the conditions: a change of
 * appearance invokes the targets with ShouldActivate, whereas HandleEnabledChanged does nothing.
 */
using System.Collections.Generic;
using QuenbyCore.Identifiable;

/// <summary>Passes activations on if the story variables meet the conditions, which are checked only when the activation changes.</summary>
public sealed class VariableActivatableRelay : ActivatableStateBehaviour
{
    public VariableConditionCollection conditions = new();
    public BehaviourTriggerCollection onActivateSatisfied = new("On Activate When Satisfied");

    public bool ShouldActivate => isAppearingEnabled && conditions.AreConditionsSatisfied;
    public override IEnumerable<IActivationNode> Receivers => onActivateSatisfied.Receivers;

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
    }

    /// <summary>
    /// Sends ShouldActivate instead of enabled, so an activation with unmet conditions reaches the
    /// targets as false.
    /// </summary>
    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled) =>
        onActivateSatisfied.Invoke(this, ShouldActivate, 0f);
    /// <summary>
    /// Checks the conditions anew, so the value can differ from the last one invoked if variables
    /// have changed since.
    /// </summary>
    public override void Propagate() => onActivateSatisfied.Propagate(this, ShouldActivate, 0f);
}
