using System;
using System.IO;
using Clipper2Lib;

namespace Engine;

/// <summary>The outline of a navmesh obstacle between two heights, enlarged by the walkers' clearance.</summary>
internal sealed class Footprint
{
    /// <summary>
    /// Maximum distance by which a corner may move outwards when the outline is enlarged, as a multiple of the clearance. Sharper corners
    /// are cut off.
    /// </summary>
    private const double LongestCorner = 2.0;

    public Footprint(string name, double bottom, double top, double clearance, ReadOnlySpan<Vector2> outline)
    {
        if (outline.Length < 3)
            throw new InvalidDataException($"The obstacle \"{name}\" has {outline.Length} corners; it needs at least three.");
        if (!(bottom <= top)) throw new InvalidDataException(
            $"The obstacle \"{name}\" has an invalid height: its bottom is {bottom}, its top {top}.");
        foreach (var corner in outline)
            if (!float.IsFinite(corner.x + corner.y))
                throw new InvalidDataException($"The obstacle \"{name}\" has an invalid corner: {corner}.");
        var path = FloorGrid.Outline(outline);
        if (!FloorGrid.IsConvex(path))
            throw new InvalidDataException($"The obstacle \"{name}\" at {outline[0]} isn't convex. Split it into convex parts.");
        Name = name;
        Bottom = bottom;
        Top = top;
        Outline = clearance > 0.0
            ? Clipper.InflatePaths([path], clearance * FloorGrid.Units, JoinType.Miter, EndType.Polygon, LongestCorner)[0] : path;
    }

    public string Name { get; }
    public double Bottom { get; }
    public double Top { get; }
    public Path64 Outline { get; }
}
