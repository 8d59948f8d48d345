using System;
using Engine;

namespace Vimbrel.Content.Menu;

/// <summary>Builds the props behind the stage of the toy theatre, which the main menu shows from a low angle.</summary>
internal static class BackstageThings
{
    public const float Height = 11.4f;

    /// <summary>Angle in degrees by which the lid of the shoe box is open.</summary>
    public const float LidAjar = 5f;

    private static readonly Color Bare = new(0.58f, 0.46f, 0.38f);

    /// <summary>Adds the floor, and a dark wall of planks at the back.</summary>
    public static void Room(this Scenery stage, float left, float right)
    {
        var card = new Card { Fineness = 1f };
        var chance = Scenery.ChanceOf("Room", new Vector3(left, 0f, right));
        for (var x = left; x < right; x += 1.15f)
            card.Paint(Color.Lerp(stage.Palette.Wood, stage.Palette.Sky[^1], 0.45f + 0.2f * chance.Value))
                .Box(new Vector3(x, -1f, 3f), new Vector3(x + 1.1f, Height + 1f, 3.2f));
        for (var x = left; x < right; x += 2.6f)
            card.Paint(Color.Lerp(Bare, stage.Palette.Wood, 0.4f + 0.4f * chance.Value))
                .Box(new Vector3(x, -1f, -1f), new Vector3(x + 2.54f, 0f, 3f));
        stage.Place("Room", card, Vector3.Zero);
    }

    /// <summary>
    /// Adds the left (-1) or right (1) half of the curtain, seen from behind. Its origin is at the outer edge, and a gap stays open between
    /// both halves.
    /// </summary>
    public static SceneObject ClosedCurtain(this Scenery stage, float side, float half, float gap)
    {
        const float pleat = 0.24f;
        var card = new Card { Fineness = 0.8f };
        for (var i = 0; gap + i * pleat < half; i++)
        {
            float near = gap + i * pleat - half, far = near + pleat, deep = i % 2 == 0 ? 0f : -0.16f, deeper = i % 2 == 0 ? -0.16f : 0f;
            Vector3 a = new(side * near, 0f, deep), b = new(side * far, 0f, deeper), up = Vector3.Up * Height;
            card.Paint(Color.Lerp(stage.Palette.Cloth, Color.Black, 0.12f + 0.2f * i * pleat / half));
            if (side > 0f) card.Side(a, a + up, b + up, b);
            else card.Side(b, b + up, a + up, a);
        }

        return stage.Place(side < 0f ? "Left curtain" : "Right curtain", card, new Vector3(side * half, 0f, 1.4f));
    }

    /// <summary>Adds the cord of the curtain, with a tassel.</summary>
    public static SceneObject Cord(this Scenery stage, Vector3 at)
    {
        var card = new Card { Fineness = 0.5f }.Paint(stage.Palette.Gold)
            .Box(new Vector3(-0.03f, 0f, 0f), new Vector3(0.03f, Height, 0.05f));
        return stage.Place("Cord", card.Cone(8, 0.05f, 0.12f, -0.1f, 0.06f).Cone(8, 0.13f, 0.05f, -0.42f, -0.1f), at);
    }

    /// <summary>
    /// Adds the unpainted back of a painted house: bare card, a strut and a number in pencil. As a joke, 6 is upside down.
    /// </summary>
    public static void BackOfHouse(this Scenery stage, Vector3 at, float width, float height, int number)
    {
        var half = width / 2f;
        var card = new Card { Fineness = 0.7f }.Paint(Color.Lerp(Bare, Color.White, 0.06f * (number % 3)));
        card.Cutout(0.08f, new(-half, 0f), new(-half, height), new(0f, height + half * 0.9f), new(half, height), new(half, 0f));
        card.Paint(Color.Lerp(Bare, Color.Black, 0.3f))
            .Beam(new Vector3(-half + 0.15f, 0f, -0.1f), new Vector3(half - 0.2f, height - 0.2f, -0.1f), 0.09f)
            .Box(new Vector3(-half, height * 0.5f, -0.12f), new Vector3(half, height * 0.5f + 0.12f, -0.04f));
        // The windows of the painted house glow, because the front of the house is lit.
        foreach (var x in (float[])[-0.45f, 0.45f])
            card.Shine(new Color(0.92f, 0.62f, 0.34f))
                .Box(new Vector3(x * half - 0.16f, height * 0.66f, -0.02f), new Vector3(x * half + 0.16f, height * 0.66f + 0.4f, 0f));
        card.Paint(new Color(0.24f, 0.2f, 0.24f));
        Digit(card, number, new Vector2(half * 0.45f, height * 0.2f));
        stage.Place($"House {number}", card, at);
    }

    /// <summary>Adds hanging ropes with sandbags. Returns the components that make the sandbags dip for a moment.</summary>
    public static Nodding[] Ropes(this Scenery stage, float left, float right, float low, int count)
    {
        var bags = new Nodding[count];
        var chance = Scenery.ChanceOf("Ropes", new Vector3(left, low, right));
        for (var i = 0; i < count; i++)
        {
            var length = Height - low - chance.Range(0f, 0.9f);
            var card = new Card { Fineness = 0.4f }.Paint(stage.Palette.Path)
                .Box(new Vector3(-0.025f, -length, 0f), new Vector3(0.025f, 0f, 0.05f));
            card.Paint(Color.Lerp(Bare, stage.Palette.Path, chance.Value)).At(0f, -length - 0.62f, 0f).Cone(8, 0.2f, 0.26f, 0f, 0.3f)
                .Cone(8, 0.26f, 0.05f, 0.3f, 0.66f).At(0f, 0f, 0f);
            var sway = stage.Place("Rope", card, new Vector3(left + (right - left) * (i + 0.5f) / count, Height, -0.6f)).Add<Swaying>();
            sway.degrees = new Vector3(0f, 0f, 1.1f);
            sway.seconds = 3.2f;
            sway.phase = i * 0.21f;
            bags[i] = sway.Object.Add<Nodding>();
            bags[i].moment = DialogueEvent.MenuEvent;
        }

        return bags;
    }

    /// <summary>Adds a lighting console with six bulbs, each lit while one of the game's graphics or subtitle options is on.</summary>
    public static void LampBoard(this Scenery stage, Vector3 at)
    {
        string[] switches = [nameof(VimbrelConfiguration.Bloom), nameof(VimbrelConfiguration.HighQualityDarkness),
            nameof(VimbrelConfiguration.AntiAliasing), nameof(VimbrelConfiguration.FullScreen), nameof(VimbrelConfiguration.Vsync),
            nameof(VimbrelConfiguration.SubtitlesDialogue)];
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(Bare, Color.Black, 0.2f))
            .Box(new Vector3(-0.14f, 0f, 0f), new Vector3(0.14f, 4f, 0.2f)).Block(0f, 0f, 0.1f, 1.5f, 0.16f, 0.7f);
        card.Paint(stage.Palette.Stone).Box(new Vector3(-1.6f, 3.6f, -0.1f), new Vector3(1.6f, 6.6f, 0.2f))
            .Paint(Color.Lerp(stage.Palette.Stone, Color.Black, 0.35f))
            .Box(new Vector3(-1.45f, 3.75f, -0.16f), new Vector3(1.45f, 6.45f, -0.1f));
        for (var i = 0; i < 6; i++)
        {
            float x = (i % 3 - 1) * 0.92f, y = 4.5f + i / 3 * 1.25f;
            card.Paint(stage.Palette.Gold).Box(new Vector3(x - 0.12f, y - 0.44f, -0.4f), new Vector3(x + 0.12f, y - 0.2f, -0.16f));
            Bulb(card.Paint(new Color(0.5f, 0.42f, 0.36f)).At(x, y - 0.22f, -0.3f), 1f).At(0f, 0f, 0f);
            var lit = Bulb(new Card { Fineness = 0.5f }.Shine(new Color(1f, 0.84f, 0.46f)), 1.06f);
            var burns = stage.Place($"Lit bulb {i + 1}", lit, at + new Vector3(x, y - 0.23f, -0.3f));
            burns.Add<RendererActiveOnConfigValue>().configName = switches[i];
            stage.Light.Lamp(at + new Vector3(x, y, -1f), 2.6f, stage.Palette.Lamp, 0.45f);
        }

        static Card Bulb(Card card, float size) =>
            card.Cone(8, 0.13f * size, 0.24f * size, 0f, 0.2f).Cone(8, 0.24f * size, 0.1f * size, 0.2f, 0.48f * size);

        stage.Place("Lamp board", card, at);
    }

    /// <summary>Adds the prompter's book, open on a stand below a small lamp.</summary>
    public static void PromptBook(this Scenery stage, Vector3 at)
    {
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(Bare, Color.Black, 0.25f))
            .Box(new Vector3(-0.1f, 0f, 0f), new Vector3(0.1f, 2.7f, 0.2f)).Block(0f, 0f, 0.1f, 1.3f, 0.14f, 0.8f);
        foreach (var side in (float[])[-1f, 1f])
        {
            card.At(new Vector3(0f, 2.7f, -0.1f), Quaternion.Euler(-18f, 0f, side * 14f)).Paint(stage.Palette.Cloth)
                .Box(new Vector3(side * 1.12f, 0f, 0.06f), new Vector3(0f, 1.42f, 0.12f));
            card.Paint(Color.Lerp(stage.Palette.Path, Color.White, 0.72f))
                .Box(new Vector3(side * 1.05f, 0.06f, -0.02f), new Vector3(0f, 1.36f, 0.06f)).Paint(new Color(0.5f, 0.44f, 0.46f));
            for (var line = 0; line < 6; line++)
                card.Box(new Vector3(side * 0.16f, 0.24f + line * 0.17f, -0.035f),
                    new Vector3(side * (0.92f - 0.2f * ((line * 3) % 2)), 0.28f + line * 0.17f, -0.02f));
        }

        stage.Place("Prompt book", card.At(0f, 0f, 0f), at);
        stage.Light.Lamp(at + new Vector3(0f, 4.4f, -1f), 3.2f, stage.Palette.Lamp, 0.9f);
    }

    /// <summary>Adds a travelling trunk with a sticker for each language.</summary>
    public static void StickeredTrunk(this Scenery stage, Vector3 at)
    {
        var leather = Color.Lerp(stage.Palette.Cloth, stage.Palette.Wood, 0.6f);
        var card = new Card { Fineness = 0.6f }.Paint(leather).Block(0f, 0f, 0f, 3.4f, 2.1f, 1.2f)
            .Paint(Color.Lerp(leather, Color.White, 0.1f)).Block(0f, 2.1f, 0f, 3.5f, 0.34f, 1.3f);
        card.Paint(stage.Palette.Gold);
        foreach (var x in (float[])[-1.6f, 1.6f])
            foreach (var y in (float[])[0.02f, 1.72f]) card.Block(x, y, -0.5f, 0.32f, 0.34f, 0.4f);
        var chance = Scenery.ChanceOf("Stickers", at);
        var stickers = new SceneObject("Stickers", typeof(RectTransform));
        stickers.Add<Canvas>().Mode = CanvasMode.World;
        stickers.Transform.Position = at;
        foreach (var language in Enum.GetValues<Language>())
        {
            var i = (int)language;
            var sticker = MenuParts.Area(stickers.Transform, $"{language}").At(0.5f, 0.5f, 0.54f, 0.54f);
            (sticker.LocalPosition, sticker.LocalRotation) =
                (new Vector3(-1.28f + i % 7 * 0.42f, 0.42f + i / 7 * 0.54f, -0.63f), Quaternion.Euler(0f, 0f, chance.Range(-14f, 14f)));
            sticker.Picture($"Stickers/{language}").Color = new Color(0.8f, 0.72f, 0.7f);
        }

        stage.Place("Travelling trunk", card.At(0f, 0f, 0f), at);
        stage.Light.Lamp(at + new Vector3(0f, 3.2f, -1.4f), 3.4f, stage.Palette.Lamp, 0.7f);
    }

    /// <summary>Adds the light that falls through the gap in the curtain and spreads in the dust on both sides.</summary>
    public static void GleamOfTheGap(this Scenery stage, float gap, float reach)
    {
        var gleam = new Material("Level/LightColumn") { Name = "Gleam of the gap", Color = new Color(1f, 0.80f, 0.56f, 0.3f) };
        foreach (var (low, high, wide) in ((float, float, float)[])[(-0.6f, 11f, 1f), (0.2f, 6.4f, 0.62f), (4.6f, 10.4f, 0.74f)])
            foreach (var side in (float[])[-1f, 1f])
            {
                var shaft = new SceneObject("Gleam") { Transform = { Position = new Vector3(0f, 0f, -0.8f) } };
                shaft.Add<MeshFilter>().SharedMesh = new Mesh("Gleam")
                {
                    Vertices = [new(side * gap, low + 0.5f), new(side * gap, high - 0.5f), new(side * reach * wide, high),
                        new(side * reach * wide, low)],
                    Uvs = [new(0f, 0.8f), new(1f, 0.8f), new(1f, 0f), new(0f, 0f)], Triangles = [0, 1, 2, 0, 2, 3],
                };
                shaft.Add<MeshRenderer>().SharedMaterial = gleam;
            }
    }

    /// <summary>Adds pots with the dried paint of the scenery, and brushes.</summary>
    public static void PaintPots(this Scenery stage, Vector3 at)
    {
        Color[] paints = [new(0.16f, 0.56f, 0.58f), stage.Palette.Gold, stage.Palette.Cloth, new(0.44f, 0.40f, 0.76f)];
        var card = new Card { Fineness = 0.4f };
        for (var i = 0; i < paints.Length; i++)
        {
            float x = i * 0.78f - 1.1f, high = 0.62f + i * 3 % 4 * 0.1f, z = i % 2 * 0.4f;
            card.At(x, 0f, z).Paint(Color.Lerp(stage.Palette.Stone, Color.Black, 0.2f)).Cone(12, 0.32f, 0.32f, 0f, high)
                .Paint(paints[i]).Cone(12, 0.335f, 0.335f, high - 0.12f, high + 0.02f);
            // Paint that has run down the front of the pot.
            foreach (var (run, down) in ((float, float)[])[(-0.12f, 0.3f), (0.02f, 0.44f), (0.14f, 0.22f)])
                card.Block(run, high - down, -0.31f, 0.07f, down, 0.04f);
            if (i % 2 == 1) continue;
            var lean = Quaternion.Euler(0f, 0f, i == 0 ? 14f : -11f);
            card.At(new Vector3(x, high - 0.1f, z), lean).Paint(Color.Lerp(Bare, Color.White, 0.25f)).Block(0f, 0f, 0f, 0.07f, 0.8f, 0.05f)
                .Paint(stage.Palette.Gold).Block(0f, 0.8f, 0f, 0.13f, 0.16f, 0.08f)
                .Paint(paints[i]).Block(0f, 0.96f, 0f, 0.15f, 0.24f, 0.08f);
        }

        stage.Place("Paint pots", card.At(0f, 0f, 0f), at);
        stage.Light.Lamp(at + new Vector3(-0.6f, 1.6f, -1.4f), 3f, stage.Palette.Lamp, 0.8f);
    }

    public static void BackOfStar(this Scenery stage, Vector3 at, float radius)
    {
        var card = new Card { Fineness = 0.6f }.Paint(Color.Lerp(Bare, Color.White, 0.12f));
        for (var i = 0; i < 5; i++)
            card.Cutout(0.05f, default, Point(i * 2 - 1, 0.46f), Point(i * 2, 1f), Point(i * 2 + 1, 0.46f));
        card.Paint(stage.Palette.Path).Box(new Vector3(-0.02f, radius * 0.9f, 0f), new Vector3(0.02f, Height, 0.03f));
        var sway = stage.Place("Back of a star", card, at).Add<Swaying>();
        sway.degrees = new Vector3(0f, 16f, 2f);
        sway.seconds = 5f;
        sway.phase = at.x * 0.17f;

        Vector2 Point(float index, float share) =>
            new Vector2(MathF.Sin(index * MathF.Tau / 10f), MathF.Cos(index * MathF.Tau / 10f)) * (radius * share);
    }

    public static void ReelOfThread(this Scenery stage, Vector3 at)
    {
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(Bare, Color.Black, 0.55f)).Cone(12, 0.42f, 0.42f, 0f, 0.1f)
            .Cone(12, 0.42f, 0.42f, 0.56f, 0.66f);
        stage.Place("Reel", card.Paint(Color.Lerp(stage.Palette.Cloth, Color.Black, 0.6f)).Cone(12, 0.32f, 0.32f, 0.1f, 0.56f), at);
    }

    /// <summary>Adds the shoe box in which the theatre was stored, with its lid ajar and a red scarf hanging out.</summary>
    public static (SceneObject Lid, SceneObject Scarf) BoxWithScarf(this Scenery stage, Vector3 at)
    {
        var carton = new Color(0.72f, 0.56f, 0.40f);
        var box = new Card { Fineness = 0.6f }.Paint(carton).Block(0f, 0f, 0f, 2f, 0.95f, 1.2f)
            .Paint(Color.Lerp(carton, Color.Black, 0.75f)).Block(0f, 0.95f, 0f, 1.9f, 0.01f, 1.1f);
        stage.Place("Shoe box", box, at);
        // The lid of the shoe box rotates around its left edge.
        var top = new Card { Fineness = 0.6f }.Paint(Color.Lerp(carton, Color.White, 0.16f)).Block(1.05f, -0.02f, 0f, 2.1f, 0.28f, 1.3f);
        var lid = stage.Place("Lid", top, at + new Vector3(-1.05f, 0.95f, 0f));
        lid.Transform.LocalRotation = Quaternion.Euler(0f, 0f, LidAjar);
        stage.Light.Lamp(at + new Vector3(0.2f, 1.8f, -1.2f), 2.6f, stage.Palette.Lamp, 0.7f);
        var scarf = new Card { Fineness = 0.4f }.Paint(stage.Palette.Cloth)
            .Cutout(0.03f, new(-0.16f, 0f), new(0.16f, 0f), new(0.2f, -0.62f), new(0.02f, -0.7f), new(-0.1f, -0.6f));
        var end = stage.Place("End of the scarf", scarf, at + new Vector3(0.5f, 0.97f, -0.68f));
        var sway = end.Add<Swaying>();
        (sway.degrees, sway.seconds) = (new Vector3(0f, 0f, 5f), 3f);
        return (lid, end);
    }

    /// <summary>Adds the light below the attic door in the background, and the feet that sometimes pass behind it.</summary>
    public static void AtticDoor(this Scenery stage, float left, float right)
    {
        const float depth = 2.94f;
        var light = new Card { Fineness = 4f }.Shine(new Color(0.86f, 0.56f, 0.30f))
            .Box(new Vector3(left, 0.03f, 0f), new Vector3(right, 0.17f, 0.04f));
        stage.Place("Light under the door", light, new Vector3(0f, 0f, depth));
        stage.Light.Lamp(new Vector3(left + 2f, 0.3f, depth - 1.2f), 2.6f, stage.Palette.Lamp, 0.5f);
        var somebody = new SceneObject("Somebody").Add<PassingFeet>();
        somebody.feet = new Transform[2];
        for (var i = 0; i < 2; i++)
        {
            // Only the soles of the shoes are visible, because the door hides the rest of the person.
            var shoe = new Card { Fineness = 2f }.Paint(new Color(0.10f, 0.08f, 0.12f))
                .Box(new Vector3(-0.7f, 0.02f, 0f), new Vector3(-0.25f, 0.18f, 0.02f))
                .Box(new Vector3(-0.12f, 0.02f, 0f), new Vector3(0.7f, 0.18f, 0.02f));
            somebody.feet[i] = stage.Place("Foot", shoe, new Vector3(right, 0f, depth - 0.04f - i * 0.03f)).Transform;
        }

        // The feet that are visible below the attic door walk from behind a painted house until they disappear behind the curtain.
        (somebody.from, somebody.to) = (14.2f, left - 1.8f);
    }

    /// <summary>Adds the unpainted back of the moon, on which a child has practised writing a letter.</summary>
    public static void BackOfMoon(this Scenery stage, Vector3 at)
    {
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(Bare, Color.White, 0.22f));
        Span<Vector2> disc = stackalloc Vector2[20];
        for (var i = 0; i < disc.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / disc.Length);
            disc[i] = new Vector2(sin, cos) * 1.05f;
        }

        card.Cutout(0.08f, disc).Paint(stage.Palette.Path).Box(new Vector3(-0.02f, 1f, 0f), new Vector3(0.02f, Height, 0.03f));
        // The first letters that the child has written lean to one side; the last one is straight.
        (Vector2 At, float Size, float Lean)[] tries = [(new(-0.62f, 0.34f), 0.30f, 24f), (new(-0.12f, 0.44f), 0.34f, -14f),
            (new(0.32f, 0.30f), 0.32f, 10f), (new(-0.66f, -0.30f), 0.38f, -6f), (new(0.02f, -0.52f), 0.62f, 0f)];
        foreach (var (place, size, lean) in tries)
            card.At(new Vector3(place.x, place.y, -0.03f), Quaternion.Euler(0f, 0f, lean)).Paint(new Color(0.24f, 0.2f, 0.24f))
                .Letter('R', size, 0.01f);
        var sway = stage.Place("Moon", card.At(0f, 0f, 0f), at).Add<Swaying>();
        (sway.degrees, sway.seconds) = (new Vector3(0f, 0f, 1.4f), 5f);
    }

    /// <summary>Draws a digit in pencil strokes. As a joke, a 6 looks like a 9.</summary>
    private static void Digit(Card card, int digit, Vector2 at)
    {
        const float size = 0.34f, thick = 0.05f;
        // The strokes of each digit (1 if drawn): the upper, middle and lower horizontal ones, then the vertical ones: upper left, upper
        // right, lower left, lower right.
        string[] strokes = ["1011111", "0000101", "1110110", "1110101", "0101101", "1111001", "1111011", "1000101", "1111111", "1111101"];
        (float X, float Y, float Width, float High)[] places =
        [
            (0f, size * 2f, size, thick), (0f, size, size, thick), (0f, 0f, size, thick),
            (0f, size, thick, size), (size, size, thick, size), (0f, 0f, thick, size), (size, 0f, thick, size),
        ];
        for (var i = 0; i < places.Length; i++)
            if (strokes[digit == 6 ? 9 : digit][i] == '1')
                card.Box(new Vector3(at.x + places[i].X, at.y + places[i].Y, -0.14f),
                    new Vector3(at.x + places[i].X + places[i].Width, at.y + places[i].Y + places[i].High, -0.12f));
    }
}
