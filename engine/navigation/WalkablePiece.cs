using System;
using System.IO;
using Clipper2Lib;

namespace Engine;

/// <summary>A named flat, convex piece of floor, with its plane.</summary>
internal sealed class WalkablePiece
{
    /// <summary>Tolerance in metres for the height of corners on the same plane.</summary>
    private const double Flatness = 0.002;

    private readonly double height;
    private readonly double slopeX;
    private readonly double slopeZ;

    public WalkablePiece(string name, int area, ReadOnlySpan<Vector3> corners)
    {
        Name = name;
        Area = area;
        if (area is < 0 or > 31)
            throw new InvalidDataException($"The walkable piece \"{name}\" has the area number {area}; it must be between 0 and 31.");
        if (corners.Length < 3)
            throw new InvalidDataException($"The walkable piece \"{name}\" has {corners.Length} corners; it needs at least three.");
        Corners = corners.ToArray();

        // The sum of the corners' cross products works for any number of corners. Its length is twice the piece's area.
        var normal = default(Vector3);
        for (var i = 0; i < corners.Length; i++)
            normal += Vector3.Cross(corners[i] - corners[0], corners[(i + 1) % corners.Length] - corners[0]);
        if (normal.y < 0f) normal = -normal;
        if (!(normal.y > 1e-4f))
            throw new InvalidDataException($"The walkable piece \"{name}\" at {corners[0]} is vertical or has an area of 0 m².");
        slopeX = -normal.x / (double)normal.y;
        slopeZ = -normal.z / (double)normal.y;
        if (slopeX * slopeX + slopeZ * slopeZ > 1.001)
            throw new InvalidDataException($"The walkable piece \"{name}\" at {corners[0]} is steeper than 45°, the maximum slope.");
        height = corners[0].y - slopeX * corners[0].x - slopeZ * corners[0].z;
        foreach (var corner in corners)
            if (Math.Abs(HeightAt(corner.x, corner.z) - corner.y) > Flatness)
                throw new InvalidDataException(
                    $"The walkable piece \"{name}\" isn't flat: its corner {corner} isn't in the plane of the others.");

        Outline = FloorGrid.Outline(corners);
        if (!FloorGrid.IsConvex(Outline))
            throw new InvalidDataException($"The walkable piece \"{name}\" at {corners[0]} isn't convex. Split it into convex parts.");
    }

    public string Name { get; }
    public int Area { get; }
    public Vector3[] Corners { get; }
    public Path64 Outline { get; }

    public double HeightAt(double x, double z) => height + slopeX * x + slopeZ * z;

    /// <summary>Returns whether a position in grid units is on the piece or its edge.</summary>
    public bool Covers(in Double3 place)
    {
        for (var i = 0; i < Outline.Count; i++)
        {
            Point64 a = Outline[i], b = Outline[(i + 1) % Outline.Count];
            double alongX = b.X - a.X, alongZ = b.Y - a.Y;
            if (alongX * (place.Z - a.Y) - alongZ * (place.X - a.X) < -FloorCorners.Join * Math.Sqrt(alongX * alongX + alongZ * alongZ))
                return false;
        }

        return true;
    }

    public bool SharesPlane(WalkablePiece other)
    {
        foreach (var corner in Corners)
            if (Math.Abs(other.HeightAt(corner.x, corner.z) - corner.y) > Flatness) return false;
        foreach (var corner in other.Corners)
            if (Math.Abs(HeightAt(corner.x, corner.z) - corner.y) > Flatness) return false;
        return true;
    }

    /// <summary>Returns the part of the outline where the plane's height is within a range.</summary>
    public Path64 Between(double bottom, double top, Path64 outline)
    {
        var part = FloorGrid.Clip(outline, point => HeightAt(point.X / FloorGrid.Units, point.Y / FloorGrid.Units) - bottom);
        return FloorGrid.Clip(part, point => top - HeightAt(point.X / FloorGrid.Units, point.Y / FloorGrid.Units));
    }
}
