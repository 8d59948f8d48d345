using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Puts the hero into combat, even if there is no enemy.</summary>
public sealed class CombatPingable : PingableStateBehaviour, ICombatant
{
    public CombatantType type;

    private bool inCombat;

    public CombatantType CombatantType => type;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Reset) CombatManager.Instance?.ResetCombatants();
        else if (parameter.parameterType != PingParameterType.Bool) LogWrongTypeError(parameter);
        else Fight(parameter.boolParameter, CombatExitType.Escape);
    }

    // The combat manager removes all combatants before a save is loaded, so this component must add itself again if it was in combat.
    public override void SetState(IReader reader) => Fight(reader.ReadBoolean(), exitType: null);

    public override void GetState(IWriter writer) => writer.Write(inCombat);

    private void Fight(bool fights, CombatExitType? exitType)
    {
        inCombat = fights;
        if (CombatManager.Instance is not { } manager) return;
        if (fights) manager.AddCombatant(this);
        else if (exitType is { } exit) manager.RemoveCombatant(this, exit);
        else manager.RemoveCombatant(this);
    }
}
