using System;
using Engine;

namespace Vimbrel.Content.W03;

/// <summary>
/// Builds the surroundings of the last stage, below a child's bed: the quilt that hangs down all around, and a line of light below it,
/// which is warmer near the stage.
/// </summary>
internal static class BelowTheBed
{
    /// <summary>Height of the floor in the child's room, in metres.</summary>
    public const float Floor = -1.6f;

    private const float Patch = 1.15f, Hem = 8.8f;

    private static readonly Color Evening = new(1f, 0.62f, 0.46f), Morning = new(1f, 0.76f, 0.40f);

    public static void Underworld(this Scenery stage, float left, float right)
    {
        Boards(stage, left, right);
        var quilt = new Card { Fineness = 1.1f };
        var light = new Card { Fineness = 3f };
        // The quilt leaves a gap behind the stage, which is closed by a separate fringe.
        foreach (var (from, to) in ((float, float)[])[(left, -10.8f), (10.8f, right)])
        {
            Quilt(quilt, stage.Palette, from, to, Floor + 0.45f, Floor + 6.2f);
            for (var x = from; x < to - 0.1f; x += 2.4f)
            {
                // The light becomes warmer towards the stage.
                var near = Math.Clamp((x - left) / (-11f - left), 0f, 1f);
                var color = Color.Lerp(Evening, Morning, near);
                light.Shine(Color.Lerp(color, Color.White, 0.2f))
                    .Box(new Vector3(x, Floor, Hem), new Vector3(Math.Min(x + 2.4f, to), Floor + 0.5f, Hem + 0.1f));
                stage.Light.Lamp(new Vector3(x + 1.2f, Floor + 0.4f, Hem - 0.8f), 7f, color, 1.5f + 0.6f * near);
            }
        }

        stage.Place("Quilt", quilt, Vector3.Forward * Hem);
        stage.Place("Line of light", light, Vector3.Zero);
        Lost(stage, left);
        foreach (var (x, z) in ((float, float)[])[(left + 4.6f, 5f), (-14.2f, 5.8f), (14.2f, 5.8f)]) Leg(stage, new Vector3(x, Floor, z));
        foreach (var (x, z, size) in ((float, float, float)[])[(-55.6f, 5.6f, 0.62f), (-54.2f, 6.5f, 0.44f), (-39.4f, 6.3f, 0.56f),
            (-28.4f, 5.2f, 0.5f), (-27.1f, 6.2f, 0.66f), (-40.4f, -4.6f, 0.5f), (-16.6f, -3.7f, 0.46f)])
            DustBunny(stage, new Vector3(x, Floor, z), size);
    }

    /// <summary>Adds a quilt of slightly tilted patches to a card mesh.</summary>
    public static void Quilt(Card card, Palette p, float left, float right, float low, float high)
    {
        Color[] cloth = [p.Roofs[0], Color.Lerp(p.Cloth, p.Roofs[0], 0.35f), p.Roofs[1], p.Roofs[2], Color.Lerp(p.Walls[2], p.Cloth, 0.5f),
            Color.Lerp(p.Gold, p.Cloth, 0.55f)];
        var columns = Math.Max(1, (int)MathF.Round((right - left) / Patch));
        var rows = (int)MathF.Ceiling((high - low) / Patch);
        var wide = (right - left) / columns;
        for (var i = 0; i < columns; i++)
        {
            float a = left + i * wide, b = a + wide, za = i % 2 * -0.22f, zb = (i + 1) % 2 * -0.22f;
            for (var j = 0; j < rows; j++)
            {
                float y = low + j * Patch, top = y + Patch;
                Vector3 P(float x, float up, float ahead = 0f) =>
                    new(a + wide * x, y + Patch * up, za + (zb - za) * x - ahead);
                var kind = (i * 5 + j * 3 + i / 3) % 7;
                Color color = cloth[(i * 2 + j * 5 + i / 4) % cloth.Length], other = cloth[(i * 3 + j + 2) % cloth.Length];
                card.Paint(color).Side(new(a, y, za), new(a, top, za), new(b, top, zb), new(b, y, zb))
                    .Paint(Color.Lerp(other, p.Path, 0.3f));
                switch (kind)
                {
                    case 0: card.Side(P(0f, 0f, 0.01f), P(0f, 1f, 0.01f), P(1f, 0f, 0.01f)); break;
                    case 1: card.Side(P(0.5f, 0.12f, 0.01f), P(0.12f, 0.5f, 0.01f), P(0.5f, 0.88f, 0.01f), P(0.88f, 0.5f, 0.01f)); break;
                    case 3: card.Side(P(0.1f, 0.1f, 0.01f), P(0.5f, 0.9f, 0.01f), P(0.9f, 0.1f, 0.01f)); break;
                    case 5: card.Side(P(0.3f, 0f, 0.01f), P(0.3f, 1f, 0.01f), P(0.7f, 1f, 0.01f), P(0.7f, 0f, 0.01f)); break;
                }

                // Stitches along two edges of each patch of the quilt.
                card.Paint(Color.Lerp(p.Path, Color.White, 0.4f));
                for (var k = 0.1f; k < 1f; k += 0.25f)
                    card.Side(P(k, 0.03f, 0.02f), P(k, 0.06f, 0.02f), P(k + 0.13f, 0.06f, 0.02f), P(k + 0.13f, 0.03f, 0.02f))
                        .Side(P(0.03f, k, 0.02f), P(0.03f, k + 0.13f, 0.02f), P(0.06f, k + 0.13f, 0.02f), P(0.06f, k, 0.02f));
            }

            // Tassels along the hem of the quilt.
            for (var k = 0; k < 3; k++)
                card.Paint(p.Gold).At(a + wide * (k + 0.5f) / 3f, low, za + (zb - za) * (k + 0.5f) / 3f).Cone(5, 0.1f, 0.03f, -0.3f, 0.04f)
                    .At(0f, 0f, 0f);
        }
    }

    private static void Boards(Scenery stage, float left, float right)
    {
        var p = stage.Palette;
        var chance = Scenery.ChanceOf("Boards below the bed", Vector3.Zero);
        var card = new Card { Fineness = 1f }.Paint(Color.Lerp(p.Sky[^1], Color.Black, 0.5f))
            .Side(new(left, Floor - 0.02f, -14f), new(left, Floor - 0.02f, 19f), new(right, Floor - 0.02f, 19f),
                new(right, Floor - 0.02f, -14f));
        for (var z = -13.65f; z < 9f; z += 1.5f)
            for (var x = left - chance.Range(0f, 5f); x < right;)
            {
                var next = x + chance.Range(6f, 11f);
                card.Paint(Color.Lerp(p.Ground, p.Wood, 0.35f + 0.4f * chance.Value))
                    .Box(new Vector3(Math.Max(x, left) + 0.03f, Floor, z),
                        new Vector3(Math.Min(next, right) - 0.03f, Floor + 0.02f, z + 1.43f));
                x = next;
            }

        stage.Place("Floor of the child's room", card, Vector3.Zero);
    }

    /// <summary>Adds a stack of three picture books. The hero enters the level on the uppermost one.</summary>
    public static void Books(this Scenery stage, float left, float right, float front)
    {
        var p = stage.Palette;
        var card = new Card { Fineness = 0.6f };
        foreach (var (low, high, out_, color) in ((float, float, float, Color)[])
            [(Floor, -1.1f, 0.5f, new(0.20f, 0.38f, 0.52f)), (-1.1f, -0.56f, 0.16f, new(0.66f, 0.22f, 0.34f)),
                (-0.56f, 0f, 0.3f, new(0.46f, 0.36f, 0.66f))])
        {
            float a = left - out_, b = right + (high < -0.5f ? out_ : 0f), z = front - out_;
            card.Paint(Color.Lerp(p.Path, Color.White, 0.45f))
                .Box(new Vector3(a + 0.1f, low + 0.06f, z + 0.12f), new Vector3(b - 0.1f, high - 0.08f, front + 4f));
            for (var y = low + 0.13f; y < high - 0.1f; y += 0.08f)
                card.Paint(Color.Lerp(p.Path, p.Wood, 0.4f))
                    .Box(new Vector3(a + 0.1f, y, z + 0.1f), new Vector3(b - 0.1f, y + 0.015f, z + 0.13f));
            card.Paint(color).Box(new Vector3(a, low, z), new Vector3(b, low + 0.07f, front + 4f))
                .Box(new Vector3(a, high - 0.09f, z), new Vector3(b, high - 0.005f, front + 4f))
                .Box(new Vector3(a, low, z), new Vector3(a + 0.12f, high - 0.005f, front + 4f));
        }

        stage.Place("Picture books", card, Vector3.Zero);
    }

    private static void Leg(Scenery stage, Vector3 at)
    {
        var p = stage.Palette;
        var card = new Card { Fineness = 0.8f }.Paint(p.Gold).Cone(16, 1.35f, 1.3f, 0f, 0.5f).Paint(Color.Lerp(p.Wood, p.Path, 0.15f))
            .Cone(16, 1.1f, 1.25f, 0.5f, 2.4f).Paint(Color.Lerp(p.Wood, p.Cloth, 0.3f)).Cone(16, 1.45f, 1.45f, 2.4f, 2.8f)
            .Paint(Color.Lerp(p.Wood, p.Path, 0.15f)).Cone(16, 1.2f, 1.5f, 2.8f, 8f);
        stage.Place("Leg of the bed", card, at);
        stage.Light.Shade(at, 2.6f);
    }

    /// <summary>Adds lost toys: bricks that spell the theatre's name, and marbles.</summary>
    private static void Lost(Scenery stage, float left)
    {
        const string name = "VIMBREL";
        var p = stage.Palette;
        Color[] colors = [new(0.86f, 0.26f, 0.24f), p.Gold, new(0.28f, 0.46f, 0.82f), new(0.30f, 0.68f, 0.46f), p.Walls[2]];
        var card = new Card { Fineness = 0.6f };
        for (var i = 0; i < name.Length; i++)
        {
            const float half = 0.75f, letter = 1f;
            var (color, z) = (colors[i % colors.Length], -5.2f - i * 0.7f % 1.1f);
            Vector3 at = new(left + 12.6f + i * 6.3f, Floor, z);
            var turn = Quaternion.Euler(0f, i * 37f % 50f - 25f, 0f);
            stage.Light.Shade(at, 1.5f);
            card.At(at, turn).Paint(new Color(0.92f, 0.76f, 0.60f)).Block(0f, 0f, 0f, 2f * half, 2f * half, 2f * half).Paint(color)
                .Block(0f, 0.1f, 0f, 2f * half + 0.04f, 0.08f, 2f * half + 0.04f)
                .Block(0f, 2f * half - 0.18f, 0f, 2f * half + 0.04f, 0.08f, 2f * half + 0.04f);
            card.At(at + turn * new Vector3(-Letters.Width(name[i]) * letter / 2f, 0.25f, -half - 0.05f), turn)
                .Letter(name[i], letter, 0.04f).At(0f, 0f, 0f);
            var (marble, round) = (at + new Vector3(2.3f + i % 2, 0.4f, 0.9f - i % 3 * 0.6f), colors[(i + 2) % colors.Length]);
            card.Ball(marble, 0.4f, round, Color.Lerp(round, p.Sky[^1], 0.6f));
            stage.Light.Shade(marble with { y = Floor }, 0.6f);
        }

        stage.Place("Lost below the bed", card, Vector3.Zero);
    }

    /// <summary>Adds a ball of dust in the shape of a rabbit, which breathes and watches the hero ride by.</summary>
    private static void DustBunny(Scenery stage, Vector3 at, float size)
    {
        var fluff = Color.Lerp(stage.Palette.Stone, Color.White, 0.12f);
        var card = new Card { Fineness = 0.4f }
            .Ball(new Vector3(0f, 0.85f, 0f), 1f, fluff, Color.Lerp(fluff, stage.Palette.Sky[^1], 0.5f), 0.85f);
        foreach (var side in (float[])[-1f, 1f])
        {
            card.At(new Vector3(side * 0.36f, 1.5f, 0f), Quaternion.Euler(-12f, 0f, -side * 14f)).Paint(fluff)
                .Cutout(0.16f, new(-0.17f, 0f), new(-0.2f, 0.8f), new(0f, 1.1f), new(0.2f, 0.8f), new(0.17f, 0f));
            card.At(new Vector3(side * 0.3f, 1.05f, -0.98f), Quaternion.Euler(10f, -side * 16f, 0f)).Paint(Color.Black)
                .Cutout(0.04f, RoundCards.Disc(10, 0.11f));
        }

        var bunny = stage.Place("Dust bunny", card.At(0f, 0f, 0f), at);
        bunny.Transform.LocalScale = Vector3.One * size;
        stage.Light.Shade(at, size * 1.5f);
        var breathes = bunny.Add<Swaying>();
        breathes.way = Vector3.Up * 0.05f;
        breathes.degrees = new Vector3(0f, 14f, 3f);
        breathes.seconds = 3f;
        breathes.phase = at.x * 0.13f;
    }
}
