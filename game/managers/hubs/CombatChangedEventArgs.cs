/// <summary>A fight has begun or ended.</summary>
public readonly struct CombatChangedEventArgs(bool inCombat, CombatExitType? combatExitType, ICombatant? combatant)
{
    public bool InCombat { get; } = inCombat;

    /// <summary>How it ended, where that is known.</summary>
    public CombatExitType? CombatExitType { get; } = combatExitType;

    /// <summary>Who began it, or was the last one in it.</summary>
    public ICombatant? Combatant { get; } = combatant;

    public static CombatChangedEventArgs Create(ICombatant? combatant) => new(true, null, combatant);
    public static CombatChangedEventArgs Create(CombatExitType? exitType, ICombatant? combatant) => new(false, exitType, combatant);
}
