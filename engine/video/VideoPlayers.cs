namespace Engine;

/// <summary>All video players, advanced together.</summary>
internal static class VideoPlayers
{
    /// <summary>Phase 2: shows new pictures and raises events.</summary>
    public static void Advance()
    {
    }
}
