using Engine;

namespace Vimbrel.Content.W02;

/// <summary>Adds signs above the town's gates. When a gate opens, its sign lights up and shows the name of the next level.</summary>
internal static class NameBoards
{
    /// <summary>Size of a sign in metres. The longest name fits in every language.</summary>
    private const float Wide = 3.3f, High = 0.7f;

    /// <summary>
    /// Distance between each row of bulbs and the middle of the board in metres. It leaves room for letters that extend below the line.
    /// </summary>
    private const float Bulbs = High / 2f - 0.06f;

    /// <summary>Number of interface units per metre.</summary>
    private const float Unit = 100f;

    /// <param name="place">Text id of the destination's name.</param>
    public static void NameBoard(this Scenery town, Moving gate, string place, Vector3 at)
    {
        var card = new Card { Fineness = 0.5f }.At(default, Views.Rotation).Paint(town.Palette.Gold).Block(0f, -High / 2f - 0.06f, 0.05f,
            Wide + 0.12f, High + 0.12f, 0.08f).Paint(TownPaint.Soot).Block(0f, -High / 2f, 0f, Wide, High, 0.06f)
            .Paint(Color.Lerp(town.Palette.Gold, TownPaint.Soot, 0.55f));
        // Unlit bulbs around the edge of the sign.
        for (var x = -Wide / 2f + 0.12f; x < Wide / 2f; x += 0.235f)
            foreach (var y in (float[])[-Bulbs, Bulbs]) card.Block(x, y - 0.025f, -0.05f, 0.05f, 0.05f, 0.02f);
        // The board is moved towards the viewer, so that the raised gate passes behind it, and slightly up, because the given position is
        // meant for a lower board.
        var board = town.Place($"{gate.Object.Name}: board", card, at + Views.Rotation * new Vector3(0f, 0.09f, -0.7f));
        var lamps = MenuParts.Area(board.Transform, $"{gate.Object.Name}: name").At(0.5f, 0.5f, Wide * Unit, High * Unit);
        lamps.LocalPosition = Views.Rotation * Vector3.Back * 0.06f;
        lamps.LocalRotation = Views.Rotation;
        lamps.LocalScale = Vector3.One / Unit;
        var canvas = lamps.Object.Add<Canvas>();
        (canvas.Mode, canvas.Enabled) = (CanvasMode.World, false);
        var words = MenuParts.Area(lamps, "Words").Words(44f, new Color(1f, 0.86f, 0.52f), Alignment.Center);
        words.Transform.LocalPosition += Vector3.Up * 3f;
        words.Fit([44f, 36f, 30f]);
        // The sign flickers now and then, because its lamps are old.
        var flickers = lamps.Object.Add<GlowRandom>();
        flickers.canvasGroups = [words.Object.Add<CanvasGroup>()];
        flickers.flickerDuration = 0.7f;
        flickers.glowDuration = 3f;
        flickers.randomAmount = 5f;
        flickers.flickerCurve = new Curve(new CurveKey(0f, 1f), new CurveKey(0.7f, 1f), new CurveKey(0.8f, 0.2f), new CurveKey(0.9f, 1f));
        flickers.glowCurve = new Curve(new CurveKey(0f, 0.35f), new CurveKey(0.3f, 1f), new CurveKey(1f, 1f));
        var name = words.Object.Add<StaticTextLocalizer>();
        (name.text, name.LOCALIZATION_localization) = (words, place);

        var light = lamps.Object.Add<CanvasEnabledToggle>();
        light.canvas = canvas;
        var shines = lamps.Object.Add<EnablePingable>();
        shines.target = light;
        gate.Opened.Then(Order.Switch(shines, true));
        gate.Closed.Then(Order.Switch(shines, false));
    }
}
