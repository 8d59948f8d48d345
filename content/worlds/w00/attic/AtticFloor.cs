using System;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>Builds the props of the attic that are only decoration.</summary>
internal static class AtticFloor
{
    private static readonly Color Steel = new(0.70f, 0.78f, 0.90f), Thread = new(0.86f, 0.16f, 0.16f),
        Moonlight = new(0.56f, 0.72f, 1f);

    public static void Rug(this Scenery attic, Vector3 middle, Vector2 half)
    {
        const int parts = 56;
        Color[] cloth = [new(0.30f, 0.42f, 0.62f), new(0.86f, 0.80f, 0.72f), new(0.56f, 0.26f, 0.34f), new(0.28f, 0.50f, 0.54f),
            new(0.84f, 0.62f, 0.36f), new(0.30f, 0.42f, 0.62f), new(0.86f, 0.80f, 0.72f)];
        var card = new Card { Fineness = 0.6f };
        for (var ring = 0; ring < cloth.Length; ring++)
        {
            float inner = ring / (float)cloth.Length, outer = (ring + 0.94f) / cloth.Length;
            for (var i = 0; i < parts; i++)
                card.Paint(Color.Lerp(cloth[ring], Color.Black, (i + ring) % 2 * 0.12f))
                    .Side(On(i, inner), On(i, outer), On(i + 1, outer), On(i + 1, inner));
        }

        // Fringes at both ends of the rug.
        for (var i = -7; i <= 7; i++)
            foreach (var side in (float[])[-1f, 1f])
            {
                var foot = On(parts / 4f + i * 0.9f, 0.99f) with { y = 0.05f };
                card.Paint(cloth[1]).Beam(new Vector3(foot.x * side, foot.y, foot.z),
                    new Vector3((foot.x + 0.34f) * side, 0.05f, foot.z * 1.06f), 0.05f);
            }

        attic.Place("Rug", card, middle);

        Vector3 On(float part, float share)
        {
            var (sin, cos) = MathF.SinCos(part * MathF.Tau / parts);
            return new Vector3(sin * half.x * share, 0.05f, cos * half.y * share);
        }
    }

    /// <summary>Adds the scissors with which the theatre was cut out, and paper scraps around them.</summary>
    public static void Scissors(this Scenery attic, Vector3 at, float degrees)
    {
        var card = new Card { Fineness = 0.5f };
        foreach (var side in (float[])[-1f, 1f])
        {
            var turn = Quaternion.Euler(0f, side * 11f, 0f);
            var lift = 0.06f + 0.03f * side;
            card.At(Vector3.Up * lift, turn).Paint(Steel).Side(new(-0.16f, 0.05f, -0.3f), new(-0.15f, 0.05f, 1.2f), new(0f, 0.05f, 2.9f),
                new(0.15f, 0.05f, 1.2f), new(0.16f, 0.05f, -0.3f)).Paint(Color.Lerp(Steel, Color.White, 0.5f))
                .Side(new(0.02f * side, 0.055f, 0.2f), new(0.02f * side, 0.055f, 2.6f), new(0.07f * side, 0.055f, 1.2f));
            card.Paint(new Color(0.16f, 0.34f, 0.42f)).Beam(new Vector3(0f, 0f, -0.25f), new Vector3(side * -0.12f, 0f, -1.1f), 0.16f);
            card.At(turn * new Vector3(side * -0.34f, 0f, -1.62f) + Vector3.Up * (lift + 0.06f), turn).Ring(0.34f, 0.56f, 20);
        }

        card.At(0f, 0.14f, 0f).Paint(attic.Palette.Gold).Cone(10, 0.1f, 0.09f, 0f, 0.05f).At(0f, 0f, 0f);
        attic.Place("Scissors", card, at, degrees);
        attic.Light.Shade(at, 1.6f, 0.5f);

        var chance = Scenery.ChanceOf("Scraps", at);
        Color[] papers = [attic.Palette.Cloth, attic.Palette.Gold, attic.Palette.Leaves, attic.Palette.Foam, new(0.95f, 0.92f, 0.84f),
            attic.Palette.Roofs[1]];
        var scraps = new Card { Fineness = 0.5f };
        for (var i = 0; i < 34; i++)
        {
            var (sin, cos) = MathF.SinCos(chance.Range(0f, MathF.Tau));
            var away = 1.2f + 3.6f * chance.Value;
            float size = chance.Range(0.1f, 0.34f), bent = chance.Range(0.02f, 0.1f);
            scraps.At(new Vector3(sin * away * 1.5f, 0.04f, cos * away * 0.75f), Quaternion.Euler(0f, chance.Range(0f, 360f), 0f))
                .Paint(papers[i % papers.Length])
                .Side(new(-size, 0f, -size * 0.7f), new(-size * 0.4f, bent, size), new(size, 0f, size * 0.3f));
        }

        attic.Place("Scraps of card", scraps.At(0f, 0f, 0f), at);
    }

    /// <summary>Adds the red thread that leads from the empty album to the gap in the theatre's curtain.</summary>
    public static void RedThread(this Scenery attic, params ReadOnlySpan<Vector2> way)
    {
        var card = new Card { Fineness = 0.6f }.Paint(Thread);
        var last = At(way[0]);
        for (var i = 0; i + 1 < way.Length; i++)
        {
            Vector2 before = way[Math.Max(i - 1, 0)], from = way[i], to = way[i + 1], after = way[Math.Min(i + 2, way.Length - 1)];
            for (var k = 1; k <= 7; k++)
            {
                var t = k / 7f;
                var next = At((from * 2f + (to - before) * t + (before * 2f - from * 5f + to * 4f - after) * (t * t)
                    + (from * 3f - before - to * 3f + after) * (t * t * t)) * 0.5f);
                card.Beam(last, next, 0.055f);
                last = next;
            }
        }

        attic.Place("Red thread", card, Vector3.Zero);

        static Vector3 At(Vector2 place) => new(place.x, 0.05f, place.y);
    }

    /// <summary>Adds moonlight: a beam in the dust, and the cross of the window frame on the floor.</summary>
    public static void Moonbeam(this Scenery attic, Vector3 window, Vector3 floor, float radius)
    {
        var shaft = new SceneObject("Moonbeam");
        Vector3 wide = Vector3.Right * radius;
        shaft.Add<MeshFilter>().SharedMesh = new Mesh("Moonbeam")
        {
            Vertices = [floor - wide, window - wide * 0.6f, window + wide * 0.6f, floor + wide],
            Uvs = [new(0f, 0.1f), new(0f, 0.8f), new(1f, 0.8f), new(1f, 0.1f)], Triangles = [0, 1, 2, 0, 2, 3],
        };
        shaft.Add<MeshRenderer>().SharedMaterial =
            new Material("Level/LightColumn") { Name = "Moonbeam", Color = Moonlight with { a = 0.34f } };

        var light = new SceneObject("Moonlight on the floor") { Transform = { Position = floor + Vector3.Up } }.Add<Projector>();
        light.Transform.Rotation = Quaternion.LookRotation(Vector3.Down, Vector3.Forward);
        light.Material = new Material("Level/Decal") { Name = "Moonlight on the floor", Color = Moonlight with { a = 0.5f } };
        light.Material.SetTexture("_ShadowTex", Nights.Soft("Round window", static (x, y) =>
            Math.Min((1f - MathF.Sqrt(x * x + y * y)) * 6f, (Math.Min(MathF.Abs(x), MathF.Abs(y)) - 0.05f) * 16f)));
        (light.OrthographicSize, light.Far) = (radius, 1.5f);
        light.IgnoredLayers = 1 << GameLayers.Player | 1 << GameLayers.Agent;
    }

    /// <summary>
    /// Adds a child's drawings on the inside of the cardboard box in which the game starts: a sun, a castle, and two people who hold hands.
    /// </summary>
    public static void Drawings(this Scenery attic, Vector3 at)
    {
        Color white = new(0.95f, 0.93f, 0.88f), blue = new(0.48f, 0.74f, 0.92f), gold = attic.Palette.Gold,
            green = new(0.46f, 0.72f, 0.46f);
        var card = new Card { Fineness = 0.6f };
        Line(gold, Round(0.85f, 1.55f, 0.26f));
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9f);
            Line(gold, new(0.85f + sin * 0.36f, 1.55f + cos * 0.36f), new(0.85f + sin * 0.52f, 1.55f + cos * 0.52f));
        }

        Line(white, new(1.9f, 0.7f), new(1.9f, 1.5f), new(2.1f, 1.5f), new(2.1f, 1.35f), new(2.3f, 1.35f), new(2.3f, 1.5f), new(2.5f, 1.5f),
            new(2.5f, 1.2f), new(3.1f, 1.2f), new(3.1f, 1.5f), new(3.3f, 1.5f), new(3.3f, 1.35f), new(3.5f, 1.35f), new(3.5f, 1.5f),
            new(3.7f, 1.5f), new(3.7f, 0.7f));
        Line(white, new(2.6f, 0.7f), new(2.6f, 0.95f), new(2.8f, 1.06f), new(3f, 0.95f), new(3f, 0.7f));
        Line(Thread, new(2.2f, 1.5f), new(2.2f, 2f), new(2.55f, 1.88f), new(2.2f, 1.76f));
        Line(green, new(0.3f, 0.72f), new(1.2f, 0.64f), new(2.4f, 0.7f), new(4.2f, 0.66f), new(6f, 0.74f));
        foreach (var (x, tall, color) in ((float, float, Color)[])[(4.6f, 0.9f, blue), (5.2f, 0.6f, Thread)])
        {
            Line(color, Round(x, 0.7f + tall, tall * 0.17f));
            Line(color, new(x, 0.7f + tall * 0.83f), new(x, 0.7f + tall * 0.35f), new(x - 0.13f, 0.7f));
            Line(color, new(x, 0.7f + tall * 0.35f), new(x + 0.13f, 0.7f));
        }

        Line(blue, new(4.35f, 1.15f), new(4.6f, 1.3f), new(4.9f, 1.02f));
        Line(Thread, new(4.9f, 1.02f), new(5.2f, 1.06f), new(5.42f, 0.94f));
        attic.Place("Drawings in the box", card, at);

        void Line(Color color, params ReadOnlySpan<Vector2> points)
        {
            card.Paint(color);
            for (var i = 0; i + 1 < points.Length; i++)
                card.Beam(new Vector3(points[i].x, points[i].y), new Vector3(points[i + 1].x, points[i + 1].y), 0.045f);
        }

        static Vector2[] Round(float x, float y, float radius)
        {
            var round = new Vector2[12];
            for (var i = 0; i < round.Length; i++)
                round[i] = new Vector2(x + MathF.Sin(i * MathF.Tau / 11f) * radius, y + MathF.Cos(i * MathF.Tau / 11f) * radius);
            return round;
        }
    }

    /// <summary>Adds the sheet of card from which the knight was cut. Other printed figures are still on it.</summary>
    public static void CuttingSheet(this Scenery attic, Vector3 at, float degrees)
    {
        Color paper = new(0.93f, 0.88f, 0.78f), line = new(0.36f, 0.34f, 0.46f), hole = Color.Lerp(attic.Palette.Wood, Color.Black, 0.35f);
        var card = new Card { Fineness = 0.6f }.Paint(paper).Box(new Vector3(-3.4f, 0f, -1.5f), new Vector3(3.4f, 0.05f, 1.5f))
            .Paint(Color.Lerp(paper, Color.White, 0.5f)).Side(new(2.6f, 0.06f, 1.5f), new(3.4f, 0.06f, 1.5f), new(3.4f, 0.06f, 0.8f),
                new(2.9f, 0.22f, 0.9f));
        // Holes in the sheet from which the knight was cut, in the shape of his hat, coat and legs.
        card.Paint(hole);
        Flat(-2.2f, new(-0.72f, 0.66f), new(0f, 1.2f), new(0.72f, 0.66f));
        Disc(-2.2f, 0.42f, 0.24f, hole);
        card.Paint(hole);
        Flat(-2.2f, new(-0.16f, 0.22f), new(0.16f, 0.22f), new(0.44f, -0.62f), new(-0.44f, -0.62f));
        Flat(-2.2f, new(-0.72f, 0.02f), new(-0.68f, 0.14f), new(-0.14f, 0.14f), new(-0.16f, -0.02f));
        Flat(-2.2f, new(0.14f, 0.14f), new(0.62f, 0.4f), new(0.72f, 0.3f), new(0.18f, -0.02f));
        foreach (var x in (float[])[-0.2f, 0.2f])
            Flat(-2.2f + x, new(-0.09f, -0.62f), new(0.09f, -0.62f), new(0.12f, -1.2f), new(-0.12f, -1.2f));

        // A spider and a toad, printed on the sheet but not cut out.
        Disc(0f, 0f, 0.5f, attic.Palette.Roofs[2]);
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8f);
            card.Paint(line).Beam(new Vector3(sin * 0.5f, 0.06f, cos * 0.5f), new Vector3(sin * 0.95f, 0.06f, cos * 0.9f), 0.07f);
        }

        Disc(0f, 0f, 0.2f, attic.Palette.LeavesAccent);
        Disc(2.1f, -0.2f, 0.74f, attic.Palette.Leaves);
        foreach (var side in (float[])[-0.42f, 0.42f])
        {
            Disc(2.1f + side, 0.52f, 0.26f, attic.Palette.Leaves);
            Disc(2.1f + side, 0.56f, 0.12f, paper);
        }

        attic.Place("Cutting sheet", card, at, degrees);

        void Flat(float x, params ReadOnlySpan<Vector2> corners)
        {
            Span<Vector3> flat = stackalloc Vector3[corners.Length];
            for (var i = 0; i < corners.Length; i++) flat[i] = new Vector3(x + corners[i].x, 0.06f, corners[i].y);
            card.Side(flat);
        }

        void Disc(float x, float z, float radius, Color color) =>
            card.Paint(color).At(x, 0.06f + 0.002f / radius, z).Ring(0f, radius, 20).At(0f, 0f, 0f);
    }

    /// <summary>Adds the tissue paper in which the knight was wrapped.</summary>
    public static void Tissue(this Scenery attic, Vector3 at, float radius)
    {
        const int corners = 15;
        var chance = Scenery.ChanceOf("Tissue", at);
        var rim = new Vector3[corners];
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            rim[i] = new Vector3(sin * 1.2f, 0f, cos) * (radius * chance.Range(0.7f, 1.1f)) + Vector3.Up * chance.Range(0f, 0.16f);
        }

        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i < corners; i++)
            card.Paint(Color.Lerp(new Color(0.66f, 0.76f, 0.92f), Color.White, chance.Value * 0.6f))
                .Side(default, rim[i], rim[(i + 1) % corners]);
        attic.Place("Tissue paper", card, at);
    }

    public static void Luggage(this Scenery attic, Vector3 at)
    {
        var p = attic.Palette;
        var card = new Card { Fineness = 0.7f };
        var y = 0f;
        foreach (var (wide, high, deep, turn, color) in ((float, float, float, float, Color)[])
            [(4.4f, 1.3f, 2.6f, 4f, new(0.30f, 0.36f, 0.52f)), (3.6f, 1.1f, 2.2f, -7f, new(0.58f, 0.42f, 0.36f))])
        {
            card.At(0f, y, 0f, turn).Paint(color).Block(0f, 0f, 0f, wide, high, deep).Paint(Color.Lerp(color, Color.Black, 0.35f))
                .Block(0f, high * 0.52f, 0f, wide + 0.04f, 0.07f, deep + 0.04f).Paint(p.Wood);
            foreach (var x in (float[])[-wide * 0.3f, wide * 0.3f]) card.Block(x, 0f, 0f, 0.26f, high + 0.04f, deep + 0.1f);
            card.Paint(p.Gold).Block(0f, high * 0.42f, -deep / 2f - 0.05f, 0.3f, 0.26f, 0.08f);
            y += high;
        }

        card.At(-0.3f, y, 0.1f).Paint(new Color(0.80f, 0.62f, 0.66f)).Cone(18, 0.95f, 0.95f, 0f, 0.8f)
            .Paint(new Color(0.90f, 0.84f, 0.78f)).Cone(18, 1.02f, 1.02f, 0.72f, 1f).At(0f, 0f, 0f);
        attic.Place("Luggage", card, at);
        attic.Light.Shade(at, 3.2f);
    }

    public static void Kite(this Scenery attic, Vector3 at)
    {
        Color[] cloth = [attic.Palette.Cloth, attic.Palette.Gold, attic.Palette.Foam, attic.Palette.Roofs[1]];
        var card = new Card { Fineness = 0.6f }.At(default, Quaternion.Euler(0f, 0f, -14f));
        Vector2[] corners = [new(0f, 1.2f), new(0.85f, 0.2f), new(0f, -1.3f), new(-0.85f, 0.2f)];
        for (var i = 0; i < 4; i++) card.Paint(cloth[i]).Cutout(0.04f, default, corners[i], corners[(i + 1) % 4]);
        card.Paint(attic.Palette.Path).Beam(new Vector3(0f, 1.2f, -0.03f), new Vector3(0f, -1.3f, -0.03f), 0.05f)
            .Beam(new Vector3(-0.85f, 0.2f, -0.03f), new Vector3(0.85f, 0.2f, -0.03f), 0.05f);
        for (var i = 0; i < 5; i++)
        {
            float y = -1.6f - i * 0.4f, x = MathF.Sin(i * 1.3f) * 0.16f;
            card.Paint(cloth[i % 4]).Cutout(0.02f, new(x - 0.2f, y - 0.1f), new(x - 0.2f, y + 0.1f), new(x, y))
                .Cutout(0.02f, new(x, y), new(x + 0.2f, y + 0.1f), new(x + 0.2f, y - 0.1f));
        }

        attic.Place("Kite", card.At(0f, 0f, 0f), at);
    }
}
