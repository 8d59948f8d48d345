using System;

namespace Engine;

/// <summary>Finds triangles by horizontal position, with a grid of cells slightly smaller than a triangle.</summary>
internal sealed class TriangleGrid
{
    private readonly double left;
    private readonly double back;
    private readonly double size = 1.0;
    private readonly int width = 1;
    private readonly int depth = 1;

    // Cell i has the triangles from starts[i] to starts[i + 1].
    private readonly int[] starts = [0, 0];
    private readonly int[] items = [];

    public TriangleGrid(Vector3[] corners, int[] indices)
    {
        var count = indices.Length / 3;
        if (count == 0) return;
        Vector3 min = Vector3.PositiveInfinity, max = -Vector3.PositiveInfinity;
        foreach (var index in indices)
        {
            min = Vector3.Min(min, corners[index]);
            max = Vector3.Max(max, corners[index]);
        }

        var extent = max - min;
        // Size of a cell. The first value gives about four cells per triangle. The second value is a minimum that limits the number of
        // cells for a long, narrow mesh.
        size = Math.Max(Math.Sqrt((double)extent.x * extent.z / count) * 0.5, Math.Max(extent.x, extent.z) / (4.0 * count + 16.0));
        (left, back) = (min.x, min.z);
        width = (int)(extent.x / size) + 1;
        depth = (int)(extent.z / size) + 1;

        // The first pass counts the triangles of each cell, the second one stores them.
        starts = new int[width * depth + 1];
        for (var pass = 0; pass < 2; pass++)
        {
            for (var triangle = 0; triangle < count; triangle++)
            {
                Vector3 a = corners[indices[triangle * 3]], b = corners[indices[triangle * 3 + 1]], c = corners[indices[triangle * 3 + 2]];
                Vector3 low = Vector3.Min(a, Vector3.Min(b, c)), high = Vector3.Max(a, Vector3.Max(b, c));
                for (var z = Row(low.z); z <= Row(high.z); z++)
                    for (var x = Column(low.x); x <= Column(high.x); x++)
                    {
                        if (!Reaches(a, b, c, x, z)) continue;
                        if (pass == 0) starts[z * width + x]++;
                        else items[--starts[z * width + x]] = triangle;
                    }
            }

            if (pass == 1) break;
            for (var cell = 1; cell < starts.Length; cell++) starts[cell] += starts[cell - 1];
            items = new int[starts[^1]];
        }
    }

    public ReadOnlySpan<int> At(double x, double z) => Cell(Column(x), Row(z));

    /// <summary>
    /// Passes triangles to the visitor, from the given position outwards, until all remaining triangles are out of the visitor's range.
    /// </summary>
    public void VisitAround<T>(Vector3 position, ref T visitor) where T : struct, ICellVisitor
    {
        if (items.Length == 0) return;
        int column = Column(position.x), row = Row(position.z);
        var lastRing = Math.Max(Math.Max(column, width - 1 - column), Math.Max(row, depth - 1 - row));
        for (var ring = 0; ring <= lastRing; ring++)
        {
            // Minimum distance from the searched position to the cells of this ring. For a position outside the grid, the actual distance
            // is even greater.
            var distance = (ring - 1) * size;
            if (ring > 1 && distance * distance > visitor.SqrReach) return;
            for (var z = Math.Max(row - ring, 0); z <= Math.Min(row + ring, depth - 1); z++)
            {
                var isWholeRow = Math.Abs(z - row) == ring;
                for (var x = column - ring; x <= column + ring; x += isWholeRow || ring == 0 ? 1 : 2 * ring)
                {
                    if (x < 0 || x >= width) continue;
                    foreach (var triangle in Cell(x, z)) visitor.Visit(triangle);
                }
            }
        }
    }

    private ReadOnlySpan<int> Cell(int column, int row)
    {
        if (items.Length == 0) return default;
        var cell = row * width + column;
        return items.AsSpan(starts[cell]..starts[cell + 1]);
    }

    private int Column(double x) => (int)Math.Clamp((x - left) / size, 0.0, width - 1);
    private int Row(double z) => (int)Math.Clamp((z - back) / size, 0.0, depth - 1);

    /// <summary>Returns whether a triangle may overlap a cell. Sometimes true without an overlap, but never misses one.</summary>
    private bool Reaches(Vector3 a, Vector3 b, Vector3 c, int column, int row)
    {
        double x = left + (column + 0.5) * size, z = back + (row + 0.5) * size;
        return IsWithin(a, b, x, z) && IsWithin(b, c, x, z) && IsWithin(c, a, x, z);
    }

    private bool IsWithin(Vector3 from, Vector3 to, double x, double z)
    {
        double alongX = (double)to.x - from.x, alongZ = (double)to.z - from.z;
        var outside = alongX * (z - from.z) - alongZ * (x - from.x);
        return outside <= (Math.Abs(alongX) + Math.Abs(alongZ)) * (size * 0.5 + 1e-3);
    }
}
