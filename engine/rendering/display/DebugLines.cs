namespace Engine;

/// <summary>Lines in the level for developers. Off unless switched on, since play draws them all the time.</summary>
public static class DebugLines
{
    public static bool Enabled { get; set; }

    /// <summary>Shows a line for so many seconds; 0 is one frame.</summary>
    public static void Draw(Vector3 start, Vector3 end, Color color, float seconds = 0f)
    {
    }
}
