public readonly struct CombatChangedEventArgs(bool inCombat, CombatExitType? combatExitType, ICombatant? combatant)
{
    public bool InCombat { get; } = inCombat;

    /// <summary>How the fight ended, if known.</summary>
    public CombatExitType? CombatExitType { get; } = combatExitType;

    /// <summary>The combatant that started the fight, or the last one left at its end.</summary>
    public ICombatant? Combatant { get; } = combatant;

    public static CombatChangedEventArgs Create(ICombatant? combatant) => new(true, null, combatant);
    public static CombatChangedEventArgs Create(CombatExitType? exitType, ICombatant? combatant) => new(false, exitType, combatant);
}
