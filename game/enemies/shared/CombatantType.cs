public enum CombatantType
{
    DefaultEnvironment = 0,
    Rat = 1,
    Spider = 2,
    Tentacle = 3,
    Nightmare = 4,
}
