/// <summary>The names must be the same as in the rat's animator.</summary>
public enum RatAnimatorParameter
{
    InCombat = 0,
    ReadyToSurface = 1,
    Alive = 2,
    TargetDirection = 3,
    TargetLocked = 4,
    WindUp = 5,
    ForceBurrow = 6,
    CanBurrow = 7,
}
