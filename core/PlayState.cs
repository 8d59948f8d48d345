namespace QuenbyCore;

/// <summary>Whether something that runs does so.</summary>
public enum PlayState
{
    Stopped = 0,
    Paused = 1,
    Playing = 2,
}
