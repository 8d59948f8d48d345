using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W03;

/// <summary>
/// The bridge of light. The hero can only walk where light falls on the lake, and finally has to light the way for another character.
/// </summary>
public sealed class W03L02() : Level(Palette.Hollow with { Lamp = HollowParts.Warm, Window = HollowParts.Warm })
{
    /// <summary>
    /// Distance from the centre of the lake to the shore of its island, and length of each petal on which the hero crosses the water, in
    /// metres.
    /// </summary>
    private const float Shore = 1.8f, Long = 2.75f;

    private static readonly Color Ink = new(0.15f, 0.16f, 0.38f), Paper = new(0.93f, 0.88f, 0.94f);

    private readonly Card traces = new() { Fineness = 1f };
    private Scenery lake = null!;

    /// <summary>The orders that ask for a way across. The first one does so without an announcement.</summary>
    private Order[] across = [];

    public override string Name => "W03_L02";

    protected override void Build(Scenery scenery)
    {
        lake = scenery;
        across = lake.Objective("OBJECTIVE_W03_02", 42, spokenAfter: Objectives.Curtain);
        Ground();
        Petals();
        Lamplighter(GreatLamp());
        lake.SomebodyOld(new Vector3(-9.6f, 0f, 7.2f));
        Lady(Tentacles());
        Angler();
        Doors();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(0f, 0f, -14.5f), Quaternion.Identity);
        Cast.Companion().Transform.Position = new Vector3(-1f, 0f, -15f);
        lake.Eye(hero, 5.5f);
        // From the southern bank, the camera also shows the great lamp on its island.
        lake.View("On the southern bank, looking out", new Vector3(-3.5f, -1f, -17f), new Vector3(3.5f, 3f, -12.8f),
            new Vector3(0f, 0f, -8.8f), 6.6f);
        lake.View("At the great lamp", new Vector3(-10f, -1f, -6.5f), new Vector3(10f, 3f, 6.8f), new Vector3(0f, 0f, 0.5f), 6.8f);
        // In front of the gate, the camera shows the whole lake and the open petals.
        lake.View("Before the gate", new Vector3(-3.5f, -1f, 7f), new Vector3(3.5f, 3f, 12f), new Vector3(0f, 0f, 5f), 6.8f);
        lake.StarsBelow();
        lake.Night(hero, 0.18f);
        lake.GroundMist(0f, 1.1f, new Color(0.26f, 0.42f, 0.52f, 0.55f));
        Sounds.Hollow.MakeMood("Lanterns", Stem.Melody);
    }

    private void Ground()
    {
        var palette = lake.Palette;
        foreach (var (x, z, reach) in ((float, float, float)[])[(0f, 0f, 11f), (0f, -7f, 7f)])
            lake.Light.Lamp(new Vector3(x, 3.4f, z), reach, new Color(0.62f, 0.56f, 1f), 0.9f);
        lake.Floor("Ink", new Vector3(-26f, -3f, -24f), new Vector3(26f, 0f, 22f), Ink, walk: false);
        lake.Hills(new Vector3(0f, 0f, 21f), 60f, 4f, Color.Lerp(palette.Sky[^1], palette.Sky[1], 0.3f), 6, firs: true);
        var shine = new Card { Fineness = 2f };
        for (var i = 0; i < 70; i++)
        {
            float x = i * 7.3f % 44f - 22f, z = i * 4.7f % 40f - 20f, wide = 0.5f + i * 0.37f % 1.1f;
            shine.Paint(Color.Lerp(Ink, palette.Foam, 0.12f + 0.12f * (i % 3)))
                .Box(new Vector3(x, 0f, z), new Vector3(x + wide, 0.008f, z + 0.04f));
        }

        lake.RisingGlints(new Vector3(-14f, 0.1f, -18f), new Vector3(14f, 0.1f, 12f), 26f);
        var waves = lake.Place("Shine on the ink", shine, Vector3.Zero).Add<Swaying>();
        (waves.way, waves.seconds) = (new Vector3(0.5f, 0f, 0.1f), 6f);
        foreach (var (name, left, near, right, far) in ((string, float, float, float, float)[])
            [("Southern bank", -3.5f, -17f, 3.5f, -12.6f), ("Northern bank", -3.5f, 7.2f, 3.5f, 11f),
                ("Western bank", -10.5f, -2f, -7.2f, 2.6f),
                ("Eastern bank", 7.2f, -2f, 10.5f, 2.6f), ("Island", -Shore, -Shore, Shore, Shore)])
        {
            var bank = new Card { Fineness = 0.5f }.Paint(Color.Lerp(palette.Path, palette.Stone, 0.35f))
                .Box(new Vector3(left, 0f, near), new Vector3(right, 0.03f, far));
            lake.Place(name, bank, Vector3.Zero);
            Shoreline(name, left, near, right, far);
            lake.Paving(new Vector3(left + 0.1f, 0.03f, near + 0.1f), new Vector3(right - 0.1f, 0.03f, far - 0.1f), 0.7f, palette.Path,
                palette.PathAccent, 0.2f);
            lake.Walk(name, left + 0.3f, near + 0.3f, right - 0.3f, far - 0.3f, 0f);
        }

        Waterside();
        lake.Walk("Way from south to north", -0.8f, -13f, 0.8f, 7.6f, 0f);
        lake.Walk("Way from west to east", -7.6f, -0.8f, 7.6f, 0.8f, 0f);
        foreach (var x in (float[])[-2.9f, 2.9f]) lake.NightLantern($"Lantern {x}", new Vector3(x, 0f, -13.2f), 2.6f);
    }

    /// <summary>Adds decoration in front of the lake and next to the path.</summary>
    private void Waterside()
    {
        lake.InkWaves(-20f, 20f, -20.6f, -18.2f, 4, Ink);
        foreach (var (left, right) in ((float, float)[])[(-20f, -9.6f), (9.8f, 20f)]) lake.InkWaves(left, right, -15.4f, -5f, 5, Ink);
        foreach (var (x, z, count, size) in ((float, float, int, float)[])[(-4.4f, -16.4f, 9, 0.8f), (4.5f, -15.8f, 8, 0.8f),
            (-10.6f, -18.4f, 12, 1.5f), (10.9f, -18.8f, 12, 1.6f), (-10.9f, -2.6f, 8, 0.9f), (11f, 3f, 8, 0.9f), (-4.2f, 10.6f, 8, 0.9f)])
            lake.Reeds(new Vector3(x, 0f, z), count, size);
        foreach (var (x, z, count) in ((float, float, int)[])[(-5.2f, -14.8f, 7), (5.4f, -13.6f, 5), (-8.8f, -16.6f, 8), (8.6f, -16.2f, 6)])
            lake.Lilies(new Vector3(x, 0f, z), count);
        lake.DriftingUmbrella(new Vector3(-7.4f, 0f, -10.4f), 30f);
        lake.DriftingUmbrella(new Vector3(7.7f, 0f, -8.6f), 200f);
    }

    /// <summary>
    /// Adds torn layers of card around a bank, lighter towards the bank, so that the edge of the water is visible in the dark.
    /// </summary>
    private void Shoreline(string name, float left, float near, float right, float far)
    {
        var chance = Scenery.ChanceOf("Shore", new Vector3(left, 0f, near));
        var card = new Card { Fineness = 0.6f };
        for (var layer = 0; layer < 3; layer++)
        {
            var out_ = 0.62f - 0.2f * layer;
            card.Paint(Color.Lerp(Ink, lake.Palette.Foam, 0.10f + 0.13f * layer));
            Vector3 middle = new((left + right) / 2f, 0.002f + 0.004f * layer, (near + far) / 2f), first = default, last = default;
            const int pieces = 44;
            for (var i = 0; i <= pieces; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / pieces);
                // Distance to the edge of a rectangle with rounded corners.
                var reach = 1f / MathF.Pow(MathF.Pow(MathF.Abs(sin), 7f) + MathF.Pow(MathF.Abs(cos), 7f), 1f / 7f);
                var edge = out_ + chance.Range(-0.09f, 0.09f);
                var at = i == pieces ? first : middle + new Vector3(sin * reach * ((right - left) / 2f + edge), 0f,
                    cos * reach * ((far - near) / 2f + edge));
                if (i == 0) first = at;
                else card.Side(middle, last, at);
                last = at;
            }
        }

        lake.Place($"{name} shore", card, Vector3.Zero);
    }

    /// <summary>Adds rows of petals in four directions around the island.</summary>
    private void Petals()
    {
        foreach (var (name, way, count) in ((string, Vector3, int)[])
            [("South", Vector3.Back, 4), ("North", Vector3.Forward, 2), ("West", Vector3.Left, 2), ("East", Vector3.Right, 2)])
            for (var i = 0; i < count; i++) Petal($"{name} {i + 1}", way * (Shore + (i + 0.5f) * Long), way);
        // Between them grow leaves, which open in the light, too. They are dark and narrow, because the hero can't walk on them.
        for (var i = 0; i < 4; i++)
        {
            var way = Quaternion.Euler(0f, 45f + i * 90f, 0f) * Vector3.Forward;
            for (var j = 0; j < 2; j++) Petal($"Corner {i + 1} {j + 1}", way * (Shore + 0.5f + (j + 0.5f) * Long), way, isLeaf: true);
        }

        lake.Place("Traces of the rose", traces.At(0f, 0f, 0f), Vector3.Zero);
    }

    private void Petal(string name, Vector3 at, Vector3 way, bool isLeaf = false)
    {
        var (half, end) = (isLeaf ? 0.6f : 1.1f, Long / 2f);
        var (color, vein) = isLeaf ? (Color.Lerp(Ink, lake.Palette.Walls[0], 0.3f), Color.Lerp(Ink, lake.Palette.Blossom, 0.35f))
            : (Paper, Color.Lerp(Paper, lake.Palette.Blossom, 0.4f));
        var thing = new SceneObject($"Petal {name}") { Transform = { Position = at, Rotation = Quaternion.LookRotation(way) } };
        var card = new Card { Fineness = 0.5f }.Paint(color).Side(new(-half * 0.7f, 0.035f, -end), new(-half, 0.035f, -end * 0.2f),
            new(-half * 0.86f, 0.035f, end * 0.7f), new(0f, 0.035f, end * 1.04f), new(half * 0.86f, 0.035f, end * 0.7f),
            new(half, 0.035f, -end * 0.2f),
            new(half * 0.7f, 0.035f, -end));
        card.Paint(vein)
            .Box(new Vector3(-0.03f, 0.03f, -end), new Vector3(0.03f, 0.05f, end * 0.8f));
        foreach (var side in (float[])[-1f, 1f])
            for (var z = -0.8f; z < 0.9f; z += 0.55f)
                card.Side(new(0f, 0.045f, z), new(side * half * 0.64f, 0.045f, z + 0.36f), new(side * half * 0.64f, 0.045f, z + 0.4f),
                    new(0f, 0.045f, z + 0.06f));
        if (!isLeaf) Trace(at, thing.Transform.Rotation, half, end);
        var petal = thing.Add<Petal>();
        petal.half = new Vector2(half, end);
        petal.leaf = lake.Place($"Leaf {name}", card, Vector3.Zero, 0f, thing.Transform).Transform;
        petal.barrier = thing.Add<BoxCollider>();
        (petal.barrier.Center, petal.barrier.Size) = (Vector3.Up, new Vector3(2f * half, 2f, Long - 0.7f));
    }

    /// <summary>Draws the outline of a petal on the water, which shows its size while it is closed.</summary>
    private void Trace(Vector3 at, Quaternion turn, float half, float end)
    {
        Vector3[] rim = [new(-half * 0.7f, 0.012f, -end), new(-half, 0.012f, -end * 0.2f), new(-half * 0.86f, 0.012f, end * 0.7f),
            new(0f, 0.012f, end * 1.04f), new(half * 0.86f, 0.012f, end * 0.7f), new(half, 0.012f, -end * 0.2f),
            new(half * 0.7f, 0.012f, -end)];
        traces.At(at, turn).Paint(Color.Lerp(Ink, lake.Palette.Blossom, 0.5f));
        for (var i = 0; i < rim.Length; i++) traces.Beam(rim[i], rim[(i + 1) % rim.Length], 0.035f);
        traces.Paint(Color.Lerp(Ink, lake.Palette.Walls[0], 0.22f)).Side(rim);
    }

    /// <summary>
    /// Adds the great lamp. After the first hit, one of its beams follows the hero and the other points in the opposite direction.
    /// </summary>
    /// <returns>The signal that the lamp has been lit.</returns>
    private Signal GreatLamp()
    {
        var palette = lake.Palette;
        var card = new Card { Fineness = 0.5f }.Paint(palette.Stone).Cone(8, 0.5f, 0.34f, 0f, 0.4f)
            .Paint(Color.Lerp(palette.Walls[0], Color.White, 0.3f))
            .Cone(8, 0.3f, 0.22f, 0.4f, 1.7f).Paint(palette.Cloth).Cone(8, 0.29f, 0.27f, 0.8f, 1.1f).Paint(palette.Stone)
            .Cone(8, 0.4f, 0.4f, 1.7f, 1.78f);
        var post = lake.Place("Great lamp", card, Vector3.Zero);
        lake.Solid(post, new Vector3(-0.35f, 0f, -0.35f), new Vector3(0.35f, 1.8f, 0.35f));
        var target = lake.Strikeable(post, new Vector3(0f, 0.8f, 0f), new Vector3(0.9f, 1.6f, 0.9f), StrikeEffect2.HitSpark,
            StrikeEffect2.SoundHitMetal);

        var head = new Card { Fineness = 0.4f }.Paint(palette.Roofs[0]).Cone(8, 0.34f, 0.34f, 0f, 0.46f).Cone(8, 0.46f, 0f, 0.46f, 0.86f);
        var open = new Card { Fineness = 0.4f };
        foreach (var side in (float[])[-1f, 1f])
        {
            head.Paint(Color.Lerp(palette.Roofs[0], Color.White, 0.25f)).Block(0f, 0.06f, side * 0.33f, 0.44f, 0.36f, 0.06f)
                .Paint(Ink).Block(0f, 0.14f, side * 0.365f, 0.36f, 0.03f, 0.02f);
            open.Shine(HollowParts.Warm).Block(0f, 0.07f, side * 0.37f, 0.4f, 0.34f, 0.05f).Paint(Ink)
                .Block(0f, 0.14f, side * 0.4f, 0.13f, 0.17f, 0.03f);
        }

        var turning = lake.Place("Eyes", head, Vector3.Up * 1.78f);
        // The eyes of the great lamp. After the lamp has been lit, further hits only make it blink.
        var eyes = lake.Place("Open eyes", open, turning.Transform.Position);
        var (looks, blinks) = lake.Later("The lamp looks", eyes);
        eyes.Transform.Parent!.Parent!.SetParent(turning.Transform);
        var light = turning.Add<LakeLight>();
        light.isBeam = true;
        light.isLit = false;
        light.radius = 7.6f;
        light.shown = [lake.Beam(turning.Transform, 1f), lake.Beam(turning.Transform, -1f)];
        var wick = post.Add<EnablePingable>();
        wick.target = light;
        var lampWakes = lake.Count("The lamp is struck", target.Struck, 1)[0];
        lampWakes.Then(Order.Switch(wick, true), lake.Checkpoint("The lamp is awake", new Vector3(0f, 0f, -1.2f), default, 0f)
            .After(1f));
        target.Struck.Then(blinks, looks.After(0.15f));
        return lampWakes;
    }

    /// <summary>Adds the lamplighter, who walks back and forth next to the petals. They open below his lantern.</summary>
    private void Lamplighter(Signal lampWakes)
    {
        var (way, man) = lake.Lamplighter(new Vector3(2f, 0f, -12f));
        var light = way.Below("Lantern light", new Vector3(-2f, 0f, 0f));
        light.Add<LakeLight>().radius = 1.3f;
        Moth(light.Below("Flame", new Vector3(0.05f, 1.5f, -0.1f)));
        var walks = new Moving(way, Vector3.Forward * 9.6f, there: 8f).Ease(Interpolation.Linear);
        var turns = man.Object.Add<RotationCurvePingable>();
        turns.target = man.Transform;
        turns.useLocalRotation = true;
        turns.rotationAxis = Axis.YAxis;
        turns.rotationDegrees = 180f;
        turns.rotationTime = 0.6f;
        var turn = Order.Control(turns, PlayControls.Play);
        // Makes the lamplighter give a hint, unless the great lamp is already lit.
        var leads = Machine.Part<PingableRelay>(null, "Somebody follows him");
        new Signal(leads.targets).Then(man.Says("SPEAK_LAMPLIGHTER_01"));
        // Another hint follows if the hero stays on the island without hitting the great lamp. Off until the lamplighter's first round,
        // because the lamp may already be lit in saves of earlier versions.
        var waits = Machine.Part<PingableRelay>(null, "He waits at the great lamp");
        waits.transmit = false;
        new Signal(waits.targets).Then(lake.Hint("OBJECTIVE_W03_GREATLAMP", 42, after: 6f));
        var island = lake.Area("On the island", new Vector3(-Shore, -1f, -Shore), new Vector3(Shore, 2f, Shore));
        island.Begins.Then(Order.To(waits));
        island.Ends.Then(Order.Reset(waits));
        lampWakes.Then(Order.Switch(leads, false), Order.Switch(waits, false), Order.Reset(waits), across[0]);
        walks.Opened.Then(turn, walks.Close.After(0.6f)).Then(Order.To(leads));
        walks.Closed.Then(turn, walks.Open.After(0.6f));
        var begins = Machine.Part<PingableRelay>(null, "He begins his round");
        new Signal(begins.targets).Then(walks.Open, man.Steps(true), Order.Switch(waits, true), Order.Switch(begins, false));
        lake.Area("On the southern bank", new Vector3(-3.5f, -1f, -17f), new Vector3(3.5f, 2f, -12.7f)).Begins.Then(Order.To(begins));
    }

    /// <summary>Adds a moth, which follows the lamplighter's flame with a delay.</summary>
    private void Moth(SceneObject flame)
    {
        var moth = new SceneObject("Moth") { Transform = { Position = flame.Transform.Position + new Vector3(1f, 0.6f, 0f) } };
        foreach (var side in (float[])[-1f, 1f])
        {
            var wing = lake.Place($"Wing {side}", new Card { Fineness = 0.3f }.At(default, Quaternion.Euler(90f, 0f, 0f)).Paint(Paper)
                .Cutout(0.01f, new(0f, -0.05f), new(side * 0.16f, 0.1f), new(side * 0.14f, -0.1f), new(0f, 0.06f)), default, 0f,
                    moth.Transform).Add<Swaying>();
            (wing.degrees, wing.seconds) = (new Vector3(0f, 0f, side * 55f), 0.22f);
        }

        var follows = moth.Add<MoveTowardsPingable>();
        follows.transformToMove = moth.Add<ControlledTransform>();
        follows.target = flame.Add<ControlledTransform>();
        follows.speed = 1.05f;
        follows.isActive = true;
    }

    /// <summary>Adds the tentacles on both sides of the western path.</summary>
    /// <returns>Two signals: the tentacles appear, and both tentacles have been defeated.</returns>
    private (Signal Come, Signal Gone) Tentacles()
    {
        // Strips of navmesh out of the hero's reach, because tentacles can only come out of walkable ground.
        foreach (var (side, z) in ((string, float)[])[("upper", 1.6f), ("lower", -2.4f)])
            lake.Walk($"Dark on the {side} side", -5.4f, z, -4.6f, z + 0.8f, 0f);
        var bed = lake.Bed("What lives in the dark", Content.Tentacles.Guard, 0.2f, new Vector3(-5f, 0f, 2f), new Vector3(-5f, 0f, -2f));
        var way = lake.Area("On the western way", new Vector3(-6.4f, -1f, -1.2f), new Vector3(-2.6f, 2f, 1.2f));
        way.Begins.Then(Order.To(bed), way.Rest);
        // The hero can also light the western path from the east. This second trigger area makes the tentacles appear in that case, too, so
        // that the player sees why the lady doesn't come.
        var across = way.Object.Below("From the east", new Vector3(7.5f, 1f, 0f));
        across.Layer = GameLayers.PlayerCollidable;
        var box = across.Add<BoxCollider>();
        (box.Size, box.IsTrigger) = (new Vector3(1.4f, 2f, 2.4f), true);
        across.Add<TriggerEnter>();
        var over = lake.Count("Both are gone", new Signal(bed.onDeath), 2)[0]
            .Then(lake.Objective("OBJECTIVE_W03_LADY", 43, spokenAfter: 6f));
        over.Then(lake.Spill("Thanks of the dark", new Vector3(-4.5f, 0.5f, 0f), 8),
            lake.Checkpoint("The western way is free", new Vector3(-4.5f, 0f, 0f), default, 0f).After(0.5f));
        return (way.Begins, over);
    }

    /// <summary>
    /// Adds the lady. She only comes while the hero is on the opposite side of the great lamp: one beam follows him, so the second beam
    /// lights her way.
    /// </summary>
    private void Lady((Signal Come, Signal Gone) tentacles)
    {
        var (way, lady) = lake.Lady(new Vector3(-8.8f, 0f, 0f));
        // The lady carries a small light below her feet, which keeps the petal open on which she stands.
        way.Below("Below her feet", Vector3.Zero).Add<LakeLight>().radius = 0.3f;
        var comes = new Moving(way, Vector3.Right * 7.2f, there: 6f).Ease(Interpolation.Linear);
        var asks = lake.Area("Before the lady", new Vector3(-10f, -1f, -2f), new Vector3(-6.6f, 2f, 2.6f));
        var says = lady.Says("SPEAK_LADY_01");
        asks.Begins.Then(says);
        // The lady walks while the hero is in this area. The shore isn't part of it, because a hero who stands there makes the beam miss
        // the lady's petals.
        var room = lake.Area("Room for her", new Vector3(2.3f, -1f, -2f), new Vector3(10.5f, 2f, 2.6f));
        var dares = Machine.Part<PingableRelay>(null, "She dares");
        tentacles.Come.Then(Order.Switch(dares, false));
        tentacles.Gone.Then(Order.Switch(dares, true)).Then(Array.ConvertAll(says, static order => order.After(2f)));
        room.Begins.Then(Order.To(dares).After(0.8f));
        new Signal(dares.targets).Then(comes.Open, lady.Steps(true));
        room.Ends.Then(comes.Stop.After(0.8f), lady.Steps(false).After(0.8f));

        var moon = new SceneObject("Moonlight").Add<LakeLight>();
        (moon.radius, moon.isLit) = (60f, false);
        var rises = moon.Object.Add<EnablePingable>();
        rises.target = moon;
        var gate = lake.LiftGate("Gate", new Vector3(0f, 0f, 9.4f));
        // Otherwise, the hero could walk around the closed gate.
        foreach (var side in (float[])[-1f, 1f])
            lake.Wall($"Wall beside the gate {side}", new Vector3(side * 1.4f, 0f, 9.4f), new Vector3(side * 3.5f, 0f, 9.4f), 1.2f);
        comes.Opened.Then(lady.Steps(false)).Then(Moon()).Then(HungUp(gate)).Then(Order.Switch(rises, true), room.Rest, asks.Rest,
            lake.Spill("Stars of the rose", new Vector3(0f, 0.5f, 8.4f), 8).After(2f),
            lake.Checkpoint("The rose is open", new Vector3(0f, 0f, 1.2f), default, 0f).After(1f))
            .Opens(gate, 1f).Then(lake.Objective("OBJECTIVE_W00_LIGHT", 43, spokenAfter: 2.5f));
    }

    /// <summary>Adds a large reflection of the moon, which is dark until the lady has arrived. Returns the orders that light it.</summary>
    private Order[] Moon()
    {
        var card = new Card { Fineness = 1f }.Paint(Color.White).Ring(0f, 2.5f, 40).Paint(new Color(0.86f, 0.84f, 0.86f));
        foreach (var (x, z, wide) in ((float, float, float)[])
            [(-0.9f, 0.8f, 0.62f), (0.7f, -0.5f, 0.8f), (1.2f, 1.1f, 0.34f), (-0.4f, -1.4f, 0.4f), (-1.6f, -0.4f, 0.26f),
                (0.2f, 1.7f, 0.22f)])
            card.At(x, 0.004f, z).Ring(0f, wide, 18);
        // Ripples that break up the moon's reflection.
        for (var i = 0; i < 7; i++)
        {
            var (far, half) = (-2.9f - i * 0.42f, 1.5f - i * 0.18f);
            card.At(i % 2 * 0.3f - 0.15f, 0f, far).Paint(Color.Lerp(Color.White, new Color(0.3f, 0.3f, 0.4f), i / 7f))
                .Box(new Vector3(-half, -0.002f, -0.05f), new Vector3(half, 0f, 0.05f));
        }

        var moon = lake.Place("Moon in the lake", card.At(0f, 0f, 0f), new Vector3(-8.4f, 0.005f, 8.2f));
        lake.Keep(moon, new Material("Level/Paper") { Name = "Moon", Color = new Color(0.20f, 0.19f, 0.32f) });
        var lights = moon.Add<MaterialCurvePingable>();
        (lights.renderers, lights.durationIn) = ([moon.Get<MeshRenderer>()!], 2.5f);
        lights.interpolations =
        [
            new() { dataType = MaterialDataType.Color, variable = "_Color", fromColor = new(0.20f, 0.19f, 0.32f),
                toColor = new(1.3f, 1.2f, 1.05f) },
            new() { dataType = MaterialDataType.Float, variable = "_GlowAmt", toFloat = 0.55f },
        ];
        var looks = Machine.Part<CameraInterpolateTrigger>(null, "The moon draws the eye", new Vector3(-8.4f, 0f, 6f));
        (looks.nearDistance, looks.farDistance) = (2f, 13f);
        looks.target = new CameraTarget
        {
            targets = [moon.Transform], targetOffsetHasValue = true, targetOffset = Views.PlaceFor(Vector3.Zero),
        };
        return [Order.Switch(lights, true), Order.Follow(looks)];
    }

    /// <summary>Returns the orders that show the lanterns of the lady and the lamplighter on the gate.</summary>
    private Order[] HungUp(Moving gate)
    {
        var hang = Machine.Part<RendererPingableMultipleTargets>(null, "Lanterns on the gate");
        hang.targets = Array.ConvertAll([-1.45f, 1.45f], x =>
        {
            var lantern = new Card { Fineness = 0.4f }.Paint(lake.Palette.Gold).Beam(new Vector3(0f, 1.9f, 0f),
                new Vector3(0f, 1.9f, -0.4f), 0.05f);
            lantern.Shine(HollowParts.Warm).Block(0f, 1.42f, -0.36f, 0.24f, 0.34f, 0.24f).Paint(lake.Palette.Roofs[0])
                .Block(0f, 1.76f, -0.36f, 0.32f, 0.06f, 0.32f);
            return (Renderer)lake.Place($"Lantern on the gate {x:0}", lantern, new Vector3(x, 0f, 9.2f)).Get<MeshRenderer>()!;
        });
        return [Order.Switch(hang, true).After(1.2f), gate.Object.Voice("LampOn").Play.After(1.2f)];
    }

    /// <summary>Adds an angler on the eastern bank, with a picture next to him.</summary>
    private void Angler()
    {
        var angler = lake.Angler(new Vector3(9.3f, 0f, -1.2f));
        Parasol(new Vector3(7.45f, 0f, -0.5f), new Vector3(2.35f, 0f, -0.4f));
        lake.Bench(new Vector3(9.2f, 0f, 1.5f), 0f);
        lake.Photograph(CollectibleType.Love, new Vector3(8.3f, 0f, 1.1f));
        var comes = lake.Area("Near the angler", new Vector3(7.4f, -1f, -2f), new Vector3(10.5f, 2f, 2.6f));
        comes.Begins.Then(angler.Says("SPEAK_ANGLER_01")).Then(comes.Rest);
    }

    /// <summary>Adds the angler's parasol, which opens when light falls on it, like a petal.</summary>
    private void Parasol(Vector3 lit, Vector3 stands)
    {
        const int ribs = 10;
        var thing = new SceneObject("Parasol") { Transform = { Position = lit } };
        var card = new Card { Fineness = 0.5f }.Paint(lake.Palette.Gold).Cone(6, 0.03f, 0.03f, 0f, 1.75f);
        for (var i = 0; i < ribs; i++)
        {
            Vector3 a = Rib(i), b = Rib(i + 1), top = Vector3.Up * 1.66f;
            card.Paint(i % 2 == 0 ? Paper : lake.Palette.Blossom).Side(a, b, top).Paint(lake.Palette.Cloth).Side(b, a, top);
        }

        var shade = thing.Add<Petal>();
        shade.half = new Vector2(0.5f, 0.5f);
        shade.leaf = lake.Place("Paper parasol", card, stands, 0f, thing.Transform).Transform;
        // The parasol uses the Petal component, which requires a barrier. This barrier is placed below the lake, where it blocks nothing.
        shade.barrier = thing.Add<BoxCollider>();
        (shade.barrier.Center, shade.barrier.Size) = (Vector3.Down * 4f, Vector3.One * 0.1f);

        static Vector3 Rib(int index)
        {
            var (sin, cos) = MathF.SinCos(-index * MathF.Tau / ribs);
            return new Vector3(cos * 0.8f, 1.3f, sin * 0.8f);
        }
    }

    private void Doors()
    {
        lake.Entrance(SceneEntryPoint.W03_L02_E01, new Vector3(0f, 0f, -16.2f), new Vector3(0f, 0f, -14.4f))
            .Then(across);
        lake.Entrance(SceneEntryPoint.W03_L02_E02, new Vector3(0f, 0f, 9f), new Vector3(0f, 0f, 7.9f), showsName: false);
        lake.Exit("To the stair", new Vector3(-1.5f, -1f, -17.6f), new Vector3(1.5f, 2f, -16.5f), SceneEntryPoint.W03_L01_E02);
        lake.Exit("To the last stage", new Vector3(-1f, -1f, 10.2f), new Vector3(1f, 2f, 11.4f), SceneEntryPoint.W03_L03_E01);
        lake.Checkpoint("On the bank", new Vector3(0f, 0f, -14f), new Vector3(6f, 1.6f, 0.8f), 0f);
    }
}
