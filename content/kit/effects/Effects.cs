/*
 * Registers the cut-paper bursts and the ground cracks as templates in the effects bundle. Add is
 * the entry: it opens the bundle, lets Bursts and Orbs add their templates to it, and then passes
 * on the makers below. The particle makers get a system from Burst and then set the speed, which
 * Burst leaves open, and whatever else differs. Cracks builds meshes from a fixed random seed
 * instead. OneShot is separate from Add and wraps a finished effect for pooling.
 */
using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>One-shot bursts of cut paper, and cracks in the ground. Each effect is a template in the bundle "effects".</summary>
public static class Effects
{
    private static readonly Color Cream = new(1f, 0.95f, 0.80f), Gold = new(1f, 0.76f, 0.30f), Red = new(0.90f, 0.22f, 0.20f),
        Ink = new(0.16f, 0.10f, 0.24f);

    public static void Add(Workshop workshop)
    {
        var bundle = workshop.Keep("effects");
        Bursts.Add(bundle);
        Orbs.Add(bundle);
        bundle.AddTemplate("Effects/Strike", Strike);
        bundle.AddTemplate("Effects/Sparks", Sparks);
        bundle.AddTemplate("Effects/Dust", Dust);
        bundle.AddTemplate("Effects/Scraps", Scraps);
        bundle.AddTemplate("Effects/Drops", Drops);
        bundle.AddTemplate("Effects/Sparkle", Sparkle);
        bundle.AddTemplate("Effects/Cracks", Cracks);
    }

    /// <summary>Creates the effect of a blade that hits: rays and a few chips.</summary>
    private static SceneObject Strike()
    {
        var rays = Burst("Strike", 9, 0.24f, new ParticleNumber(0.5f, 0.9f), ParticleShape.Cone(80f, 0.1f), Cream, Gold,
            CutPaper.Material("Ray", static (x, y) => 0.30f * (1f - MathF.Abs(y)) - MathF.Abs(x)));
        rays.StartSpeed = new ParticleNumber(1.2f, 3f);
        // Chips live up to 0.6 seconds against 0.24 for the rays, so they are still falling when
        // the flash has gone.
        var chips = Burst("Chips", 7, 0.6f, new ParticleNumber(0.10f, 0.18f), ParticleShape.Cone(60f, 0.1f), Gold, Red, Triangle());
        (chips.StartSpeed, chips.Gravity) = (new ParticleNumber(2f, 4f), 1f);
        chips.Transform.SetParent(rays.Transform, keepWorldPlacement: false);
        return rays.Object;
    }

    /// <summary>Creates the sparks of metal on metal.</summary>
    private static SceneObject Sparks()
    {
        var sparks = Burst("Sparks", 16, 0.45f, new ParticleNumber(0.06f, 0.14f), ParticleShape.Cone(50f, 0.05f), Gold, Color.White,
            Triangle());
        (sparks.StartSpeed, sparks.Gravity) = (new ParticleNumber(2.5f, 5f), 1.2f);
        return sparks.Object;
    }

    /// <summary>Creates the dust of a heavy landing, or of digging.</summary>
    private static SceneObject Dust()
    {
        // The cone of 85 degrees sends the dust out almost flat along the ground.
        var dust = Burst("Dust", 12, 0.8f, new ParticleNumber(0.3f, 0.6f), ParticleShape.Cone(85f, 0.3f), new Color(0.98f, 0.93f, 0.86f),
            new Color(0.84f, 0.78f, 0.78f),
            CutPaper.Material("Cloud", static (x, y) =>
                0.98f - MathF.Sqrt(x * x + y * y) - 0.17f * (1f - MathF.Abs(MathF.Sin(3f * MathF.Atan2(y, x))))));
        dust.StartSpeed = new ParticleNumber(0.6f, 1.6f);
        return dust.Object;
    }

    /// <summary>Creates the paper scraps of a dying character.</summary>
    internal static SceneObject Scraps()
    {
        var scraps = Burst("Scraps", 34, 1.3f, new ParticleNumber(0.14f, 0.34f), ParticleShape.Cone(55f, 0.3f),
            new Color(0.42f, 0.26f, 0.50f), Gold,
            CutPaper.Material("Scrap", static (x, y) => Math.Min(0.72f - MathF.Abs(x + 0.2f * y), 0.6f - MathF.Abs(y - 0.15f * x))));
        scraps.StartSpeed = new ParticleNumber(2f, 5.5f);
        scraps.Gravity = 0.8f;
        scraps.AngularVelocity = new ParticleNumber(-500f, 500f);
        return scraps.Object;
    }

    /// <summary>Creates drops of water, or of an enemy's spit. The caller sets the colour.</summary>
    private static SceneObject Drops()
    {
        var drops = Burst("Drops", 14, 0.6f, new ParticleNumber(0.10f, 0.24f), ParticleShape.Cone(40f, 0.15f),
            new Color(0.42f, 0.78f, 0.86f), new Color(0.24f, 0.52f, 0.74f),
            CutPaper.Material("Drop", static (x, y) => 0.6f - MathF.Sqrt(x * x * (1.3f + y) + (y + 0.2f) * (y + 0.2f) * 0.6f)));
        drops.StartSpeed = new ParticleNumber(2f, 4f);
        drops.Gravity = 1.4f;
        // Burst lets pieces spin up to 180 degrees a second either way; zero stops this, though
        // drops still start at a random angle.
        drops.AngularVelocity = 0f;
        return drops.Object;
    }

    /// <summary>Creates the stars that appear when an item is picked up.</summary>
    private static SceneObject Sparkle()
    {
        var stars = Burst("Sparkle", 12, 0.9f, new ParticleNumber(0.16f, 0.34f), ParticleShape.Cone(35f, 0.3f), Gold, Cream,
            CutPaper.Material("Star", static (x, y) => 0.16f - MathF.Abs(x * y) * 1.4f - 0.16f * (x * x + y * y)));
        (stars.StartSpeed, stars.Gravity) = (new ParticleNumber(0.8f, 1.8f), -0.1f);
        return stars.Object;
    }

    /// <summary>Creates five cracks around a hole. The component that opens the hole decides which of them are visible.</summary>
    internal static SceneObject Cracks()
    {
        // The fixed seed gives the same cracks on each build. The draws happen in sequence, so
        // adding or moving one changes the shape of what follows.
        var random = new RandomSource(11);
        var cracks = new SceneObject("Cracks");
        var dark = new Material("Level/Paper") { Name = "Crack" };
        for (var i = 0; i < 5; i++)
        {
            var card = new Card { Fineness = 1f }.Paint(Ink);
            // Starts 0.35 from the centre, which leaves room for the hole, and slightly above the
            // ground so that the two surfaces do not coincide.
            var (at, wide) = (new Vector3(0f, 0.012f, 0.35f), 0.13f);
            for (var k = 0; k < 5; k++)
            {
                // Steps outwards by 0.14 to 0.26 with a sideways jitter. After five steps the
                // crack ends between 1.05 and 1.65 from the centre.
                var to = at + new Vector3(random.Range(-0.16f, 0.16f), 0f, random.Range(0.14f, 0.26f));
                var narrow = wide * 0.68f;
                // The far edge of this piece becomes the near edge of the next, so the crack has
                // no gaps. Its width shrinks from 0.13 through 0.088 and 0.060 to 0.019 at the
                // tip.
                card.Side(at + Vector3.Left * (wide / 2f), to + Vector3.Left * (narrow / 2f), to + Vector3.Right * (narrow / 2f),
                    at + Vector3.Right * (wide / 2f));
                (at, wide) = (to, narrow);
            }

            var crack = new SceneObject($"Crack{i + 1}");
            crack.Transform.SetParent(cracks.Transform, keepWorldPlacement: false);
            // Spaces the cracks 72 degrees apart, a fifth of the circle. With 14 degrees of jitter
            // either way, neighbours stay at least 44 degrees apart and do not swap places.
            crack.Transform.LocalRotation = Quaternion.Euler(0f, i * 72f + random.Range(-14f, 14f), 0f);
            crack.Add<MeshFilter>().SharedMesh = card.Fold(crack.Name);
            crack.Add<MeshRenderer>().SharedMaterial = dark;
        }

        return cracks;
    }

    /// <summary>Makes an effect poolable; it returns to the pool automatically. The pieces fly along the object's up axis.</summary>
    internal static OneShotParticles OneShot(SceneObject burst)
    {
        var shot = new SceneObject(burst.Name).Add<OneShotParticles>();
        burst.Transform.SetParent(shot.Transform);
        var systems = new List<ParticleSystem>();
        burst.GetAllInChildren(systems);
        // Burst does not set this flag, so it is cleared here, in nested systems too, to leave the
        // start to the wrapper.
        foreach (var system in systems) system.PlayOnCreation = false;
        // Only the first system found becomes the target. An effect without a particle system
        // fails here with an exception, because the list is empty.
        shot.targetParticles = systems[0];
        return shot;
    }

    /// <summary>Creates a particle system that emits the given number of pieces upwards, once.</summary>
    private static ParticleSystem Burst(string name, int count, float lifetime, ParticleNumber size, ParticleShape shape, Color from,
        Color to, Material material)
    {
        var burst = new SceneObject(name).Add<ParticleSystem>();
        // Turns the cone from the forward axis to straight up.
        burst.Transform.Rotation = Quaternion.Euler(-90f, 0f, 0f);
        burst.Loop = false;
        burst.Duration = lifetime;
        burst.MaxParticles = count;
        burst.EmissionRate = 0f;
        // The whole count comes out at time zero; with a rate of zero nothing follows.
        burst.Bursts = [new ParticleBurst(0f, count)];
        burst.Shape = shape;
        // Lives vary from 60 to 100 percent of the given time, so the pieces do not vanish
        // together.
        burst.StartLifetime = new ParticleNumber(lifetime * 0.6f, lifetime);
        burst.StartSize = size;
        (burst.StartRotation, burst.AngularVelocity) = (new ParticleNumber(0f, 360f), new ParticleNumber(-180f, 180f));
        // Pieces pop from 0.6 to full size in the first 15 percent of their life, then shrink to
        // nothing, so they need no fade.
        burst.SizeOverLifetime = new Curve(new CurveKey(0f, 0.6f), new CurveKey(0.15f, 1f), new CurveKey(0.6f, 0.9f), new CurveKey(1f, 0f));
        burst.StartColor = new ParticleColor(from, to);
        burst.Renderer.SharedMaterial = material;
        return burst;
    }

    /// <summary>
    /// Has the same name and formula as the chip in Bursts.Add. Changing one alone would leave two
    /// different shapes under one name.
    /// </summary>
    private static Material Triangle() =>
        CutPaper.Material("Chip", static (x, y) => Math.Min(y + 0.5f, 0.6f - MathF.Abs(x) * 1.3f - y * 0.7f));
}
