namespace Quenby.Launcher;

public sealed partial class VideoControl
{
    /// <summary>
    /// <see cref="Mute"/> and <see cref="Unmute"/> are named after the current state of the sound, not the effect of the button.
    /// </summary>
    public enum ControlType
    {
        Play = 0,
        Pause = 1,
        Mute = 2,
        Unmute = 3,
        Youtube = 4,
        Minimize = 5,
    }
}
