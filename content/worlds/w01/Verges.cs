using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>
/// Builds the plants and small objects along the front edge of a meadow. They are at most knee-high, so that they don't hide the hero.
/// </summary>
public static class Verges
{
    private static readonly Color Cream = new(1f, 0.96f, 0.86f), Lead = new(0.30f, 0.30f, 0.36f);

    /// <summary>Adds swaying tufts of tall grass, with toadstools, daisies, snails and lost objects between them.</summary>
    /// <param name="height">Height of the ground.</param>
    public static void Verge(this Scenery scenery, float left, float right, float z, float height = 0f)
    {
        var chance = Scenery.ChanceOf("Verge", new Vector3(left, height, z));
        Blades(scenery, chance, left, right, new Vector3(0f, height, z));
        var kind = chance.Range(0, 5);
        for (var x = left + chance.Range(0.4f, 1.4f); x < right; x += chance.Range(1.1f, 2.6f))
        {
            var card = new Card { Fineness = 0.5f };
            var size = chance.Range(0.85f, 1.25f);
            switch (kind++ % 5)
            {
                case 0: Toadstools(card, chance, scenery.Palette.Cloth); break;
                case 1 or 3: Daisies(card, chance, scenery.Palette.Gold); break;
                case 2: Snail(card, scenery.Palette); break;
                default: Lost(card, chance, scenery.Palette); break;
            }

            var thing = scenery.Place("Verge", card, new Vector3(x, height, z + chance.Range(-0.25f, 0.3f)), chance.Range(-30f, 30f));
            thing.Transform.LocalScale = Vector3.One * size;
            scenery.Light.Shade(thing.Transform.Position, 0.5f, 0.5f);
        }
    }

    private static void Blades(Scenery scenery, RandomSource chance, float left, float right, Vector3 at)
    {
        var palette = scenery.Palette;
        var card = new Card();
        for (var x = left; x < right; x += chance.Range(0.22f, 0.6f))
        {
            card.Paint(Color.Lerp(palette.Leaves, palette.Ground, chance.Range(0.1f, 0.8f)));
            for (var blade = 0; blade < 4; blade++)
            {
                float up = chance.Range(0.3f, 0.66f), lean = (blade - 1.5f) * 0.13f;
                card.At(x + blade * 0.06f, 0f, at.z + chance.Range(-0.2f, 0.2f))
                    .Side(new(-0.05f, 0f, 0f), new(lean, up, -0.03f), new(0.05f, 0f, 0f));
            }
        }

        scenery.Keep(scenery.Place("Tall grass", card, new Vector3(0f, at.y, 0f)), scenery.Blades);
    }

    private static void Toadstools(Card card, RandomSource chance, Color cap)
    {
        for (var i = 0; i < 3; i++)
        {
            float x = (i - 1) * 0.3f, high = chance.Range(0.18f, 0.4f), wide = chance.Range(0.14f, 0.24f);
            card.At(x, 0f, chance.Range(-0.12f, 0.12f)).Paint(Cream).Cone(7, 0.07f, 0.05f, 0f, high).Paint(cap)
                .Cone(9, wide, wide * 0.6f, high, high + wide * 0.5f).Cone(9, wide * 0.6f, 0.02f, high + wide * 0.5f, high + wide * 0.75f)
                .Paint(Cream).Block(0f, high + wide * 0.5f, -wide * 0.62f, 0.05f, 0.05f, 0.03f)
                .Block(wide * 0.5f, high + wide * 0.25f, -wide * 0.62f, 0.05f, 0.05f, 0.03f);
        }
    }

    private static void Daisies(Card card, RandomSource chance, Color eye)
    {
        for (var i = 0; i < 4; i++)
        {
            float x = (i - 1.5f) * 0.24f, high = chance.Range(0.24f, 0.46f);
            card.At(x, 0f, chance.Range(-0.1f, 0.1f)).Paint(new Color(0.36f, 0.56f, 0.32f)).Block(0f, 0f, 0f, 0.03f, high, 0.03f);
            var face = Quaternion.Euler(-52f, 0f, 0f);
            for (var petal = 0; petal < 8; petal++)
                card.At(new Vector3(x, high, 0f), face * Quaternion.Euler(0f, petal * 45f, 0f)).Paint(Cream)
                    .Side(new(-0.03f, 0f, 0.03f), new(0f, 0.01f, 0.15f), new(0.03f, 0f, 0.03f));
            card.At(new Vector3(x, high, 0f), face).Paint(eye).Cone(7, 0.045f, 0.035f, 0.005f, 0.03f);
        }
    }

    /// <summary>Adds a snail, whose shell is a rolled strip of card.</summary>
    private static void Snail(Card card, Palette palette)
    {
        card.At(0f, 0f, 0f).Paint(palette.Path).Box(new Vector3(-0.26f, 0f, -0.06f), new Vector3(0.22f, 0.07f, 0.06f))
            .Block(0.24f, 0.05f, 0f, 0.06f, 0.2f, 0.05f).Block(0.29f, 0.22f, -0.03f, 0.02f, 0.1f, 0.02f)
            .Block(0.29f, 0.22f, 0.03f, 0.02f, 0.1f, 0.02f);
        card.At(new Vector3(-0.06f, 0.22f, -0.09f), Quaternion.Euler(90f, 0f, 0f));
        foreach (var (radius, color) in ((float, Color)[])[(0.2f, palette.LeavesAccent), (0.14f, Cream), (0.08f, palette.LeavesAccent)])
            card.Paint(color).Cone(14, radius, radius, 0f, 0.2f - radius * 0.2f);
    }

    /// <summary>Adds a button or the stump of a pencil.</summary>
    private static void Lost(Card card, RandomSource chance, Palette palette)
    {
        if (chance.Value < 0.5f)
        {
            card.At(new Vector3(0f, 0.2f, 0f), Quaternion.Euler(-62f, 0f, 8f)).Paint(Color.Lerp(palette.Cloth, palette.Water, chance.Value))
                .Cone(16, 0.25f, 0.23f, 0f, 0.07f).Paint(Lead).Block(-0.07f, 0.07f, 0f, 0.05f, 0.01f, 0.05f)
                .Block(0.07f, 0.07f, 0f, 0.05f, 0.01f, 0.05f);
            return;
        }

        card.At(new Vector3(-0.3f, 0.09f, 0f), Quaternion.Euler(0f, 0f, -90f)).Paint(palette.Gold).Cone(6, 0.09f, 0.09f, 0f, 0.55f)
            .Paint(Cream)
            .Cone(6, 0.09f, 0.03f, 0.55f, 0.72f).Paint(Lead).Cone(6, 0.03f, 0f, 0.72f, 0.78f);
    }
}
