namespace Engine;

/// <summary>The sound of the whole game: its clock and its pause.</summary>
public static class Sound
{
    /// <summary>Frames of sound a second, in the mixer and in the output.</summary>
    public const int Rate = 48000;

    /// <summary>What is heard now, in seconds since the game began. Runs on through pause, scene loads and loss of focus, and never steps back.</summary>
    public static double Clock { get; private set; }

    /// <summary>Holds every source that does not ignore the pause.</summary>
    public static bool IsPaused { get; set; }

    /// <summary>Phase 1: clock and positions of this frame, read together.</summary>
    internal static void BeginFrame(double seconds)
    {
    }

    /// <summary>The frame's end: all changes made in the frame reach the mixer together.</summary>
    internal static void HandOver()
    {
    }
}
