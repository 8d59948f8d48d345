using System;

namespace Engine;

/// <summary>A straight way over a walkable mesh, seen from above, from triangle to triangle through their shared edges.</summary>
internal struct MeshTrace
{
    /// <summary>A way may run so far beyond a border and still counts as running along it.</summary>
    private const double Slack = 0.001;

    private readonly WalkableMesh mesh;
    private readonly int areas;
    private double x;
    private double z;
    private double wayX;
    private double wayZ;
    private double length;

    public MeshTrace(WalkableMesh mesh, int areas)
    {
        this.mesh = mesh;
        this.areas = areas;
        Triangle = -1;
        StoppedBy = -1;
    }

    /// <summary>The triangle in which the way ends, or -1 when it never began.</summary>
    public int Triangle { get; private set; }

    /// <summary>The border edge that stops the way, or -1.</summary>
    public int StoppedBy { get; private set; }

    /// <summary>How far the way leads.</summary>
    public double Distance { get; private set; }

    public readonly Vector3 Position
    {
        get
        {
            double endX = x + wayX * Distance, endZ = z + wayZ * Distance;
            return new Vector3((float)endX, mesh.HeightAt(Triangle, endX, endZ), (float)endZ);
        }
    }

    /// <summary>Looks for the mesh at or close to a place; false when it is too far off.</summary>
    public bool Begin(Vector3 from)
    {
        var search = new StartSearch(mesh, areas, from);
        foreach (var triangle in mesh.Grid.At(from.x, from.z))
        {
            search.Visit(triangle);
            if (search.IsClear) break;
        }

        if (!search.IsClear) mesh.Grid.VisitAround(from, ref search);
        Triangle = search.Triangle;
        (x, z) = (search.X, search.Z);
        return Triangle >= 0;
    }

    /// <summary>Walks from where the trace began, or goes on from where it ended; true when it comes all the way.</summary>
    public bool Walk(Vector3 to)
    {
        x += wayX * Distance;
        z += wayZ * Distance;
        Distance = 0.0;
        StoppedBy = -1;
        (wayX, wayZ) = (to.x - x, to.z - z);
        length = Math.Sqrt(wayX * wayX + wayZ * wayZ);
        if (length < 1e-9)
        {
            (wayX, wayZ) = (0.0, 0.0);
            return true;
        }

        wayX /= length;
        wayZ /= length;
        for (var corner = Triangle * 3; corner < Triangle * 3 + 3; corner++)
        {
            if (!IsNear(mesh.Corner(corner), 0.0)) continue;
            Triangle = TurnAround(corner, out _);
            break;
        }

        // A way that touches a corner may see a triangle twice, but never goes round in circles.
        for (var steps = 0; steps < 2 * mesh.TriangleCount + 8; steps++)
        {
            var exit = FindExit(out var distance);
            if (exit < 0 || distance >= length)
            {
                Distance = length;
                return true;
            }

            if (mesh.Across(exit, areas) is >= 0 and var beyond) Triangle = beyond / 3;
            else if (!PassesCorner(exit))
            {
                StoppedBy = exit;
                Distance = Math.Clamp(mesh.Edge(exit).Inside(x, z) / mesh.Edge(exit).Rate(wayX, wayZ), 0.0, length);
                return false;
            }
        }

        Distance = length;
        return true;
    }

    /// <summary>The edge over which the way leaves the present triangle first; borders give way by the slack.</summary>
    private readonly int FindExit(out double distance)
    {
        distance = double.PositiveInfinity;
        var exit = -1;
        for (var edge = Triangle * 3; edge < Triangle * 3 + 3; edge++)
        {
            ref readonly var line = ref mesh.Edge(edge);
            var rate = line.Rate(wayX, wayZ);
            if (rate <= 1e-12) continue;
            var inside = line.Inside(x, z);
            if (mesh.Across(edge, areas) < 0) inside += Slack;
            if (inside >= distance * rate) continue;
            distance = inside / rate;
            exit = edge;
        }

        return exit;
    }

    /// <summary>Stopped at a border, the way may only have touched one of its ends; then it goes on beyond that corner.</summary>
    private bool PassesCorner(int border)
    {
        for (var i = 0; i < 2; i++)
        {
            var corner = i == 0 ? border : WalkableMesh.Next(border);
            var place = mesh.Corner(corner);
            var along = (place.x - x) * wayX + (place.z - z) * wayZ;
            if (along < -Slack || !IsNear(place, along)) continue;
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

    /// <summary>Of all triangles around a corner, the one into which the way leads most clearly; the margin is negative when it leads into none.</summary>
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
