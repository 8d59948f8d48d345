public enum CombatExitType
{
    Victory = 0,
    Escape = 1,
}
