using System;
using System.Linq;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>Builds the props of the lamp works: the great lamp with its coils and cables, and the workers.</summary>
public static class WorksParts
{
    private static readonly Vector3 Middle = new(16f, 4.6f, 11.75f);
    private static readonly Color Glowing = new(1f, 0.66f, 0.22f);

    private static Material Live
    {
        get
        {
            var live = new Material("Level/Paper") { Name = "Live cable", Color = Glowing };
            live.SetFloat("_GlowAmt", 0.8f);
            return live;
        }
    }

    /// <summary>Returns the position of a socket, where the cable with the same number ends.</summary>
    public static Vector3 SocketPlace(int number) => new(28.5f, 0f, 2.5f + number * 2f);

    /// <summary>Adds the great lamp, which is still dark, and its wall with niches.</summary>
    public static void GreatLamp(this Scenery works)
    {
        var p = works.Palette;
        var bulb = new Card { Fineness = 0.5f };
        bulb.Lean(0f, 0f, 0).Paint(p.Gold).Cutout(0.1f, RoundCards.Disc(40, 1.95f));
        bulb.Lean(0f, 0f, 1).Paint(new Color(0.62f, 0.56f, 0.50f)).Cutout(0.02f, RoundCards.Disc(40, 1.80f));
        bulb.Lean(0f, -1.9f, 2).Paint(p.Gold).Block(0f, -0.55f, 0f, 1.5f, 0.7f, 0.1f).Paint(p.Wood)
            .Block(0f, -0.42f, -0.03f, 1.6f, 0.09f, 0.1f).Block(0f, -0.18f, -0.03f, 1.6f, 0.09f, 0.1f);
        for (var i = 0; i < HallLight.Coils; i++) bulb.Paint(TownPaint.Soot).Coil(i, 3);
        works.Place("Great lamp", bulb.At(0f, 0f, 0f), Vector3.Zero);
        works.Light.Lamp(Middle + Vector3.Back * 1.2f, 5f, new Color(1f, 0.60f, 0.24f), 0.5f);
    }

    /// <summary>
    /// Adds five sockets with cables and coils. A coil glows when its socket contains a battery. The sockets are filled in a fixed order.
    /// </summary>
    public static Signal[] Coils(this Scenery works)
    {
        var filled = new Signal[HallLight.Coils];
        var takes = new ItemReceiver[HallLight.Coils];
        for (var i = 0; i < filled.Length; i++) (filled[i], takes[^(i + 1)]) = works.Coil(i);
        Machine.Part<DescendingItemReceiverDeactivater>(null, "One socket after another").itemReceivers = takes;
        for (var i = 0; i < filled.Length; i++)
        {
            // The next socket to be filled is marked by a glowing ring.
            var glow = works.NextRing(i);
            filled[i].Then(glow(false));
            if (i == 0) continue;
            var next = Machine.Part<EnablePingable>(null, $"Socket {i + 1} is next");
            next.target = takes[^(i + 1)];
            filled[i - 1].Then(Order.Switch(next, true), glow(true));
        }

        return filled;
    }

    private static Func<bool, Order> NextRing(this Scenery works, int number)
    {
        var ring = works.Place($"Ring {number + 1}", new Card { Fineness = 0.4f }.Paint(Glowing)
            .Ring(0.52f, 0.74f, 24), SocketPlace(number) + Vector3.Up * 0.035f);
        works.Keep(ring, new Material("Level/Paper") { Name = "Ring of a socket", Color = new Color(0.6f, 0.6f, 0.6f) });
        var glow = ring.Add<GlowAmountAnimation>();
        glow.glowCurve = new Curve(new CurveKey(0f, 0.15f), new CurveKey(0.5f, 1f), new CurveKey(1f, 0.15f)) { wrapAfter = CurveWrap.Loop };
        (glow.speed, glow.isActive) = (0.625f, number == 0);
        var wick = ring.Add<EnablePingable>();
        wick.target = glow;
        return on => Order.Switch(wick, on);
    }

    /// <summary>Makes sparks fall from the great lamp, and two wheels on the wall rotate, when the signal is sent.</summary>
    public static void Wakes(this Scenery works, Signal burns)
    {
        var rain = new SceneObject("Sparks from the lamp") { Transform = { Position = Middle + new Vector3(0f, -1f, -0.6f) } };
        var sparks = rain.Add<ParticleSystem>();
        sparks.PlayOnCreation = false;
        sparks.EmissionRate = 9f;
        sparks.MaxParticles = 40;
        sparks.Gravity = 0.5f;
        sparks.StartLifetime = new ParticleNumber(0.8f, 1.6f);
        sparks.StartSize = new ParticleNumber(0.08f, 0.18f);
        sparks.StartSpeed = new ParticleNumber(0.2f, 1f);
        sparks.Shape = ParticleShape.Cone(70f, 1.2f);
        sparks.StartColor = new ParticleColor(Glowing, Color.White);
        sparks.Renderer.SharedMaterial = CutPaper.Material("Spark", static (x, y) => 0.20f - MathF.Abs(x * y) * 3f - 0.2f * (x * x
            + y * y));
        sparks.Crackles("Spark", 0.25f);
        burns.Then(Order.Follow(rain.Add<ParticleSystemActivatable>()));

        var wheels = new Transform[2];
        for (var i = 0; i < wheels.Length; i++)
        {
            var axle = new SceneObject($"Axle {i + 1}") { Transform = { Position = new Vector3(9.6f + i * 1.6f, 4.7f - i * 0.5f, 12.5f),
                Rotation = Views.Rotation } };
            wheels[i] = works.Place($"Wheel {i + 1}", new Card { Fineness = 0.6f }.At(default, Quaternion.Euler(-90f, 0f, 0f))
                .Gear(i == 0 ? works.Palette.Gold : TownPaint.Verdigris, works.Palette.Wood, 14 - 4 * i, 0.9f - 0.3f * i, 0.14f, 0.1f),
                    default, 0f, axle.Transform).Transform;
        }

        var turns = Machine.Part<StepRotatorActivatableMultibleTargets>(null, "Wheels on the wall");
        turns.targets = wheels;
        turns.space = Space.Self;
        turns.axis = Vector3.Back;
        turns.speed = 50f;
        turns.smoothTime = 0.4f;
        burns.Then(Order.Follow(turns));
    }

    private static (Signal Filled, ItemReceiver Takes) Coil(this Scenery works, int number)
    {
        var socket = works.Socket($"Socket {number + 1}", SocketPlace(number), false,
            [InventoryItemType.BATTERY_01, InventoryItemType.BATTERY_02, InventoryItemType.BATTERY_03, InventoryItemType.BATTERY_04,
                InventoryItemType.BATTERY_05]);
        works.Place($"Cable {number + 1}", new Card { Fineness = 1f }.Cable(number, 0.07f, TownPaint.Soot), Vector3.Zero);
        var lit = new Card { Fineness = 0.5f }.Shine(Glowing).Coil(number, 4).At(0f, 0f, 0f);
        var glow = works.Place($"Coil {number + 1}", lit, Vector3.Zero).Add<RendererPingable>();
        var runs = works.Spark(number);

        // Each cable plays a note of the tune when the hero hits it.
        var end = new SceneObject($"Cable {number + 1} end") { Transform = { Position = SocketPlace(number)
            + new Vector3(-0.5f, 0f, 0f) } };
        works.Strikeable(end, new Vector3(0f, 0.9f, 0f), new Vector3(0.8f, 1.4f, 0.7f), StrikeEffect2.HitSpark).Struck
            .Then(end.Voice(TownParts.Notes[number]).Play);
        return (socket.Filled.Then(Order.Switch(glow, true).After(0.4f), socket.Object.Voice("Spark").Play.After(0.2f),
            glow.Object.Voice("CoilOn", from: Middle).Play.After(0.4f), runs.After(0.1f)), socket.Object.Get<ItemReceiver>()!);
    }

    /// <summary>Adds a glowing copy of a cable, with sparks that run up to the lamp.</summary>
    private static Order Spark(this Scenery works, int number)
    {
        var (from, to) = CableEnds(number);
        // The copy hangs in front of the dark cable.
        var cable = new SceneObject($"Live cable {number + 1}") { Transform = { Position = to + Views.Rotation * Vector3.Back * 0.07f } };
        cable.Add<MeshFilter>().SharedMesh = new Mesh("Cable yet to be hung");
        cable.Add<MeshRenderer>().SharedMaterial = Live;
        // A ribbon is visible from one side only. This one runs from right to left, so a positive width would turn its back to the camera.
        cable.Add<ExtendedLineRenderer>().width = -0.05f;
        var spark = Machine.Part<ParticleSystem>(cable.Transform, "Spark");
        spark.StartLifetime = new ParticleNumber(0.2f, 0.4f);
        spark.StartSize = new ParticleNumber(0.12f, 0.26f);
        spark.StartSpeed = new ParticleNumber(0.1f, 0.6f);
        spark.EmissionRate = 40f;
        spark.MaxParticles = 24;
        (spark.StartColor, spark.Shape) = (new ParticleColor(Glowing, Color.White), ParticleShape.Cone(80f, 0.03f));
        spark.Renderer.SharedMaterial = CutPaper.Material("Spark", static (x, y) => 0.20f - MathF.Abs(x * y) * 3f - 0.2f * (x * x + y * y));
        var line = cable.Add<PowerLines>();
        line.end = cable.Below("Coil", from - to)
            .Transform;
        line.spark = spark.Transform;
        line.sparkSpeed = 7f;
        line.weight = 1.6f;
        line.numberOfPoints = 14;
        var lives = cable.Add<RendererPingable>();
        lives.searchChildren = true;
        return Order.Switch(lives, true);
    }

    /// <summary>Adds a gauge whose needle rises each time one of the great lamp's coils lights up.</summary>
    public static void Gauge(this Scenery works, Vector3 at, ReadOnlySpan<Signal> coils)
    {
        var face = works.Place("Gauge", new Card { Fineness = 0.4f }.At(default, Views.Rotation).Paint(works.Palette.Gold)
            .Cutout(0.1f, RoundCards.Disc(24, 0.62f))
            .At(new Vector3(0f, 0f, -0.04f), Views.Rotation).Paint(TownPaint.Cream).Cutout(0.01f, RoundCards.Disc(24, 0.52f))
                .At(0f, 0f, 0f), at);
        var pin = face.Below("Pin", new Vector3(0f, 0.04f, -0.1f));
        pin.Transform.LocalRotation = Views.Rotation;
        works.Place("Needle", new Card { Fineness = 0.4f }.Paint(TownPaint.Signal).Cutout(0.01f, new(-0.04f, -0.08f), new(0f, 0.46f),
            new(0.04f, -0.08f)),
            default, 0f, pin.Transform);
        var gauge = new AnimatorController("Gauge").Float("Power");
        gauge.Layer("Body").State("Needle", StateMotion.Blend("Power", (0f, At(-120f)), (0.5f, At(0f)), (1f, At(120f))));
        var animator = Tracks.Animate(face, gauge);
        for (var i = 0; i < coils.Length; i++)
        {
            var rises = Machine.Part<AnimatorFloatPingable>(face.Transform, $"Power of {i + 1}");
            rises.controlledAnimator = animator;
            rises.parameter = "Power";
            rises.destinationValue = (i + 1f) / coils.Length;
            rises.duration = 0.3f + 0.3f * i;
            coils[i].Then(Order.Switch(rises, true).After(0.5f));
        }

        static AnimationClip At(float degrees) =>
            new AnimationClip($"{degrees:0}", 1f, loops: true).Turn("Pin/Needle", (0f, Quaternion.AngleAxis(degrees, Vector3.Back)));
    }

    /// <summary>Adds two new lamps on the workbenches. The returned orders make them smile when the hall is lit.</summary>
    public static Order[] NewLamps(this Scenery works, params ReadOnlySpan<Vector3> places)
    {
        MusicBars.Add();
        var smiles = new Order[places.Length];
        for (var i = 0; i < places.Length; i++)
        {
            var lamp = Friends.Lamp();
            lamp.Object.Name = $"New lamp {i + 1}";
            lamp.Object.Transform.SetPlacement(places[i], Quaternion.Euler(0f, 180f, 0f));
            var face = lamp.Skin.Object.Add<ControlledSkinnedMeshRenderer>();
            var smile = Machine.Part<BlendShapePingable>(lamp.Object.Transform, $"New lamp {i + 1} smiles");
            // The first of the new lamps frowns in time with the music, the others every few seconds.
            if (i == 0)
            {
                var brow = lamp.Skin.Object.Add<BlendShapeFromStaticVec4>();
                // A normal frown, with a weight of 100, would be too small to be seen from the camera.
                (brow.blendIndex, brow.max) = (0, 200f);
            }
            else
            {
                var brow = lamp.Skin.Object.Add<BlendShapeBlink>();
                brow.timeBetweenBlinks = 2.6f;
                brow.randomTime = 2f;
                brow.blinkSpeed = 3f;
                brow.blinkCurve = new Curve(new CurveKey(0f, 0f), new CurveKey(0.5f, 1f), new CurveKey(1f, 0f));
            }

            smile.controlledSkinnedMeshRenderer = face;
            smile.blendShape = 1;
            smile.durationIn = 0.5f;
            smile.durationOut = 0.5f;
            smiles[i] = Order.Play(smile, PlayDirection.Forward).After(1f + i * 0.4f);
        }

        return smiles;
    }

    /// <summary>Adds the glass of the great lamp, which flickers now and then. Returns the order that lights it.</summary>
    public static Order Glass(this Scenery works)
    {
        var card = new Card { Fineness = 0.5f };
        card.Lean(0f, 0f, 2).Paint(new Color(1f, 0.80f, 0.44f)).Cutout(0.01f, RoundCards.Disc(40, 1.78f));
        var glass = works.Place("Glass of the great lamp", card.At(0f, 0f, 0f), Vector3.Zero);
        works.Keep(glass, new Material("Level/Paper") { Name = "Glass" });
        var flickers = glass.Add<LightFlickerPingable>();
        flickers.affectedMaterials = [glass.Get<MeshRenderer>()];
        flickers.lightEnableDuration = 1.6f;
        flickers.socketNoFlickerMin = 3f;
        flickers.socketNoFlickerMax = 9f;
        flickers.lightFlickerCurve = new Curve(new CurveKey(0f, 1f), new CurveKey(0.3f, 0.55f), new CurveKey(0.5f, 1f), new CurveKey(0.7f, 0.7f),
                new CurveKey(1f, 1f));
        flickers.socketLightFlickerLength = 0.35f;
        flickers.lightMultiplier = 0.34f;
        var comes = glass.Add<RendererPingable>();
        var burns = Machine.Part<PingableRelay>(null, "The great lamp burns for good");
        new Signal(burns.targets).Then(Order.Switch(comes, true), Order.Switch(flickers, true), glass.Voice("PowerHum", from: Middle).Play);
        return Order.To(burns);
    }

    /// <summary>Returns the orders that replace the old lantern on the wind-up man's hat with a new one.</summary>
    /// <param name="goes">The order that removes the old lantern.</param>
    public static Order[] NewLantern(this Scenery works, Order goes, WindUpMan man)
    {
        var card = LanternCard(works.Palette).Shine(Glowing).Cone(8, 0.2f, 0.2f, 0.12f, 0.62f);
        var hangs = works.Comes(works.Place("New lantern", card, Vector3.Up * 0.1f, 0f, man.Hat));
        works.Gild(man.Hat.Position);
        return [goes.After(2.2f), hangs.After(2.2f)];
    }

    /// <summary>Adds a lantern on the wind-up man's hat, from which the hero can take the battery.</summary>
    public static Socket HatLantern(this Scenery works, Vector3 at)
    {
        var lantern = works.Place("Lantern", LanternCard(works.Palette), at);
        works.Gild(at);
        var socket = lantern.Takes(new Vector3(0f, 0.08f, 0f), new Vector3(0f, -at.y, -2.1f), "OBJECT_LANTERN", givesBack: true,
            [InventoryItemType.BATTERY_05], isFull: true);
        // The hat is so wide that the hero needs a place on each side of it.
        var places = lantern.Get<Interactable>()!.interactNodesParent!;
        foreach (var (side, way) in ((string, Vector3)[])[("Left", Vector3.Left), ("Right", Vector3.Right), ("Back", Vector3.Forward)])
            Starters.PlaceBefore(places, side, way * 2.1f + Vector3.Down * at.y);
        return socket;
    }

    /// <summary>
    /// Adds the light of the lantern on the floor around the wind-up man and on the wall behind him. It moves with him.
    /// </summary>
    public static Projector[] Glow(this WindUpMan man)
    {
        // Two circles, projected from just above the floor and from behind the wind-up man, because the light is too strong for the man
        // himself. The centre of the circle on the wall is below the floor, so that the light fades upwards.
        return [Circle("floor", new Vector3(0f, 0.3f, 0f), Quaternion.LookRotation(Vector3.Down, Vector3.Forward)),
            Circle("wall", new Vector3(0f, -1.2f, 0.6f), Quaternion.Identity)];

        Projector Circle(string surface, Vector3 from, Quaternion turn)
        {
            var light = Machine.Part<Projector>(man.Transform, $"Light of his lantern on the {surface}");
            light.Transform.SetPlacement(man.Transform.Position + from, turn);
            // A shadow with a colour above 1 brightens a surface without hiding its pattern.
            light.Material = new Material("Level/Shadow") { Name = "Light of his lantern", Color = new Color(2.9f, 2.05f, 1.4f) };
            (light.OrthographicSize, light.Far) = (6.5f, 3f);
            light.IgnoredLayers = 1 << GameLayers.Player | 1 << GameLayers.Agent;
            return light;
        }
    }

    /// <summary>Paints the light of a lantern onto its own brass.</summary>
    private static void Gild(this Scenery works, Vector3 lantern) =>
        works.Light.Lamp(lantern + new Vector3(0f, 0.7f, -0.8f), 2f, new Color(1f, 0.70f, 0.30f), 2.4f);

    private static Card LanternCard(Palette p) => new Card { Fineness = 0.5f }.Paint(p.Gold).Cone(8, 0.30f, 0.30f, 0f, 0.1f)
        .Block(-0.26f, 0.1f, 0f, 0.05f, 0.6f, 0.05f).Block(0.26f, 0.1f, 0f, 0.05f, 0.6f, 0.05f).Cone(8, 0.40f, 0f, 0.7f, 0.95f);

    /// <summary>Adds pipes, gauges and shelves along the wall, and a workbench with a lamp for each worker.</summary>
    public static void Workshop(this Scenery works, params ReadOnlySpan<Vector3> places)
    {
        var p = works.Palette;
        var wall = new Card { Fineness = 0.7f };
        foreach (var (y, thick) in ((float, float)[])[(2.0f, 0.16f), (2.3f, 0.1f), (3.6f, 0.22f)])
            wall.Paint(Color.Lerp(p.Gold, p.Wood, 0.45f)).Beam(new Vector3(-9f, y, 12.85f), new Vector3(40f, y, 12.85f), thick);
        for (var x = -6f; x < 38f; x += 3.1f)
        {
            wall.Paint(p.Wood).Box(new Vector3(x, 0f, 12.9f), new Vector3(x + 0.28f, 6.2f, 13f));
            if (x is > 12f and < 20f) continue;
            wall.Paint(Color.Lerp(p.Gold, p.Wood, 0.45f)).Beam(new Vector3(x + 0.9f, 2.3f, 12.82f), new Vector3(x + 0.9f, 3.6f, 12.82f),
                0.12f);
            wall.Paint(p.Wood).Box(new Vector3(x + 1.25f, 2.75f, 12.6f), new Vector3(x + 2.9f, 2.83f, 13f));
            for (var i = 0; i < 4; i++)
                wall.Paint(Color.Lerp(p.Stone, Color.White, 0.35f)).Block(x + 1.45f + i * 0.4f, 2.83f, 12.75f, 0.1f, 0.1f, 0.1f)
                    .Ball(new Vector3(x + 1.45f + i * 0.4f, 3.06f, 12.75f), 0.15f, Color.Lerp(TownPaint.Cream, p.Stone, 0.3f * (i % 3)));
        }

        works.Place("Pipes and shelves", wall, Vector3.Zero);
        var benches = new Card { Fineness = 0.6f };
        foreach (var place in places)
        {
            // The front workbenches are seen from behind and stand outside the walkable floor.
            var z = place.z > 6f ? 12.75f : 0.6f;
            benches.Paint(Color.Lerp(p.Wood, p.Path, 0.15f)).Block(place.x, 0f, z, 1.4f, 0.42f, 0.36f).Paint(p.Path)
                .Block(place.x, 0.42f, z, 1.6f, 0.07f, 0.46f)
                .Paint(TownPaint.Verdigris).Block(place.x - 0.4f, 0.49f, z, 0.24f, 0.12f, 0.2f)
                .Ball(new Vector3(place.x + 0.3f, 0.64f, z), 0.14f, TownPaint.Cream);
        }

        works.Place("Benches", benches, Vector3.Zero);
    }

    /// <summary>Adds unlit light bulbs, as large as a person, at the front edge of the level.</summary>
    /// <returns>The orders that light the bulbs one after another.</returns>
    public static Order[] SleepingBulbs(this Scenery works)
    {
        var chance = new RandomSource(4);
        var card = new Card { Fineness = 1f };
        Card[] lit = [new() { Fineness = 2f }, new() { Fineness = 2f }, new() { Fineness = 2f }];
        var bulb = 0;
        Color glass = new(0.26f, 0.40f, 0.50f), brass = Color.Lerp(works.Palette.Gold, TownPaint.Soot, 0.62f);
        for (var x = -5f; x < 36f; x += chance.Range(2.2f, 4.2f))
        {
            float size = chance.Range(0.6f, 0.95f), leans = chance.Range(-28f, 28f);
            var turn = Quaternion.AngleAxis(leans, Vector3.Back);
            Vector3 middle = new(x, size * 0.72f, -1.5f);
            Card On(float up, int layer) =>
                card.At(middle + Views.Rotation * (turn * new Vector3(0f, up, 0f) + Vector3.Back * (0.03f * layer)), Views.Rotation * turn);
            On(-size * 0.86f, 0).Paint(brass).Cutout(0.1f, new(-size * 0.34f, -size * 0.5f), new(-size * 0.4f, size * 0.3f),
                new(size * 0.4f, size * 0.3f), new(size * 0.34f, -size * 0.5f));
            On(0f, 1).Paint(glass).Cutout(0.05f, RoundCards.Disc(24, size));
            // The reflection of a window in the glass of the bulb.
            On(0f, 2).Paint(Color.Lerp(glass, Color.White, 0.22f)).Cutout(0f, new(-size * 0.72f, size * 0.1f),
                new(-size * 0.5f, size * 0.5f), new(-size * 0.36f, size * 0.42f), new(-size * 0.56f, size * 0.08f));
            On(0f, 2).Paint(TownPaint.Soot).Cutout(0f, new(-size * 0.2f, -size * 0.7f), new(-size * 0.26f, size * 0.06f),
                new(-size * 0.2f, size * 0.06f), new(-size * 0.14f, -size * 0.7f)).Cutout(0f, new(size * 0.14f, -size * 0.7f),
                new(size * 0.2f, size * 0.06f), new(size * 0.26f, size * 0.06f), new(size * 0.2f, -size * 0.7f));
            lit[bulb++ % lit.Length].At(middle + Views.Rotation * Vector3.Back * 0.1f, Views.Rotation).Shine(new Color(0.56f, 0.28f, 0.10f))
                .Cutout(0f, RoundCards.Disc(24, size * 0.94f));
        }

        works.Place("Sleeping bulbs", card.At(0f, 0f, 0f), Vector3.Zero);
        var wakes = new Order[lit.Length];
        for (var i = 0; i < lit.Length; i++)
            wakes[i] = Order.Switch(works.Place($"Bulbs awake {i + 1}", lit[i].At(0f, 0f, 0f), Vector3.Zero).Add<RendererPingable>(), true)
                .After(1.6f + i * 0.5f);
        return wakes;
    }

    /// <summary>Adds the window of a music shop, with an instrument on a stand and its price.</summary>
    public static void ShopWindow(this Scenery works, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f }.Shine(works.Palette.Window).Box(new Vector3(-0.95f, 0f, 0.9f),
            new Vector3(0.95f, 1.5f, 0.92f))
            .Paint(works.Palette.Cloth).Box(new Vector3(-0.95f, 0f, -0.2f), new Vector3(0.95f, 0.3f, 0.9f)).Paint(works.Palette.Blossom)
            .At(new Vector3(-0.35f, 0.62f, 0.1f), Quaternion.Euler(0f, 0f, 12f)).Cutout(0.1f, RoundCards.Disc(14, 0.26f))
            .At(new Vector3(-0.4f, 0.9f, 0.1f), Quaternion.Euler(0f, 0f, 12f)).Cutout(0.1f, RoundCards.Disc(14, 0.19f))
                .Paint(works.Palette.Wood)
            .Block(0f, 0f, -0.02f, 0.07f, 0.62f, 0.06f).At(0f, 0f, 0f).Paint(TownPaint.Cream).Block(0.1f, 0.45f, 0f, 0.26f, 0.18f, 0.02f)
            .Paint(TownPaint.Signal).Block(0.1f, 0.52f, -0.02f, 0.16f, 0.04f, 0.01f);
        works.Place("Shop window", card, at);
    }

    public static NightShift NightShift(this Scenery works, params Vector3[] benches)
    {
        var shift = Machine.Part<NightShift>(null, "Night shift");
        shift.benches = benches;
        shift.workers = [.. benches.Select((_, number) =>
        {
            var look = new Card { Fineness = 0.4f }.Paint(TownPaint.Soot).Block(-0.11f, 0f, 0f, 0.06f, 0.26f, 0.06f)
                .Block(0.11f, 0f, 0f, 0.06f, 0.26f, 0.06f).Paint(works.Palette.Gold).Cone(10, 0.17f, 0.2f, 0.24f, 0.42f);
            var face = Views.Rotation;
            Card On(float x, float y, int layer) => look.At(new Vector3(0f, 0.68f, 0f) + face * new Vector3(x, y, layer * -0.03f), face);
            On(0f, 0f, 0).Paint(TownPaint.Cream).Cutout(0.1f, RoundCards.Disc(20, 0.30f));
            On(0f, -0.12f, 1).Paint(TownPaint.Soot).Cutout(0.01f, new(-0.07f, 0f), new(0.07f, 0f), new(0f, -0.05f));
            var worker = works.Place($"Light bulb {number + 1}", look.At(0f, 0f, 0f), benches[number]);
            var eyes = new Card { Fineness = 0.4f }.Shine(new Color(1f, 0.95f, 0.62f));
            foreach (var x in (float[])[-0.12f, 0.12f])
                eyes.At(new Vector3(0f, 0.68f, 0f) + face * new Vector3(x, 0.03f, -0.05f), face).Cutout(0.01f, RoundCards.Disc(10, 0.1f));
            var blinks = works.Place($"Eyes {number + 1}", eyes.At(0f, 0f, 0f), default, 0f, worker.Transform).Add<MeshRendererBlink>();
            blinks.timeBetweenBlinks = 2.6f;
            blinks.randomTime = 2f;
            blinks.blinkTime = 7f;
            // On this layer, they aren't lit by the wind-up man's lantern.
            worker.Layer = blinks.Object.Layer = GameLayers.Agent;
            worker.SetActive(false);
            return worker.Transform;
        })];
        return shift;
    }

    /// <summary>Adds a heavy box of new light bulbs.</summary>
    public static SceneObject BoxOfBulbs(this Scenery works, string name, Vector3 at)
    {
        var p = works.Palette;
        var card = new Card { Fineness = 0.5f }.Paint(p.Wood).Block(0f, 0f, 0f, 1.7f, 0.6f, 1.6f);
        foreach (var y in (float[])[0.04f, 0.34f])
            card.Paint(Color.Lerp(p.Wood, p.Path, 0.45f)).Block(0f, y, -0.8f, 1.76f, 0.22f, 0.06f);
        card.Paint(Color.Lerp(p.Gold, p.Path, 0.5f)).Block(0f, 0.6f, 0f, 1.5f, 0.05f, 1.4f);
        for (var i = 0; i < 12; i++)
            card.Ball(new Vector3(i % 4 * 0.38f - 0.57f, 0.76f, i / 4 * 0.46f - 0.46f), 0.18f,
                Color.Lerp(TownPaint.Cream, p.Stone, 0.25f * (i * 5 % 3)));
        return works.Place(name, card, at);
    }

    /// <summary>Adds a humming machine, which serves as an obstacle.</summary>
    public static SceneObject VentedBox(this Scenery works, string name, Vector3 at)
    {
        var card = new Card { Fineness = 0.5f }.Paint(works.Palette.Stone).Block(0f, 0f, 0f, 1.7f, 1f, 1.7f)
            .Paint(Color.Lerp(works.Palette.Stone, Color.Black, 0.6f));
        for (var i = 0; i < 3; i++) card.Block(0f, 0.3f + i * 0.2f, -0.86f, 1.1f, 0.07f, 0.02f);
        return works.Place(name, card, at);
    }

    private static Card Lean(this Card card, float x, float y, int layer) =>
        card.At(Middle + Views.Rotation * new Vector3(x, y, layer * -0.03f), Views.Rotation);

    private static Card Coil(this Card card, int number, int layer)
    {
        card.Lean(-0.96f + number * 0.48f, 0f, layer);
        for (var k = 0; k < 7; k++)
            card.Cutout(0f, new(k % 2 * 0.16f - 0.14f, -0.9f + k * 0.26f), new((k + 1) % 2 * 0.16f - 0.14f, -0.64f + k * 0.26f),
                new((k + 1) % 2 * 0.16f - 0.05f, -0.64f + k * 0.26f), new(k % 2 * 0.16f - 0.05f, -0.9f + k * 0.26f));
        return card;
    }

    private static (Vector3 Lamp, Vector3 Socket) CableEnds(int number) =>
        (Middle + new Vector3(1.7f, -0.9f + number * 0.4f, -0.1f), SocketPlace(number) + Vector3.Up * 0.3f);

    /// <summary>Adds a cable that sags between the lamp and its socket.</summary>
    private static Card Cable(this Card card, int number, float thick, Color color)
    {
        const int pieces = 14;
        var (from, to) = CableEnds(number);
        Vector3 Hang(int piece) =>
            Vector3.Lerp(from, to, piece / (float)pieces) + Vector3.Down * (3.2f * piece * (pieces - piece) / (pieces * pieces));
        card.Paint(color);
        for (var k = 0; k < pieces; k++) card.Beam(Hang(k), Hang(k + 1), thick);
        return card;
    }
}
