using System.Collections.Generic;
using Clipper2Lib;

namespace Engine;

/// <summary>All floor of one plane and one area number: outlines and holes, first as cut from the pieces, then with the
/// corners that its neighbours share.</summary>
internal sealed class FloorRegion(WalkablePiece plane, int area)
{
    /// <summary>The piece that stands for the plane.</summary>
    public WalkablePiece Plane { get; } = plane;

    /// <summary>All pieces of the region, for messages.</summary>
    public List<WalkablePiece> Pieces { get; } = [];

    public int Area { get; } = area;
    public Paths64 Floor { get; set; } = [];

    /// <summary>The outlines as numbers of shared corners.</summary>
    public List<List<int>> Outlines { get; } = [];

    /// <summary>The name of the piece at a corner.</summary>
    public string NameAt(in Double3 place)
    {
        foreach (var piece in Pieces)
            if (piece.Covers(place)) return piece.Name;
        return Plane.Name;
    }

    /// <summary>The plane's height at a place, in grid units.</summary>
    public double HeightAt(in Double3 place) => Plane.HeightAt(place.X / FloorGrid.Units, place.Z / FloorGrid.Units) * FloorGrid.Units;

    /// <summary>Whether a place lies inside the floor and not on its edge; a corner that the outlines share lies on the edge.</summary>
    public bool HoldsInside(int corner, in Double3 place, FloorCorners corners)
    {
        var isInside = false;
        foreach (var outline in Outlines)
        {
            for (var i = 0; i < outline.Count; i++)
            {
                if (outline[i] == corner) return false;
                Double3 a = corners[outline[i]], b = corners[outline[(i + 1) % outline.Count]];
                if (FloorCorners.Distance(a, b, place) <= FloorCorners.Join) return false;
                if (a.Z > place.Z != b.Z > place.Z && place.X < a.X + (b.X - a.X) * (place.Z - a.Z) / (b.Z - a.Z)) isInside = !isInside;
            }
        }

        return isInside;
    }
}
