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
            throw new InvalidDataException($"The blocked outline \"{name}\" has {outline.Length} corners; it needs at least three.");
        if (!(bottom <= top)) throw new InvalidDataException($"The blocked outline \"{name}\" reaches from {bottom} up to {top}.");
        foreach (var corner in outline)
            if (!float.IsFinite(corner.x + corner.y))
                throw new InvalidDataException($"The blocked outline \"{name}\" has a corner at {corner}.");
        var path = FloorGrid.Outline(outline);
        if (!FloorGrid.IsConvex(path))
            throw new InvalidDataException($"The blocked outline \"{name}\" at {outline[0]} is not convex; make two of it.");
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
