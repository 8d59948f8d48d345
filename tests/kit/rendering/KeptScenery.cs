using System;
using System.Globalization;
using Engine;

namespace Vimbrel.Tests.Kit;

/// <summary>One moment twice: with the kept picture of still scenery, and with everything drawn anew on the same pixels.</summary>
/// <param name="IsKept">False while the game draws everything anyway.</param>
/// <param name="Kept">The first.</param>
/// <param name="Plain">The second.</param>
/// <param name="Worst">How much the colours of the most different square differ in the middle, of 255.</param>
/// <param name="Where">That square's corner in pixels.</param>
public sealed record KeptScenery(bool IsKept, Picture Kept, Picture Plain, double Worst, Vector2Int Where)
{
    /// <summary>Small enough for a foot, and large enough for blades and lines to count little.</summary>
    private const int Square = 16;

    /// <summary>From now on the game draws as a machine without a graphics card does.</summary>
    public static void Begin() => Display.KeepsStillScenery = Display.SmoothsQuickly = true;

    /// <summary>Draws what the level's camera sees now, without the interface.</summary>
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

    /// <summary>Raises an error when a square differs by more than so much, as a ghost does, and leaves both pictures behind.</summary>
    public void ShouldBeAlike(double most, string name)
    {
        if (Worst > most) throw new InvalidOperationException(Tell(name));
    }

    /// <summary>Leaves both pictures behind.</summary>
    public string Tell(string name) => string.Create(CultureInfo.InvariantCulture,
        $"{(IsKept ? "kept" : "drawn")}: {Worst:0.0} of 255 at {Where.x}, {Where.y}; "
        + $"see {Kept.Save(name + "-kept")} and {Plain.Save(name + "-plain")}");
}
