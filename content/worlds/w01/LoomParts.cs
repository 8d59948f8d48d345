using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>A loom as high as a house, which is a theatre's rigging, and who dances on it.</summary>
internal static class LoomParts
{
    public const float Height = 6.4f;

    private static readonly Color Violet = new(0.52f, 0.32f, 0.74f), Mark = new(1f, 0.58f, 0.16f);

    /// <summary>Posts, beams and a wall of threads in all colours of the meadow. It stands on its
    /// foot and can fall over backwards.</summary>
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

    /// <summary>Six who show the steps, and she who is folded from one single sheet.</summary>
    public static SceneObject SpiderQueen(this Scenery scenery, Vector3 at, Transform loom)
    {
        for (var i = 0; i < 6; i++)
        {
            var dancer = scenery.Place($"Dancer {i + 1}", Spider(0.34f),
                new Vector3((i < 3 ? -7.4f : -5.1f) + i * 2.5f, Height + 0.36f, 0f), 0f, loom);
            Dance(dancer, i % 2 == 0 ? 0.2f : -0.2f, i * 0.5f);
        }

        var card = Spider(0.8f);
        for (var i = 0; i < 12; i++)
            card.At(new Vector3(0f, 1.2f, -0.5f), Quaternion.Euler(-70f, 0f, 0f) * Quaternion.Euler(0f, i * 30f, 0f))
                .Paint(i % 2 == 0 ? Color.White : new Color(0.86f, 0.82f, 0.96f))
                .Side(new(-0.14f, 0f, 0.4f), new(0f, 0.06f, 0.85f), new(0.14f, 0f, 0.4f));
        card.At(0f, 1.75f, -0.3f).Paint(new Color(1f, 0.82f, 0.30f)).Cone(7, 0.36f, 0.44f, 0f, 0.2f)
            .Cone(7, 0.44f, 0.1f, 0.2f, 0.55f, 0f, 0.6f);
        var queen = scenery.Place("Queen", card.At(0f, 0f, 0f), at, 0f, loom);
        Dance(queen, 0.3f, 0f);
        return queen;
    }

    /// <summary>A bag of sand with a painted number, which hangs behind the threads until somebody lets it fall.</summary>
    public static Moving Sandbag(this Scenery scenery, int number, Vector3 at)
    {
        Color sack = new(0.80f, 0.66f, 0.46f), ink = new(0.34f, 0.24f, 0.28f);
        var card = new Card { Fineness = 0.6f }.Paint(sack).Cone(9, 0.5f, 0.62f, -0.5f, 0.1f).Cone(9, 0.62f, 0.14f, 0.1f, 0.62f).Paint(ink);
        for (var stroke = 0; stroke < number; stroke++) card.Block(-0.3f + stroke * 0.12f, -0.3f, -0.6f, 0.06f, 0.3f, 0.06f);
        return new Moving(scenery.Place($"Sandbag {number}", card.String(new Vector3(0f, 0.6f, 0f), 6f), at), Vector3.Down * (at.y - 0.5f),
            there: 0.4f).Ease(Interpolation.QuadraticEaseIn);
    }

    /// <summary>A thread of the warp with a knot of orange wool at the height of the sword.</summary>
    public static SceneObject KnottedThread(this Scenery scenery, string name, Vector3 at)
    {
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(Mark, Color.White, 0.45f))
            .Beam(new Vector3(0f, 0f, 0f), new Vector3(0f, 9f, 0f), 0.06f).Shine(Mark).At(0f, 0.78f, 0f).Cone(8, 0.13f, 0.27f, 0f, 0.16f)
            .Cone(8, 0.27f, 0.27f, 0.16f, 0.3f).Cone(8, 0.27f, 0.1f, 0.3f, 0.46f);
        return scenery.Place(name, card, at);
    }

    private static void Dance(SceneObject dancer, float step, float phase)
    {
        var sway = dancer.Add<Swaying>();
        (sway.way, sway.degrees, sway.seconds, sway.phase) = (new Vector3(step, 0.05f, 0f), new Vector3(0f, 0f, 9f), 1.44f, phase);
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
