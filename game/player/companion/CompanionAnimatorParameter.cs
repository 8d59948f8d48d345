/// <summary>What the companion's animator is told.</summary>
public enum CompanionAnimatorParameter
{
    LocomotionSpeed = 0,
    LocomotionSpeedMultiplier = 1,

    /// <summary>It rests, and does something for itself.</summary>
    Idle = 2,

    /// <summary>What it does then.</summary>
    IdleState = 3,
}
