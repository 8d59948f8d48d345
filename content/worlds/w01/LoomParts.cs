using System;
using Engine;
using QuenbyCore.Identifiable;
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
        var thread = scenery.Place(name, card, at);
        // It tells over which place the knot hangs: there one has to strike.
        Cast.Shade(thread, 0.6f);
        return thread;
    }

    /// <summary>A strand beside the thread. It parts before the thread does, so that one sees that blows count.</summary>
    public static Order Strand(this Scenery scenery, SceneObject thread, float side)
    {
        var card = new Card { Fineness = 0.5f }.Paint(Color.Lerp(Mark, Color.White, 0.7f))
            .Beam(new Vector3(side * 0.3f, 0f, -0.05f), new Vector3(side * 0.12f, 0.9f, -0.05f), 0.05f)
            .Beam(new Vector3(side * 0.12f, 0.9f, -0.05f), new Vector3(side * 0.12f, 9f, -0.05f), 0.05f);
        var name = $"{thread.Name}, {(side < 0f ? "left" : "right")} strand";
        var looks = scenery.Place(name, card, default, 0f, thread.Transform).Add<RendererPingable>();
        looks.active = true;
        return Order.Switch(looks, false);
    }

    /// <summary>Her dancers carry her off, in step.</summary>
    /// <returns>What begins it.</returns>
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

    /// <summary>A dark blue blanket with stars: what the whole loom was weaving.</summary>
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

        // It comes down like a curtain, and lies down.
        var blanket = scenery.Place("Blanket", card, middle + new Vector3(0f, 12f, 3f));
        return new Moving(blanket, new Vector3(0f, -11.98f, -3f), there: 2.6f).Ease(Interpolation.QuadraticEaseInOut);
    }

    private static void Dance(SceneObject dancer, float step, float phase)
    {
        var sway = dancer.Add<Swaying>();
        (sway.way, sway.degrees, sway.seconds, sway.phase) = (new Vector3(step, 0.05f, 0f), new Vector3(0f, 0f, 9f), 1.44f, phase);
    }

    /// <summary>Folded from one single sheet, with a ruff and a crown.</summary>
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
