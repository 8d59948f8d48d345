using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Combines frames of one movement in a single image, to judge by eye whether players see an attack in time.</summary>
public sealed class FilmStrip(int columns, int rows, Vector2Int size)
{
    private readonly Texture2D sheet = new(columns * size.x, rows * size.y);
    private int taken;

    public bool IsFull => taken == columns * rows;

    /// <summary>Adds the centre of the screen as the next frame.</summary>
    public void Take()
    {
        var screen = Drawing.ScreenTexture!.ReadBack();
        int left = (taken % columns) * size.x, bottom = (rows - 1 - taken / columns) * size.y;
        for (var y = 0; y < size.y; y++)
            for (var x = 0; x < size.x; x++)
            {
                var color = screen.GetPixel(x + (screen.Width - size.x) / 2, y + (screen.Height - size.y) / 2);
                // Black lines separate the frames.
                sheet.SetPixel(left + x, bottom + y, x == 0 || y == 0 ? Color.Black : color);
            }

        taken++;
    }

    public void Save(string name) => Picture.Of(sheet).Save(name);
}
