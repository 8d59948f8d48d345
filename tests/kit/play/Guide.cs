using System.Collections.Generic;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Finds paths on the navmesh around obstacles.</summary>
public static class Guide
{
    /// <summary>Distance at which a corner counts as reached, and distance kept from obstacles, in metres.</summary>
    private const float Passed = 0.12f, Berth = 0.4f;

    private static readonly List<Vector3> corners = [];
    private static readonly List<NavigationObstacle> others = [];
    private static readonly PathObstacles circles = new();

    /// <summary>Returns the next corner of the path to the goal, or the goal itself if the direct path is free or no path exists.</summary>
    public static Vector3 Towards(Vector3 here, Vector3 goal)
    {
        if (Navigation.Mesh is not { } mesh) return goal;
        var start = new FloorTrace(mesh, Navigation.AllAreas);
        if (!start.Begin(here)) return goal;
        circles.Clear();
        others.Clear();
        SceneObject.FindAll(others);
        foreach (var other in others)
            if (other.IsActiveAndEnabled && other.Radius > 0f) circles.Add(other.Transform.Position, other.Radius + Berth);
        if (!PathPlanner.Plan(mesh, circles, start.Start, start.Triangle, goal, corners, out var arrives) || !arrives) return goal;
        foreach (var corner in corners)
            if ((corner - here with { y = corner.y }).Length > Passed) return corner;
        return goal;
    }
}
