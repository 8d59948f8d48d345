using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W01;

/// <summary>
/// Builds a loom as high as a house, whose weights and threads resemble a theatre's rigging, and the spiders that dance on it.
/// </summary>
internal static class LoomParts
{
    public const float Height = 6.4f;

    /// <summary>Height in metres of the knots in the threads that hang from the loom.</summary>
    private const float Knot = 1.4f;

    /// <summary>Height of a thread's upper end above its lower end. It is outside the view even when the thread hangs down.</summary>
    private const float Above = 15f;

    private static readonly Color Violet = new(0.52f, 0.32f, 0.74f), Mark = new(1f, 0.58f, 0.16f);

    /// <summary>
    /// Adds the loom: posts, beams and a wall of coloured threads. Its origin is at the ground, so that it can sink into the grass.
    /// </summary>
    public static SceneObject Loom(this Scenery scenery, Vector3 foot, float width)
    {
        var palette = scenery.Palette;
        Color[] wool = [new(0.90f, 0.30f, 0.26f), new(0.98f, 0.74f, 0.30f), new(0.44f, 0.70f, 0.36f), new(0.30f, 0.60f, 0.76f),
            new(0.66f, 0.46f, 0.76f), new(0.96f, 0.62f, 0.66f)];
        var card = new Card { Fineness = 1f };
        var half = width / 2f;
        foreach (var side in (float[])[-half, half])
            card.Paint(palette.Wood).Block(side, 0f, 0f, 0.6f, Height + 0.5f, 0.6f).Paint(palette.Gold)
                .Block(side, Height + 0.5f, 0f, 0.8f, 0.2f, 0.8f);
        foreach (var y in (float[])[0.5f, Height])
            card.Paint(Color.Lerp(palette.Wood, palette.Gold, 0.25f))
                .Box(new Vector3(-half, y, -0.22f), new Vector3(half, y + 0.36f, 0.22f));
        var threads = (int)(width / 0.16f);
        for (var i = 1; i < threads; i++)
        {
            var x = -half + 0.3f + (width - 0.6f) * i / threads;
            card.Paint(Color.Lerp(wool[i / 7 % wool.Length], Color.White, 0.12f * (i % 3)))
                .Side(new(x - 0.05f, 0.8f, 0.05f), new(x - 0.05f, Height, 0.05f), new(x + 0.05f, Height, 0.05f),
                    new(x + 0.05f, 0.8f, 0.05f));
        }

        for (var i = 0; i < 6; i++)
            card.Paint(palette.Gold).At(new Vector3(-half + (i + 0.5f) * width / 6f, Height - 0.1f, -0.3f), Quaternion.Euler(-90f, 0f, 0f))
                .Cone(10, 0.26f, 0.26f, 0f, 0.1f);
        return scenery.Place("Loom", card.At(default, Quaternion.Identity), foot);
    }

    /// <summary>Adds the moon shadows on the dancing floor: those of the loom and, much larger, of the spiders that dance on it.</summary>
    public static RendererPingable[] MoonShadows(this Scenery scenery, Vector3 foot, float width)
    {
        const float lift = 0.045f;
        var dark = new Material("Level/SeeThrough") { Name = "Moon shadow", Color = Color.White.WithAlpha(0.36f) };
        var ink = new Color(0.05f, 0.07f, 0.24f);
        // Returns the position on the ground at which a point of the loom casts its shadow. The higher the point, the nearer its shadow is
        // to the camera and the further from the loom's centre.
        static Vector3 Fall(float x, float height) => new(x * (1f + 0.035f * height), lift, -0.92f * height);

        var frame = new Card { Fineness = 2f }.Paint(ink);
        void Bar(float left, float right, float low, float high) =>
            frame.Side(Fall(left, high), Fall(left, low), Fall(right, low), Fall(right, high));
        var half = width / 2f;
        foreach (var side in (float[])[-half, half]) Bar(side - 0.3f, side + 0.3f, 0f, Height + 0.7f);
        Bar(-half + 0.3f, half - 0.3f, Height, Height + 0.36f);
        for (var x = -half + 0.8f; x < half - 0.4f; x += 0.62f) Bar(x - 0.07f, x + 0.07f, 0.8f, Height);

        var dancers = new Card { Fineness = 2f }.Paint(ink);
        for (var i = 0; i < 6; i++) Dancer((i < 3 ? -7.4f : -5.1f) + i * 2.5f, 0.42f);
        Dancer(0f, 1.05f);
        var crown = Fall(0f, Height + 2.5f);
        for (var point = -1; point <= 1; point++)
            dancers.Side(crown + new Vector3(point * 0.42f - 0.24f, 0f, 0f), crown + new Vector3(point * 0.42f + 0.24f, 0f, 0f),
                crown + new Vector3(point * 0.5f, 0f, -0.75f));

        var shown = scenery.Place("Shadow of the loom", frame, foot);
        var dance = scenery.Place("Shadow of the dance", dancers, foot);
        Dance(dance, 0.3f, 0f);
        (dance.Get<Swaying>()!.way, dance.Get<Swaying>()!.degrees) = (new Vector3(0.3f, 0f, 0f), new Vector3(0f, 1.5f, 0f));
        return Array.ConvertAll([shown, dance], shadow =>
        {
            scenery.Keep(shadow, dark);
            var looks = shadow.Add<RendererPingable>();
            looks.active = true;
            return looks;
        });

        void Dancer(float x, float size)
        {
            const int corners = 12;
            var middle = Fall(x, Height + 0.4f + size);
            Vector3 Rim(int i)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
                return middle + new Vector3(sin, 0f, cos) * size;
            }

            for (var i = 0; i < corners; i++) dancers.Side(middle, Rim(i), Rim(i + 1));
            foreach (var side in (float[])[-1f, 1f])
                for (var leg = 0; leg < 4; leg++)
                {
                    Vector3 hip = middle + new Vector3(side * 0.8f, 0f, 0.5f - leg * 0.35f) * size,
                        knee = middle + new Vector3(side * 1.7f, 0f, -0.9f + leg * 0.1f) * size,
                        toe = middle + new Vector3(side * (2.3f - leg * 0.15f), 0f, 0.9f - leg * 0.25f) * size;
                    Stroke(hip, knee, 0.1f * size);
                    Stroke(knee, toe, 0.08f * size);
                }
        }

        void Stroke(Vector3 from, Vector3 to, float thick)
        {
            var ahead = (to - from).Normalized;
            var aside = new Vector3(ahead.z, 0f, -ahead.x) * thick;
            dancers.Side(from - aside, to - aside, to + aside, from + aside);
        }
    }

    /// <summary>Adds a path of moonlight where the loom stood.</summary>
    /// <returns>The order that shows the path.</returns>
    public static Order MoonPath(this Scenery scenery, Vector3 from, Vector3 to)
    {
        var card = new Card { Fineness = 2f }.Paint(new Color(0.86f, 0.94f, 1f));
        var length = to.z - from.z;
        for (var strip = 0; strip < 5; strip++)
        {
            // The path of moonlight lies on top of the blanket that the loom has woven, and has a pointed start.
            float half = 1.6f - strip * 0.2f, up = 0.1f + strip * 0.004f, starts = strip * 0.35f;
            card.Side(new(-half, up, starts + 1.4f), new(-half, up, length), new(half, up, length), new(half, up, starts + 1.4f))
                .Side(new(0f, up, starts), new(-half, up, starts + 1.4f), new(half, up, starts + 1.4f));
        }

        var path = scenery.Place("Path of moonlight", card, from);
        scenery.Keep(path, new Material("Level/SeeThrough") { Name = "Moonlight", Color = Color.White.WithAlpha(0.2f) });
        var looks = path.Add<RendererPingable>();
        path.Get<MeshRenderer>()!.Enabled = false;
        return Order.Switch(looks, true);
    }

    /// <summary>Adds the props around the loom: spools as high as trees, needles, and lanterns on a line.</summary>
    public static void SewingBox(this Scenery scenery)
    {
        Color[] wool = [new(0.90f, 0.30f, 0.26f), new(0.98f, 0.74f, 0.30f), new(0.30f, 0.60f, 0.76f), new(0.66f, 0.46f, 0.76f),
            new(0.44f, 0.70f, 0.36f)];
        var palette = scenery.Palette;
        var number = 0;
        foreach (var (x, z, high) in ((float, float, int)[])[(-0.6f, 12.4f, 3), (1.4f, 13.4f, 2), (-1.9f, 10.4f, 2), (-0.2f, 7.6f, 1),
            (27.6f, 12.4f, 3), (25.6f, 13.4f, 2), (28.9f, 10.4f, 2), (27.2f, 7.6f, 1)])
        {
            var card = new Card { Fineness = 0.6f };
            for (var i = 0; i < high; i++)
            {
                var low = i * 1.5f;
                card.Paint(palette.Wood).Cone(14, 0.86f, 0.86f, low, low + 0.18f).Cone(14, 0.86f, 0.86f, low + 1.3f, low + 1.48f);
                for (var row = 0; row < 4; row++)
                    card.Paint(Color.Lerp(wool[(number + i) % wool.Length], Color.White, row % 2 * 0.16f))
                        .Cone(14, 0.72f, 0.72f, low + 0.18f + row * 0.28f, low + 0.46f + row * 0.28f);
            }

            scenery.Place("Tower of spools", card, new Vector3(x, 0f, z));
            scenery.Light.Shade(new Vector3(x, 0f, z), 1.6f);
            number += 2;
        }

        foreach (var side in (float[])[-1f, 1f])
        {
            var line = new Card { Fineness = 0.5f };
            Vector3 from = new(13.5f + side * 9.5f, 6.9f, 10.8f), to = new(13.5f + side * 16f, 6.2f, 9f);
            Vector3 On(float share) => Vector3.Lerp(from, to, share) + Vector3.Down * (4f * share * (1f - share) * 1.5f);
            const int lanterns = 6;
            for (var i = 0; i < lanterns; i++)
            {
                line.At(0f, 0f, 0f).Paint(palette.Path).Beam(On(i / (float)lanterns), On((i + 1f) / lanterns), 0.05f);
                var at = On((i + 0.5f) / lanterns);
                line.At(at.x, at.y - 0.62f, at.z).Paint(palette.Gold).Cone(8, 0.13f, 0.13f, 0.5f, 0.6f).Shine(wool[i % 2 == 0 ? 1 : 0])
                    .Cone(8, 0.14f, 0.26f, 0f, 0.24f).Cone(8, 0.26f, 0.14f, 0.24f, 0.5f);
            }

            // The inner end hangs from above, because the loom next to it sinks.
            scenery.Place("Lanterns", line.At(0f, 0f, 0f).String(from), default);
            scenery.Light.Lamp(new Vector3(13.5f + side * 11.6f, 2.4f, 7.6f), 6f, new Color(1f, 0.70f, 0.36f), 0.75f);
        }
    }

    /// <summary>Adds cobwebs with drops of dew in the upper corners of the screen.</summary>
    public static void Webs(this Scenery scenery) => scenery.Corners(static (card, side, chance) =>
    {
        const int spokes = 6, rings = 5;
        Color thread = new(0.62f, 0.66f, 0.86f), dew = new(0.94f, 0.96f, 1f);
        Vector3 Knot(int spoke, float ring)
        {
            var (sin, cos) = MathF.SinCos(spoke / (spokes - 1f) * MathF.PI / 2f);
            var reach = (spoke % 2 == 0 ? 3.4f : 2.9f) * ring / rings;
            return new Vector3(-side * cos * reach * 1.15f, -sin * reach, 0f);
        }

        for (var spoke = 0; spoke < spokes; spoke++)
        {
            card.Paint(thread).Beam(default, Knot(spoke, rings + 0.3f), 0.035f);
            for (var ring = 1; spoke < spokes - 1 && ring <= rings; ring++)
            {
                // Each thread consists of two straight parts that bend towards the corner of the cobweb, so that the thread seems to sag.
                Vector3 a = Knot(spoke, ring), b = Knot(spoke + 1, ring), sag = (a + b) * 0.46f;
                card.Paint(thread).Beam(a, sag, 0.025f).Beam(sag, b, 0.025f);
                if (chance.Value < 0.3f) card.Ball(sag, 0.06f, dew, dew);
            }
        }
    });

    /// <summary>Adds the spider queen and six dancers on top of the loom.</summary>
    public static SceneObject SpiderQueen(this Scenery scenery, Vector3 at, Transform loom)
    {
        var company = new SceneObject("Company").Transform;
        company.SetParent(loom, keepWorldPlacement: false);
        for (var i = 0; i < 6; i++)
        {
            var dancer = Foes.Spider();
            dancer.Object.Name = $"Dancer {i + 1}";
            dancer.Object.Transform.SetParent(company, keepWorldPlacement: false);
            dancer.Object.Transform.LocalPosition = new Vector3((i < 3 ? -7.4f : -5.1f) + i * 2.5f, Height + 0.36f, 0f);
            dancer.Object.Transform.LocalRotation = Quaternion.Euler(0f, 180f, 0f);
            var dance = dancer.Object.Add<SpiderDance>();
            (dance.controlledAnimator, dance.minimumDelay) = (dancer.Object.AddManaged<ControlledAnimator>(), 0.4f);
            dance.controlledAnimator.animator = dancer.Animator;
        }

        var card = Crowned(0.8f);
        var queen = scenery.Place("Queen", card.At(0f, 0f, 0f), at, 0f, company);
        Dance(queen, 0.3f, 0f);
        return queen;
    }

    /// <summary>Adds a numbered sandbag, which hangs behind the threads of the loom. The returned movement makes it fall.</summary>
    public static Moving Sandbag(this Scenery scenery, int number, Vector3 at)
    {
        Color sack = new(0.80f, 0.66f, 0.46f), ink = new(0.34f, 0.24f, 0.28f);
        var card = new Card { Fineness = 0.6f }.Paint(sack).Cone(9, 0.5f, 0.62f, -0.5f, 0.1f).Cone(9, 0.62f, 0.14f, 0.1f, 0.62f).Paint(ink);
        for (var stroke = 0; stroke < number; stroke++) card.Block(-0.3f + stroke * 0.12f, -0.3f, -0.6f, 0.06f, 0.3f, 0.06f);
        return new Moving(scenery.Place($"Sandbag {number}", card.String(new Vector3(0f, 0.6f, 0f)), at), Vector3.Down * (at.y - 0.5f),
            there: 0.4f).Ease(Interpolation.QuadraticEaseIn);
    }

    /// <summary>
    /// Adds a thread with an orange knot, which is visible above the hero's helmet. The returned component shakes it when it is hit.
    /// </summary>
    public static (SceneObject Thread, ObjectShakePingable Shake) KnottedThread(this Scenery scenery, string name, Vector3 at)
    {
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(Mark, Color.White, 0.45f))
            .Beam(new Vector3(0f, 0f, 0f), new Vector3(0f, Above, 0f), 0.06f).Shine(new Color(0.86f, 0.36f, 0.08f))
            .At(0f, Knot, 0f).Cone(8, 0.13f, 0.27f, 0f, 0.16f)
            .Cone(8, 0.27f, 0.27f, 0.16f, 0.3f).Cone(8, 0.27f, 0.1f, 0.3f, 0.46f);
        var thread = new SceneObject(name) { Transform = { Position = at } };
        // The shadow below the knot shows where the hero has to stand.
        Cast.Shade(thread, 0.6f);
        var shaken = scenery.Place("Shaken", card, default, 0f, thread.Transform);
        var shake = shaken.Add<ObjectShakePingable>();
        (shake.target, shake.power) = (shaken.AddManaged<ControlledTransform>(), 0.2f);
        shake.interpolation = new ExtendedCurve(Curve.Linear(0f, 1f, 1f, 0f));
        return (thread, shake);
    }

    /// <summary>
    /// Adds a thin strand next to a thread that the hero has to cut. It tears first, to show the player that hits have an effect. Returns
    /// the order that hides the strand.
    /// </summary>
    public static Order Strand(this Scenery scenery, string thread, Transform under, float side)
    {
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(Mark, Color.White, 0.7f))
            .Beam(new Vector3(side * 0.3f, 0f, -0.05f), new Vector3(side * 0.12f, Knot + 0.12f, -0.05f), 0.05f)
            .Beam(new Vector3(side * 0.12f, Knot + 0.12f, -0.05f), new Vector3(side * 0.12f, Above, -0.05f), 0.05f);
        var name = $"{thread}, {(side < 0f ? "left" : "right")} strand";
        var looks = scenery.Place(name, card, default, 0f, under).Add<RendererPingable>();
        looks.active = true;
        return Order.Switch(looks, false);
    }

    /// <summary>Adds the procession in which the dancers carry the queen away.</summary>
    public static Order[] Procession(this Scenery scenery, Vector3 from, Vector3 way, float seconds)
    {
        var all = new SceneObject("Procession") { Transform = { Position = from } };
        for (var i = 0; i < 6; i++)
            Dance(scenery.Place($"Bearer {i + 1}", Spider(0.34f), new Vector3((i % 3 - 1) * 0.9f, 0f, (i / 3 - 0.5f) * 1.1f), 0f,
                all.Transform),
                0.06f, i * 0.5f);
        var cradle = scenery.Place("Cradled queen", Crowned(0.6f), new Vector3(0f, 0.62f, 0f), 0f, all.Transform);
        cradle.Transform.LocalRotation = Quaternion.Euler(0f, 0f, 14f);
        Dance(cradle, 0.08f, 0f);
        var walks = new Moving(all, way, there: seconds).Ease(Interpolation.Linear);
        var (comes, leaves) = scenery.Later("Queen's procession", all);
        return [comes, walks.Open.After(1.4f), leaves.After(1.6f + seconds)];
    }

    /// <summary>Adds the dark blue blanket with stars that the loom has woven.</summary>
    public static Moving Blanket(this Scenery scenery, Vector3 middle, Vector2 size)
    {
        Color blue = new(0.20f, 0.26f, 0.56f), star = new(1f, 0.86f, 0.42f);
        float x = size.x / 2f, z = size.y / 2f;
        var card = new Card { Fineness = 0.7f }.Paint(Color.Lerp(blue, Color.White, 0.35f))
            .Box(new Vector3(-x, 0f, -z), new Vector3(x, 0.03f, z))
            .Paint(blue).Box(new Vector3(-x + 0.2f, 0.03f, -z + 0.2f), new Vector3(x - 0.2f, 0.045f, z - 0.2f)).Paint(star);
        var chance = Scenery.ChanceOf("Blanket", middle);
        for (var i = 0; i < size.x * size.y * 0.55f; i++)
        {
            Vector3 at = new(chance.Range(-x + 0.6f, x - 0.6f), 0.05f, chance.Range(-z + 0.6f, z - 0.6f));
            var radius = chance.Range(0.12f, 0.3f);
            for (var ray = 0; ray < 5; ray++)
            {
                Vector3 Tip(float turn, float reach) =>
                    at + new Vector3(MathF.Sin(turn * MathF.Tau / 5f), 0f, MathF.Cos(turn * MathF.Tau / 5f)) * (reach * radius);
                card.Side(at, Tip(ray - 0.5f, 0.45f), Tip(ray, 1f), Tip(ray + 0.5f, 0.45f));
            }
        }

        // The blanket falls like a curtain and ends up on the ground.
        var blanket = scenery.Place("Blanket", card, middle + new Vector3(0f, 17f, 3f));
        return new Moving(blanket, new Vector3(0f, -16.98f, -3f), there: 2.6f).Ease(Interpolation.QuadraticEaseInOut);
    }

    private static void Dance(SceneObject dancer, float step, float phase)
    {
        var sway = dancer.Add<Swaying>();
        sway.way = new Vector3(step, 0.05f, 0f);
        sway.degrees = new Vector3(0f, 0f, 9f);
        sway.seconds = 1.44f;
        sway.phase = phase;
    }

    /// <summary>Returns the mesh of the queen: a spider with a ruff and a crown.</summary>
    private static Card Crowned(float size)
    {
        var card = Spider(size);
        for (var i = 0; i < 12; i++)
            card.At(new Vector3(0f, 1.5f * size, -0.6f * size), Quaternion.Euler(-70f, 0f, 0f) * Quaternion.Euler(0f, i * 30f, 0f))
                .Paint(i % 2 == 0 ? Color.White : new Color(0.86f, 0.82f, 0.96f))
                .Side(new(-0.18f * size, 0f, 0.5f * size), new(0f, 0.08f * size, 1.06f * size), new(0.18f * size, 0f, 0.5f * size));
        card.At(0f, 2.2f * size, -0.4f * size).Paint(new Color(1f, 0.82f, 0.30f)).Cone(7, 0.45f * size, 0.55f * size, 0f, 0.25f * size)
            .Cone(7, 0.55f * size, 0.12f * size, 0.25f * size, 0.7f * size, 0f, 0.6f);
        return card.At(0f, 0f, 0f);
    }

    private static Card Spider(float size)
    {
        var card = new Card { Fineness = 0.6f }.Ball(new Vector3(0f, size, 0f), size * 0.9f, Violet, Color.Lerp(Violet, Color.Black, 0.3f),
            0.85f);
        foreach (var side in (float[])[-1f, 1f])
        {
            for (var leg = 0; leg < 4; leg++)
            {
                Vector3 knee = new Vector3(side * 1.35f, 1.5f - leg * 0.12f, -0.5f + leg * 0.35f) * size,
                    toe = new Vector3(side * 1.8f, 0f, -0.7f + leg * 0.5f) * size;
                card.Paint(Color.Lerp(Violet, Color.White, 0.25f)).Beam(new Vector3(side * 0.5f, 0.9f, 0f) * size, knee, 0.13f * size)
                    .Beam(knee, toe, 0.1f * size);
            }

            card.Paint(Color.White).Block(side * 0.3f * size, 1.05f * size, -0.85f * size, 0.22f * size, 0.26f * size, 0.06f);
        }

        return card.Paint(Mark).Block(0f, 0.55f * size, -0.9f * size, 0.3f * size, 0.24f * size, 0.05f);
    }
}
