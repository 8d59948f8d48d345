using System;
using System.Collections.Generic;
using Clipper2Lib;

namespace Engine;

/// <summary>
/// The corners of a navmesh in grid units. Positions that differ only by rounding errors are merged into one corner, which all adjacent
/// pieces share.
/// </summary>
internal sealed class FloorCorners
{
    /// <summary>Corners closer than this distance are merged.</summary>
    public const double Join = 0.006 * FloorGrid.Units;

    /// <summary>Maximum distance at which a corner counts as lying on an edge.</summary>
    public const double OnEdge = 0.003 * FloorGrid.Units;

    private const double CellSize = 2.0 * FloorGrid.Units;
    private const int MostRounds = 20;

    private readonly List<Double3> corners = [];
    private readonly Dictionary<(long, long), List<int>> cells = [];
    private readonly List<int> near = [];
    private readonly List<(double Along, int Corner)> between = [];

    public int Count => corners.Count;
    public Double3 this[int corner] => corners[corner];

    public Vector3 ToWorld(int corner) => (corners[corner] * (1.0 / FloorGrid.Units)).ToVector3();

    /// <summary>
    /// Replaces the outlines of all regions by shared corners, and inserts the corners that lie on an edge into that edge.
    /// </summary>
    public void Weld(List<FloorRegion> regions)
    {
        foreach (var region in regions)
        {
            region.Outlines.Clear();
            foreach (var path in region.Floor)
            {
                var outline = new List<int>(path.Count);
                foreach (var point in path) outline.Add(Share(point, region.Plane));
                Tidy(outline);
                if (outline.Count > 2) region.Outlines.Add(outline);
            }
        }

        // Repeated, because inserting a corner can bend an edge slightly, so that it touches another corner.
        for (var round = 0; round < MostRounds; round++)
        {
            var hasChanged = false;
            foreach (var region in regions)
                foreach (var outline in region.Outlines) hasChanged |= InsertCorners(outline);
            if (!hasChanged) return;
        }
    }

    public bool HasCornerOn(int from, int to)
    {
        FindBetween(from, to);
        return between.Count > 0;
    }

    /// <summary>Returns a corner that lies exactly on an edge, without tolerance, or -1.</summary>
    public int FindExactlyOn(int from, int to)
    {
        FindBetween(from, to);
        foreach (var (_, corner) in between)
            if (Double3.Cross(corners[corner] - corners[from], corners[to] - corners[from]).Y == 0.0) return corner;
        return -1;
    }

    public static double Distance(in Double3 from, in Double3 to, in Double3 place)
    {
        var edge = to - from;
        var along = Math.Clamp(Double3.Dot(place - from, edge) / edge.SqrLength, 0.0, 1.0);
        return (from + edge * along - place).Length;
    }

    private int Share(Point64 point, WalkablePiece plane)
    {
        var place = new Double3(point.X, Math.Round(plane.HeightAt(point.X / FloorGrid.Units, point.Y / FloorGrid.Units) * FloorGrid.Units),
            point.Y);
        CollectNear(place, place);
        foreach (var known in near)
            if ((corners[known] - place).SqrLength < Join * Join) return known;
        corners.Add(place);
        var cell = (Cell(place.X), Cell(place.Z));
        if (!cells.TryGetValue(cell, out var inCell)) cells.Add(cell, inCell = []);
        inCell.Add(corners.Count - 1);
        return corners.Count - 1;
    }

    private static long Cell(double units) => (long)Math.Floor(units / CellSize);

    /// <summary>Collects the corners in or near the bounding box of two points, seen from above.</summary>
    private void CollectNear(in Double3 a, in Double3 b)
    {
        near.Clear();
        for (var x = Cell(Math.Min(a.X, b.X) - Join); x <= Cell(Math.Max(a.X, b.X) + Join); x++)
            for (var z = Cell(Math.Min(a.Z, b.Z) - Join); z <= Cell(Math.Max(a.Z, b.Z) + Join); z++)
                if (cells.TryGetValue((x, z), out var inCell)) near.AddRange(inCell);
    }

    private bool InsertCorners(List<int> outline)
    {
        var hasChanged = false;
        for (var i = 0; i < outline.Count; i++)
        {
            int from = outline[i], to = outline[(i + 1) % outline.Count];
            FindBetween(from, to);
            if (between.Count == 0) continue;
            between.Sort();
            foreach (var (_, corner) in between) outline.Insert(++i, corner);
            hasChanged = true;
        }

        if (hasChanged) Tidy(outline);
        return hasChanged;
    }

    /// <summary>Collects the corners that lie on an edge.</summary>
    private void FindBetween(int from, int to)
    {
        between.Clear();
        Double3 start = corners[from], edge = corners[to] - start;
        CollectNear(start, corners[to]);
        foreach (var corner in near)
        {
            if (corner == from || corner == to) continue;
            var way = corners[corner] - start;
            var along = Double3.Dot(way, edge) / edge.SqrLength;
            if (along is > 0.0 and < 1.0 && (way - edge * along).SqrLength <= OnEdge * OnEdge) between.Add((along, corner));
        }
    }

    /// <summary>Removes duplicate consecutive corners, and edges that go back along the previous edge.</summary>
    private static void Tidy(List<int> outline)
    {
        for (var i = 0; i < outline.Count && outline.Count > 1;)
        {
            int next = (i + 1) % outline.Count, afterNext = (i + 2) % outline.Count;
            if (outline[i] == outline[next]) outline.RemoveAt(next);
            else if (outline[i] == outline[afterNext])
            {
                outline.RemoveAt(Math.Max(next, afterNext));
                outline.RemoveAt(Math.Min(next, afterNext));
            }
            else
            {
                i++;
                continue;
            }

            i = Math.Max(0, Math.Min(i, outline.Count) - 2);
        }
    }
}
