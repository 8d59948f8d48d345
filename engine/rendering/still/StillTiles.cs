using System;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// The tiles of an infinite image of the static scenery. Two textures, slightly larger than the screen, hold the tiles that are currently
/// needed. Positions wrap around at the borders of the textures, so that a moving view keeps all tiles it still shows.
/// </summary>
internal sealed class StillTiles
{
    public const int Size = 64;

    private static readonly (int, int) Nothing = (int.MinValue, int.MinValue);

    private readonly int columns, rows;
    private readonly (int X, int Y)[] known;
    private readonly float[] farthest;

    /// <param name="width">The width of the view in pixels.</param>
    /// <param name="height">The height of the view in pixels.</param>
    public StillTiles(int width, int height, TextureFormat format)
    {
        (columns, rows) = (ColumnsFor(width), ColumnsFor(height));
        known = new (int, int)[columns * rows];
        farthest = new float[columns * rows];
        Raw = new RenderTexture(columns * Size, rows * Size, 24, format) { Name = "Still scenery", Filter = TextureFilter.Nearest };
        Finished = new RenderTexture(Raw.Width, Raw.Height, 0, format)
            { Name = "Still scenery, finished", Filter = TextureFilter.Nearest };
        Forget();
    }

    /// <summary>The cached scenery with depth values, but without cut edges and anti-aliasing. Used around dynamic objects.</summary>
    public RenderTexture Raw { get; }

    /// <summary>The finished image, with paper-like cut edges on the objects and with anti-aliasing.</summary>
    public RenderTexture Finished { get; }

    /// <summary>Returns the column or row of a pixel's tile.</summary>
    public static int Of(int pixel) => (int)MathF.Floor((float)pixel / Size);

    public static int Wrap(int value, int span) => (value % span + span) % span;

    public bool Has(int x, int y) => known[Index(x, y)] == (x, y);

    /// <summary>Returns the depth of the farthest solid object in a tile.</summary>
    public float Farthest(int x, int y) => farthest[Index(x, y)];

    public bool Fits(RenderTexture picture) =>
        (ColumnsFor(picture.Width), ColumnsFor(picture.Height), picture.Format) == (columns, rows, Raw.Format);

    public int CountMissing(in TileArea area)
    {
        var count = 0;
        for (var y = area.Y; y < area.EndY; y++)
            for (var x = area.X; x < area.EndX; x++)
                if (!Has(x, y)) count++;
        return count;
    }

    /// <summary>
    /// Returns a rectangle of missing tiles that starts at the given tile and lies within the area. It contains at most
    /// <paramref name="most"/> tiles.
    /// </summary>
    public TileArea Missing(int x, int y, in TileArea area, int most)
    {
        int endX = x + 1, endY = y + 1;
        while (endX < area.EndX && endX - x < most && !Has(endX, y)) endX++;
        while (endY < area.EndY && (endY - y + 1) * (endX - x) <= most
            && CountMissing(new TileArea(x, endY, endX, endY + 1)) == endX - x)
            endY++;
        return new TileArea(x, y, endX, endY);
    }

    public void Forget() => Array.Fill(known, Nothing);

    /// <summary>Removes all tiles that overlap an area, given in pixels of the infinite scenery image.</summary>
    public void Forget(Vector2 low, Vector2 high)
    {
        foreach (ref var tile in known.AsSpan())
            if (tile != Nothing && (tile.X + 1) * Size > low.x && tile.X * Size < high.x && (tile.Y + 1) * Size > low.y
                && tile.Y * Size < high.y)
                tile = Nothing;
    }

    /// <summary>Marks a tile as stored, and records the depth of the farthest object in it.</summary>
    public void Note(int x, int y, float depth) => (known[Index(x, y)], farthest[Index(x, y)]) = ((x, y), depth);

    /// <summary>Copies a rectangular area of tiles from an image that also contains a margin around this area.</summary>
    public void Store(RenderTexture from, RenderTexture to, in TileArea area, int margin, ClearBufferMask what)
    {
        var gl = Graphics.Gl;
        to.BindAsTarget();
        var target = to.FramebufferId;
        from.BindAsTarget();
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        for (int y = area.Y, nextY; y < area.EndY; y = nextY)
        {
            nextY = Math.Min(area.EndY, y + rows - Wrap(y, rows));
            for (int x = area.X, nextX; x < area.EndX; x = nextX)
            {
                nextX = Math.Min(area.EndX, x + columns - Wrap(x, columns));
                int fromX = (x - area.X) * Size + margin, fromY = (y - area.Y) * Size + margin;
                int toX = Wrap(x, columns) * Size, toY = Wrap(y, rows) * Size, width = (nextX - x) * Size, height = (nextY - y) * Size;
                gl.BlitFramebuffer(fromX, fromY, fromX + width, fromY + height, toX, toY, toX + width, toY + height, what,
                    BlitFramebufferFilter.Nearest);
            }
        }

        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, from.FramebufferId);
    }

    public void Destroy()
    {
        Raw.Destroy();
        Finished.Destroy();
    }

    /// <summary>
    /// Returns the number of tile columns for a width in pixels. Includes one more column for views that aren't aligned to tiles, and one
    /// on each side that is drawn in advance.
    /// </summary>
    private static int ColumnsFor(int width) => (width + Size - 1) / Size + 3;

    private int Index(int x, int y) => Wrap(y, rows) * columns + Wrap(x, columns);
}
