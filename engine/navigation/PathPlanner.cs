using System.Collections.Generic;

namespace Engine;

/// <summary>Plans a path to a destination, or to the closest reachable point.</summary>
internal static class PathPlanner
{
    /// <summary>Maximum distance between the destination and the navmesh.</summary>
    public const float Reach = 2f;

    private static readonly PathSearch search = new();
    private static readonly Stack<int> frontier = new();
    private static readonly List<(double From, double To)> openings = [];
    private static int[] reached = [];
    private static int round;

    /// <summary>
    /// Finds the corners of the path after its start. Returns false if the destination is too far from the navmesh. If the destination
    /// can't be reached, the path ends at the closest reachable point.
    /// </summary>
    public static bool Plan(WalkableMesh mesh, PathObstacles obstacles, Vector3 from, int fromTriangle, Vector3 destination,
        List<Vector3> corners, out bool arrives)
    {
        corners.Clear();
        arrives = false;
        if (!mesh.FindNearest(destination, Reach, Navigation.AllAreas, out var triangle, out var point)) return false;
        Flood(mesh, obstacles, fromTriangle);
        arrives = reached[triangle] == round;
        if (!arrives) FindNearestReached(mesh, destination, out triangle, out point);
        return search.Find(mesh, obstacles, from, fromTriangle, point, triangle, corners);
    }

    /// <summary>Marks all triangles reachable from the given one.</summary>
    private static void Flood(WalkableMesh mesh, PathObstacles obstacles, int from)
    {
        if (reached.Length < mesh.TriangleCount) reached = new int[mesh.TriangleCount];
        round++;
        reached[from] = round;
        frontier.Push(from);
        while (frontier.TryPop(out var triangle))
            for (var edge = triangle * 3; edge < triangle * 3 + 3; edge++)
            {
                var beyond = mesh.Across(edge) / 3;
                if (mesh.Across(edge) < 0 || reached[beyond] == round || !IsOpen(mesh, obstacles, edge)) continue;
                reached[beyond] = round;
                frontier.Push(beyond);
            }
    }

    private static bool IsOpen(WalkableMesh mesh, PathObstacles obstacles, int edge)
    {
        if (obstacles.Count == 0) return true;
        obstacles.FindOpenings(mesh.Corner(edge), mesh.Corner(WalkableMesh.Next(edge)), PathSearch.Narrowest, openings);
        return openings.Count > 0;
    }

    private static void FindNearestReached(WalkableMesh mesh, Vector3 destination, out int triangle, out Vector3 point)
    {
        triangle = -1;
        point = default;
        var nearest = float.PositiveInfinity;
        for (var i = 0; i < mesh.TriangleCount; i++)
        {
            if (reached[i] != round) continue;
            var candidate = mesh.ClosestPoint(i, destination);
            var distance = (candidate - destination).SqrLength;
            if (distance >= nearest) continue;
            nearest = distance;
            (triangle, point) = (i, candidate);
        }
    }
}
