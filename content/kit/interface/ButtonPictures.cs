using Engine;
using SkiaSharp;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>
/// Images of keys and gamepad buttons. Those of gamepad buttons are named after <see cref="DeviceControl"/>. Button images that depend on
/// the manufacturer are in the groups "Letters", "Shapes" and "Turned" (A and B as well as X and Y swapped), all others in the group "Pad".
/// </summary>
internal static class ButtonPictures
{
    private static readonly Color[] Bright = [new(0.40f, 0.66f, 0.98f), new(0.98f, 0.36f, 0.36f), new(0.98f, 0.60f, 0.74f),
        new(0.42f, 0.84f, 0.56f)];

    public static void Add(PictureSheet sheet)
    {
        Letters(sheet, "Letters", [("A", Green), ("B", Red), ("X", Blue), ("Y", Gold)], ["LB", "RB", "LT", "RT"]);
        Letters(sheet, "Turned", [("B", Slate), ("A", Slate), ("Y", Slate), ("X", Slate)], ["L", "R", "ZL", "ZR"]);
        sheet.Add("Shapes/Action1", static p => Face(p, Ink).Line(p.Open(-0.28f, -0.28f, 0.28f, 0.28f), Bright[0], 0.15f)
            .Line(p.Open(-0.28f, 0.28f, 0.28f, -0.28f), Bright[0], 0.15f));
        sheet.Add("Shapes/Action2", static p => Face(p, Ink).Line(p.Disc(0f, 0f, 0.33f), Bright[1], 0.15f));
        sheet.Add("Shapes/Action3", static p => Face(p, Ink).Line(p.Bar(-0.28f, -0.28f, 0.28f, 0.28f), Bright[2], 0.15f));
        sheet.Add("Shapes/Action4", static p => Face(p, Ink).Line(p.Polygon(-0.34f, -0.22f, 0f, 0.38f, 0.34f, -0.22f), Bright[3], 0.15f));
        Shoulders(sheet, "Shapes", ["L1", "R1", "L2", "R2"]);
        Pad(sheet);
        Keys(sheet);
    }

    /// <summary>Returns a triangle that points in the given direction.</summary>
    public static SKPath Arrow(PaperPicture p, float x, float y, float wayX, float wayY, float size) => p.Polygon(
        x + wayX * size, y + wayY * size, x - wayX * size + wayY * size, y - wayY * size - wayX * size, x - wayX * size - wayY * size,
        y - wayY * size + wayX * size);

    private static PaperPicture Face(PaperPicture p, Color color) => p.Layer(p.Disc(0f, 0f, 0.78f), color);

    private static void Letters(PictureSheet sheet, string family, (string Letter, Color Color)[] faces, string[] shoulders)
    {
        for (var i = 0; i < faces.Length; i++)
        {
            var (letter, color) = faces[i];
            sheet.Add($"{family}/{DeviceControl.Action1 + i}", p => Face(p, color).Word(letter, 0f, 0f, 1f, Cream));
        }

        Shoulders(sheet, family, shoulders);
    }

    private static void Shoulders(PictureSheet sheet, string family, string[] words)
    {
        for (var i = 0; i < 2; i++)
        {
            string bumper = words[i], trigger = words[i + 2];
            sheet.Add($"{family}/{DeviceControl.LeftBumper + i}",
                p => p.Layer(p.Bar(-0.84f, -0.42f, 0.84f, 0.42f, 0.26f), Slate).Word(bumper, 0f, 0f, 0.70f, Cream));
            sheet.Add($"{family}/{DeviceControl.LeftTrigger + i}",
                p => p.Layer(p.Round(-0.78f, -0.66f, -0.70f, 0.30f, -0.40f, 0.86f, 0.40f, 0.86f, 0.70f, 0.30f, 0.78f, -0.66f, 0f, -0.80f),
                    Slate).Word(trigger, 0f, -0.02f, 0.66f, Cream));
        }
    }

    private static void Pad(PictureSheet sheet)
    {
        foreach (var (side, letter) in ((string, string)[])[("Left", "L"), ("Right", "R")])
        {
            sheet.Add($"Pad/{side}Stick", p => Stick(p).Word(letter, 0f, 0f, 0.62f, Cream));
            sheet.Add($"Pad/{side}StickButton", p => Stick(p).Word(letter, 0f, 0.10f, 0.46f, Cream)
                .Paint(Arrow(p, 0f, -0.30f, 0f, -1f, 0.12f), Gold));
        }

        (string Name, float X, float Y)[] ways = [("Up", 0f, 1f), ("Down", 0f, -1f), ("Left", -1f, 0f), ("Right", 1f, 0f)];
        sheet.Add("Pad/DPad", static p => Cross(p));
        sheet.Add("Pad/Stick", p =>
        {
            Stick(p);
            foreach (var (_, x, y) in ways) p.Paint(Arrow(p, x * 0.70f, y * 0.70f, x, y, 0.13f), Gold);
        });
        foreach (var (name, x, y) in ways)
        {
            sheet.Add($"Pad/DPad{name}", p => Cross(p).Paint(Arrow(p, x * 0.52f, y * 0.52f, x, y, 0.17f), Gold));
            sheet.Add($"Pad/Stick{name}", p => Stick(p.Part(-x * 0.08f, -y * 0.08f, 0.86f))
                .Paint(Arrow(p, x * 0.74f, y * 0.74f, x, y, 0.15f), Gold));
        }

        sheet.Add("Pad/Start", static p =>
        {
            p.Layer(p.Disc(0f, 0f, 0.66f), Slate);
            for (var i = -1; i <= 1; i++) p.Paint(p.Bar(-0.30f, i * 0.21f - 0.055f, 0.30f, i * 0.21f + 0.055f, 0.05f), Cream);
        });
        sheet.Add("Pad/Select", static p => p.Layer(p.Disc(0f, 0f, 0.66f), Slate)
            .Line(p.Bar(-0.30f, -0.06f, 0.12f, 0.28f, 0.05f), Cream, 0.09f).Paint(p.Bar(-0.10f, -0.30f, 0.34f, 0.06f, 0.05f), Cream));
        sheet.Add("Pad/None", static p => p.Layer(p.Disc(0f, 0f, 0.70f), Slate).Word("?", 0f, 0f, 1f, Cream));
        sheet.Add("Pad/Dot", static p => p.Layer(p.Disc(0f, 0f, 0.30f), Gold));
    }

    private static void Keys(PictureSheet sheet)
    {
        // Adds a key cap that can be stretched to the width of its label.
        sheet.AddFrame("Keys/Cap", 0.34f, 22f, static p => p.Layer(p.Bar(-0.82f, -0.82f, 0.82f, 0.82f, 0.22f), Slate, isFolded: false)
            .Layer(p.Bar(-0.66f, -0.50f, 0.66f, 0.72f, 0.16f), Cream, 0.02f, isFolded: false));
        sheet.Add("Keys/Arrows", static p =>
        {
            foreach (var (x, y, wayX, wayY) in ((float, float, float, float)[])[(0f, 0.33f, 0f, 1f), (-0.58f, -0.27f, -1f, 0f),
                (0f, -0.27f, 0f, -1f), (0.58f, -0.27f, 1f, 0f)])
                p.Layer(p.Bar(x - 0.27f, y - 0.27f, x + 0.27f, y + 0.27f, 0.08f), Cream, 0.03f)
                    .Paint(Arrow(p, x, y, wayX, wayY, 0.12f), Ink);
        });
        sheet.Add("Mouse/LeftButton", static p => Mouse(p, p.Polygon(-0.62f, 0.16f, -0.62f, 0.9f, -0.03f, 0.9f, -0.03f, 0.16f)));
        sheet.Add("Mouse/RightButton", static p => Mouse(p, p.Polygon(0.62f, 0.16f, 0.62f, 0.9f, 0.03f, 0.9f, 0.03f, 0.16f)));
        sheet.Add("Mouse/MiddleButton", static p => Mouse(p, null).Layer(p.Bar(-0.13f, 0.18f, 0.13f, 0.62f, 0.13f), Red, 0.02f));
    }

    private static PaperPicture Stick(PaperPicture p) => p.Layer(p.Disc(0f, 0f, 0.82f), Ink).Layer(p.Disc(0f, 0f, 0.56f), Slate);

    private static PaperPicture Cross(PaperPicture p) => p.Layer(
        p.Polygon(-0.27f, 0.80f, 0.27f, 0.80f, 0.27f, 0.27f, 0.80f, 0.27f, 0.80f, -0.27f, 0.27f, -0.27f, 0.27f, -0.80f, -0.27f, -0.80f,
            -0.27f, -0.27f, -0.80f, -0.27f, -0.80f, 0.27f, -0.27f, 0.27f), Slate);

    private static PaperPicture Mouse(PaperPicture p, SKPath? pressed)
    {
        var body = p.Bar(-0.54f, -0.82f, 0.54f, 0.82f, 0.48f);
        p.Layer(body, Cream);
        if (pressed is not null) p.Paint(pressed.Op(p.Bar(-0.48f, -0.76f, 0.48f, 0.76f, 0.42f), SKPathOp.Intersect)!, Red);
        return p.Line(p.Open(-0.48f, 0.13f, 0.48f, 0.13f), Ink, 0.05f).Line(p.Open(0f, 0.13f, 0f, 0.76f), Ink, 0.05f);
    }
}
