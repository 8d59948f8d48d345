using System;
using Clipper2Lib;

namespace Engine;

/// <summary>The integer grid for the corners of a navmesh, seen from above. Integers allow exact comparisons.</summary>
internal static class FloorGrid
{
    /// <summary>Grid units per metre. A power of two, so that floats represent all grid positions exactly.</summary>
    public const double Units = 1024.0;

    public static long Round(double metres) => (long)Math.Round(metres * Units);

    /// <summary>Converts an outline to grid units, with the orientation that the clipping library treats as filled.</summary>
    public static Path64 Outline(ReadOnlySpan<Vector3> corners)
    {
        var path = new Path64(corners.Length);
        foreach (var corner in corners) path.Add(new Point64(Round(corner.x), Round(corner.z)));
        return Filled(path);
    }

    public static Path64 Outline(ReadOnlySpan<Vector2> corners)
    {
        var path = new Path64(corners.Length);
        foreach (var corner in corners) path.Add(new Point64(Round(corner.x), Round(corner.y)));
        return Filled(path);
    }

    public static bool IsConvex(Path64 path)
    {
        for (var i = 0; i < path.Count; i++)
        {
            Point64 a = path[i], b = path[(i + 1) % path.Count], c = path[(i + 2) % path.Count];
            double turn = (double)(b.X - a.X) * (c.Y - b.Y) - (double)(b.Y - a.Y) * (c.X - b.X);
            // Corners are rounded to the grid, so a straight edge can be slightly bent. Such small deviations are tolerated.
            var length = Math.Sqrt((double)(c.X - a.X) * (c.X - a.X) + (double)(c.Y - a.Y) * (c.Y - a.Y));
            if (turn < -2.0 * length) return false;
        }

        return true;
    }

    /// <summary>Clips a convex outline: returns the part in which the given function isn't negative.</summary>
    public static Path64 Clip(Path64 outline, Func<Point64, double> measure)
    {
        var kept = new Path64();
        for (var i = 0; i < outline.Count; i++)
        {
            Point64 here = outline[i], next = outline[(i + 1) % outline.Count];
            double a = measure(here), b = measure(next);
            if (a >= 0.0) kept.Add(here);
            if (a >= 0.0 == b >= 0.0) continue;
            var part = a / (a - b);
            kept.Add(new Point64(here.X + (next.X - here.X) * part, here.Y + (next.Y - here.Y) * part));
        }

        return kept;
    }

    private static Path64 Filled(Path64 path)
    {
        if (!Clipper.IsPositive(path)) path.Reverse();
        return path;
    }
}
