using System;
using Engine;

namespace Vimbrel.Content.W02;

internal static class WeighHouseParts
{
    /// <summary>Adds high windows with a view of bricks, and shelves of weights between them.</summary>
    public static void WeighHouseWall(this Scenery town, float gate)
    {
        var p = town.Palette;
        var card = new Card { Fineness = 0.7f };
        for (var x = -8.4f; x < 38f; x += 4.2f)
        {
            if (MathF.Abs(x - gate) > 5f)
            {
                card.Paint(TownPaint.Soot).Box(new Vector3(x - 1.2f, 2.2f, 12.32f), new Vector3(x + 1.2f, 5.3f, 12.4f));
                for (var row = 0; row < 8; row++)
                    for (var i = 0; i < 3; i++)
                        card.Paint(Color.Lerp(p.Walls[0], TownPaint.Soot, 0.25f + 0.08f * ((row * 3 + i * 5) % 4)))
                            .Box(new Vector3(x - 1.12f + i * 0.76f + row % 2 * -0.04f, 2.28f + row * 0.37f, 12.3f),
                                new Vector3(x - 0.42f + i * 0.76f, 2.60f + row * 0.37f, 12.32f));
                card.Paint(p.Wood).Block(x, 2.05f, 12.3f, 2.7f, 0.16f, 0.3f).Block(x, 5.25f, 12.3f, 2.7f, 0.16f, 0.2f)
                    .Block(x, 2.2f, 12.26f, 0.09f, 3.1f, 0.08f).Block(x, 3.7f, 12.26f, 2.4f, 0.09f, 0.08f);
            }

            if (MathF.Abs(x + 2.1f - gate) < 4f) continue;
            // A shelf of weights, ordered by size, between two windows.
            card.Paint(p.Wood).Block(x + 2.1f, 0.95f, 12.2f, 1.3f, 0.08f, 0.36f).Paint(p.Gold);
            for (var i = 0; i < 4; i++)
                card.At(x + 1.62f + i * 0.32f, 1.03f, 12.2f).Cone(8, 0.05f + 0.025f * i, 0.04f + 0.02f * i, 0f, 0.12f + 0.07f * i)
                    .Cone(6, 0.02f, 0.03f, 0.12f + 0.07f * i, 0.17f + 0.07f * i);
            card.At(0f, 0f, 0f).Paint(p.Stone).Box(new Vector3(x + 1.86f, 1.6f, 12.28f), new Vector3(x + 2.34f, 6.3f, 12.4f));
            // A wall lamp with a green shade.
            card.Paint(p.Gold).Block(x + 2.1f, 3.5f, 12.1f, 0.07f, 0.07f, 0.4f).Paint(TownPaint.Verdigris).At(x + 2.1f, 2.95f, 11.9f)
                .Cone(12, 0.46f, 0.12f, 0f, 0.5f).Shine(p.Window).Cone(12, 0.22f, 0.36f, -0.3f, 0f).At(0f, 0f, 0f);
            town.Light.Lamp(new Vector3(x + 2.1f, 2.6f, 11.3f), 3.6f, p.Lamp, 1.9f);
        }

        card.Paint(p.Wood).Box(new Vector3(-14f, 0f, 12.26f), new Vector3(gate - 1.4f, 0.32f, 12.4f))
            .Box(new Vector3(gate + 1.4f, 0f, 12.26f), new Vector3(46f, 0.32f, 12.4f));
        town.Place("Windows with bricks", card, Vector3.Zero);

        // Very large weights at the front edge.
        var large = new Card { Fineness = 1f };
        for (var i = 0; i < 11; i++)
        {
            float x = -6f + i * 4.1f, size = 0.7f + i * 0.37f % 0.5f;
            large.At(x, -0.5f, -1.5f).Paint(Color.Lerp(p.Gold, TownPaint.Soot, 0.62f)).Cone(12, size, size * 0.86f, 0f, size * 1.1f)
                .Cone(10, size * 0.3f, size * 0.4f, size * 1.1f, size * 1.5f);
        }

        town.Place("Great weights", large.At(0f, 0f, 0f), Vector3.Zero);
    }

    /// <summary>Adds the beam of the balance, as wide as the gate and both tubes.</summary>
    public static SceneObject Balance(this Scenery town, Vector3 at)
    {
        var p = town.Palette;
        town.Place("Post of the balance", new Card { Fineness = 0.5f }.Paint(p.Wood).Block(0f, -1.9f, 0.1f, 0.3f, 2f, 0.2f), at);
        var card = new Card { Fineness = 0.5f }.Paint(p.Gold).Beam(new Vector3(-3.4f, 0f, 0f), new Vector3(3.4f, 0f, 0f), 0.2f)
            .Cutout(0.2f, new(-0.5f, 0f), new(0f, 0.42f), new(0.5f, 0f), new(0f, -0.2f)).Paint(TownPaint.Signal)
            .Cutout(0.24f, new(-0.05f, 0f), new(0f, -0.7f), new(0.05f, 0f));
        foreach (var x in (float[])[-3.4f, 3.4f])
            card.Paint(p.Gold).Beam(new Vector3(x, 0f, 0f), new Vector3(x - 0.4f, -0.8f, 0f), 0.04f)
                .Beam(new Vector3(x, 0f, 0f), new Vector3(x + 0.4f, -0.8f, 0f), 0.04f).At(x, -0.9f, 0f).Cone(12, 0.2f, 0.52f, 0f, 0.12f)
                    .At(0f, 0f, 0f);
        return town.Place("Balance", card, at);
    }

    /// <summary>Adds a red line across each tube, at the required height of the balls.</summary>
    /// <returns>White covers for the halves of the lines next to the gate, and for the outer halves. Both are hidden at first.</returns>
    public static (Renderer Inner, Renderer Outer) RedLines(this Scenery town, float height, float left, float right)
    {
        const float half = 0.8f;
        Halves("Red lines", new Card { Fineness = 0.6f }.Paint(TownPaint.Signal), 0f, left - half, left, right - half, right);
        return (Cover("White inner halves", left, right - half), Cover("White outer halves", left - half, right));

        Renderer Cover(string name, params ReadOnlySpan<float> starts)
        {
            var cover = Halves(name, new Card { Fineness = 0.6f }.Shine(Color.White), 0.01f, starts).Get<MeshRenderer>()!;
            cover.Enabled = false;
            return cover;
        }

        SceneObject Halves(string name, Card card, float thicker, params ReadOnlySpan<float> starts)
        {
            foreach (var x in starts)
                card.Box(new Vector3(x, height - thicker, 12.08f - thicker), new Vector3(x + half, height + 0.09f + thicker, 12.16f));
            return town.Place(name, card, Vector3.Zero);
        }
    }

    /// <summary>Adds a small scale for crates. Its tube has a mark at five.</summary>
    public static SceneObject SmallScale(this Scenery town, Vector3 low, Vector3 high)
    {
        var p = town.Palette;
        town.Place("Small scale", new Card { Fineness = 0.5f }.Paint(p.Wood).Box(low + Vector3.Up * 0.01f, high with { y = 0.025f })
            .Paint(Color.Lerp(p.Stone, p.Gold, 0.45f)).Box(low + new Vector3(0.1f, 0.025f, 0.1f),
                new Vector3(high.x - 0.1f, 0.04f, high.z - 0.1f)),
                Vector3.Zero);
        var foot = new Vector3(high.x + 0.5f, 0f, low.z - 0.9f);
        var tube = town.Place("Small tube", new Card { Fineness = 0.4f }.Paint(p.Gold).Cone(10, 0.26f, 0.22f, 0f, 0.16f)
            .Paint(new Color(0.86f, 0.94f, 0.96f))
            .Block(0f, 0.16f, 0.06f, 0.26f, 1.25f, 0.04f).Paint(p.Gold).Block(0f, 1.4f, 0f, 0.34f, 0.08f, 0.2f).Paint(TownPaint.Signal)
            .Block(0f, 0.26f + 5f * 0.17f, -0.02f, 0.5f, 0.04f, 0.04f), foot);
        town.Solid(tube, new Vector3(-0.2f, 0f, -0.2f), new Vector3(0.2f, 1.4f, 0.2f));
        return town.Place("Small ball", new Card { Fineness = 0.4f }.At(Vector3.Zero, Views.Rotation).Paint(TownPaint.Signal)
            .Cutout(0.08f, RoundCards.Disc(16, 0.12f)), foot + new Vector3(0f, 0.28f, -0.08f));
    }

    /// <summary>Returns the mesh of the wind-up man's key, as it sticks in his hat.</summary>
    public static Card Key(Color brass)
    {
        var key = new Card { Fineness = 0.3f }.Paint(brass).Beam(default, new Vector3(0f, 0.62f, 0f), 0.13f);
        foreach (var side in (float[])[-0.27f, 0.27f])
            key.At(new Vector3(0.05f, 0.82f, side), Quaternion.Euler(0f, -90f, 0f)).Cutout(0.12f, RoundCards.Disc(18, 0.3f));
        return key.At(0f, 0f, 0f);
    }

    /// <summary>Returns the mesh of a waving hand, with its palm towards the camera.</summary>
    public static Card Hand()
    {
        var hand = new Card { Fineness = 0.3f }.At(default, Views.Rotation).Paint(TownPaint.Signal)
            .Cutout(0.08f, new(-0.13f, 0f), new(-0.13f, 0.34f), new(0.13f, 0.34f), new(0.13f, 0f)).Shine(TownPaint.Cream)
            .At(Views.Rotation * new Vector3(0f, 0.54f, -0.02f), Views.Rotation).Cutout(0.08f, RoundCards.Disc(18, 0.24f));
        foreach (var degrees in (float[])[-62f, -24f, -6f, 12f, 30f])
            hand.At(Views.Rotation * new Vector3(0f, 0.54f, -0.02f), Views.Rotation * Quaternion.AngleAxis(degrees, Vector3.Back))
                .Cutout(0.08f, new(-0.055f, 0.1f), new(-0.055f, 0.42f), new(0f, 0.48f), new(0.055f, 0.42f), new(0.055f, 0.1f));
        return hand.At(0f, 0f, 0f);
    }

    /// <summary>Adds a letter scale that is large enough for a person.</summary>
    public static void LetterScale(this Scenery town, Vector3 at)
    {
        var p = town.Palette;
        town.Place("Letter scale", new Card { Fineness = 0.4f }.Paint(p.Gold).Cone(14, 0.62f, 0.56f, 0f, 0.1f).Paint(p.Stone)
            .Cone(14, 0.5f, 0.5f, 0.1f, 0.15f)
            .Paint(p.Wood).Block(0f, 0f, 0.62f, 0.12f, 1.9f, 0.12f).Paint(TownPaint.Ink).Block(-0.95f, 0f, -0.2f, 0.3f, 0.1f, 0.12f)
            .Block(-0.95f, 0f, -0.4f, 0.3f, 0.1f, 0.12f), at);
        town.Solid(new SceneObject("Letter scale foot") { Transform = { Position = at } }, new Vector3(-0.6f, 0f, -0.6f),
            new Vector3(0.6f, 1.2f, 0.7f));
        var dial = town.Place("Dial", new Card { Fineness = 0.4f }.At(default, Views.Rotation).Paint(p.Gold)
            .Cutout(0.06f, RoundCards.Disc(18, 0.42f))
            .At(new Vector3(0f, 0f, -0.05f), Views.Rotation).Paint(TownPaint.Cream).Cutout(0.01f, RoundCards.Disc(18, 0.35f)),
                at + new Vector3(0f, 2.1f, 0.5f));
        var pin = dial.Below("Pin", new Vector3(0f, 0.02f, -0.1f));
        pin.Transform.LocalRotation = Views.Rotation * Quaternion.AngleAxis(118f, Vector3.Back);
        var needle = town.Place("Needle", new Card { Fineness = 0.4f }.Paint(TownPaint.Signal)
            .Cutout(0.01f, new(-0.03f, -0.06f), new(0f, 0.32f), new(0.03f, -0.06f)), default, 0f, pin.Transform).Add<Swaying>();
        (needle.degrees, needle.seconds) = (new Vector3(0f, 0f, 7f), 0.8f);
    }
}
