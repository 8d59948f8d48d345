/*
 * Builds plants out of coloured cones and triangular blades on a Card, in the colours of the
 * scenery's palette. Each method that fills a card takes its random numbers from Scenery.ChanceOf,
 * with a name and a position, and hands the card to scenery.Place. Fir and Tree then finish in
 * Stand, which adds collision, shade and the reaction to strikes, whereas a bush gets only shade.
 * FallingLeaves uses a particle system instead of a card.
 */
using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds plants: trees, bushes, flowers and grass.</summary>
public static class Greenery
{
    public static SceneObject Fir(this Scenery scenery, Vector3 at, float size)
    {
        var random = Scenery.ChanceOf("Fir", at);
        var palette = scenery.Palette;
        var leaves = Color.Lerp(palette.Leaves, palette.Ground, random.Value * 0.5f);
        var turn = random.Range(0f, 90f);
        var card = new Card { Fineness = 0.6f }.Paint(palette.Wood).Cone(6, 0.13f * size, 0.10f * size, 0f, 0.6f * size);
        // Stacks four skirts, each narrower than the one below and starting beneath its tip, so
        // that they overlap. For size 1, the first has radius 0.92 and spans heights 0.42 to 1.37,
        // the second has radius 0.72 and spans 0.92 to 1.81. The trunk ends at 0.6, inside the
        // first.
        for (var i = 0; i < 4; i++)
        {
            float wide = 0.92f - i * 0.2f, low = 0.42f + i * 0.5f;
            card.Paint(Color.Lerp(leaves, palette.Foam, 0.07f * i))
                .Cone(14, wide * size, 0f, low * size, (low + 0.95f - i * 0.06f) * size, turn + i * 17f, 0.2f);
        }

        return Stand(scenery, scenery.Place("Fir", card, at), size, 0.9f);
    }

    /// <summary>Adds a tree with a round crown of folded card.</summary>
    public static SceneObject Tree(this Scenery scenery, Vector3 at, float size, Color? crown = null)
    {
        var random = Scenery.ChanceOf("Tree", at);
        var palette = scenery.Palette;
        var leaves = crown ?? Color.Lerp(palette.Leaves, palette.Ground, 0.4f);
        var turn = random.Range(0f, 60f);
        var card = new Card { Fineness = 0.5f }.Paint(palette.Wood).Cone(6, 0.15f * size, 0.09f * size, 0f, 1.1f * size);
        (float Radius, float Low)[] rings = [(0.42f, 0.82f), (0.88f, 1.12f), (0.98f, 1.55f), (0.72f, 2.0f), (0.3f, 2.3f)];
        // Each band joins a ring to the next one, so five rings give four bands and i / 3 runs
        // from 0 to 1. The divisor depends on the number of rings.
        for (var i = 0; i + 1 < rings.Length; i++)
            card.Paint(Color.Lerp(leaves, Color.Lerp(leaves, palette.Gold, 0.35f), i / 3f))
                .Cone(14, rings[i].Radius * size, rings[i + 1].Radius * size, rings[i].Low * size, rings[i + 1].Low * size, turn + i * 13f,
                    0.10f);
        return Stand(scenery, scenery.Place("Tree", card, at), size, 0.95f);
    }

    /// <summary>
    /// Adds a domed bush, with 13 blossoms if their colour is given. The last ring has radius 0,
    /// which closes the dome at 0.62 times the size.
    /// </summary>
    public static SceneObject Bush(this Scenery scenery, Vector3 at, float size, Color? blossom = null)
    {
        var random = Scenery.ChanceOf("Bush", at);
        var palette = scenery.Palette;
        var leaves = Color.Lerp(palette.Leaves, palette.Ground, random.Value * 0.6f);
        var turn = random.Range(0f, 60f);
        (float Radius, float Height)[] rings = [(0.44f, 0f), (0.54f, 0.20f), (0.36f, 0.46f), (0f, 0.62f)];
        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i + 1 < rings.Length; i++)
            card.Paint(Color.Lerp(leaves, palette.Foam, 0.13f * i))
                .Cone(12, rings[i].Radius * size, rings[i + 1].Radius * size, rings[i].Height * size, rings[i + 1].Height * size, turn,
                    0.16f);
        for (var i = 0; blossom is not null && i < 13; i++)
        {
            // Distributes the blossoms evenly over the dome in a spiral, like the seeds of a sunflower.
            float out_ = MathF.Sqrt((i + 0.5f) / 13f), around = i * 2.4f;
            // Blossoms sit lower and tilt more towards the rim. For size 1, the first is 0.08 from
            // the axis at height 0.59, the last 0.41 from it at height 0.25, tilted by about 39
            // degrees.
            card.At(new Vector3(MathF.Sin(around) * out_ * 0.42f, 0.60f - 0.36f * out_ * out_, MathF.Cos(around) * out_ * 0.42f) * size,
                Quaternion.Euler(out_ * 40f * MathF.Cos(around), 0f, -out_ * 40f * MathF.Sin(around)));
            card.Paint(Color.Lerp(blossom.Value, Color.White, 0.2f * (i % 3))).Cone(5, 0.05f * size, 0.10f * size, 0f, 0.07f * size)
                .Paint(palette.Gold).Cone(4, 0.04f * size, 0f, 0.07f * size, 0.11f * size);
        }

        var bush = scenery.Place("Bush", card, at);
        scenery.Light.Shade(at, 0.75f * size);
        return bush;
    }

    public static void Flowers(this Scenery scenery, Vector3 middle, float radius, int count)
    {
        var random = Scenery.ChanceOf("Flowers", middle);
        var palette = scenery.Palette;
        var card = new Card();
        for (var i = 0; i < count; i++)
        {
            var place = random.InsideUnitCircle * radius;
            var up = random.Range(0.10f, 0.22f);
            // Stem, blossom and tip are stacked: each cone starts at the height where the previous
            // one ends.
            card.At(place.x, 0f, place.y, random.Range(0f, 90f))
                .Paint(palette.Leaves).Cone(3, 0.05f, 0.02f, 0f, up)
                .Paint(i % 3 == 0 ? palette.Gold : palette.Blossom).Cone(5, 0.03f, 0.09f, up, up + 0.07f)
                .Paint(palette.Path).Cone(4, 0.035f, 0f, up + 0.07f, up + 0.10f);
        }

        scenery.Place("Flowers", card, middle);
    }

    /// <summary>Adds tufts of grass at random positions in a rectangle.</summary>
    public static void Grass(this Scenery scenery, Vector3 low, Vector3 high, int tufts)
    {
        var palette = scenery.Palette;
        var random = Scenery.ChanceOf("Grass", low);
        var card = new Card();
        for (var i = 0; i < tufts; i++)
        {
            float x = random.Range(low.x, high.x), z = random.Range(low.z, high.z);
            // The paint stays in force for the next Side calls, so the three blades of a tuft
            // share one colour.
            card.Paint(Color.Lerp(Color.Lerp(palette.Ground, palette.Foam, 0.28f), palette.Leaves, random.Value));
            for (var blade = -1; blade <= 1; blade++)
            {
                float up = random.Range(0.10f, 0.20f), lean = blade * 0.07f;
                card.At(x + blade * 0.05f, 0f, z).Side(new(-0.03f, 0f, 0f), new(lean, up, 0.02f), new(0.03f, 0f, 0f));
            }
        }

        // The blades already have absolute x and z, so the object is only raised to the surface
        // and not moved sideways.
        scenery.Keep(scenery.Place("Grass", card, new Vector3(0f, high.y, 0f)), scenery.Blades);
    }

    /// <summary>Adds leaves that the wind carries across the whole stage.</summary>
    public static void FallingLeaves(this Scenery scenery, Vector3 middle, Vector3 size)
    {
        // At 7 leaves per second, each living 9 seconds, about 63 exist at once, which stays below
        // the limit of 90.
        var leaves = new SceneObject("Leaves").Add<ParticleSystem>();
        leaves.Transform.Position = middle;
        leaves.Transform.Rotation = Quaternion.Euler(80f, 90f, 0f);
        // The rotation lays local x along world z, local y almost along world x, and local z
        // almost vertical, so the size is reordered to match.
        leaves.Shape = ParticleShape.Box(new Vector3(size.z, size.x, size.y));
        (leaves.EmissionRate, leaves.MaxParticles) = (7f, 90);
        (leaves.StartLifetime, leaves.StartSpeed) = (9f, new ParticleNumber(0.5f, 0.9f));
        leaves.StartSize = new ParticleNumber(0.14f, 0.26f);
        leaves.StartRotation = new ParticleNumber(0f, 360f);
        leaves.AngularVelocity = new ParticleNumber(-90f, 90f);
        leaves.StartColor = new ParticleColor(scenery.Palette.LeavesAccent, scenery.Palette.Gold);
        // The value is above 0 where |x| < 0.52 * (1 - y * y), a shape that is widest at y = 0 and
        // pointed at y = -1 and 1.
        leaves.Renderer.SharedMaterial = CutPaper.Material("Leaf", static (x, y) => 0.52f * (1f - y * y) - MathF.Abs(x));
    }

    private static SceneObject Stand(Scenery scenery, SceneObject tree, float size, float crown)
    {
        // The box covers only the trunk, not the wider crown.
        scenery.Solid(tree, new Vector3(-0.15f * size, 0f, -0.15f * size), new Vector3(0.15f * size, 2f * size, 0.15f * size));
        scenery.Light.Shade(tree.Transform.Position, crown * 1.35f * size);
        // Makes the trunk react to hits of the sword with a sound and splinters.
        var trunk = tree.Add<Hitable>();
        // Solid has to run before this, because the collider is looked up here and not added.
        trunk.colliders = [tree.Get<BoxCollider>()!];
        foreach (var effect in (StrikeEffect2[])[StrikeEffect2.SoundHitTree, StrikeEffect2.ParticleBrownSplinters])
            trunk.strikeEffects2.SetBit((int)effect, true);
        return tree;
    }
}
