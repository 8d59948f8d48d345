namespace QuenbyCore;

/// <summary>The playback state of a sound, animation or effect.</summary>
public enum PlayState
{
    Stopped = 0,
    Paused = 1,
    Playing = 2,
}
