using System;
using System.Collections.Generic;
using System.IO;
using Clipper2Lib;

namespace Engine;

/// <summary>
/// Creates a level's navmesh from flat walkable pieces and the outlines of obstacles. Pieces on the same plane can overlap; others may only
/// meet at edges.
/// </summary>
public sealed class NavigationMeshBuilder
{
    /// <summary>
    /// Minimum fraction of a doorstep's area that must be free of obstacles. A doorstep connects a floor with another walkable piece.
    /// </summary>
    private const double LeastDoorstep = 0.2;

    private readonly List<WalkablePiece> pieces = [];
    private readonly List<WalkablePiece> floors = [];
    private readonly List<WalkablePiece> doorsteps = [];
    private readonly List<Footprint> footprints = [];

    /// <summary>Metres between a walker's centre and walls or props (the walker's radius). Applies to obstacles added afterwards.</summary>
    public float Clearance { get; set; } = 0.5f;

    /// <summary>Height of the navmesh above the floor in metres, to match a walker's feet.</summary>
    public float Lift { get; set; } = 0.08f;

    /// <summary>
    /// Adds a flat, convex walkable piece with a slope of at most 45°. If two pieces on the same plane overlap, the first one determines
    /// the area number.
    /// </summary>
    public void Walk(string name, int area, params ReadOnlySpan<Vector3> corners) => pieces.Add(new WalkablePiece(name, area, corners));

    /// <summary>
    /// Adds a floor. Floors on the same plane that touch or overlap are merged, and the navmesh ends at a small distance from the edges of
    /// the merged floor.
    /// </summary>
    public void Floor(string name, int area, params ReadOnlySpan<Vector3> corners)
    {
        var floor = new WalkablePiece(name, area, corners);
        pieces.Add(floor);
        floors.Add(floor);
    }

    /// <summary>
    /// Extends the navmesh of a floor up to the floor's edge, so that it connects there to an adjacent piece, such as stairs with the same
    /// name.
    /// </summary>
    public void Doorstep(string name, params ReadOnlySpan<Vector3> corners) => doorsteps.Add(new WalkablePiece(name, 0, corners));

    /// <summary>Adds an obstacle with a convex outline between two heights. The navmesh keeps the clearance to the outline.</summary>
    public void Block(string name, float bottom, float top, params ReadOnlySpan<Vector2> outline) =>
        footprints.Add(new Footprint(name, bottom, top, Clearance, outline));

    /// <summary>Creates the navmesh. Throws with the name and position of the piece if the mesh would have gaps or overlaps.</summary>
    public NavigationTriangles Build()
    {
        var regions = CutRegions();
        var corners = new FloorCorners();
        corners.Weld(regions);
        var mesh = new FloorAssembly(corners);
        foreach (var region in regions) mesh.Add(region);
        mesh.Check();
        return mesh.ToTriangles(Lift);
    }

    /// <summary>Returns a region for each combination of plane and area number, with the obstacles cut out.</summary>
    private List<FloorRegion> CutRegions()
    {
        var regions = new List<FloorRegion>();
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
            // Where pieces overlap, the one that was added first takes precedence. It is therefore drawn last, over the others.
            for (var i = pieces.Count - 1; i >= 0; i--)
                if (ReferenceEquals(planeOf[i], plane)) Paint(pieces[i], plane, regions, first);
            var whole = Union(floors, plane);
            var firm = whole.Count > 0 ? Firm(plane, whole) : null;
            var blocked = BlockedIn(plane);
            for (var i = first; i < regions.Count; i++)
            {
                if (firm is not null) regions[i].Floor = Clipper.Intersect(regions[i].Floor, firm, FillRule.NonZero);
                regions[i].Floor = Clipper.Difference(regions[i].Floor, blocked, FillRule.NonZero);
            }

            AddDoorsteps(plane, regions[first]);
        }

        return regions;
    }

    private static Paths64 Union(List<WalkablePiece> some, WalkablePiece plane)
    {
        var outlines = new Paths64();
        foreach (var piece in some)
            if (plane.SharesPlane(piece)) outlines.Add(piece.Outline);
        return outlines.Count > 0 ? Clipper.Union(outlines, FillRule.NonZero) : outlines;
    }

    /// <summary>
    /// Returns the walkable part of a plane. Floors are reduced by the clearance along their edges; all other pieces keep their size.
    /// </summary>
    private Paths64 Firm(WalkablePiece plane, Paths64 whole)
    {
        var firm = Clipper.InflatePaths(whole, -Clearance * FloorGrid.Units, JoinType.Miter, EndType.Polygon);
        foreach (var piece in pieces)
            if (!floors.Contains(piece) && plane.SharesPlane(piece)) firm.Add(piece.Outline);
        return Clipper.Union(firm, FillRule.NonZero);
    }

    private void AddDoorsteps(WalkablePiece plane, FloorRegion region)
    {
        if (!doorsteps.Exists(plane.SharesPlane)) return;
        var whole = Union(pieces, plane);
        foreach (var doorstep in doorsteps)
        {
            if (!plane.SharesPlane(doorstep)) continue;
            var step = Clipper.Intersect([doorstep.Outline], whole, FillRule.NonZero);
            if (step.Count == 0) continue;
            var open = Clipper.Difference(step, BlockedIn(plane, doorstep.Name), FillRule.NonZero);
            if (Clipper.Area(open) < Clipper.Area(step) * LeastDoorstep)
                throw new InvalidDataException(
                    $"\"{doorstep.Name}\" can't be entered near {doorstep.Corners[0]}, because an object blocks the way.");
            region.Pieces.Add(doorstep);
            region.Floor = Clipper.Union(region.Floor, open, FillRule.NonZero);
        }
    }

    private static void Paint(WalkablePiece piece, WalkablePiece plane, List<FloorRegion> regions, int first)
    {
        Paths64 outline = [piece.Outline];
        FloorRegion? own = null;
        for (var i = first; i < regions.Count; i++)
        {
            if (regions[i].Area == piece.Area) own = regions[i];
            else regions[i].Floor = Clipper.Difference(regions[i].Floor, outline, FillRule.NonZero);
        }

        if (own is null) regions.Add(own = new FloorRegion(plane, piece.Area));
        own.Pieces.Insert(0, piece);
        own.Floor = Clipper.Union(own.Floor, outline, FillRule.NonZero);
    }

    /// <summary>
    /// Returns the outlines of all obstacles on a plane. An object doesn't block walkable pieces that have the same name as the object, nor
    /// its own doorstep.
    /// </summary>
    private Paths64 BlockedIn(WalkablePiece plane, string? doorstep = null)
    {
        var blocked = new Paths64();
        foreach (var footprint in footprints)
        {
            if (footprint.Name == doorstep || pieces.Exists(piece => piece.Name == footprint.Name && plane.SharesPlane(piece))) continue;
            var part = plane.Between(footprint.Bottom, footprint.Top, footprint.Outline);
            if (part.Count > 2) blocked.Add(part);
        }

        return blocked;
    }
}
