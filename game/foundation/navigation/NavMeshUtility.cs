using Engine;

public static class NavMeshUtility
{
    /// <summary>Returns the nearest position on the navmesh. If there is none within 100 metres, logs an error and returns zero.</summary>
    public static Vector3 GetClosestPosition(int areas, Vector3 position)
    {
        // Starts with a small radius, because most positions are on the navmesh or close to it.
        var radius = 0.2f;
        for (var tries = 0; tries < 10; tries++, radius *= 2f)
            if (Navigation.FindNearest(position, radius, out var hit, areas)) return hit.Position;
        Log.ErrorNoContext("Couldn't find navmesh position for {0}", position);
        return Vector3.Zero;
    }

    /// <summary>
    /// Returns how far a straight path on the navmesh leads from the origin to the destination. Unlike the nearest position on the navmesh,
    /// this is never behind a gap or a wall. An origin beside or high above the navmesh counts as the nearest position on it.
    /// </summary>
    public static Vector3 GetReachablePosition(int areas, Vector3 origin, Vector3 destination)
    {
        // A trace from beside or high above the navmesh would end where it begins.
        if (!CanReach(origin, origin, areas)) origin = GetClosestPosition(areas, origin);
        Navigation.Trace(origin, GetClosestPosition(areas, destination), out var end, areas);
        return end.Position;
    }

    /// <summary>Returns whether a straight path on the navmesh leads from the origin to the destination.</summary>
    public static bool CanReach(Vector3 origin, Vector3 destination, int areas) => !Navigation.Trace(origin, destination, out _, areas);
}
