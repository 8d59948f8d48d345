/// <summary>Playback commands that a ping can carry. Saves store the numeric values.</summary>
public enum PlayControls
{
    Play = 0,
    Stop = 1,
    Pause = 2,
}
