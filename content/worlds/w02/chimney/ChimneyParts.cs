using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>A wall of three pictures that sinks past the floor, and the man who keeps the day from ending.</summary>
internal static class ChimneyParts
{
    /// <summary>How high each of the three pictures is, and where its windows are.</summary>
    public const float Storey = 9f, Sill = 3f;

    private static readonly Color Soot = new(0.17f, 0.14f, 0.20f), Glow = new(1f, 0.56f, 0.18f), Copper = new(0.80f, 0.46f, 0.28f),
        Paper = new(0.97f, 0.94f, 0.86f);

    /// <summary>One storey of the wall: bricks with fire behind them, pipes, or the rim below the sky.</summary>
    public static void Storeys(this Scenery scenery, Transform wall, ReadOnlySpan<float> windows)
    {
        var palette = scenery.Palette;
        for (var storey = 0; storey < 3; storey++)
        {
            var height = storey == 2 ? Sill : Storey;
            var chance = Scenery.ChanceOf("Storey", new Vector3(storey, 0f, 0f));
            Color brick = Color.Lerp(palette.Walls[0], Soot, storey == 0 ? 0.42f : 0.2f);
            var card = new Card { Fineness = 2f }.Paint(Color.Lerp(brick, Soot, 0.4f))
                .Side(new(-8f, 0f, 0.1f), new(-8f, height, 0.1f), new(28f, height, 0.1f), new(28f, 0f, 0.1f));
            for (var row = 0; row * 0.6f < height - 0.1f; row++)
                for (var x = -8f + row % 2 * 0.6f; x < 27f; x += 1.2f)
                    card.Paint(Color.Lerp(brick, Color.White, chance.Range(0f, 0.14f)))
                        .Side(new(x, row * 0.6f, 0.05f), new(x, row * 0.6f + 0.54f, 0.05f), new(x + 1.12f, row * 0.6f + 0.54f, 0.05f),
                            new(x + 1.12f, row * 0.6f, 0.05f));
            if (storey < 2)
                foreach (var x in windows)
                    card.Paint(Soot).Block(x, Sill - 0.4f, 0f, 2.2f, 2.3f, 0.1f).Shine(storey == 0 ? Glow : new Color(0.96f, 0.78f, 0.46f))
                        .Block(x, Sill - 0.2f, -0.07f, 1.8f, 1.9f, 0.06f).Paint(palette.Stone)
                        .Block(x, Sill - 0.55f, -0.2f, 2.5f, 0.2f, 0.5f);
            else card.Paint(palette.Stone).Box(new Vector3(-8f, Sill - 0.1f, -0.3f), new Vector3(28f, Sill + 0.15f, 0.6f));
            if (storey == 1)
                for (var pipe = 0; pipe < 6; pipe++)
                {
                    float x = -1.2f + pipe * 4f, bend = 5.9f + pipe % 3 * 0.6f;
                    card.Paint(Color.Lerp(Copper, Color.White, pipe % 2 * 0.15f))
                        .Beam(new Vector3(x, 0f, -0.25f), new Vector3(x, bend, -0.25f), 0.34f)
                        .Beam(new Vector3(x, bend, -0.25f), new Vector3(x + 3f, bend, -0.25f), 0.34f).Paint(Soot)
                        .Block(x, 2f, -0.25f, 0.46f, 0.16f, 0.46f);
                }

            scenery.Place($"Storey {storey + 1}", card, new Vector3(0f, storey * Storey, 0f), 0f, wall);
        }
    }

    /// <summary>A long coat of soot-black card, a coffee filter for a mask, two gauges for eyes, a shovel.</summary>
    public static SceneObject Stoker(this Scenery scenery, string name, Vector3 at, Transform? under = null)
    {
        var card = new Card { Fineness = 0.5f }.Paint(Soot).Cone(9, 0.62f, 0.3f, 0f, 1.4f, 0f, 0.14f)
            .Paint(Color.Lerp(Soot, Color.White, 0.12f)).Cone(9, 0.4f, 0.34f, 1.16f, 1.34f);
        card.Ball(new Vector3(0f, 1.62f, 0f), 0.32f, Soot, Soot).At(new Vector3(0f, 1.5f, -0.22f), Quaternion.Euler(-100f, 0f, 0f))
            .Paint(Paper).Cone(12, 0.3f, 0.06f, 0f, 0.46f, 0f, 0.2f).At(default, Quaternion.Identity);
        foreach (var side in (float[])[-0.15f, 0.15f])
            card.At(new Vector3(side, 1.74f, -0.26f), Quaternion.Euler(-90f, 0f, 0f)).Paint(scenery.Palette.Gold)
                .Cone(12, 0.13f, 0.13f, 0f, 0.06f).Shine(Color.White).Cone(12, 0.09f, 0.09f, 0.06f, 0.08f).At(default, Quaternion.Identity);
        card.Paint(Soot).Cone(10, 0.5f, 0.5f, 1.88f, 1.92f).Cone(10, 0.3f, 0.26f, 1.92f, 2.4f).Paint(Glow)
            .Cone(10, 0.31f, 0.31f, 1.94f, 2.04f);
        card.Paint(scenery.Palette.Wood).Beam(new Vector3(0.5f, 0.5f, -0.35f), new Vector3(0.75f, 1.75f, -0.45f), 0.07f)
            .Paint(scenery.Palette.Stone).Block(0.8f, 1.7f, -0.47f, 0.44f, 0.5f, 0.08f);
        var stoker = scenery.Place(name, card, at, 0f, under);
        var sway = stoker.Add<Swaying>();
        (sway.degrees, sway.seconds) = (new Vector3(3f, 8f, 0f), 1.6f);
        return stoker;
    }
}
