public enum PlayControls
{
    Play = 0,
    Stop = 1,
    Pause = 2,
}
