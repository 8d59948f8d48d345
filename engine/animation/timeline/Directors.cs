namespace Engine;

internal static class Directors
{
    private static readonly RunningList<Director> Running = new();

    static Directors() => CleanStart.Register(Running.Clear);

    public static void Add(Director director) => Running.Add(director);
    public static void Remove(Director director) => Running.Remove(director);

    /// <summary>Called once per frame, after the animators have been updated.</summary>
    public static void Advance() => Running.Call(static director => director.Advance());
}
