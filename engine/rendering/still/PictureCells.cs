using System;

namespace Engine;

/// <summary>Divides an image into square cells with flags for their content. Cells with the same flags are drawn together.</summary>
internal sealed class PictureCells
{
    public const int Size = 16;

    private readonly StreamBuffer quads = new();
    private byte[] marks = [];
    private bool[] isTaken = [];
    private int width, height, columns, rows;

    /// <summary>Clears all flags, and sets the size of the image.</summary>
    public void Begin(int newWidth, int newHeight)
    {
        (width, height) = (newWidth, newHeight);
        (columns, rows) = ((width + Size - 1) / Size, (height + Size - 1) / Size);
        if (marks.Length != columns * rows) (marks, isTaken) = (new byte[columns * rows], new bool[columns * rows]);
        else Array.Clear(marks);
        quads.Clear();
    }

    /// <summary>Sets a flag in all cells that a rectangle, given in pixels, touches.</summary>
    public void Mark(Vector2 low, Vector2 high, byte mark)
    {
        if (high.x < 0f || high.y < 0f || low.x >= width || low.y >= height) return;
        int fromX = (int)Math.Max(low.x, 0f) / Size, toX = (int)Math.Min(high.x, width - 1) / Size;
        int fromY = (int)Math.Max(low.y, 0f) / Size, toY = (int)Math.Min(high.y, height - 1) / Size;
        for (var y = fromY; y <= toY; y++)
            foreach (ref var cell in marks.AsSpan(y * columns + fromX, toX - fromX + 1)) cell |= mark;
    }

    /// <summary>
    /// Combines all cells in which the flags selected by the mask have the wanted values into as few rectangles as possible.
    /// </summary>
    /// <param name="mask">The bits of each cell's flags that are compared with <paramref name="wanted"/>.</param>
    /// <param name="wanted">The value that the bits selected by <c>mask</c> must have.</param>
    /// <param name="margin">The pixels by which each rectangle is enlarged on all sides.</param>
    public QuadRange Gather(byte mask, byte wanted, int margin = 0)
    {
        var first = quads.Count / 4;
        for (var i = 0; i < marks.Length; i++) isTaken[i] = (marks[i] & mask) != wanted;
        for (var y = 0; y < rows; y++)
        {
            for (var x = 0; x < columns; x++)
            {
                if (isTaken[y * columns + x]) continue;
                var next = isTaken.AsSpan(y * columns + x, columns - x).IndexOf(true);
                int length = next < 0 ? columns - x : next, endY = y;
                while (endY < rows && !isTaken.AsSpan(endY * columns + x, length).Contains(true))
                    isTaken.AsSpan(endY++ * columns + x, length).Fill(true);
                Add(x * Size - margin, y * Size - margin, (x + length) * Size + margin, endY * Size + margin);
            }
        }

        return new QuadRange(first, quads.Count / 4 - first);
    }

    /// <summary>Uploads all rectangles to the graphics card.</summary>
    public void Upload() => quads.Upload();

    /// <summary>Draws an image through a material, but only inside the given cells.</summary>
    public void Draw(QuadRange where, Texture? source, Material material, int pass)
    {
        if (where.Count > 0) Painter.DrawQuads(quads, where, material, source, pass);
    }

    private void Add(int left, int bottom, int right, int top)
    {
        float x0 = Math.Max((float)left / width, 0f), x1 = Math.Min((float)right / width, 1f);
        float y0 = Math.Max((float)bottom / height, 0f), y1 = Math.Min((float)top / height, 1f);
        var corners = quads.Add(4);
        corners[0] = Corner(x0, y0);
        corners[1] = Corner(x0, y1);
        corners[2] = Corner(x1, y1);
        corners[3] = Corner(x1, y0);
    }

    private static StreamVertex Corner(float x, float y) => new(new Vector3(x * 2f - 1f, y * 2f - 1f, 0f), new Vector2(x, y), default);
}
