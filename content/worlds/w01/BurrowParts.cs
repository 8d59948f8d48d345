using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>Builds the props of the burrows: earth made of corrugated card, roots and vegetables, and mittens on long arms.</summary>
internal static class BurrowParts
{
    private static readonly Color Liner = new(0.80f, 0.62f, 0.42f), Flute = new(0.66f, 0.47f, 0.30f), Dark = new(0.36f, 0.23f, 0.20f),
        Carrot = new(1f, 0.52f, 0.14f), Radish = new(0.86f, 0.20f, 0.34f), Turf = new(0.56f, 0.76f, 0.30f);

    /// <summary>Adds a bank of earth made of layers of corrugated card, with lost objects between them.</summary>
    public static void EarthBank(this Scenery scenery, float left, float right, float front, int layers, float foot = 0f)
    {
        const float thick = 0.5f, wave = 0.42f;
        var chance = Scenery.ChanceOf("Earth", new Vector3(left, 0f, front));
        var card = new Card { Fineness = 2f };
        for (var layer = 0; layer < layers; layer++)
        {
            float low = layer * thick, z = layer * 0.16f, from = left + chance.Range(0f, 0.4f), to = right - chance.Range(0f, 0.4f);
            card.Paint(Dark).Box(new Vector3(from, low, z), new Vector3(to, low + thick, z + 1f));
            card.Paint(Color.Lerp(Liner, Dark, 0.12f * (layer % 3)))
                .Box(new Vector3(from, low, z - 0.05f), new Vector3(to, low + 0.08f, z));
            card.Paint(Color.Lerp(Flute, Liner, 0.25f * (layer % 2)));
            var shift = chance.Value;
            for (var x = from; x < to - wave; x += wave / 4f)
            {
                float a = Crest(x), b = Crest(x + wave / 4f);
                card.Side(new(x, a - 0.05f, z - 0.03f), new(x, a + 0.05f, z - 0.03f), new(x + wave / 4f, b + 0.05f, z - 0.03f),
                    new(x + wave / 4f, b - 0.05f, z - 0.03f));
            }

            float Crest(float x) => low + 0.08f + (thick - 0.08f) * (0.5f + 0.38f * MathF.Sin((x / wave + shift) * MathF.Tau));
        }

        scenery.Place("Earth", card, new Vector3(0f, foot, front));
        Lost(scenery, left, right, front, layers * thick, foot);
    }

    /// <summary>Adds the front of the stage below a meadow, made of layers of corrugated card.</summary>
    public static void StageFront(this Scenery scenery, float left, float right, float front, float top = 0f)
    {
        const int layers = 6;
        scenery.EarthBank(left, right, front - 0.04f - 0.16f * layers, layers, foot: top - 0.34f - 0.5f * layers);
    }

    /// <summary>Adds a grassy hillock with the home of a rat, in front of the bank of earth.</summary>
    public static void Hillock(this Scenery scenery, Vector3 at, float width, float height)
    {
        const int points = 18;
        var palette = scenery.Palette;
        var chance = Scenery.ChanceOf("Hillock", at);
        Vector2[] Back(float size)
        {
            var back = new Vector2[points];
            for (var i = 0; i < points; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.PI / (points - 1));
                back[i] = new Vector2(-cos * width / 2f * size, sin * height * size);
            }

            return back;
        }

        var card = new Card { Fineness = 0.7f };
        for (var layer = 0; layer < 3; layer++)
            card.At(0f, 0f, -0.14f * layer).Paint(Color.Lerp(Flute, Liner, layer * 0.3f)).Cutout(0.1f, Back(1f - layer * 0.13f));
        // Two rows of grass along the front edge of the hillock. Each blade is slightly in front of the previous one, which it overlaps.
        var ridge = Back(1f);
        for (var row = 0; row < 2; row++)
            for (var i = 0; i < points - 1; i++)
                for (var blade = 0; blade < 3; blade++)
                {
                    var root = Vector2.Lerp(ridge[i], ridge[i + 1], (blade + row * 0.5f) / 3f);
                    var out_ = new Vector2(root.x / width, root.y / height).Normalized;
                    var aside = new Vector2(out_.y, -out_.x) * 0.13f;
                    var tip = root + out_ * (row == 0 ? chance.Range(0.22f, 0.4f) : -chance.Range(0.2f, 0.36f));
                    var (a, b) = row == 0 ? (root - aside, root + aside) : (root + aside, root - aside);
                    card.At(0f, 0f, (row == 0 ? 0.04f : -0.2f) - 0.0005f * (i * 3 + blade))
                        .Paint(Color.Lerp(palette.Leaves, Turf, chance.Range(0.3f, 1f)))
                        .Side(new(a.x, a.y), new(tip.x, tip.y), new(b.x, b.y));
                }

        scenery.Place("Hillock", card.At(0f, 0f, 0f), at);
    }

    /// <summary>Adds earth, roots, carrots and radishes at the top of the screen, as if the camera looked in from below a field.</summary>
    public static void FieldAbove(this Scenery scenery) => scenery.Wing(0f, static (card, _, chance) =>
    {
        const float half = 15f, step = 0.5f;
        for (var layer = 0; layer < 3; layer++)
        {
            var phase = chance.Range(0f, 6f);
            card.At(0f, 0f, -0.2f * layer).Paint(Color.Lerp(Dark, Color.Black, 0.5f - layer * 0.18f));
            for (var x = -half; x < half; x += step)
                card.Side(new(x, Low(x)), new(x, 0.6f), new(x + step, 0.6f), new(x + step, Low(x + step)));

            // The earth hangs lower at the sides, so that the middle of the screen stays free for text.
            float Low(float x) => -(0.62f - layer * 0.2f) * (0.5f + x * x * 0.012f) - 0.1f * MathF.Sin(x * 1.3f + phase);
        }

        for (var x = -half; x < half; x += chance.Range(0.5f, 1.1f))
        {
            float long_ = chance.Range(0.3f, 0.7f) * (0.6f + MathF.Abs(x) * 0.09f), bend = chance.Range(-0.16f, 0.16f);
            card.At(x, -0.1f, -0.3f).Paint(Color.Lerp(Liner, Flute, chance.Value))
                .Side(new(-0.04f, 0f), new(0.04f, 0f), new(bend * 0.6f + 0.02f, -long_ * 0.6f), new(bend, -long_),
                    new(bend * 0.6f - 0.02f, -long_ * 0.6f));
        }

        var number = 0;
        for (var x = 2.9f; x < half; x += chance.Range(1.5f, 2.3f))
            foreach (var side in (float[])[-1f, 1f])
            {
                var isCarrot = number++ % 3 != 2;
                card.At(new Vector3(side * (x + chance.Range(0f, 0.8f)), -0.22f, -0.6f),
                    Quaternion.Euler(0f, 0f, chance.Range(-9f, 9f)) * Quaternion.Euler(180f, 0f, 0f));
                if (isCarrot)
                {
                    var length = chance.Range(0.85f, 1.3f);
                    card.Paint(Carrot).Cone(10, 0.22f, 0.15f, 0f, length * 0.5f).Cone(10, 0.15f, 0.01f, length * 0.5f, length)
                        .Paint(Color.Lerp(Carrot, Dark, 0.3f)).Cone(10, 0.205f, 0.2f, length * 0.16f, length * 0.19f)
                        .Cone(10, 0.17f, 0.165f, length * 0.4f, length * 0.43f);
                }
                else
                    card.Paint(Radish).Cone(10, 0.14f, 0.24f, 0f, 0.16f).Cone(10, 0.24f, 0.2f, 0.16f, 0.32f).Paint(Color.White)
                        .Cone(10, 0.2f, 0.03f, 0.32f, 0.5f).Cone(5, 0.03f, 0f, 0.5f, 0.8f);
            }
    });

    /// <summary>Adds a washing line with four stockings, one for each leg of a rat.</summary>
    public static void Stockings(this Scenery scenery, Vector3 from, Vector3 to, params ReadOnlySpan<Color> wool)
    {
        const int count = 4;
        Vector3 On(float share) => Vector3.Lerp(from, to, share) + Vector3.Down * (share * (1f - share) * 1.1f);
        var line = new Card { Fineness = 0.6f }.Paint(Liner);
        for (var i = 0; i < 8; i++) line.Beam(On(i / 8f), On((i + 1f) / 8f), 0.035f);
        scenery.Place("Washing line", line, default);
        for (var i = 0; i < count; i++)
        {
            var color = wool[i % wool.Length];
            var stocking = new Card { Fineness = 0.4f }.Paint(color)
                .Cutout(0.05f, new(-0.13f, -0.56f), new(-0.12f, 0f), new(0.12f, 0f), new(0.13f, -0.56f))
                .Paint(Color.Lerp(color, Color.White, 0.6f)).Cutout(0.05f, new(-0.13f, -0.72f), new(-0.13f, -0.56f), new(0.13f, -0.56f),
                    new(0.36f, -0.62f), new(0.36f, -0.74f), new(0.3f, -0.8f), new(-0.06f, -0.8f));
            for (var stripe = 0; stripe < 2; stripe++)
                stocking.At(0f, -0.16f - stripe * 0.18f, -0.01f)
                    .Cutout(0f, new(-0.125f, -0.07f), new(-0.125f, 0f), new(0.125f, 0f), new(0.125f, -0.07f));
            stocking.At(0f, 0f, -0.03f).Paint(scenery.Palette.Gold).Block(0f, -0.06f, 0f, 0.05f, 0.14f, 0.05f);
            var sways = scenery.Place("Stocking", stocking.At(0f, 0f, 0f), On((i + 0.9f) / (count + 0.8f))).Add<Swaying>();
            sways.degrees = new Vector3(5f, 0f, 7f);
            sways.seconds = 2.9f;
            sways.phase = i * 0.13f;
        }
    }

    public static void Molehills(this Scenery scenery, Vector3 from, Vector3 to)
    {
        var chance = Scenery.ChanceOf("Molehills", from);
        for (var x = from.x; x < to.x; x += chance.Range(1f, 2.2f))
        {
            float size = chance.Range(0.35f, 0.75f), z = from.z + chance.Range(-0.2f, 0.2f);
            var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(Flute, Dark, chance.Value * 0.4f))
                .Cone(9, size, size * 0.62f, 0f, size * 0.42f, chance.Range(0f, 40f), 0.08f).Paint(Color.Lerp(Liner, Flute, chance.Value))
                .Cone(9, size * 0.62f, size * 0.12f, size * 0.42f, size * 0.72f, chance.Range(0f, 40f), 0.1f);
            for (var crumb = 0; crumb < 4; crumb++)
                card.At(chance.Range(-1f, 1f) * size * 1.5f, 0f, chance.Range(-0.5f, 0.3f) * size)
                    .Cone(5, 0.1f, 0.05f, 0f, 0.1f, chance.Range(0f, 70f)).At(0f, 0f, 0f);
            scenery.Place("Molehill", card, new Vector3(x, from.y, z));
            scenery.Light.Shade(new Vector3(x, from.y, z), size * 1.7f, 0.6f);
        }
    }

    /// <summary>
    /// Adds a closed round door in the bank of earth, with a lit window beside it. An open or lit door would look like a way out.
    /// </summary>
    public static void RatHome(this Scenery scenery, Vector3 at, float radius, Color color)
    {
        Color brass = scenery.Palette.Gold, glow = new(0.98f, 0.62f, 0.20f);
        var card = new Card { Fineness = 0.5f }.Paint(Liner).Cutout(0.16f, Disc(radius * 1.2f)).At(0f, 0f, -0.03f).Paint(Dark)
            .Cutout(0.05f, Disc(radius * 1.04f));
        card.At(0f, 0f, -0.1f).Paint(color).Cutout(0.08f, Disc(radius * 0.94f)).Paint(brass)
            .Block(radius * 0.7f, radius * 0.95f, -0.12f, 0.1f, 0.1f, 0.1f);
        // A window with a cross-shaped frame next to the round door.
        card.At(radius * 2.1f, radius * 0.7f, 0.12f).Paint(Liner).Cutout(0.1f, Disc(radius * 0.42f)).At(radius * 2.1f, radius * 0.7f, 0.06f)
            .Shine(glow).Cutout(0.02f, Disc(radius * 0.32f)).Paint(Liner).At(radius * 2.1f, radius * 0.7f, 0f)
            .Block(0f, radius * 0.66f, 0f, 0.07f, radius * 0.68f, 0.07f).Block(0f, radius * 0.97f, 0f, radius * 0.64f, 0.07f, 0.07f);
        scenery.Place("Rat's home", card, at);
        scenery.Light.Lamp(at + new Vector3(radius * 2.1f, radius, -0.6f), radius * 2f, new Color(1f, 0.76f, 0.38f), 0.4f);

        // The lower edge of the door is at the height of its position.
        Vector2[] Disc(float size) => Array.ConvertAll(RoundCards.Disc(18, size), corner => corner + new Vector2(0f, radius));
    }

    /// <summary>Adds two mittens on long arms that hold a crank. Returns the movement with which they let go of the crank.</summary>
    public static Moving Mittens(this Scenery scenery, string name, Vector3 crank, float wall, Color wool)
    {
        var reach = wall - crank.z + 0.4f;
        Color pale = Color.Lerp(wool, Color.White, 0.72f), dark = Color.Lerp(wool, Color.Black, 0.2f);
        var holes = new Card { Fineness = 0.5f };
        var card = new Card { Fineness = 0.5f };
        foreach (var side in (float[])[-1f, 1f])
        {
            Vector3 shoulder = new(side * 0.5f, 0.5f, 0f), elbow = new(side * 0.62f, 0.5f, -reach * 0.55f),
                hand = new(side * 0.23f, side * 0.06f, -reach);
            holes.At(shoulder.x, shoulder.y, -0.06f).Paint(Liner).Cutout(0.05f, RoundCards.Disc(14, 0.36f))
                .At(shoulder.x, shoulder.y, -0.09f).Paint(Dark).Cutout(0.03f, RoundCards.Disc(14, 0.27f));
            // A striped sleeve, so that the arm doesn't look like a pole.
            const int rings = 9;
            for (var i = 0; i < rings; i++)
                card.Paint(i % 2 == 0 ? dark : pale).Beam(Along(i), Along(i + 1), 0.19f);
            var cuff = (elbow - hand).Normalized;
            card.Paint(Color.White).Beam(hand + cuff * 0.16f, hand + cuff * 0.34f, 0.3f);
            card.Ball(hand, 0.26f, wool, Color.Lerp(wool, Color.White, 0.3f))
                .Ball(hand + new Vector3(-side * 0.14f, 0.24f, 0f), 0.12f, wool, Color.Lerp(wool, Color.White, 0.3f));

            Vector3 Along(int ring) => ring < 5 ? Vector3.Lerp(shoulder, elbow, ring / 5f) : Vector3.Lerp(elbow, hand, (ring - 5) / 4f);
        }

        scenery.Place($"{name}: holes", holes, new Vector3(crank.x, 0.95f, wall));
        var hands = scenery.Place(name, card, new Vector3(crank.x, 0.95f, wall));
        return new Moving(hands, new Vector3(0f, -0.25f, 0.3f), new Vector3(-14f, 0f, 0f), 0.5f, 0.4f);
    }

    /// <summary>Adds the opening in the bank of earth through which a ditch comes out.</summary>
    public static void Culvert(this Scenery scenery, Vector3 middle, float width)
    {
        var card = new Card { Fineness = 0.6f }.Paint(Color.Lerp(Dark, Color.Black, 0.45f))
            .Box(new Vector3(-width / 2f, -2f, 0f), new Vector3(width / 2f, 0f, 0.1f)).At(0f, -0.3f, 0f)
            .Cutout(0f, Array.ConvertAll(RoundCards.Disc(18, 1f), corner => new Vector2(corner.x * width * 0.5f, corner.y * 1.2f)));
        const int stones = 9;
        for (var i = 0; i < stones; i++)
        {
            var (sin, cos) = MathF.SinCos((i / (stones - 1f) - 0.5f) * MathF.PI);
            card.At(new Vector3(sin * width * 0.48f, -0.3f + cos * 1.15f, -0.1f), Quaternion.Euler(0f, 0f, 90f - i * 180f / (stones - 1f)))
                .Paint(Color.Lerp(scenery.Palette.Stone, scenery.Palette.Path, i % 3 * 0.3f)).Block(0f, -0.16f, 0f, 0.42f, 0.34f, 0.24f);
        }

        scenery.Place("Culvert", card.At(0f, 0f, 0f), middle);
    }

    private static void Lost(Scenery scenery, float left, float right, float front, float height, float foot)
    {
        var chance = Scenery.ChanceOf("Lost", new Vector3(left, 0f, front));
        var card = new Card { Fineness = 0.6f };
        for (var x = left + 2f; x < right - 2f; x += chance.Range(3f, 5f))
        {
            var at = new Vector3(x, chance.Range(0.8f, height - 0.7f), -0.14f);
            card.At(at, Quaternion.Euler(-90f, 0f, chance.Range(-25f, 25f)));
            switch ((int)(x * 0.6f) % 3)
            {
                case 0:
                    card.Paint(Color.Lerp(scenery.Palette.Cloth, scenery.Palette.Water, chance.Value)).Cone(14, 0.34f, 0.3f, 0f, 0.1f)
                        .Paint(Dark).Block(-0.08f, 0.1f, 0f, 0.07f, 0.02f, 0.07f).Block(0.08f, 0.1f, 0f, 0.07f, 0.02f, 0.07f);
                    break;
                case 1:
                    card.Paint(new Color(0.82f, 0.86f, 0.88f)).Block(0.3f, 0f, 0f, 0.9f, 0.05f, 0.09f).Cone(10, 0.2f, 0.16f, 0f, 0.08f);
                    break;
                default:
                    card.Paint(new Color(0.97f, 0.94f, 0.86f)).Block(0f, 0f, 0f, 0.8f, 0.03f, 0.55f).Paint(scenery.Palette.Water)
                        .Block(0.24f, 0.03f, 0.12f, 0.18f, 0.01f, 0.2f);
                    break;
            }
        }

        scenery.Place("Lost things", card, new Vector3(0f, foot, front));
    }
}
