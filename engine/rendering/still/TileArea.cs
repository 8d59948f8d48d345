namespace Engine;

/// <summary>A rectangle of tiles in the infinite scenery image. The end values are exclusive.</summary>
internal readonly record struct TileArea(int X, int Y, int EndX, int EndY)
{
    public int Count => (EndX - X) * (EndY - Y);
    public TileArea Widened() => new(X - 1, Y - 1, EndX + 1, EndY + 1);
}
