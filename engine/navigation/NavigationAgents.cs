namespace Engine;

/// <summary>All path agents, advanced together.</summary>
internal static class NavigationAgents
{
    /// <summary>First in each physics step.</summary>
    public static void Step()
    {
    }
}
