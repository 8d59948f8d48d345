using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>The circles that an agent must avoid, enlarged by its own radius.</summary>
internal sealed class PathObstacles
{
    /// <summary>Maximum height difference in metres at which a circular obstacle blocks a path.</summary>
    private const double Height = 2.0;

    private readonly List<(Double3 Middle, double Radius)> circles = [];

    public int Count => circles.Count;

    public void Clear() => circles.Clear();
    public void Add(Vector3 middle, float radius) => circles.Add((middle, radius));

    /// <summary>Finds the sections of an edge that are outside all circles, as fractions from 0 (start) to 1 (end).</summary>
    public void FindOpenings(in Double3 start, in Double3 end, double narrowest, List<(double From, double To)> openings)
    {
        openings.Clear();
        openings.Add((0.0, 1.0));
        if (circles.Count == 0) return;
        double edgeX = end.X - start.X, edgeZ = end.Z - start.Z, sqrLength = edgeX * edgeX + edgeZ * edgeZ;
        var shortest = narrowest / Math.Sqrt(sqrLength);
        foreach (var (middle, radius) in circles)
        {
            double toX = middle.X - start.X, toZ = middle.Z - start.Z;
            var nearest = (toX * edgeX + toZ * edgeZ) / sqrLength;
            double offX = toX - edgeX * nearest, offZ = toZ - edgeZ * nearest;
            var rest = radius * radius - offX * offX - offZ * offZ;
            if (rest <= 0.0 || Math.Abs(start.Y + (end.Y - start.Y) * Math.Clamp(nearest, 0.0, 1.0) - middle.Y) > Height) continue;
            var half = Math.Sqrt(rest / sqrLength);
            for (var i = openings.Count - 1; i >= 0; i--)
            {
                var (from, to) = openings[i];
                if (nearest + half <= from || nearest - half >= to) continue;
                openings.RemoveAt(i);
                if (to - (nearest + half) > shortest) openings.Insert(i, (nearest + half, to));
                if (nearest - half - from > shortest) openings.Insert(i, (from, nearest - half));
            }
        }
    }

    /// <summary>Returns whether a straight line leads through a circle. A line along the rim is allowed.</summary>
    public bool Touches(Vector3 from, Vector3 to)
    {
        foreach (var (middle, radius) in circles)
        {
            double wayX = (double)to.x - from.x, wayZ = (double)to.z - from.z, sqrLength = Math.Max(wayX * wayX + wayZ * wayZ, 1e-12);
            var along = Math.Clamp(((middle.X - from.x) * wayX + (middle.Z - from.z) * wayZ) / sqrLength, 0.0, 1.0);
            double x = from.x + wayX * along - middle.X, z = from.z + wayZ * along - middle.Z;
            if (x * x + z * z < radius * radius * 0.98 && Math.Abs(from.y + (to.y - from.y) * along - middle.Y) <= Height) return true;
        }

        return false;
    }

    /// <summary>Finds the first circle that contains a position.</summary>
    public bool FindAround(Vector3 position, out Vector3 middle, out float radius)
    {
        foreach (var (center, size) in circles)
        {
            double x = position.x - center.X, z = position.z - center.Z;
            if (Math.Abs(position.y - center.Y) > Height || x * x + z * z >= size * size) continue;
            (middle, radius) = (center.ToVector3(), (float)size);
            return true;
        }

        (middle, radius) = (default, 0f);
        return false;
    }
}
