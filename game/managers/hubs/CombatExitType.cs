/// <summary>How a fight ended.</summary>
public enum CombatExitType
{
    Victory = 0,
    Escape = 1,
}
