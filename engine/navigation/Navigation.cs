namespace Engine;

/// <summary>
/// Queries on the navmesh of the active scene. Without a navmesh, no point is found and every trace is blocked at its start.
/// </summary>
public static class Navigation
{
    public const int AllAreas = -1;

    private static readonly Color BorderColor = new(1f, 0.25f, 0.1f);
    private static readonly Color[] AreaColors = [new(0.75f, 0.9f, 0.75f), new(0.95f, 0.85f, 0.45f), new(0.6f, 0.8f, 1f),
        new(0.9f, 0.65f, 0.95f)];
    private static NavigationMesh? current;

    static Navigation() => CleanStart.Register(static () => current = null);

    /// <summary>A copy of the navmesh; empty if the scene has none.</summary>
    public static NavigationTriangles Triangles => Current?.Triangles ?? NavigationTriangles.Empty;

    internal static WalkableMesh? Mesh => Current?.Walkable;

    private static NavigationMesh? Current
    {
        get
        {
            if (current is not { IsDestroyed: false } known || !ReferenceEquals(known.Object.Scene, Scenes.Active))
                current = Finder.First<NavigationMesh>(Scenes.Active);
            return current;
        }
    }

    /// <summary>
    /// Finds the point on the navmesh that is closest in 3D space. Returns false if there is none within the radius, which can be infinite.
    /// </summary>
    public static bool FindNearest(Vector3 position, float radius, out NavigationHit hit, int areas = AllAreas)
    {
        hit = default;
        if (Mesh is not { } mesh || !mesh.FindNearest(position, radius, areas, out var triangle, out var point)) return false;
        hit = new NavigationHit { Position = point, Distance = Vector3.Distance(position, point), Area = mesh.AreaOf(triangle) };
        return true;
    }

    /// <summary>Follows a straight line in x and z over the navmesh. Returns true if a border stops it.</summary>
    public static bool Trace(Vector3 from, Vector3 to, out NavigationHit hit, int areas = AllAreas)
    {
        if (Mesh is { } mesh && to.IsFinite)
        {
            var trace = new FloorTrace(mesh, areas);
            if (trace.Begin(from)) return !trace.Walk(to, out hit);
        }

        hit = new NavigationHit { Position = from };
        return true;
    }

    /// <summary>
    /// Shows the navmesh in the level with <see cref="DebugLines"/>. The border is drawn in a strong colour, inner edges in a pale colour
    /// for each area.
    /// </summary>
    public static void Draw(float seconds = 0f)
    {
        if (Mesh is not { } mesh) return;
        for (var edge = 0; edge < mesh.TriangleCount * 3; edge++)
        {
            var isBorder = mesh.Across(edge) < 0;
            // Each inner edge is drawn only once, for one of its two triangles.
            if (!isBorder && mesh.Across(edge) < edge) continue;
            var color = isBorder ? BorderColor : AreaColors[mesh.AreaOf(edge / 3) % AreaColors.Length];
            DebugLines.Draw(mesh.Corner(edge), mesh.Corner(WalkableMesh.Next(edge)), color, seconds);
        }
    }
}
