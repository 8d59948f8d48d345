namespace Quenby.Launcher;

public sealed partial class VideoControl
{
    /// <summary>What a button does when it is pressed. The two for the sound are called after how it is now.</summary>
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
