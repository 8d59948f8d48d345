using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Templates of the orbs that enemies and chests drop: hearts heal the hero, and stars give experience.</summary>
public static class Orbs
{
    private const float HoverHeight = 0.42f;

    private static readonly Color Red = new(0.90f, 0.22f, 0.20f), Blue = new(0.30f, 0.58f, 0.95f), Gold = new(1f, 0.76f, 0.30f),
        Cream = new(1f, 0.95f, 0.80f);

    static Orbs() => CleanStart.Register(static () => (Health, Experience) = (null, null));

    /// <summary>Template of a heart; null until the effects bundle has been built.</summary>
    public static HealthOrb? Health { get; private set; }
    public static XPOrb? Experience { get; private set; }

    internal static void Add(BundlePlan bundle)
    {
        var trail = bundle.AddTemplate("Orbs/Trail", static () => MakeTrail());
        Health = bundle.AddTemplate("Orbs/Health", () => MakeHealth(trail));
        Experience = bundle.AddTemplate("Orbs/Experience", static () => MakeExperience());
    }

    /// <summary>Returns the settings with which orbs are spawned: they fly in an arc, and each lands at its own free position.</summary>
    public static OrbSpawnInfo Spill(Orb? orb, float radius = 1f, Vector3 offset = default) => new()
    {
        orbTemplate = orb,
        originOffset = offset,
        randomRadius = radius,
        height = 1.1f,
        moveDuration = 0.45f,
        moveInterpolation = new ExtendedCurve(Interpolation.Linear),
    };

    /// <summary>Creates the paths on which orbs fly to the hero: over his left or right shoulder, or low from the front.</summary>
    public static OrbPaths PathsTo(SceneObject hero)
    {
        var paths = new SceneObject("Orb paths").Add<OrbPaths>();
        paths.Transform.SetParent(hero.Transform, keepWorldPlacement: false);
        foreach (var (name, over) in (ReadOnlySpan<(string, Vector3)>)[("Left", new(-0.9f, 1.7f, 0.2f)), ("Right", new(0.9f, 1.7f, 0.2f)),
            ("Ahead", new(0f, 1.1f, 1f))])
        {
            var path = new SceneObject(name).Add<BezierLine>();
            path.Transform.SetParent(paths.Transform, keepWorldPlacement: false);
            Point(path, "1", over, over.Normalized * -0.3f);
            Point(path, "2", new Vector3(0f, 0.8f, 0f), over * 0.4f);
            path.Initialize();
            path.Bake();
        }

        return paths;
    }

    private static void Point(BezierLine path, string name, Vector3 at, Vector3 handle)
    {
        var point = new SceneObject(name).Add<BezierPoint>();
        point.Transform.SetParent(path.Transform, keepWorldPlacement: false);
        (point.Transform.LocalPosition, point.LocalControlPoint1) = (at, handle);
    }

    private static HealthOrb MakeHealth(VisualTrail trail)
    {
        var shape = Token("Heart", static card =>
        {
            Heart(card.Paint(Red), 0.09f, 1f);
            Heart(card.Paint(Color.Lerp(Red, Cream, 0.35f)).At(-0.055f, 0.075f, -0.05f), 0.02f, 0.34f);
        });
        var orb = Make<HealthOrb>("Health orb", shape, Red);
        orb.valuePoints = 1;
        orb.towardsHealthBarDuration = 0.55f;
        orb.healthBarPathInterpolation = new ExtendedCurve(Interpolation.SineEaseInOut);
        orb.towardsHealthBarInterpolator = Tween(orb.Object, "To the gauge", 0.5f, Shrink(shape, 1f, 0.6f));
        orb.trailRenderer = trail;
        orb.trailPoints = [Mark(orb, -0.1f), Mark(orb, 0.1f)];
        orb.trailFadeOutDuration = 0.3f;
        orb.particles = [Glitter(orb)];
        return orb;
    }

    private static XPOrb MakeExperience()
    {
        var shape = Token("Star", static card =>
        {
            Span<Vector2> disc = stackalloc Vector2[12];
            for (var i = 0; i < disc.Length; i++) disc[i] = Turned(i / 12f, 0.24f);
            card.Paint(Blue).Cutout(0.07f, disc);
            card.Paint(Gold).At(0f, 0f, -0.045f);
            for (var ray = 0; ray < 5; ray++)
                card.Cutout(0.03f, Vector2.Zero, Turned((ray - 0.5f) / 5f, 0.085f), Turned(ray / 5f, 0.2f),
                    Turned((ray + 0.5f) / 5f, 0.085f));
        });
        var orb = Make<XPOrb>("Experience orb", shape, Blue);
        orb.valuePoints = 1;
        return orb;
    }

    private static T Make<T>(string name, Transform shape, Color color) where T : Orb
    {
        // On this layer, the orb's first trigger only detects the hero. The trigger must not react to the ground, because it is also used
        // to test whether a position is free for the orb.
        var thing = new SceneObject(name) { Layer = GameLayers.Orbs };
        thing.Add<RigidBody>().IsKinematic = true;
        thing.Add<ControlledTransform>();
        var ball = thing.Add<SphereCollider>();
        ball.IsTrigger = true;
        ball.Radius = 0.5f;
        ball.Center = new Vector3(0f, HoverHeight, 0f);
        // The second trigger is larger, because the camera looks down: the hero seems to touch an orb while he still stands behind it.
        var reach = thing.Add<SphereCollider>();
        reach.IsTrigger = true;
        reach.Radius = 0.95f;
        reach.Center = ball.Center;
        shape.SetParent(thing.Transform, keepWorldPlacement: false);
        shape.LocalPosition = new Vector3(0f, HoverHeight, 0f);
        Cast.Shade(thing, 0.3f);

        var orb = thing.Add<T>();
        orb.spillSound = thing.Source("OrbRise", Mixing.Foes, volume: 1f);
        (orb.duration, orb.durationBeforeDespawn) = (0.22f, float.PositiveInfinity);
        orb.pathInterpolation = new ExtendedCurve(Interpolation.QuadraticEaseIn);
        var light = thing.Add<RendererColorInterpolatee>();
        light.renderer = shape.Get<MeshRenderer>()!;
        light.toModify = "_ExtraColor";
        light.originColor = color.WithAlpha(0f);
        light.destinationColor = Cream.WithAlpha(0.8f);
        orb.colorInterpolator = Tween(thing, "Touched", 0.08f, light);
        return orb;
    }

    private static void Heart(Card card, float thick, float size)
    {
        Span<Vector2> half = [new(0f, 0.12f), new(0.05f, 0.19f), new(0.125f, 0.21f), new(0.20f, 0.17f), new(0.235f, 0.09f), new(0.215f, 0f),
            new(0.13f, -0.12f), new(0f, -0.25f)];
        foreach (ref var corner in half) corner *= size;
        card.Cutout(thick, half);
        // The second half of the heart is the mirror image of the first one. Mirroring reverses the order of the corners, so the order is
        // reversed again.
        foreach (ref var corner in half) corner.x = -corner.x;
        half.Reverse();
        card.Cutout(thick, half);
    }

    /// <summary>Returns a point on a circle. The angle is in full rotations, clockwise from the top.</summary>
    private static Vector2 Turned(float turns, float far) => new(far * MathF.Sin(turns * MathF.Tau), far * MathF.Cos(turns * MathF.Tau));

    /// <summary>Creates a paper shape that leans back towards the camera and sways slightly.</summary>
    private static Transform Token(string name, Action<Card> cut)
    {
        var card = new Card { Fineness = 1f };
        cut(card);
        var shape = new SceneObject(name) { Layer = GameLayers.Orbs };
        shape.Add<MeshFilter>().SharedMesh = card.Fold(name);
        var paper = new Material("Level/Paper") { Name = name };
        paper.SetFloat("_GlowAmt", 0.15f);
        shape.Add<MeshRenderer>().SharedMaterial = paper;
        shape.Transform.LocalRotation = Quaternion.Euler(32f, 0f, 0f);
        var swaying = shape.Add<Swaying>();
        swaying.way = new Vector3(0f, 0.05f, 0f);
        swaying.degrees = new Vector3(0f, 24f, 0f);
        swaying.seconds = 2.4f;
        return shape.Transform;
    }

    private static TInterpolator Tween(SceneObject thing, string name, float seconds, Component driven)
    {
        var holder = new SceneObject(name);
        holder.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        var tween = holder.Add<TInterpolator>();
        tween.durationIn = seconds;
        tween.durationOut = seconds;
        tween.interpolateeBehaviours = [driven];
        return tween;
    }

    private static LocalScaleInterpolatee Shrink(Transform shape, float from, float to)
    {
        var size = shape.Object.Add<LocalScaleInterpolatee>();
        size.min = from;
        size.max = to;
        size.target = shape.Object.Add<ControlledTransform>();
        return size;
    }

    private static Transform Mark(Orb orb, float x)
    {
        var mark = new SceneObject("Trail").Transform;
        mark.SetParent(orb.Transform, keepWorldPlacement: false);
        mark.LocalPosition = new Vector3(x, HoverHeight, 0f);
        return mark;
    }

    private static ParticleSystem Glitter(Orb orb)
    {
        var glitter = new SceneObject("Glitter").Add<ParticleSystem>();
        glitter.Transform.SetParent(orb.Transform, keepWorldPlacement: false);
        (glitter.Transform.LocalPosition, glitter.Transform.LocalRotation) = (new Vector3(0f, 0.2f, 0f), Quaternion.Euler(-90f, 0f, 0f));
        glitter.MaxParticles = 8;
        glitter.EmissionRate = 4f;
        glitter.StartLifetime = 0.9f;
        glitter.StartSize = new ParticleNumber(0.05f, 0.09f);
        glitter.StartSpeed = 0.5f;
        (glitter.Shape, glitter.StartColor) = (ParticleShape.Cone(12f, 0.2f), new ParticleColor(Cream, Gold));
        glitter.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.3f, 1f), new CurveKey(1f, 0f));
        glitter.Renderer.SharedMaterial = CutPaper.Material("Glitter", static (x, y) => 0.7f - MathF.Abs(x) - MathF.Abs(y));
        return glitter;
    }

    private static VisualTrail MakeTrail()
    {
        var trail = new SceneObject("Orb trail").Add<VisualTrail>();
        var ribbon = trail.Object.Add<RibbonTrail>();
        ribbon.Width = 0.2f;
        ribbon.Seconds = 0.3f;
        ribbon.Color = Red.WithAlpha(0.8f);
        return trail;
    }
}
