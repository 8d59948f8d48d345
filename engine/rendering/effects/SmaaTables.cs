using System;

namespace Engine;

/// <summary>
/// Calculates the lookup table for subpixel morphological anti-aliasing: how much of a pixel would lie beyond an edge if the stepped edge
/// were a straight line. The half for diagonal edges stays 0, because "smaa.glsl" calculates them itself.
/// </summary>
public static class SmaaTables
{
    public const int AreaWidth = 160, AreaHeight = 560;

    /// <summary>
    /// Width and height of a cell of the table. Its columns and rows stand for the distances to both ends of an edge, as square roots.
    /// </summary>
    private const int Cell = 16;

    /// <summary>The offsets within a pixel at which a frame can be sampled. The table contains a separate part for each offset.</summary>
    private static readonly float[] SampleOffsets = [0f, -0.25f, 0.25f, -0.125f, 0.125f, -0.375f, 0.375f];

    // The table cell for each combination of edges that cross the followed edge at its left end (column) and its right end (row): 0 for
    // none, 1 above the edge, 3 below it, 4 on both sides.
    private static readonly (int Column, int Row)[] Cells =
        [(0, 0), (3, 0), (0, 3), (3, 3), (1, 0), (4, 0), (1, 3), (4, 3), (0, 1), (3, 1), (0, 4), (3, 4), (1, 1), (4, 1), (1, 4), (4, 4)];

    /// <summary>
    /// Creates the table. Each texel has two bytes: how much colour a pixel takes from the pixel across the edge, and how much colour it
    /// gives to that pixel.
    /// </summary>
    public static byte[] MakeArea()
    {
        var bytes = new byte[AreaWidth * AreaHeight * 2];
        for (var sample = 0; sample < SampleOffsets.Length; sample++)
        {
            for (var pattern = 0; pattern < Cells.Length; pattern++)
            {
                for (var i = 0; i < Cell * Cell; i++)
                {
                    int left = i % Cell, right = i / Cell;
                    var (takes, gives) = Area(pattern, left * left, right * right, SampleOffsets[sample]);
                    var x = Cells[pattern].Column * Cell + left;
                    var y = sample * 5 * Cell + Cells[pattern].Row * Cell + right;
                    bytes[(y * AreaWidth + x) * 2] = ToByte(takes);
                    bytes[(y * AreaWidth + x) * 2 + 1] = ToByte(gives);
                }
            }
        }

        return bytes;
    }

    private static (float Takes, float Gives) Area(int pattern, int left, int right, float offset)
    {
        float length = left + right + 1, middle = length * 0.5f, above = 0.5f + offset, below = offset - 0.5f;
        switch (pattern)
        {
            case 1: return left <= right ? Under(0f, below, middle, 0f, left) : default;
            case 2: return left >= right ? Under(middle, 0f, length, below, left) : default;
            case 3: return Soften(length, Under(0f, below, middle, 0f, left), Under(middle, 0f, length, below, left));
            case 4: return left <= right ? Under(0f, above, middle, 0f, left) : default;
            case 8: return left >= right ? Under(middle, 0f, length, above, left) : default;
            case 12: return Soften(length, Under(0f, above, middle, 0f, left), Under(middle, 0f, length, above, left));
            case 6 or 7 or 14: return Under(0f, above, length, below, left);
            case 9 or 11 or 13: return Under(0f, below, length, above, left);
            default: return default;
        }
    }

    /// <summary>Returns the area between a line and the edge within one pixel, separately below and above the edge.</summary>
    private static (float Below, float Above) Under(float startX, float startY, float endX, float endY, int pixel)
    {
        if (pixel + 1f <= startX || pixel >= endX) return default;
        var slope = (endY - startY) / (endX - startX);
        // If the line begins or ends within the pixel, only the covered part counts.
        float from = Math.Max(pixel, startX), to = Math.Min(pixel + 1f, endX);
        float low = startY + slope * (from - startX), high = startY + slope * (to - startX);
        if (low * high >= 0f) return Split((low + high) * 0.5f * (to - from));
        var crossing = from + (to - from) * low / (low - high);
        var (a, b) = (Split(low * 0.5f * (crossing - from)), Split(high * 0.5f * (to - crossing)));
        return (a.Below + b.Below, a.Above + b.Above);
    }

    private static (float Below, float Above) Split(float area) => area < 0f ? (-area, 0f) : (0f, area);

    /// <summary>Rounds short bumps in an edge, which would look too pointed.</summary>
    private static (float, float) Soften(float length, (float Below, float Above) a, (float Below, float Above) b)
    {
        var share = Math.Clamp(length / 32f, 0f, 1f);
        return (Round(a.Below) + Round(b.Below), Round(a.Above) + Round(b.Above));

        float Round(float area) => MathF.Sqrt(area * 2f) * 0.5f * (1f - share) + area * share;
    }

    private static byte ToByte(float share) => (byte)MathF.Round(Math.Clamp(share, 0f, 1f) * 255f);
}
