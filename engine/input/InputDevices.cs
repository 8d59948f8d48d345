namespace Engine;

/// <summary>All attached devices and what the player does with them in this frame.</summary>
public static class InputDevices
{
    /// <summary>Phase 1: reads what has happened since the last frame.</summary>
    internal static void Poll()
    {
    }
}
