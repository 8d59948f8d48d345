using Engine;

/// <summary>Questions to the walkable mesh as the game asks them.</summary>
public static class NavMeshUtility
{
    /// <summary>The nearest walkable place within a hundred metres; nothing there is logged.</summary>
    public static Vector3 GetClosestPosition(int areas, Vector3 position)
    {
        // Most places lie on the mesh or next to it.
        var radius = 0.2f;
        for (var tries = 0; tries < 10; tries++, radius *= 2f)
            if (Navigation.FindNearest(position, radius, out var hit, areas)) return hit.Position;
        Log.ErrorNoContext("Couldn't find navmesh position for {0}", position);
        return Vector3.Zero;
    }

    /// <summary>Whether one can walk straight there.</summary>
    public static bool CanReach(Vector3 origin, Vector3 destination, int areas) => !Navigation.Trace(origin, destination, out _, areas);
}
