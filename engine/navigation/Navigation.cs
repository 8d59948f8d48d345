namespace Engine;

/// <summary>Questions to the walkable mesh of the active scene. Without one, nothing is near and every way is blocked at its start.</summary>
public static class Navigation
{
    public const int AllAreas = -1;

    private static NavigationMesh? current;

    static Navigation() => CleanStart.Register(static () => current = null);

    /// <summary>A copy of the mesh; empty when the scene has none.</summary>
    public static NavigationTriangles Triangles => Current?.Triangles ?? NavigationTriangles.Empty;

    internal static WalkableMesh? Mesh => Current?.Walkable;

    private static NavigationMesh? Current
    {
        get
        {
            if (current is not { IsDestroyed: false } known || !ReferenceEquals(known.Object.Scene, Scenes.Active)) current = Finder.First<NavigationMesh>(Scenes.Active);
            return current;
        }
    }

    /// <summary>The closest mesh point in space, at most so far away; the radius may be infinite.</summary>
    public static bool FindNearest(Vector3 position, float radius, out NavigationHit hit, int areas = AllAreas)
    {
        hit = default;
        if (Mesh is not { } mesh || !position.IsFinite || !mesh.FindNearest(position, radius, areas, out var triangle, out var point)) return false;
        hit = new NavigationHit { Position = point, Distance = Vector3.Distance(position, point), Area = mesh.AreaOf(triangle) };
        return true;
    }

    /// <summary>Walks straight in x and z over the mesh; true when a border stops the way before its end.</summary>
    public static bool Trace(Vector3 from, Vector3 to, out NavigationHit hit, int areas = AllAreas)
    {
        hit = new NavigationHit { Position = from };
        if (Mesh is not { } mesh || !from.IsFinite || !to.IsFinite) return true;
        var trace = new MeshTrace(mesh, areas);
        if (!trace.Begin(from)) return true;
        var arrives = trace.Walk(to);
        hit.Position = trace.Position;
        hit.Distance = (float)trace.Distance;
        hit.Area = mesh.AreaOf(trace.Triangle);
        if (arrives) return false;
        ref readonly var border = ref mesh.Edge(trace.StoppedBy);
        hit.Normal = new Vector3((float)-border.X, 0f, (float)-border.Z);
        return true;
    }
}
