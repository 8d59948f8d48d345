using System;
using System.Collections.Generic;
using System.IO;
using Clipper2Lib;

namespace Engine;

/// <summary>
/// Makes the walkable mesh of a level from two lists: flat pieces on which one can walk, and outlines of what stands in the way.
/// Pieces of one plane may overlap; pieces of different planes meet only along edges.
/// </summary>
public sealed class NavigationMeshBuilder
{
    /// <summary>The mesh lies so far above the floor, at the height of the hero's feet.</summary>
    private const float Lift = 0.08f;

    private readonly List<WalkablePiece> pieces = [];
    private readonly List<Footprint> footprints = [];

    /// <summary>How far walls and props keep the hero's middle away: his radius. Counts for outlines that are added afterwards.</summary>
    public float Clearance { get; set; } = 0.5f;

    /// <summary>Adds a flat convex piece, at most 45° steep. Where two of one plane overlap, the earlier one gives the area number.</summary>
    public void Walk(string name, int area, params ReadOnlySpan<Vector3> corners) => pieces.Add(new WalkablePiece(name, area, corners));

    /// <summary>Keeps a convex outline, widened by the clearance, free of mesh between two heights.</summary>
    public void Block(string name, float bottom, float top, params ReadOnlySpan<Vector2> outline) =>
        footprints.Add(new Footprint(name, bottom, top, Clearance, outline));

    /// <summary>Makes the mesh; throws with the piece's name and the place when it would hold a seam or a fold.</summary>
    public NavigationTriangles Build()
    {
        var regions = CutRegions();
        var corners = new MeshCorners();
        corners.Weld(regions);
        var mesh = new MeshAssembly(corners);
        foreach (var region in regions) mesh.Add(region);
        mesh.Check();
        return mesh.ToTriangles(Lift);
    }

    /// <summary>One region for each plane and area number, without what stands in the way.</summary>
    private List<MeshRegion> CutRegions()
    {
        var regions = new List<MeshRegion>();
        var planes = new List<WalkablePiece>();
        var planeOf = new WalkablePiece[pieces.Count];
        for (var i = 0; i < pieces.Count; i++)
        {
            var known = planes.Find(plane => plane.SharesPlane(pieces[i]));
            if (known is null) planes.Add(known = pieces[i]);
            planeOf[i] = known;
        }

        foreach (var plane in planes)
        {
            var first = regions.Count;
            // From the last to the first: each one covers what came after it.
            for (var i = pieces.Count - 1; i >= 0; i--)
                if (ReferenceEquals(planeOf[i], plane)) Paint(pieces[i], plane, regions, first);
            var blocked = BlockedIn(plane);
            for (var i = first; i < regions.Count; i++)
                regions[i].Floor = Clipper.Difference(regions[i].Floor, blocked, FillRule.NonZero);
        }

        return regions;
    }

    private static void Paint(WalkablePiece piece, WalkablePiece plane, List<MeshRegion> regions, int first)
    {
        Paths64 outline = [piece.Outline];
        MeshRegion? own = null;
        for (var i = first; i < regions.Count; i++)
        {
            if (regions[i].Area == piece.Area) own = regions[i];
            else regions[i].Floor = Clipper.Difference(regions[i].Floor, outline, FillRule.NonZero);
        }

        if (own is null) regions.Add(own = new MeshRegion(plane, piece.Area));
        own.Pieces.Insert(0, piece);
        own.Floor = Clipper.Union(own.Floor, outline, FillRule.NonZero);
    }

    private Paths64 BlockedIn(WalkablePiece plane)
    {
        var blocked = new Paths64();
        foreach (var footprint in footprints)
        {
            var part = plane.Between(footprint.Bottom, footprint.Top, footprint.Outline);
            if (part.Count > 2) blocked.Add(part);
        }

        return blocked;
    }
}
