using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Pairs of colliders that ignore each other. A pair stays valid until it is removed or one of its colliders is destroyed.
/// </summary>
internal static class IgnoredPairs
{
    private static readonly HashSet<(int, int)> pairs = [];

    static IgnoredPairs() => CleanStart.Register(pairs.Clear);

    public static bool Contains(Collider a, Collider b) => pairs.Count > 0 && pairs.Contains(Key(a, b));

    /// <summary>Adds or removes a pair. Returns true if that changed something.</summary>
    public static bool Set(Collider a, Collider b, bool ignore) => ignore ? pairs.Add(Key(a, b)) : pairs.Remove(Key(a, b));

    public static void Forget(Collider collider)
    {
        var id = collider.InstanceId;
        if (pairs.Count > 0) pairs.RemoveWhere(pair => pair.Item1 == id || pair.Item2 == id);
    }

    private static (int, int) Key(Collider a, Collider b) =>
        a.InstanceId < b.InstanceId ? (a.InstanceId, b.InstanceId) : (b.InstanceId, a.InstanceId);
}
