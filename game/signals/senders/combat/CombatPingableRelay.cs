/*
 * Translates the combat manager's change event into three outputs, for the start, the victory and
 * the escape. CombatChanged filters the events, remembers the result and sends the signals, and
 * Propagate derives the same outputs from the remembered values. A ping with a boolean turns the
 * relay on or off.
 */
using System.Collections.Generic;
using System.Linq;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Sends signals when a fight against a certain type of enemy begins, is won, or ends with the hero's escape.</summary>
public sealed class CombatPingableRelay : PingableStateBehaviour
{
    public bool transmit = true;
    public CombatantType combatant;
    public BehaviourTriggerCollection combatEnterTargets = new("On Combat Enter");
    public BehaviourTriggerCollection combatExitVictoryTargets = new("On Combat Victory");
    public BehaviourTriggerCollection combatExitEscapeTargets = new("On Combat Escape");

    private bool inCombat;
    /// <summary>
    /// Null until a fight of the chosen type has ended. It keeps its value during the next fight.
    /// </summary>
    private CombatExitType? latestExitType;

    public override IEnumerable<IActivationNode> Receivers =>
        combatEnterTargets.Receivers.Concat(combatExitVictoryTargets.Receivers).Concat(combatExitEscapeTargets.Receivers);

    protected override void OnStart()
    {
        base.OnStart();
        CombatManager.CombatChanged += CombatChanged;
        ActivatableManager.RegisterSender(this);
    }

    public void CombatChanged(CombatChangedEventArgs change)
    {
        // While the relay is off, the remembered values stand still too, so changes in that time
        // aren't made up for later.
        if (!transmit) return;
        inCombat = change.InCombat;
        // A change without a combatant yields null, which differs from every type, and ends here
        // too. By then inCombat has already been updated.
        if (change.Combatant?.CombatantType != combatant) return;
        // Sends false when the fight ends, so this output follows the fight as a whole.
        combatEnterTargets.Invoke(this, inCombat, 0f);
        if (inCombat)
        {
            // A new fight withdraws the result of the previous one.
            combatExitVictoryTargets.Invoke(this, false, 0f);
            combatExitEscapeTargets.Invoke(this, false, 0f);
            return;
        }

        latestExitType = change.CombatExitType;
        if (latestExitType == CombatExitType.Victory) combatExitVictoryTargets.Invoke(this, true, 0f);
        if (latestExitType == CombatExitType.Escape) combatExitEscapeTargets.Invoke(this, true, 0f);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) transmit = parameter.boolParameter;
        else LogWrongTypeError(parameter);
    }

    public override void Propagate()
    {
        combatEnterTargets.Propagate(this, inCombat, 0f);
        // The check of inCombat is needed because latestExitType still holds the last result:
        // after a victory, a new fight must report false here.
        combatExitVictoryTargets.Propagate(this, !inCombat && latestExitType == CombatExitType.Victory, 0f);
        combatExitEscapeTargets.Propagate(this, !inCombat && latestExitType == CombatExitType.Escape, 0f);
    }

    public override void SetState(IReader reader)
    {
        (transmit, inCombat, var hasEnded, var hasEscaped) = reader.ReadFlags();
        // The escape flag counts only if a fight has ended. Ended without an escape is read as a
        // victory.
        latestExitType = !hasEnded ? null : hasEscaped ? CombatExitType.Escape : CombatExitType.Victory;
    }

    public override void GetState(IWriter writer) =>
        writer.WriteFlags(transmit, inCombat, latestExitType is not null, latestExitType == CombatExitType.Escape);
}
