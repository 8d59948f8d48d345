using System;

namespace Engine;

/// <summary>Follows a straight line over the navmesh, seen from above, through the triangles' shared edges.</summary>
internal struct FloorTrace
{
    /// <summary>Metres by which a line can exceed the border, so that rounding errors don't block movement along it.</summary>
    private const double Slack = 0.001;

    private readonly WalkableMesh mesh;
    private readonly int areas;
    private double x;
    private double z;
    private double wayX;
    private double wayZ;
    private bool isAtEdge;

    public FloorTrace(WalkableMesh mesh, int areas)
    {
        this.mesh = mesh;
        this.areas = areas;
        Triangle = -1;
    }

    /// <summary>The triangle at the start of the line or, after <c>Walk</c> was called, at its end; -1 if there is none.</summary>
    public int Triangle { get; private set; }

    /// <summary>The start of the line on the mesh.</summary>
    public readonly Vector3 Start => new((float)x, mesh.HeightAt(Triangle, x, z), (float)z);

    /// <summary>Searches for the mesh at or close to a position. Returns false if the mesh is too far away.</summary>
    public bool Begin(Vector3 from)
    {
        if (!from.IsFinite) return false;
        var search = new StartSearch(mesh, areas, from);
        foreach (var triangle in mesh.Grid.At(from.x, from.z))
        {
            search.Visit(triangle);
            if (search.IsClear) break;
        }

        if (!search.IsClear) mesh.Grid.VisitAround(from, ref search);
        Triangle = search.Triangle;
        (x, z) = (search.X, search.Z);
        isAtEdge = search.Depth <= Slack;
        return Triangle >= 0;
    }

    /// <summary>Follows the line to a position. Returns false if a border stops it earlier.</summary>
    public bool Walk(Vector3 to, out NavigationHit hit)
    {
        var stoppedBy = Walk(to);
        double length = Math.Sqrt(wayX * wayX + wayZ * wayZ), part = 1.0;
        Vector3 normal = default;
        if (stoppedBy >= 0)
        {
            ref readonly var border = ref mesh.Edge(stoppedBy);
            part = Math.Clamp(border.Inside(x, z) / border.Rate(wayX, wayZ), 0.0, 1.0);
            normal = new Vector3((float)-border.X, 0f, (float)-border.Z);
        }

        double endX = x + wayX * part, endZ = z + wayZ * part;
        hit = new NavigationHit
        {
            Position = new Vector3((float)endX, mesh.HeightAt(Triangle, endX, endZ), (float)endZ),
            Normal = normal,
            Distance = (float)(length * part),
            Area = mesh.AreaOf(Triangle),
        };
        return stoppedBy < 0;
    }

    /// <summary>Moves on to the last triangle of the line. Returns the border edge that stops the line there, or -1.</summary>
    private int Walk(Vector3 to)
    {
        (wayX, wayZ) = (to.x - x, to.z - z);
        if (isAtEdge) ChooseAtCorner();
        // The limit is twice the number of triangles, because a line through a corner can visit a triangle twice.
        for (var steps = 2 * mesh.TriangleCount + 8; steps > 0; steps--)
        {
            var exit = FindExit();
            if (exit < 0) return -1;
            if (mesh.Across(exit, areas) is >= 0 and var beyond) Triangle = beyond / 3;
            else if (!PassesCorner(exit)) return exit;
        }

        return -1;
    }

    /// <summary>If the line starts at a corner, selects the triangle into which it leads.</summary>
    private void ChooseAtCorner()
    {
        for (var corner = Triangle * 3; corner < Triangle * 3 + 3; corner++)
        {
            if (!IsNear(mesh.Corner(corner), 0.0)) continue;
            Triangle = TurnAround(corner, out _);
            return;
        }
    }

    /// <summary>
    /// Returns the edge through which the line leaves the current triangle, or -1 if the line ends in this triangle. Edges at the border of
    /// the mesh are moved outwards by the tolerance.
    /// </summary>
    private readonly int FindExit()
    {
        var exit = -1;
        // The nearest exit so far is at the fraction "inside / rate" of the line's length. Both numbers are stored separately to avoid a
        // division for each edge.
        double inside = 1.0, rate = 1.0;
        var edges = mesh.EdgesOf(Triangle);
        for (var i = 0; i < edges.Length; i++)
        {
            ref readonly var edge = ref edges[i];
            var ownRate = edge.Rate(wayX, wayZ);
            if (ownRate <= 0.0) continue;
            var ownInside = edge.Inside(x, z);
            if (edge.Beyond < 0 || !mesh.IsIn(edge.Beyond / 3, areas)) ownInside += Slack;
            if (ownInside * rate >= inside * ownRate) continue;
            (inside, rate, exit) = (ownInside, ownRate, i);
        }

        return exit < 0 ? -1 : Triangle * 3 + exit;
    }

    /// <summary>
    /// Called when a border stops the line. If the line only touches one end of the border, it isn't blocked: the trace continues at this
    /// corner in another triangle.
    /// </summary>
    private bool PassesCorner(int border)
    {
        for (var i = 0; i < 2; i++)
        {
            var corner = i == 0 ? border : WalkableMesh.Next(border);
            var place = mesh.Corner(corner);
            var along = ((place.x - x) * wayX + (place.z - z) * wayZ) / (wayX * wayX + wayZ * wayZ);
            if (!IsNear(place, Math.Max(along, 0.0))) continue;
            var beyond = TurnAround(corner, out var margin);
            if (beyond == Triangle || margin < 0.0) continue;
            Triangle = beyond;
            return true;
        }

        return false;
    }

    private readonly bool IsNear(Vector3 place, double along)
    {
        double offX = place.x - x - wayX * along, offZ = place.z - z - wayZ * along;
        return offX * offX + offZ * offZ <= Slack * Slack;
    }

    /// <summary>
    /// Returns the triangle at a corner into which the line leads most clearly. <paramref name="margin"/> measures how clearly; it is
    /// negative if the line leads into none of the triangles.
    /// </summary>
    private readonly int TurnAround(int corner, out double margin)
    {
        margin = Margin(corner);
        var best = corner / 3;
        // Visits the triangles around the corner in one direction. If a border of the mesh is reached, visits the remaining triangles in
        // the other direction.
        var at = corner;
        while (true)
        {
            at = mesh.Across(at, areas);
            if (at < 0) break;
            at = WalkableMesh.Next(at);
            if (at == corner) return best;
            Compare(at, ref best, ref margin);
        }

        at = corner;
        while (true)
        {
            at = mesh.Across(WalkableMesh.Previous(at), areas);
            if (at < 0) return best;
            Compare(at, ref best, ref margin);
        }
    }

    private readonly void Compare(int corner, ref int best, ref double margin)
    {
        var own = Margin(corner);
        if (own <= margin) return;
        margin = own;
        best = corner / 3;
    }

    private readonly double Margin(int corner) =>
        -Math.Max(mesh.Edge(corner).Rate(wayX, wayZ), mesh.Edge(WalkableMesh.Previous(corner)).Rate(wayX, wayZ));
}
