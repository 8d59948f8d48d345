/*
 * Builds the pooled particle bursts, ribbons, arc and star marks of combat as templates and hands
 * them out through static properties. Add has to run first: it cuts the shared paper materials,
 * then passes makers to Keep or straight to the bundle. The particle makers start from Make, which
 * sets the common values, and then change what differs. Keep files its result in Made by name, and
 * Get reads it back for the properties and for SplintersOf and DropsOf. The registered reset
 * empties this state, so the getters give null or an empty array until Add runs again.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>
/// Particle effects and trails for hits, landings and falls. Bursts are pooled, point along the normal of the surface that was hit, and
/// return to the pool automatically. All templates are null until the effects bundle is built.
/// </summary>
public static class Bursts
{
    private static readonly Color Cream = new(1f, 0.95f, 0.80f), Gold = new(1f, 0.76f, 0.30f), Scarf = new(0.86f, 0.20f, 0.19f);

    /// <summary>
    /// The names are the endings of keys: Brown is filed as SplintersBrown, and SplintersOf finds
    /// it only with the same spelling and case. A name that is not listed here gives null.
    /// </summary>
    private static readonly (string Name, Color Color)[] SplinterColors =
    [
        ("Brown", new(0.56f, 0.36f, 0.22f)), ("DarkBlue", new(0.20f, 0.24f, 0.48f)), ("Yellow", new(0.96f, 0.80f, 0.30f)),
        ("Blue", new(0.34f, 0.56f, 0.86f)),
        ("Turquoise", new(0.30f, 0.76f, 0.74f)), ("Beige", new(0.90f, 0.82f, 0.66f)), ("Orange", new(0.95f, 0.55f, 0.22f)),
        ("Grey", new(0.62f, 0.62f, 0.66f)),
        ("Web", new(0.88f, 0.88f, 0.94f)), ("Teal", new(0.18f, 0.52f, 0.54f)),
    ];

    /// <summary>
    /// Works like the splinter table, with the prefix Drops. Add also tests for the name Red to
    /// attach the milder colours, so renaming that entry would lose them.
    /// </summary>
    private static readonly (string Name, Color Color)[] DropColors =
        [("Green", new(0.46f, 0.76f, 0.32f)), ("Lilac", new(0.72f, 0.56f, 0.86f)), ("Olive", new(0.52f, 0.54f, 0.26f)),
            ("Red", new(0.84f, 0.24f, 0.24f))];

    /// <summary>
    /// Holds the bursts made through Keep by their bare name, without the folder that the template
    /// path has.
    /// </summary>
    private static readonly Dictionary<string, OneShotParticles> Made = [];

    /// <summary>
    /// Registers the reset when the class is first used. It has to cover both the entries in Made
    /// and the properties that Add sets directly. A new property of the second kind needs its own
    /// line here, or it keeps its old template after a reset.
    /// </summary>
    static Bursts() => CleanStart.Register(static () =>
    {
        Made.Clear();
        Farewell = null;
        Trail = null;
        BladeTrail = null;
        Arc = null;
        Swish = null;
        // Empty rather than null, so callers can loop over it without a test.
        Marks = [];
    });

    /// <summary>Flash for the frame in which a blade hits its target. It starts at its full size.</summary>
    public static OneShotParticles? Spark => Get(nameof(Spark));

    /// <summary>Ring that spreads from the point of a hit when the target takes damage.</summary>
    public static OneShotParticles? Ring => Get(nameof(Ring));

    /// <summary>Large sparks that fly back towards the hero when his blade bounces off.</summary>
    public static OneShotParticles? Clash => Get(nameof(Clash));

    /// <summary>
    /// The property names double as keys, so they have to match the names given to Keep in Add.
    /// </summary>
    public static OneShotParticles? HotSparks => Get(nameof(HotSparks));
    public static OneShotParticles? Dust => Get(nameof(Dust));
    public static OneShotParticles? Pollen => Get(nameof(Pollen));
    public static OneShotParticles? Notes => Get(nameof(Notes));

    /// <summary>Steam rings that rise from a pipe and grow.</summary>
    public static OneShotParticles? Steam => Get(nameof(Steam));

    /// <summary>Paper scraps for the death of the hero.</summary>
    public static DirectedParticleBurst? Farewell { get; private set; }

    /// <summary>Red ribbon behind the hero while he dodges.</summary>
    public static DodgeTrail? Trail { get; private set; }

    /// <summary>Ribbon behind a blade, from its middle to its tip.</summary>
    public static WeaponTrailPoolable? BladeTrail { get; private set; }

    /// <summary>Ribbon behind a long, heavy object that falls or swings down.</summary>
    public static VisualTrail? Swish { get; private set; }

    /// <summary>Arc that a blade leaves in the air: a broad sweep to the left with a bright leading edge.</summary>
    public static Transform? Arc { get; private set; }

    /// <summary>Stars that float above a heavy hit for a moment.</summary>
    public static HitIndicator[] Marks { get; private set; } = [];

    public static OneShotParticles? SplintersOf(string color) => Get($"Splinters{color}");
    public static OneShotParticles? DropsOf(string color) => Get($"Drops{color}");

    internal static void Add(BundlePlan bundle)
    {
        // Positive inside a triangle whose base lies at y = -0.5, reaching 0.73 to either side,
        // and whose tip is at y = 0.86. Taking the smaller value keeps only the area where both
        // conditions hold.
        var chip = CutPaper.Material("Chip", static (x, y) => Math.Min(y + 0.5f, 0.6f - MathF.Abs(x) * 1.3f - y * 0.7f));
        // The factor 1.3 + y makes the width count more towards the top, so the drop tapers
        // upwards. It reaches from y = -0.97 to 0.57.
        var drop = CutPaper.Material("Drop", static (x, y) => 0.6f - MathF.Sqrt(x * x * (1.3f + y) + (y + 0.2f) * (y + 0.2f) * 0.6f));
        // A circle with six lobes: the sine term cuts the radius from 0.98 at the bulges to 0.81
        // in the notches. At 30 degrees the sine is 1 and nothing is cut; at 0 degrees the full
        // 0.17 is.
        var puff = CutPaper.Material("Puff", static (x, y) =>
            0.98f - MathF.Sqrt(x * x + y * y) - 0.17f * (1f - MathF.Abs(MathF.Sin(3f * MathF.Atan2(y, x)))));
        // Index 0 holds the star with five points, 1 the one with seven and 2 the one with nine,
        // so the order of this list decides which star a caller gets.
        Marks = Array.ConvertAll((int[])[5, 7, 9], points => bundle.AddTemplate($"Bursts/Mark{points}", () => MakeMark(points)));
        Keep(bundle, nameof(Spark), static () => MakeSpark());
        Keep(bundle, nameof(Ring), static () => MakeRing());
        // Captures chip, so the sparks and the splinters below share one material.
        Keep(bundle, nameof(HotSparks), () => Fly(12, 0.35f, (0.06f, 0.13f), (2.5f, 5f), Gold, Color.White, chip, lift: 35f));
        Keep(bundle, nameof(Clash), static () => MakeClash());
        Keep(bundle, nameof(Dust), () =>
            Rise(10, 0.6f, (0.22f, 0.42f), (0.5f, 1.3f), Cream, new Color(0.84f, 0.78f, 0.78f), puff, angle: 84f));
        Keep(bundle, nameof(Pollen), () =>
            Rise(12, 0.9f, (0.16f, 0.32f), (0.5f, 1.2f), new Color(1f, 0.86f, 0.50f), Cream, puff, angle: 50f));
        Keep(bundle, nameof(Notes), static () => MakeNotes());
        Keep(bundle, nameof(Steam), static () => MakeSteam());
        // The loop variables are new in each pass, so each maker keeps its own colour even if it
        // runs after the loop.
        foreach (var (name, color) in SplinterColors)
            Keep(bundle, $"Splinters{name}", () =>
                Fly(8, 0.4f, (0.12f, 0.22f), (2f, 4.2f), color, Color.Lerp(color, Color.White, 0.35f), chip, lift: 30f));
        foreach (var (name, color) in DropColors)
            Keep(bundle, $"Drops{name}", () =>
            {
                var drops = Fly(9, 0.45f, (0.10f, 0.20f), (1.8f, 3.6f), color, Color.Lerp(color, Color.Black, 0.2f), drop, lift: 40f);
                // Shows ink instead of red drops if the player has turned violent effects off.
                if (name == "Red")
                    drops.Object.Add<LowViolenceParticleSystem>().lowViolenceGradient =
                        new Gradient([new Gradient.ColorKey(new Color(0.2f, 0.6f, 0.9f), 0f)], [new Gradient.AlphaKey(1f, 0f)]);
                return drops;
            });
        Farewell = bundle.AddTemplate("Bursts/Farewell", static () => MakeFarewell());
        Trail = bundle.AddTemplate("Bursts/Trail", static () => MakeTrail());
        BladeTrail = bundle.AddTemplate("Bursts/Blade trail", static () =>
        {
            var trail = new SceneObject("Blade trail").Add<WeaponTrailPoolable>();
            trail.trail = trail.Object.Add<RibbonTrail>();
            (trail.trail.Width, trail.trail.Seconds) = (0.4f, 0.18f);
            return trail;
        });
        Swish = bundle.AddTemplate("Bursts/Swish", static () =>
        {
            var ribbon = new SceneObject("Swish").Add<RibbonTrail>();
            (ribbon.Seconds, ribbon.Color) = (0.28f, Cream.WithAlpha(0.5f));
            return ribbon.Object.Add<VisualTrail>();
        });
        Arc = bundle.AddTemplate("Bursts/Arc", static () => MakeArc()).Transform;
    }

    /// <summary>
    /// An unknown name, or one asked for before Add or after a reset, gives null instead of an
    /// exception, so callers need a null test.
    /// </summary>
    private static OneShotParticles? Get(string name) => Made.GetValueOrDefault(name).OrNull();

    private static HitIndicator MakeMark(int points)
    {
        // Counts angles in rays, clockwise from straight up. With five points one ray is 72
        // degrees, so On(0, 0.34) is the tip (0, 0.34) and On(0.5, 0.15) lies 36 degrees to the
        // right, closer in.
        Vector2 On(float ray, float away)
        {
            var (sin, cos) = MathF.SinCos(ray * MathF.Tau / points);
            return new Vector2(sin, cos) * away;
        }

        var card = new Card { Fineness = 1f }.Paint(Gold);
        // Neighbouring triangles meet, because each ends half a ray further on, where the next
        // begins. The last one meets the first, as the angle wraps after a full turn.
        for (var ray = 0; ray < points; ray++) card.Cutout(0.03f, default, On(ray - 0.5f, 0.15f), On(ray, 0.34f), On(ray + 0.5f, 0.15f));

        var mark = new SceneObject("HitMark").Add<HitIndicator>();
        (mark.fadeOutDuration, mark.fadeOutInterpolation) = (0.6f, Interpolation.QuadraticEaseIn);
        mark.moveOffset = new Vector3(0f, 0.6f, 0f);
        // Equals the fade time, so the star comes to rest just as it vanishes. Changing one of the
        // two alone would let it hang still or disappear in motion.
        mark.moveDuration = 0.6f;
        mark.moveInterpolation = Interpolation.QuadraticEaseOut;
        var star = new SceneObject("Star");
        // Parented before the local position and rotation are set, since those count relative to
        // the mark.
        star.Transform.SetParent(mark.Transform);
        (star.Transform.LocalPosition, star.Transform.LocalRotation) = (new Vector3(0f, 0.9f, 0f), Views.Rotation);
        star.Add<MeshFilter>().SharedMesh = card.Fold("HitMark");
        var paper = new Material("Level/Paper") { Name = "HitMark" };
        // The star becomes transparent when it fades out. Setting its opacity here makes the engine prepare the transparent shader before
        // the first hit.
        paper.SetFloat("_Opacity", 1f);
        star.Add<MeshRenderer>().SharedMaterial = paper;
        return mark;
    }

    /// <summary>
    /// Wraps the particle system from make in a OneShotParticles root, and this root is what
    /// callers get. A second call with the same name replaces the entry in Made.
    /// </summary>
    private static void Keep(BundlePlan bundle, string name, Func<ParticleSystem> make) =>
        Made[name] = bundle.AddTemplate($"Bursts/{name}", () =>
    {
        var burst = new SceneObject(name).Add<OneShotParticles>();
        burst.targetParticles = make();
        // Keeps the tilt that makers such as Fly and Rise have set on the system, and leaves the
        // root's own rotation free for aiming the burst.
        burst.targetParticles.Transform.SetParent(burst.Transform, keepWorldPlacement: true);
        return burst;
    });

    /// <summary>Creates a burst that flies away from the attacker and upwards.</summary>
    private static ParticleSystem Fly(int count, float seconds, (float, float) size, (float, float) speed, Color from, Color to,
        Material material, float lift)
    {
        var burst = Make(count, seconds, size, speed, from, to, material, ParticleShape.Cone(38f, 0.08f));
        // Raises the cone by lift degrees and turns it half around. MakeClash leaves out the half
        // turn, so its glints fly the opposite way.
        burst.Transform.Rotation = Quaternion.Euler(-lift, 180f, 0f);
        (burst.Gravity, burst.AngularVelocity) = (1.1f, new ParticleNumber(-500f, 500f));
        return burst;
    }

    /// <summary>Creates a burst that rises from the ground.</summary>
    private static ParticleSystem Rise(int count, float seconds, (float, float) size, (float, float) speed, Color from, Color to,
        Material material, float angle)
    {
        // The angle decides the character of the burst: 84 degrees spreads dust almost flat over
        // the ground, while the 5 degrees in MakeSteam give a narrow column.
        var burst = Make(count, seconds, size, speed, from, to, material, ParticleShape.Cone(angle, 0.25f));
        burst.Transform.Rotation = Quaternion.Euler(-90f, 0f, 0f);
        return burst;
    }

    private static ParticleSystem MakeSpark()
    {
        // A star with four points: x * y is zero on the axes, so the tips reach 1 there, while on
        // the diagonals the shape ends 0.34 from the centre.
        var star = CutPaper.Material("Spark", static (x, y) => 0.20f - MathF.Abs(x * y) * 3f - 0.2f * (x * x + y * y));
        // A single particle without speed stays at the point of the hit. It lives only 0.084 to
        // 0.12 seconds.
        var spark = Make(1, 0.12f, (1.5f, 1.7f), (0f, 0f), Color.White, Cream, star, ParticleShape.Point);
        spark.SizeOverLifetime = new Curve(new CurveKey(0f, 1f), new CurveKey(0.5f, 0.85f), new CurveKey(1f, 0.1f));
        return spark;
    }

    private static ParticleSystem MakeClash()
    {
        // The same kind of star as in MakeSpark with a slimmer waist, 0.25 on the diagonals
        // instead of 0.34.
        var glint = CutPaper.Material("Glint", static (x, y) => 0.13f - MathF.Abs(x * y) * 4f - 0.13f * (x * x + y * y));
        // White like steel, because gold stars stand for successful hits and experience.
        var clash = Make(14, 0.42f, (0.5f, 1f), (3.5f, 7.5f), Color.White, new Color(0.74f, 0.88f, 1f), glint,
            ParticleShape.Cone(65f, 0.05f));
        clash.Transform.Rotation = Quaternion.Euler(-35f, 0f, 0f);
        (clash.Gravity, clash.AngularVelocity) = (1.6f, new ParticleNumber(-500f, 500f));
        return clash;
    }

    private static ParticleSystem MakeRing()
    {
        var hoop = CutPaper.Material("Hoop", static (x, y) => 0.10f - MathF.Abs(MathF.Sqrt(x * x + y * y) - 0.82f));
        var ring = Make(1, 0.2f, (1.5f, 1.5f), (0f, 0f), Gold, Gold, hoop, ParticleShape.Point);
        ring.SizeOverLifetime = new Curve(new CurveKey(0f, 0.45f), new CurveKey(0.6f, 0.95f), new CurveKey(1f, 1f));
        // The size curve ends at full size, so the ring cannot vanish by shrinking and has to
        // fade: it stays opaque for 40 percent of its life, then falls to zero.
        ring.ColorOverLifetime = new Gradient([new Gradient.ColorKey(Color.White, 0f)],
            [new Gradient.AlphaKey(1f, 0f), new Gradient.AlphaKey(1f, 0.4f), new Gradient.AlphaKey(0f, 1f)]);
        return ring;
    }

    private static ParticleSystem MakeNotes()
    {
        var note = CutPaper.Material("Note", static (x, y) =>
        {
            // The head is an ellipse around (-0.2, -0.5). The stem runs from y = -0.52 to 0.72 and
            // starts inside the head, so the two join without a gap.
            float head = 0.30f - MathF.Sqrt((x + 0.2f) * (x + 0.2f) + (y + 0.5f) * (y + 0.5f) * 1.7f),
                stem = Math.Min(0.07f - MathF.Abs(x - 0.04f), 0.62f - MathF.Abs(y - 0.1f));
            // The larger value unites the parts, and the smaller one trims the flag to x between
            // 0.02 and 0.42.
            return Math.Max(Math.Max(head, stem), Math.Min(0.10f - MathF.Abs(y - 0.62f + x * 0.5f), 0.2f - MathF.Abs(x - 0.22f)));
        });
        // Make starts particles at any angle, so the next step narrows this to 20 degrees either
        // way and keeps the notes upright. At 40 degrees a second, a note turns at most 44 degrees
        // more in its 1.1 seconds.
        var notes = Rise(5, 1.1f, (0.3f, 0.44f), (0.8f, 1.6f), Gold, Scarf, note, 45f);
        (notes.StartRotation, notes.AngularVelocity) = (new ParticleNumber(-20f, 20f), new ParticleNumber(-40f, 40f));
        return notes;
    }

    /// <summary>Creates steam that rises until it is stopped.</summary>
    internal static ParticleSystem MakePlume()
    {
        var puff = CutPaper.Material("Plume", static (x, y) =>
            0.9f - MathF.Sqrt(x * x + y * y) - 0.14f * (1f - MathF.Abs(MathF.Sin(2.5f * MathF.Atan2(y, x)))));
        var plume = Make(60, 1.3f, (0.24f, 0.5f), (1.1f, 1.9f), Color.White, Cream, puff, ParticleShape.Cone(14f, 0.05f));
        plume.Loop = true;
        // With lives of at most 1.3 seconds, about 23 puffs exist at once, well below the limit of
        // 60.
        plume.EmissionRate = 18f;
        // Removes the burst that Make adds, which would throw out 60 puffs at once.
        plume.Bursts = [];
        plume.SizeOverLifetime = new Curve(new CurveKey(0f, 0.4f), new CurveKey(0.5f, 1f), new CurveKey(1f, 1.3f));
        plume.ColorOverLifetime = new Gradient([new Gradient.ColorKey(Color.White, 0f)],
            [new Gradient.AlphaKey(0.85f, 0f), new Gradient.AlphaKey(0.5f, 0.5f), new Gradient.AlphaKey(0f, 1f)]);
        plume.Transform.Rotation = Quaternion.Euler(-90f, 0f, 0f);
        // PlayOnCreation is still false from Make, so the plume has to be started by its user.
        return plume;
    }

    private static ParticleSystem MakeSteam()
    {
        var hoop = CutPaper.Material("Steam", static (x, y) => 0.19f - MathF.Abs(MathF.Sqrt(x * x + y * y) - 0.72f));
        var rings = Rise(4, 2.6f, (0.55f, 0.85f), (0.7f, 0.9f), Color.White, Cream, hoop, angle: 5f);
        // Replaces the single burst of four by one ring every 0.22 seconds. Even the shortest life
        // is 1.82 seconds, so all four are in the air together and just fit the limit of four set
        // through Rise.
        rings.Bursts = [new ParticleBurst(0f, 1), new ParticleBurst(0.22f, 1), new ParticleBurst(0.44f, 1), new ParticleBurst(0.66f, 1)];
        rings.SizeOverLifetime = new Curve(new CurveKey(0f, 0.25f), new CurveKey(0.6f, 0.9f), new CurveKey(1f, 1.1f));
        rings.ColorOverLifetime = new Gradient([new Gradient.ColorKey(Color.White, 0f)],
            [new Gradient.AlphaKey(0.9f, 0f), new Gradient.AlphaKey(0.7f, 0.5f), new Gradient.AlphaKey(0f, 1f)]);
        return rings;
    }

    private static DirectedParticleBurst MakeFarewell()
    {
        var farewell = new SceneObject("Farewell").Add<DirectedParticleBurst>();
        var scrap = CutPaper.Material("Scrap", static (x, y) => Math.Min(0.72f - MathF.Abs(x + 0.2f * y), 0.6f - MathF.Abs(y - 0.15f * x)));
        var scraps = Make(26, 1.4f, (0.14f, 0.34f), (1f, 1f), Cream, Scarf, scrap, ParticleShape.Box(new Vector3(0.5f, 0.5f, 1.3f)));
        // The tilt stands the long side of the box upright. Centred at 0.7 with a length of 1.3,
        // it covers heights from 0.05 to 1.35, about that of a figure.
        scraps.Transform.SetPlacement(new Vector3(0f, 0.7f, 0f), Quaternion.Euler(-90f, 0f, 0f));
        scraps.Transform.SetParent(farewell.Transform, keepWorldPlacement: true);
        scraps.AngularVelocity = new ParticleNumber(-260f, 260f);
        (farewell.startVelocity, farewell.endVelocity) = (2.4f, 0.5f);
        (farewell.minimumRandomFactor, farewell.maximumRandomFactor) = (0.15f, 1f);
        return farewell;
    }

    private static DodgeTrail MakeTrail()
    {
        var trail = new SceneObject("Trail").Add<DodgeTrail>();
        trail.trail = trail.Object.Add<RibbonTrail>();
        trail.trail.Width = 0.34f;
        trail.trail.Seconds = 0.24f;
        trail.trail.Color = Scarf.WithAlpha(0.75f);
        return trail;
    }

    private static MeshRenderer MakeArc()
    {
        const int pieces = 24;
        const float half = 78f, inner = 0.55f, outer = 1.85f;
        // 24 pieces need 25 pairs of corners, so 50 corners, and two triangles per piece, so 144
        // indices.
        var (corners, places, triangles) = (new Vector3[2 * pieces + 2], new Vector2[2 * pieces + 2], new int[6 * pieces]);
        for (var i = 0; i <= pieces; i++)
        {
            var part = i / (float)pieces;
            // Runs from 78 degrees on the right through straight ahead to -78 on the left, in
            // steps of 6.5. The texture follows the same direction through part, with 0 on the
            // inner edge and 1 on the outer.
            var (sine, cosine) = MathF.SinCos(Angles.ToRadians(half - 2f * half * part));
            (corners[2 * i], corners[2 * i + 1]) = (new Vector3(sine * inner, 0f, cosine * inner),
                new Vector3(sine * outer, 0f, cosine * outer));
            (places[2 * i], places[2 * i + 1]) = (new Vector2(part, 0f), new Vector2(part, 1f));
            // The last pair has no successor and adds no triangles; piece 23 already uses corners
            // 46 to 49. Both triangles run round in the same direction, so the strip faces one
            // way.
            if (i < pieces) ((int[])[2 * i, 2 * i + 1, 2 * i + 3, 2 * i, 2 * i + 3, 2 * i + 2]).CopyTo(triangles, 6 * i);
        }

        var arc = new SceneObject("Arc").Add<MeshRenderer>();
        arc.Object.Add<MeshFilter>().SharedMesh = new Mesh("Arc") { Vertices = corners, Uvs = places, Triangles = triangles };
        arc.SharedMaterial = new Material("Level/Slash") { Name = "Arc", Color = Cream };
        // The arc stays invisible until its renderer is enabled.
        arc.Enabled = false;
        return arc;
    }

    private static ParticleSystem Make(
        int count, float seconds, (float Least, float Most) size, (float Least, float Most) speed, Color from, Color to, Material material,
        ParticleShape shape)
    {
        var burst = new SceneObject("Pieces").Add<ParticleSystem>();
        burst.Loop = false;
        // Keeps a new copy from bursting as soon as it is created; it has to be played.
        burst.PlayOnCreation = false;
        burst.Duration = seconds;
        // Matches the burst below, so a maker that wants more particles has to raise both.
        burst.MaxParticles = count;
        burst.EmissionRate = 0f;
        burst.Bursts = [new ParticleBurst(0f, count)];
        (burst.Shape, burst.StartLifetime) = (shape, new ParticleNumber(seconds * 0.7f, seconds));
        (burst.StartSize, burst.StartSpeed) = (new ParticleNumber(size.Least, size.Most), new ParticleNumber(speed.Least, speed.Most));
        burst.StartRotation = new ParticleNumber(0f, 360f);
        burst.SizeOverLifetime = new Curve(new CurveKey(0f, 1f), new CurveKey(0.6f, 0.85f), new CurveKey(1f, 0f));
        (burst.StartColor, burst.Renderer.SharedMaterial) = (new ParticleColor(from, to), material);
        return burst;
    }
}
