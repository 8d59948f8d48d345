/// <summary>What the wind-up man's animator is told.</summary>
public enum TrainManAnimatorParameter
{
    /// <summary>-1 leans, 1 carries.</summary>
    LocomotionState = 0,
    MovementSpeedFactor = 1,

    /// <summary>-1, 0 or 1.</summary>
    MoveDirection = 2,
    Carry = 3,
    Drop = 4,
    PoweredOn = 5,
}
