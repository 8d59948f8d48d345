/// <summary>What the wind-up man is doing. Saves hold the numbers.</summary>
public enum TrainManState
{
    PoweredOff = 0,
    Idle = 1,
    IdleCarrying = 2,
    PickingUp = 3,
    PuttingDown = 4,
    Forward = 5,

    /// <summary>Leans into something that he pushes.</summary>
    ForwardBracing = 6,
    ForwardCarrying = 7,
    Backwards = 8,
    BackwardsCarrying = 9,
    ForwardFromBracing = 10,
}
