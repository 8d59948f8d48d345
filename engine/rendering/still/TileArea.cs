namespace Engine;

/// <summary>A rectangle of tiles of the endless picture; the ends no longer belong to it.</summary>
internal readonly record struct TileArea(int X, int Y, int EndX, int EndY)
{
    public int Count => (EndX - X) * (EndY - Y);
    public TileArea Widened() => new(X - 1, Y - 1, EndX + 1, EndY + 1);
}
