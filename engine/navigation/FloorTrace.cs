using System;

namespace Engine;

/// <summary>A straight way over a walkable mesh, seen from above, from triangle to triangle through their shared edges.</summary>
internal struct FloorTrace
{
    /// <summary>A way may run so far beyond a border and still counts as running along it.</summary>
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

    /// <summary>The triangle in which the way begins, later the one in which it ends; -1 when there is none.</summary>
    public int Triangle { get; private set; }

    /// <summary>Where the way begins.</summary>
    public readonly Vector3 Start => new((float)x, mesh.HeightAt(Triangle, x, z), (float)z);

    /// <summary>Looks for the mesh at or close to a place; false when it is too far off.</summary>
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

    /// <summary>Walks from where the trace began; true when it comes all the way.</summary>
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

    /// <summary>Goes on to the way's last triangle and answers the border edge that stops it there, or -1.</summary>
    private int Walk(Vector3 to)
    {
        (wayX, wayZ) = (to.x - x, to.z - z);
        if (isAtEdge) ChooseAtCorner();
        // A way that touches a corner may see a triangle twice, but never goes round in circles.
        for (var steps = 2 * mesh.TriangleCount + 8; steps > 0; steps--)
        {
            var exit = FindExit();
            if (exit < 0) return -1;
            if (mesh.Across(exit, areas) is >= 0 and var beyond) Triangle = beyond / 3;
            else if (!PassesCorner(exit)) return exit;
        }

        return -1;
    }

    /// <summary>From a corner of the mesh the way may lead into any of the triangles around it.</summary>
    private void ChooseAtCorner()
    {
        for (var corner = Triangle * 3; corner < Triangle * 3 + 3; corner++)
        {
            if (!IsNear(mesh.Corner(corner), 0.0)) continue;
            Triangle = TurnAround(corner, out _);
            return;
        }
    }

    /// <summary>The edge over which the way leaves the present triangle first, or -1 when it ends there;
    /// borders give way by the slack.</summary>
    private readonly int FindExit()
    {
        var exit = -1;
        // The nearest exit so far as a fraction of the way, so that nothing needs to be divided.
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

    /// <summary>Stopped at a border, the way may only have touched one of its ends; then it goes on beyond that corner.</summary>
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

    /// <summary>Of all triangles around a corner, the one into which the way leads most clearly; the margin
    /// is negative when it leads into none.</summary>
    private readonly int TurnAround(int corner, out double margin)
    {
        margin = Margin(corner);
        var best = corner / 3;
        // Once round over the edge that begins here; at a border back to the start and the other way.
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
