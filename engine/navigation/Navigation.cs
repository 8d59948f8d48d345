namespace Engine;

/// <summary>Questions to the walkable mesh of the active scene.</summary>
public static class Navigation
{
    public const int AllAreas = -1;

    /// <summary>A copy of the mesh; empty when the scene has none.</summary>
    public static NavigationTriangles Triangles => NavigationTriangles.Empty;

    /// <summary>The closest mesh point in space, at most so far away; the radius may be infinite.</summary>
    public static bool FindNearest(Vector3 position, float radius, out NavigationHit hit, int areas = AllAreas)
    {
        hit = default;
        return false;
    }

    /// <summary>Walks straight in x and z over the mesh; true when a border stops the way before its end.</summary>
    public static bool Trace(Vector3 from, Vector3 to, out NavigationHit hit, int areas = AllAreas)
    {
        hit = new NavigationHit { Position = from };
        return true;
    }
}
