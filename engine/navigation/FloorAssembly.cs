using System;
using System.Collections.Generic;
using System.IO;
using Clipper2Lib;

namespace Engine;

/// <summary>Triangulates the regions of a navmesh, and rejects a mesh with faults at which the hero could get stuck.</summary>
internal sealed class FloorAssembly(FloorCorners corners)
{
    /// <summary>
    /// Maximum width of a gap in the floor that counts as an error in the level. The hero would stop at such a gap, but players couldn't
    /// see why.
    /// </summary>
    private const double Slit = 0.1 * FloorGrid.Units;

    private readonly List<int> indices = [];
    private readonly List<int> areas = [];
    private readonly List<FloorRegion> regionOf = [];
    private readonly List<FloorRegion> regionsWithFloor = [];

    public void Add(FloorRegion region)
    {
        if (region.Outlines.Count == 0) return;
        regionsWithFloor.Add(region);
        var byPlace = new Dictionary<(long, long), int>();
        var paths = new Paths64();
        foreach (var outline in region.Outlines)
        {
            var path = new Path64(outline.Count);
            foreach (var corner in outline)
            {
                var point = new Point64(corners[corner].X, corners[corner].Z);
                byPlace[(point.X, point.Y)] = corner;
                path.Add(point);
            }

            paths.Add(path);
        }

        if (!TryCut(paths, out var triangles)) throw Refusal("can't be triangulated", region, region.Outlines[0][0]);
        foreach (var triangle in triangles) Place(Find(triangle[0]), Find(triangle[1]), Find(triangle[2]), region);

        int Find(Point64 point) =>
            byPlace.TryGetValue((point.X, point.Y), out var corner)
                ? corner : throw Refusal("crosses itself", region, region.Outlines[0][0]);
    }

    /// <summary>
    /// Triangulates outlines. If the clipping library returns overlapping triangles, the outlines are rotated by 90° and tried again.
    /// </summary>
    private static bool TryCut(Paths64 paths, out Paths64 triangles)
    {
        var area = Math.Abs(Clipper.Area(paths));
        for (var turns = 0; turns < 4; turns++)
        {
            if (Clipper.Triangulate(paths, out triangles) == TriangulateResult.success && Math.Abs(SumOfAreas(triangles) - area) < 1.0)
            {
                for (; turns is > 0 and < 4; turns++) triangles = QuarterTurn(triangles);
                return true;
            }

            paths = QuarterTurn(paths);
        }

        triangles = [];
        return false;
    }

    private static double SumOfAreas(Paths64 triangles)
    {
        var sum = 0.0;
        foreach (var triangle in triangles) sum += Math.Abs(Clipper.Area(triangle));
        return sum;
    }

    private static Paths64 QuarterTurn(Paths64 paths)
    {
        var turned = new Paths64(paths.Count);
        foreach (var path in paths)
        {
            var turnedPath = new Path64(path.Count);
            foreach (var point in path) turnedPath.Add(new Point64(-point.Y, point.X));
            turned.Add(turnedPath);
        }

        return turned;
    }

    /// <summary>
    /// Adds a triangle. If other corners lie on its edges, splits it there, because the clipping library omits such corners.
    /// </summary>
    private void Place(int a, int b, int c, FloorRegion region)
    {
        if (corners.FindExactlyOn(a, b) is >= 0 and var ab) Split(a, ab, b, c, region);
        else if (corners.FindExactlyOn(b, c) is >= 0 and var bc) Split(b, bc, c, a, region);
        else if (corners.FindExactlyOn(c, a) is >= 0 and var ca) Split(c, ca, a, b, region);
        else
        {
            var up = Double3.Cross(corners[b] - corners[a], corners[c] - corners[a]).Y;
            if (up == 0.0) throw Refusal("has corners too close to each other", region, a);
            indices.AddRange(up > 0.0 ? [a, b, c] : [a, c, b]);
            areas.Add(region.Area);
            regionOf.Add(region);
        }
    }

    private void Split(int from, int between, int to, int opposite, FloorRegion region)
    {
        Place(from, between, opposite, region);
        Place(between, to, opposite, region);
    }

    public void Check()
    {
        var edges = new Dictionary<(int From, int To), FloorRegion>();
        for (var i = 0; i < indices.Count; i++)
        {
            var edge = (indices[i], indices[i % 3 == 2 ? i - 2 : i + 1]);
            if (!edges.TryAdd(edge, regionOf[i / 3])) throw Refusal("overlaps another piece", regionOf[i / 3], edge.Item1);
        }

        var border = new List<(int From, int To, FloorRegion Region)>();
        foreach (var ((from, to), region) in edges)
        {
            if (edges.ContainsKey((to, from))) continue;
            border.Add((from, to, region));
            if (corners.HasCornerOn(from, to)) throw Refusal("leaves a seam", region, from);
            foreach (var other in regionsWithFloor)
                if (!ReferenceEquals(other.Plane, region.Plane) && MeetsInside(from, to, other))
                    throw Refusal($"meets \"{other.NameAt(corners[from])}\" in its middle", region, from);
        }

        for (var i = 0; i < border.Count; i++)
            for (var k = i + 1; k < border.Count; k++)
                if (LieAcrossSlit(border[i].From, border[i].To, border[k].From, border[k].To))
                    throw new InvalidDataException(
                        $"The walkable floors of \"{border[i].Region.NameAt(corners[border[i].From])}\" and "
                        + $"\"{border[k].Region.NameAt(corners[border[k].From])}\" have a gap near {corners.ToWorld(border[i].From)}, "
                        + "which no character can cross. Extend them until they touch or overlap.");
    }

    /// <summary>
    /// Returns whether two border edges run parallel over some distance, with only a narrow gap or low step between their floors.
    /// </summary>
    private bool LieAcrossSlit(int from, int to, int otherFrom, int otherTo)
    {
        Double3 start = corners[from], edge = corners[to] - start, near = corners[otherTo] - start, far = corners[otherFrom] - start;
        var length = Math.Sqrt(edge.SqrLength);
        double first = Double3.Dot(near, edge) / length, last = Double3.Dot(far, edge) / length;
        // All outlines have the same orientation, so the border edges of two adjacent floors run in opposite directions. Their common
        // length is therefore measured from the end of the other floor's edge to its start.
        if (Math.Min(last, length) - Math.Max(first, 0.0) < 3.0 * Slit) return false;
        return IsAcross(near) && IsAcross(far);

        bool IsAcross(in Double3 place)
        {
            var aside = place - edge * (Double3.Dot(place, edge) / edge.SqrLength);
            return aside.SqrLength <= Slit * Slit && Double3.Cross(edge, place).Y <= FloorCorners.OnEdge * length;
        }
    }

    /// <summary>
    /// Returns whether an edge of the navmesh's border touches or crosses the inside of a floor on another plane. The two floors then need
    /// a common edge, so that agents can walk from one to the other.
    /// </summary>
    private bool MeetsInside(int from, int to, FloorRegion other)
    {
        Double3 start = corners[from], end = corners[to];
        double above = start.Y - other.HeightAt(start), below = other.HeightAt(end) - end.Y;
        if (Math.Abs(above) <= FloorCorners.OnEdge) return other.HoldsInside(from, start, corners);
        if (Math.Abs(below) <= FloorCorners.OnEdge) return false;
        return above > 0.0 == below > 0.0 && other.HoldsInside(-1, start + (end - start) * (above / (above + below)), corners);
    }

    public NavigationTriangles ToTriangles(float lift)
    {
        var places = new Vector3[corners.Count];
        for (var i = 0; i < places.Length; i++) places[i] = corners.ToWorld(i) + new Vector3(0f, lift);
        return new NavigationTriangles(places, [.. indices], [.. areas]);
    }

    private InvalidDataException Refusal(string fault, FloorRegion region, int corner) =>
        new($"The walkable floor of \"{region.NameAt(corners[corner])}\" {fault} near {corners.ToWorld(corner)}. "
            + "Move one of the pieces there by a centimetre.");
}
