public enum CompanionAnimatorParameter
{
    LocomotionSpeed = 0,
    LocomotionSpeedMultiplier = 1,

    /// <summary>Starts an idle animation.</summary>
    Idle = 2,

    /// <summary>The number of the idle animation.</summary>
    IdleState = 3,
}
