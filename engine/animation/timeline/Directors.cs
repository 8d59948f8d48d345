namespace Engine;

/// <summary>All timeline directors, advanced together.</summary>
internal static class Directors
{
    private static readonly RunningList<Director> Running = new();

    static Directors() => CleanStart.Register(Running.Clear);

    public static void Add(Director director) => Running.Add(director);
    public static void Remove(Director director) => Running.Remove(director);

    /// <summary>Phase 7, after the animators.</summary>
    public static void Advance() => Running.Call(static director => director.Advance());
}
