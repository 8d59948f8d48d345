namespace Engine;

/// <summary>The sound of the whole game: its clock, its pause, its mixer.</summary>
public static class Sound
{
    /// <summary>The frame's end: all changes made in the frame reach the mixer together.</summary>
    internal static void HandOver()
    {
    }
}
