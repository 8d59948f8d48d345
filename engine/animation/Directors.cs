namespace Engine;

/// <summary>All timeline directors, advanced together.</summary>
internal static class Directors
{
    /// <summary>Phase 7, after the animators.</summary>
    public static void Advance()
    {
    }
}
