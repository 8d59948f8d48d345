using System.Collections.Generic;

namespace Engine;

/// <summary>The fingers on the screen, in the order in which they came. One that has gone is listed once more.</summary>
public static class Touches
{
    internal static readonly List<Touch> Present = [];

    static Touches() => CleanStart.Register(Present.Clear);

    public static int Count => Present.Count;
    public static Touch Get(int index) => Present[index];
    public static IReadOnlyList<Touch> All => Present;
}
