using System;
using System.Globalization;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>Two images of the same moment, aligned to the same pixels: one with cached static scenery, one completely redrawn.</summary>
/// <param name="IsKept">False if the game didn't use the cached scenery.</param>
/// <param name="Worst">Average colour difference of the square that differs most, 0 to 255.</param>
/// <param name="Where">Position in pixels of the corner of the square that differs most.</param>
public sealed record KeptScenery(bool IsKept, Picture Kept, Picture Plain, double Worst, Vector2Int Where)
{
    /// <summary>
    /// Size of the compared squares in pixels: small enough to detect a wrong detail such as a foot, and large enough that blades of grass
    /// and lines hardly count.
    /// </summary>
    private const int Square = 16;

    /// <summary>Enables the rendering settings for machines without a graphics card.</summary>
    public static void Begin() => Display.KeepsStillScenery = Display.SmoothsQuickly = true;

    /// <summary>
    /// Draws the current view of the level's camera with and without cached static scenery, and without the user interface.
    /// </summary>
    public static KeptScenery Compare()
    {
        Camera.Main!.Render();
        var isKept = StillScenery.HasServed;
        var kept = Picture.OfScreen();
        StillScenery.ShowsPlainly = true;
        Camera.Main!.Render();
        StillScenery.ShowsPlainly = false;
        var plain = Picture.OfScreen();
        var (worst, where) = (0.0, default(Vector2Int));
        for (var y = 0; y + Square <= kept.Height; y += Square)
        {
            for (var x = 0; x + Square <= kept.Width; x += Square)
            {
                var difference = kept.Difference(plain, x, y, Square);
                if (difference > worst) (worst, where) = (difference, new Vector2Int(x, y));
            }
        }

        return new KeptScenery(isKept, kept, plain, worst, where);
    }

    /// <summary>
    /// Saves both images and throws an exception if the average colour of a square differs by more than the limit (0 to 255).
    /// </summary>
    public void ShouldBeAlike(double most, string name)
    {
        if (Worst > most) throw new InvalidOperationException(Tell(name));
    }

    /// <summary>Saves both images and returns a description of their difference.</summary>
    public string Tell(string name) => string.Create(CultureInfo.InvariantCulture,
        $"{(IsKept ? "kept" : "drawn")}: {Worst:0.0} of 255 at {Where.x}, {Where.y}; "
        + $"see {Kept.Save(name + "-kept")} and {Plain.Save(name + "-plain")}");
}
