using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>What only the chimney has.</summary>
public static class ChimneyParts
{
    /// <summary>So far apart are two floors of the wall.</summary>
    public const float Floor = 9f;

    /// <summary>A floor of brass that stands still while the wall passes.</summary>
    public static void Piston(this Scenery town)
    {
        var p = town.Palette;
        var dark = Color.Lerp(p.Gold, p.Wood, 0.35f);
        var piston = new Card { Fineness = 0.6f }.Gear(Color.Lerp(p.Gold, p.Path, 0.35f), p.Wood, 60, 9.3f, 0.3f, 1.4f);
        piston.At(0f, 0.015f, 0f).Paint(dark).Ring(8.5f, 8.75f, 64).Ring(4.6f, 4.75f, 48).Ring(1.4f, 1.5f, 32);
        for (var i = 0; i < 16; i++)
            piston.At(new Vector3(0f, 0.02f, 0f), Quaternion.Euler(0f, i * 22.5f, 0f)).Paint(dark)
                .Side(new(-0.05f, 0f, 4.75f), new(-0.05f, 0f, 8.5f), new(0.05f, 0f, 8.5f), new(0.05f, 0f, 4.75f));
        town.Place("Piston", piston.At(0f, 0f, 0f), new Vector3(9.5f, 0f, 2.6f));
        town.Place("Below", new Card { Fineness = 1f }.Paint(TownParts.Soot).Box(new Vector3(-20f, -2f, -8f), new Vector3(40f, -1.2f, 12f)), default);
        var ground = new SceneObject("Piston ground").MadeOf(SubstanceType.Metal01);
        Barriers.Shut(ground, new Vector3(10f, -0.25f, 6f), new Vector3(24f, 0.5f, 14f));
    }

    /// <summary>Brick in rows, three floors high, with windows on two of them; above lies the sky.</summary>
    public static SceneObject ChimneyWall(this Scenery town, Transform under)
    {
        var p = town.Palette;
        var wall = new Card { Fineness = 0.8f };
        var random = new RandomSource(5);
        const float top = 2.4f + 2f * Floor;
        for (var y = -1f; y < top - 0.42f; y += 0.46f)
        {
            for (var x = -6f - random.Value * 0.75f; x < 25f; x += 1.5f)
            {
                var dark = Math.Clamp(MathF.Abs(x + 0.7f - 9.5f) / 14f, 0f, 0.85f);
                wall.Paint(Color.Lerp(Color.Lerp(p.Walls[0], p.Roofs[1], random.Value * 0.5f), TownParts.Soot, dark))
                    .Box(new Vector3(x, y, 11.5f), new Vector3(x + 1.44f, y + 0.42f, 12f));
            }
        }

        wall.Paint(TownParts.Soot).Box(new Vector3(-8f, -2f, 11.7f), new Vector3(27f, top, 11.9f));
        for (var floor = 0; floor < 2; floor++)
        {
            foreach (var x in (float[])[3.5f, 9.5f, 15.5f])
            {
                var y = 2.6f + floor * Floor;
                wall.At(x, y, 11.45f).Paint(p.Gold).Cutout(0.1f, new(-1.25f, -0.15f), new(-1.25f, 1.7f), new(-0.7f, 2.35f), new(0.7f, 2.35f),
                    new(1.25f, 1.7f), new(1.25f, -0.15f));
                if (floor == 0) wall.Shine(new Color(1f, 0.50f, 0.18f));
                else wall.Paint(new Color(0.58f, 0.20f, 0.16f));
                wall.At(x, y, 11.40f).Cutout(0f, new(-1.05f, 0f), new(-1.05f, 1.6f), new(-0.6f, 2.15f), new(0.6f, 2.15f), new(1.05f, 1.6f), new(1.05f, 0f));
                wall.At(x, y, 11.2f).Paint(p.Wood).Block(0f, -0.28f, 0f, 2.8f, 0.24f, 0.5f);
            }
        }

        wall.At(0f, 0f, 0f);
        foreach (var x in (float[])[0.2f, 6.5f, 12.5f, 18.8f])
            wall.At(x, -1f, 11.3f).Paint(Color.Lerp(p.Gold, TownParts.Soot, 0.35f)).Cone(10, 0.24f, 0.24f, 0f, top + 1f);
        return town.Place("Wall", wall.At(0f, 0f, 0f), default, 0f, under);
    }

    /// <summary>A long coat of soot-black card, a coffee filter for a mask, two gauges for eyes, and a shovel.</summary>
    public static SceneObject Stoker(this Scenery town, Vector3 at)
    {
        var p = town.Palette;
        var coat = new Color(0.20f, 0.17f, 0.25f);
        var card = new Card { Fineness = 0.4f }.Paint(coat).Cone(9, 0.62f, 0.34f, 0f, 1.15f, 0f, 0.12f)
            .Paint(Color.Lerp(coat, Color.White, 0.15f)).Cone(9, 0.42f, 0.30f, 1.10f, 1.22f)
            .Paint(coat).Cone(10, 0.34f, 0.36f, 1.2f, 1.6f).Cone(10, 0.52f, 0.48f, 1.58f, 1.64f).Cone(10, 0.32f, 0.26f, 1.64f, 1.86f);
        card.At(new Vector3(0f, 1.32f, -0.32f), Quaternion.Euler(-80f, 0f, 0f)).Paint(TownParts.Cream).Cone(12, 0.25f, 0.05f, 0f, 0.42f, 0f, 0.2f);
        foreach (var x in (float[])[-0.19f, 0.19f])
            card.At(x, 1.50f, -0.37f).Paint(p.Gold).Cutout(0.06f, RoundCards.Disc(14, 0.16f))
                .At(x, 1.50f, -0.39f).Shine(new Color(1f, 0.95f, 0.75f)).Cutout(0f, RoundCards.Disc(14, 0.12f));
        card.At(0f, 0f, 0f).Paint(coat).Beam(new Vector3(0.3f, 1.05f, -0.1f), new Vector3(0.85f, 1.35f, -0.3f), 0.17f)
            .Beam(new Vector3(-0.3f, 1.05f, -0.1f), new Vector3(0.3f, 0.75f, -0.5f), 0.17f);
        card.Paint(p.Wood).Beam(new Vector3(0.1f, 0.55f, -0.5f), new Vector3(1.25f, 1.85f, -0.35f), 0.07f)
            .At(new Vector3(1.4f, 2.0f, -0.38f), Quaternion.Euler(0f, 0f, -40f)).Paint(p.Stone).Block(0f, -0.1f, 0f, 0.42f, 0.52f, 0.07f);
        return town.Place("Stoker", card.At(0f, 0f, 0f), at);
    }
}
