using System;
using Engine;
using QuenbyCore.Particles;

namespace Vimbrel.Content.W02;

/// <summary>
/// A character in the shape of a kettle. He is red-hot until the hero puts ice on his lid; then he cools down and pumps water.
/// </summary>
public sealed class Kettle : Machine
{
    private const int Hot = 0, Pumping = 1, Asleep = 2;
    private const string Stroke = "Stroke", Mood = "Mood", Body = "Kettle", Lid = Body + "/Lid", Handle = "Pump/Handle",
        Tin = "Tin";

    private static readonly InventoryItemType[] Ice =
        [InventoryItemType.ICECUBES, InventoryItemType.ICECUBES_02, InventoryItemType.ICECUBES_03, InventoryItemType.ICECUBES_04];

    private static readonly string[] Needles = [Body + "/Left needle", Body + "/Right needle"];

    private readonly Socket lid;

    /// <param name="story">The story variable that is set when the kettle has cooled down.</param>
    /// <param name="pump">Horizontal distance between the kettle and his pump. With 0, the kettle has no pump: he falls asleep, and the
    /// hero can take the ice from his lid again.</param>
    /// <param name="wantsBrothersIce">Whether he dreams of the ice on the lid of a sleeping kettle, because no other ice is left for
    /// him.</param>
    public Kettle(Scenery scenery, string name, Vector3 at, Variable story, float pump = 0f, bool wantsBrothersIce = false)
        : base(new SceneObject(name) { Transform = { Position = at } })
    {
        scenery.Light.Lamp(at + new Vector3(0f, 0.7f, -0.6f), 2.2f, new Color(1f, 0.45f, 0.22f), 0.5f);
        scenery.Light.Shade(at, 0.8f);
        scenery.Solid(Object, new Vector3(-0.6f, 0f, -0.6f), new Vector3(0.6f, 1.2f, 0.6f));
        var p = scenery.Palette;
        var body = scenery.Place(Body, KettleBody.Belly(new Color(1f, 0.36f, 0.16f)), default, 0f, Transform);
        scenery.Place("Details", KettleBody.Details(new Card { Fineness = 0.4f }, p), default, 0f, body.Transform);
        var rim = body.Below("Lid", Vector3.Up * 1.15f);
        scenery.Place(Tin, new Card { Fineness = 0.4f }.Paint(p.Gold).Cone(14, 0.44f, 0.34f, 0f, 0.09f), default, 0f, rim.Transform);
        for (var i = 0; i < 2; i++)
        {
            var needle = new Card { Fineness = 0.4f }.Paint(TownPaint.Signal).Cutout(0.01f, new(-0.03f, -0.03f), new(0f, 0.13f),
                new(0.03f, -0.03f));
            scenery.Place(Needles[i][(Body.Length + 1)..], needle, new Vector3(i * 0.48f - 0.24f, 0.74f, -0.76f), 0f, body.Transform);
        }

        if (pump != 0f) Pump(scenery, name, pump);

        // The kettle loses its red colour, and the needles of its gauges fall.
        var cools = body.Add<VertexColorPingable>();
        cools.colorMask = VertexColorPingable.ColorChannel.Red;
        cools.targetColor = new Color32(118, 0, 0, 255);
        cools.fadeTime = 1.2f;
        var feels = Part<AnimatorIntPingable>(Transform, name + " feels");
        (feels.controlledAnimator, feels.parameter) = (Tracks.Animate(Object, Moods(pump)), Mood);
        lid = Object.Takes(new Vector3(0f, 1.22f, 0f), new Vector3(0f, 0f, -1.15f), "OBJECT_KETTLEGUY", pump == 0f, Ice);
        // The kettle blocks the way to its front for a hero who comes from the side, so he can also use it from there.
        var places = Object.Get<Interactable>()!.interactNodesParent!;
        Starters.PlaceBefore(places, "Left", new Vector3(-0.95f, 0f, -0.7f));
        Starters.PlaceBefore(places, "Right", new Vector3(0.95f, 0f, -0.7f));
        // The hero can take the ice back from this kettle. While the ice is on the lid, the prompt therefore names the ice, otherwise the
        // kettle.
        if (pump == 0f)
        {
            var words = Object.Reads(("OBJECT_KETTLEGUY", "ACTION_PICK_UP"), ("OBJECT_ICECUBES", "ACTION_PICK_UP"));
            lid.Filled.Then(Order.Number(words, 1));
            lid.Emptied.Then(Order.Number(words, 0));
        }

        var glows = Object.Add<ShaderFloatLerp>();
        scenery.Keep(body, new Material("Level/Paper") { Name = "Hot copper" });
        glows.renderer = body.Get<MeshRenderer>();
        glows.shaderProperty = "_GlowAmt";
        glows.maxValue = 0.1f;
        glows.durationIn = 0.3f;
        glows.durationOut = 0.5f;
        Sigh();
        var steams = Steam(scenery, name, Rattle(rim));
        var noted = Part<VariablePingable>(Transform, name + " is cool");
        noted.variable = story;
        lid.Filled.Then(Object.Voice("IceDrop").Play, Object.Voice("Steam").Play.After(0.2f), Order.Switch(cools, true).After(0.3f),
            Order.Number(feels, pump == 0f ? Asleep : Pumping).After(0.3f), Order.Number(noted, 1), Order.Switch(steams, false),
            Order.Switch(Dream(scenery, name, steams, wantsBrothersIce), false));
    }

    /// <summary>Sent when the hero has put ice on the lid.</summary>
    public Signal Cools => lid.Filled;

    /// <summary>Makes the kettle let off steam on the first beat of each bar, and boil over when the hero hits it.</summary>
    private PingableRelay Steam(Scenery scenery, string name, Order rattles)
    {
        var steams = Part<PingableRelay>(Transform, name + " steams");
        var puff = Part<OneShotParticleSystemPingable>(Transform, name + " spout", new Vector3(1f, 1.2f, -0.2f));
        puff.particles = Bursts.Steam!;
        new Signal(steams.targets).Then(Order.To(puff));
        scenery.OnOne(name + " whistles").Then(Order.To(steams));
        var boils = Part<PingableRelay>(Transform, name + " boils over");
        new Signal(boils.targets).Then(Object.VoiceFor("KettleBoil", 1.6f)).Then(Order.To(steams), rattles);
        scenery.Strikeable(Object.Below(name + " belly"), new Vector3(0f, 0.7f, 0f), new Vector3(1.4f, 1.2f, 1.4f),
            StrikeEffect2.HitSpark, StrikeEffect2.SoundHitTin).Struck.Then(Order.To(boils));
        lid.Filled.Then(Order.Switch(boils, false));
        return steams;
    }

    /// <summary>Adds a thought bubble with ice cubes, which appears in every second puff of steam.</summary>
    private RendererPingable Dream(Scenery scenery, string name, PingableRelay steams, bool withBrother)
    {
        var card = new Card { Fineness = 1f };
        var facing = Views.Rotation;
        Card On(float x, float y, int layer) => card.At(facing * new Vector3(x, y, layer * -0.03f), facing);
        foreach (var (x, y, size) in ((float, float, float)[])[(0.62f, -0.74f, 0.09f), (0.42f, -0.52f, 0.14f), (0f, 0f, 0.42f),
            (-0.42f, -0.06f, 0.3f), (0.44f, -0.04f, 0.32f), (0.2f, 0.24f, 0.28f), (-0.2f, 0.22f, 0.3f)])
        {
            On(x, y, 0).Paint(Color.Lerp(scenery.Palette.Water, TownPaint.Ink, 0.5f)).Cutout(0f, RoundCards.Disc(16, size + 0.05f));
            On(x, y, 1).Paint(TownPaint.Cream).Cutout(0f, RoundCards.Disc(16, size));
        }

        if (withBrother)
            // A cold kettle below the ice.
            On(0f, -0.14f, 2).Paint(new Color(0.42f, 0.24f, 0.14f)).Cutout(0f, RoundCards.Disc(16, 0.26f))
                .Cutout(0f, new(0.16f, -0.12f), new(0.4f, 0.14f), new(0.48f, 0.06f), new(0.2f, -0.2f));

        // Three ice cubes, each with a bright top and two sides.
        var (scale, lift) = withBrother ? (0.62f, 0.2f) : (1f, 0f);
        Vector2 At(float x, float y) => new Vector2(x, y) * scale;
        foreach (var (x, y) in ((float, float)[])[(-0.2f, -0.14f), (0.2f, -0.14f), (0f, 0.16f)])
            On(x * scale, y * scale + lift, 3).Paint(new Color(0.82f, 0.96f, 1f))
                .Cutout(0f, At(-0.18f, 0.08f), At(0f, 0.17f), At(0.18f, 0.08f), At(0f, -0.01f)).Paint(new Color(0.50f, 0.80f, 0.98f))
                .Cutout(0f, At(-0.18f, -0.12f), At(-0.18f, 0.08f), At(0f, -0.01f), At(0f, -0.21f)).Paint(new Color(0.34f, 0.64f, 0.90f))
                .Cutout(0f, At(0f, -0.21f), At(0f, -0.01f), At(0.18f, 0.08f), At(0.18f, -0.12f));

        var dream = scenery.Place(name + " dreams", card.At(0f, 0f, 0f), new Vector3(-0.7f, 2.35f, -0.1f), 0f, Transform);
        var sways = dream.Add<Swaying>();
        (sways.way, sways.seconds) = (Vector3.Up * 0.06f, 1.6f);
        var comes = dream.Add<RendererPingable>();
        var turns = Part<CycleRelayPingable>(Transform, name + " dreams and wakes");
        turns.targets = [new(), new()];
        for (var i = 0; i < 2; i++) new Signal(turns.targets[i]).Then(Order.Switch(comes, i == 0));
        new Signal(steams.targets).Then(Order.To(turns));
        return comes;
    }

    /// <summary>Returns an order that makes the lid jump, less and less strongly.</summary>
    private static Order Rattle(SceneObject rim)
    {
        var lid = new AnimatorController("Lid");
        lid.Layer("Lies").State("Lies", new AnimationClip("Lies", 1f, loops: true).Move(Tin, (0f, default)).Turn(Tin, (0f, Tilt(0f))));
        lid.Layer("Rattles").Weight(0f).State("Rattles", new AnimationClip("Rattles", 0.4f, loops: true)
            .Move(Tin, (0f, default), (0.1f, Vector3.Up * 0.5f), (0.2f, default), (0.3f, Vector3.Up * 0.4f), (0.4f, default))
            .Turn(Tin, (0f, Tilt(0f)), (0.1f, Tilt(24f)), (0.2f, Tilt(0f)), (0.3f, Tilt(-20f)), (0.4f, Tilt(0f))));
        var jumps = rim.Add<AnimatorLayerInterpolatee>();
        (jumps.animator, jumps.layerName) = (Tracks.Animate(rim, lid), "Rattles");
        var fades = rim.Add<TInterpolator>();
        fades.durationIn = 0.08f;
        fades.durationOut = 1.5f;
        fades.autoReverseOnForwardCompletion = true;
        fades.interpolateeBehaviours = [jumps];
        var begins = rim.Add<TInterpolatorPingable>();
        begins.interpolator = fades;
        return Order.Play(begins, PlayDirection.Forward);
    }

    private void Sigh()
    {
        var puffs = Object.Below("Ring of steam").Add<ParticleSystem>();
        puffs.EmissionRate = 0f;
        puffs.MaxParticles = 20;
        puffs.Space = ParticleSpace.World;
        puffs.StartLifetime = new ParticleNumber(0.9f, 1.3f);
        puffs.StartSize = new ParticleNumber(0.3f, 0.55f);
        (puffs.PlayOnCreation, puffs.StartColor) = (false, new ParticleColor(new Color(1f, 0.98f, 0.92f, 0.9f),
            new Color(0.9f, 0.86f, 0.84f, 0.8f)));
        puffs.SizeOverLifetime = new Curve(new CurveKey(0f, 0.3f), new CurveKey(0.4f, 1f), new CurveKey(1f, 0f));
        puffs.Renderer.SharedMaterial = CutPaper.Material("Puff", static (x, y) => 0.8f - x * x - y * y);
        var ring = Object.Add<SpawnParticlesOnShape>();
        ring.shape = SpawnParticlesOnShape.Shape.Circle;
        ring.shapedParticleSystem = puffs;
        ring.particlesPerUnit = 2f;
        ring.radius = 1.6f;
        ring.startRadius = 1f;
        ring.spawnInstant = true;
        ring.overrideStartSpeed = true;
        ring.startSpeedMin = new Vector3(-0.2f, 0.5f, -0.2f);
        ring.startSpeedMax = new Vector3(0.2f, 1f, 0.2f);
    }

    private void Pump(Scenery scenery, string name, float x)
    {
        // The animation reports each stroke of the pump, so that water can gush out at this moment.
        Object.Add<AnimationEventHandler>();
        var strokes = Part<AnimationEventRelay>(Transform, name + " pumps");
        (strokes.targetTransform, strokes.targetAnimationEventString) = (Transform, Stroke);
        var gush = Part<OneShotParticleSystemPingable>(Transform, name + " water", new Vector3(x, 0.5f, -0.3f));
        gush.particles = Bursts.DropsOf("Lilac")!;
        new Signal(strokes.activations).Then(Order.To(gush));
        var p = scenery.Palette;
        var pump = scenery.Place("Pump", new Card { Fineness = 0.4f }.Paint(p.Stone).Cone(8, 0.24f, 0.2f, 0f, 0.14f)
            .Paint(TownPaint.Verdigris)
            .Cone(8, 0.13f, 0.11f, 0.14f, 0.95f).Paint(p.Gold).Cone(8, 0.15f, 0.15f, 0.9f, 0.98f)
            .Beam(new Vector3(0f, 0.6f, 0f), new Vector3(0f, 0.5f, -0.34f), 0.08f), new Vector3(x, 0f, 0.1f), 0f, Transform);
        scenery.Place("Handle", new Card { Fineness = 0.4f }.Paint(p.Wood).Beam(default, new Vector3(-MathF.Sign(x) * 0.6f, 0.1f, 0f),
            0.06f)
            .Paint(TownPaint.Signal).Block(-MathF.Sign(x) * 0.6f, 0.04f, 0f, 0.12f, 0.12f, 0.12f), new Vector3(0f, 0.96f, 0f), 0f,
                pump.Transform);
    }

    private static AnimatorController Moods(float pump)
    {
        var kettle = new AnimatorController("Kettle").Integer(Mood);
        var body = kettle.Layer("Body");
        ControllerState hot = body.State("Hot", Trembles()), sighs = body.State("Sighs", Sighs());
        hot.To(sighs).WhenNotEqual(Mood, Hot).Over(0.05f);
        if (pump != 0f) sighs.To(body.State("Pumps", Pumps(MathF.Sign(pump)))).WhenEqual(Mood, Pumping).After(0.95f).Over(0.05f);
        else sighs.To(body.State("Sleeps", Sleeps())).WhenEqual(Mood, Asleep).After(0.95f).Over(0.05f);
        return kettle;
    }

    private static Quaternion Tilt(float degrees) => Quaternion.AngleAxis(degrees, Vector3.Forward);

    private static AnimationClip Trembles() => Show(new AnimationClip("Hot", 0.4f, loops: true)
        .Turn(Body, (0f, Tilt(-1.6f)), (0.1f, Tilt(1.8f)), (0.2f, Tilt(-1.2f)), (0.3f, Tilt(2f)), (0.4f, Tilt(-1.6f)))
        .Move(Lid, (0f, Vector3.Up * 1.15f), (0.1f, Vector3.Up * 1.24f), (0.2f, Vector3.Up * 1.16f), (0.3f, Vector3.Up * 1.21f),
            (0.4f, Vector3.Up * 1.15f)).Call(0f, "SetTargetT", value: 1f), 40f, 52f);

    private static AnimationClip Sighs() => Show(new AnimationClip("Sighs", 1.6f)
        .Resize(Body, (0f, Vector3.One), (0.25f, new Vector3(1.1f, 0.84f, 1.1f)), (0.8f, new Vector3(0.94f, 1.12f, 0.94f)),
            (1.6f, Vector3.One))
        .Turn(Body, (0f, Quaternion.Identity)).Call(0.1f, "SetTargetT", value: 0f).Call(0.25f, "Emit"), 46f, 120f);

    /// <summary>
    /// Creates the clip in which the kettle pumps. His whole body moves down with the pump's handle on every second beat.
    /// </summary>
    private static AnimationClip Pumps(float side) => Show(new AnimationClip("Pumps", 1.6f, loops: true)
        .Move(Body, (0f, default), (0.5f, new Vector3(side * 0.06f, -0.06f, 0f)), (1.6f, default))
        .Turn(Body, (0f, Tilt(side * 4f)), (0.5f, Tilt(side * -9f)), (1.6f, Tilt(side * 4f)))
        .Turn(Handle, (0f, Tilt(side * -24f)), (0.5f, Tilt(side * 22f)), (1.6f, Tilt(side * -24f)))
        .Call(0.5f, "NewEvent", text: Stroke), 110f, 126f);

    private static AnimationClip Sleeps() => Show(new AnimationClip("Sleeps", 3.2f, loops: true)
        .Resize(Body, (0f, Vector3.One), (1.6f, new Vector3(1.05f, 0.95f, 1.05f)), (3.2f, Vector3.One))
            .Turn(Body, (0f, Tilt(-8f))), 138f, 140f);

    /// <summary>
    /// Adds the movement of both gauge needles between two angles, in degrees. The needles look like eyebrows: they lean towards each other
    /// while the kettle is angry.
    /// </summary>
    private static AnimationClip Show(AnimationClip clip, float from, float to)
    {
        for (var i = 0; i < 2; i++)
        {
            var side = i == 0 ? 1f : -1f;
            clip.Turn(Needles[i], (0f, Quaternion.AngleAxis(side * from, Vector3.Back)),
                (clip.length * 0.5f, Quaternion.AngleAxis(side * to, Vector3.Back)),
                (clip.length, Quaternion.AngleAxis(side * (clip.loops ? from : to), Vector3.Back)));
        }

        return clip;
    }
}
