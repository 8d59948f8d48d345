/// <summary>States of the wind-up man. Saves store the numeric values.</summary>
public enum TrainManState
{
    PoweredOff = 0,
    Idle = 1,
    IdleCarrying = 2,
    PickingUp = 3,
    PuttingDown = 4,
    Forward = 5,

    /// <summary>The wind-up man leans into an object and pushes it.</summary>
    ForwardBracing = 6,
    ForwardCarrying = 7,
    Backwards = 8,
    BackwardsCarrying = 9,
    ForwardFromBracing = 10,
}
