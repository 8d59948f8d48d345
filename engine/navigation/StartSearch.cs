using System;

namespace Engine;

/// <summary>Looks for the triangle on which something stands that may be a little off the mesh.</summary>
internal struct StartSearch(WalkableMesh mesh, int areas, Vector3 from) : ICellVisitor
{
    /// <summary>So far beside the mesh, and so far above or below it, one still stands on it.</summary>
    private const double Beside = 0.1;

    private const double Above = 2.0;

    /// <summary>No second floor lies so close below one on which someone stands.</summary>
    private const double SameFloor = 0.3;

    private double best = double.PositiveInfinity;

    public int Triangle { get; private set; } = -1;
    public double X { get; private set; }
    public double Z { get; private set; }

    /// <summary>How far the place lies inside its triangle.</summary>
    public double Depth { get; private set; }

    /// <summary>True when the triangle holds the place itself, so that nothing can be nearer.</summary>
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

    /// <summary>Goes to the closest point on the triangle's edges and answers the squared way.</summary>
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
