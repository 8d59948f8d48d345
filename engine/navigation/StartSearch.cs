using System;

namespace Engine;

/// <summary>Finds the triangle on which an object stands, even slightly off the navmesh.</summary>
internal struct StartSearch(WalkableMesh mesh, int areas, Vector3 from) : ICellVisitor
{
    /// <summary>Maximum horizontal distance from the navmesh; <see cref="Above"/> is the maximum vertical distance.</summary>
    private const double Beside = 0.1;

    private const double Above = 2.0;

    /// <summary>Vertical distance within which a triangle is certainly the right one, because floors are never this close.</summary>
    private const double SameFloor = 0.3;

    private double best = double.PositiveInfinity;

    public int Triangle { get; private set; } = -1;
    public double X { get; private set; }
    public double Z { get; private set; }

    /// <summary>The distance of the position from the nearest edge of its triangle; negative outside.</summary>
    public double Depth { get; private set; }

    /// <summary>Whether the position lies directly on the triangle that was found, so that the search can stop.</summary>
    public bool IsClear { get; private set; }

    public readonly double SqrReach => Beside * Beside;

    public void Visit(int triangle)
    {
        if (!mesh.IsIn(triangle, areas)) return;
        double x = from.x, z = from.z, outside = 0.0;
        var depth = Math.Min(mesh.Edge(triangle * 3).Inside(x, z),
            Math.Min(mesh.Edge(triangle * 3 + 1).Inside(x, z), mesh.Edge(triangle * 3 + 2).Inside(x, z)));
        if (depth < -Beside) return;
        if (depth < 0.0) outside = GoToEdge(triangle, ref x, ref z);
        var rise = mesh.HeightAt(triangle, x, z) - from.y;
        var score = outside + rise * rise;
        if (outside > Beside * Beside || Math.Abs(rise) > Above || score >= best) return;
        best = score;
        Triangle = triangle;
        Depth = depth;
        IsClear = outside == 0.0 && Math.Abs(rise) < SameFloor;
        (X, Z) = (x, z);
    }

    /// <summary>Moves the position to the closest point on the triangle's edges and returns the squared distance.</summary>
    private readonly double GoToEdge(int triangle, ref double x, ref double z)
    {
        double fromX = x, fromZ = z, nearest = double.PositiveInfinity;
        for (var edge = triangle * 3; edge < triangle * 3 + 3; edge++)
        {
            Vector3 a = mesh.Corner(edge), b = mesh.Corner(WalkableMesh.Next(edge));
            double alongX = (double)b.x - a.x, alongZ = (double)b.z - a.z;
            var part = Math.Clamp(((fromX - a.x) * alongX + (fromZ - a.z) * alongZ) / (alongX * alongX + alongZ * alongZ), 0.0, 1.0);
            double onX = a.x + alongX * part, onZ = a.z + alongZ * part;
            var sqrWay = (onX - fromX) * (onX - fromX) + (onZ - fromZ) * (onZ - fromZ);
            if (sqrWay >= nearest) continue;
            nearest = sqrWay;
            (x, z) = (onX, onZ);
        }

        return nearest;
    }
}
