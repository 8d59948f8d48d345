namespace Engine;

public enum DirectorState
{
    /// <summary>Paused or stopped.</summary>
    Paused = 0,
    Playing = 1,

    /// <summary>Never used. Reserves the number 2.</summary>
    Delayed = 2,
}
