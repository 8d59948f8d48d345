using System.Collections.Generic;

namespace Engine;

/// <summary>All timeline directors, advanced together.</summary>
internal static class Directors
{
    private static readonly List<Director?> Running = [];

    static Directors() => CleanStart.Register(Running.Clear);

    public static void Add(Director director) => Running.Add(director);

    public static void Remove(Director director)
    {
        var index = Running.IndexOf(director);
        if (index >= 0) Running[index] = null;
    }

    /// <summary>Phase 7, after the animators.</summary>
    public static void Advance()
    {
        for (var i = 0; i < Running.Count; i++)
            if (Running[i] is { } director) Guard.Call(director, static d => ((Director)d).Advance());
        Running.RemoveAll(static director => director is null);
    }
}
