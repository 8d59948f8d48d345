using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A navmesh prepared for queries, with the connections between triangles and a search grid.</summary>
internal sealed class WalkableMesh
{
    private readonly Vector3[] corners;
    private readonly int[] indices;
    private readonly int[] areas;
    private readonly FloorEdge[] edges;
    private readonly FloorPlane[] planes;

    // Whether a shortest path can turn at each corner. This is only possible at corners of the border around which more than 180° are
    // walkable.
    private readonly bool[] isTurn;

    public WalkableMesh(Vector3[] corners, int[] indices, int[] areas)
    {
        this.corners = corners;
        this.indices = indices;
        this.areas = areas;
        edges = new FloorEdge[indices.Length];
        var byEnds = new Dictionary<(int, int), int>(indices.Length);
        for (var i = 0; i < indices.Length; i++) byEnds[(indices[i], indices[Next(i)])] = i;
        for (var i = 0; i < indices.Length; i++)
            edges[i] = FloorEdge.Between(corners, indices[i], indices[Next(i)],
                byEnds.GetValueOrDefault((indices[Next(i)], indices[i]), -1));
        planes = new FloorPlane[areas.Length];
        for (var i = 0; i < planes.Length; i++) planes[i] = FloorPlane.Through(Corner(i * 3), Corner(i * 3 + 1), Corner(i * 3 + 2));
        Grid = new TriangleGrid(corners, indices);
        isTurn = FindTurns();
    }

    public int TriangleCount => areas.Length;
    public int CornerCount => corners.Length;
    public TriangleGrid Grid { get; }

    /// <summary>Returns the next edge of the same triangle. This is also the index of the corner at which the given edge ends.</summary>
    public static int Next(int edge) => edge % 3 == 2 ? edge - 2 : edge + 1;

    /// <summary>Returns the previous edge of the same triangle, which ends where the given edge starts.</summary>
    public static int Previous(int edge) => edge % 3 == 0 ? edge + 2 : edge - 1;

    public bool IsIn(int triangle, int areaMask) => areaMask == Navigation.AllAreas || (areaMask & (1 << areas[triangle])) != 0;
    public int AreaOf(int triangle) => areas[triangle];
    public ref readonly FloorEdge Edge(int edge) => ref edges[edge];
    public ReadOnlySpan<FloorEdge> EdgesOf(int triangle) => edges.AsSpan(triangle * 3, 3);
    public Vector3 Corner(int edge) => corners[indices[edge]];

    /// <summary>
    /// Returns the corner at the start of an edge, or <see cref="PathSearch.NoTurn"/> if a path can't turn at this corner.
    /// </summary>
    public int TurnAt(int edge) => isTurn[indices[edge]] ? indices[edge] : PathSearch.NoTurn;

    /// <summary>Returns the index of the same edge in the adjacent triangle, or -1 at the border.</summary>
    public int Across(int edge) => edges[edge].Beyond;

    /// <summary>Returns the same edge in the adjacent triangle, or -1 if there is none within the given areas.</summary>
    public int Across(int edge, int areaMask) => edges[edge].Beyond is >= 0 and var other && IsIn(other / 3, areaMask) ? other : -1;

    public float HeightAt(int triangle, double x, double z) => (float)planes[triangle].HeightAt(x, z);

    public Vector3 ClosestPoint(int triangle, Vector3 position) =>
        ClosestPoint(Corner(triangle * 3), Corner(triangle * 3 + 1), Corner(triangle * 3 + 2), position);

    /// <summary>Finds the mesh's point closest in 3D space. Returns false if there is none within the radius.</summary>
    public bool FindNearest(Vector3 position, float radius, int areaMask, out int triangle, out Vector3 point)
    {
        // Includes points exactly at the radius, in spite of rounding errors.
        var search = new NearestTriangle(this, position, areaMask, (double)radius * radius * (1.0 + 1e-6) + 1e-10);
        if (position.IsFinite) Grid.VisitAround(position, ref search);
        triangle = search.Triangle;
        point = search.Point;
        return triangle >= 0;
    }

    private bool[] FindTurns()
    {
        var angles = new double[corners.Length];
        var turns = new bool[corners.Length];
        for (var i = 0; i < indices.Length; i++)
        {
            FloorEdge edge = edges[i], before = edges[Previous(i)];
            // The angle at the corner is 180° minus the angle between the two edge normals.
            angles[indices[i]] += Math.PI - Math.Acos(Math.Clamp(edge.X * before.X + edge.Z * before.Z, -1.0, 1.0));
            if (edge.Beyond < 0) turns[indices[i]] = turns[indices[Next(i)]] = true;
        }

        for (var i = 0; i < turns.Length; i++) turns[i] &= angles[i] > Math.PI + 1e-4;
        return turns;
    }

    private static Vector3 ClosestPoint(Vector3 a, Vector3 b, Vector3 c, Vector3 position)
    {
        Vector3 ab = b - a, ac = c - a, ap = position - a, bp = position - b, cp = position - c;
        float d1 = Vector3.Dot(ab, ap), d2 = Vector3.Dot(ac, ap), d3 = Vector3.Dot(ab, bp), d4 = Vector3.Dot(ac, bp),
            d5 = Vector3.Dot(ab, cp), d6 = Vector3.Dot(ac, cp);
        if (d1 <= 0f && d2 <= 0f) return a;
        if (d3 >= 0f && d4 <= d3) return b;
        if (d6 >= 0f && d5 <= d6) return c;
        float overA = d3 * d6 - d5 * d4, overB = d5 * d2 - d1 * d6, overC = d1 * d4 - d3 * d2;
        if (overC <= 0f && d1 >= 0f && d3 <= 0f) return a + ab * (d1 / (d1 - d3));
        if (overB <= 0f && d2 >= 0f && d6 <= 0f) return a + ac * (d2 / (d2 - d6));
        if (overA <= 0f && d4 >= d3 && d5 >= d6) return b + (c - b) * ((d4 - d3) / (d4 - d3 + (d5 - d6)));
        var sum = overA + overB + overC;
        return a + ab * (overB / sum) + ac * (overC / sum);
    }

    private struct NearestTriangle(WalkableMesh mesh, Vector3 position, int areaMask, double sqrRadius) : ICellVisitor
    {
        public int Triangle { get; private set; } = -1;
        public Vector3 Point { get; private set; }
        public double SqrReach { get; private set; } = sqrRadius;

        public void Visit(int triangle)
        {
            if (!mesh.IsIn(triangle, areaMask)) return;
            var point = mesh.ClosestPoint(triangle, position);
            double sqrDistance = ((Double3)point - position).SqrLength;
            if (sqrDistance > SqrReach || (Triangle >= 0 && sqrDistance == SqrReach)) return;
            (Triangle, Point, SqrReach) = (triangle, point, sqrDistance);
        }
    }
}
