/// <summary>Parameters of the wind-up man's animator.</summary>
public enum TrainManAnimatorParameter
{
    /// <summary>The posture: -1 for leaning forward, 0 for upright, 1 for carrying.</summary>
    LocomotionState = 0,
    MovementSpeedFactor = 1,

    /// <summary>The direction of movement: -1 for backwards, 0 for standing, 1 for forward.</summary>
    MoveDirection = 2,
    Carry = 3,
    Drop = 4,
    PoweredOn = 5,
}
