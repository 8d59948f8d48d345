using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W03;

/// <summary>The dark stair. The hero hides from waves of darkness behind umbrellas, and later has to send an umbrella ahead.</summary>
public sealed class W03L01() : Level(Palette.Hollow with { Lamp = HollowParts.Warm, Window = HollowParts.Warm })
{
    private const float Half = 6f, Landing = 2.4f, Top = 4.8f;

    private Scenery stair = null!;

    /// <summary>Orders that remove all waves and hold back new ones for some seconds.</summary>
    private readonly List<Order> calm = [];

    private PingableRelay pours = null!, drizzles = null!, dries = null!;
    private Order[] climb = null!, lights = null!;

    public override string Name => "W03_L01";

    protected override void Build(Scenery scenery)
    {
        stair = scenery;
        Ground();
        Borders();
        Rained();

        // The strength of the rain is a story variable, because several rooms have rain. Each room sets the variable when the hero enters.
        pours = Weather(2);
        drizzles = Weather(1);
        dries = Weather(0);
        pours.transmit = true;
        drizzles.transmit = false;
        dries.transmit = false;
        stair.Downpour(new Vector3(-11f, 0f, -2f), new Vector3(11f, 2.4f, 33f));
        climb = stair.Objective("OBJECTIVE_W03_01", 41, spokenAfter: 1f);
        lights = stair.Objective("OBJECTIVE_W03_LAMPS", 41, spokenAfter: 1f);
        var (opens, isOver, shelters) = LastLamps();
        FirstFlight(opens, isOver, shelters);
        // The card that shows a found picture hides a part of the stair, so no waves come during this time.
        stair.Photograph(CollectibleType.Funeral, On(4.4f, 23.5f)).Then([.. calm]);
        Doors();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(0f, 0f, 2.5f), Quaternion.Identity);
        Waiting(isOver, hero.Object.Transform);
        Cast.Companion().Transform.Position = new Vector3(-1f, 0f, 2f);
        stair.Eye(hero, 6f, new Vector3(0f, 0f, 4.5f), new Vector3(0f, Top, 27.5f));
        stair.Night(hero, 0.2f);
        Sounds.Hollow.MakeMood("Stair", Stem.Drums, Stem.Strings);
    }

    /// <summary>Returns the height of the stair at a position along the z axis.</summary>
    private static float Height(float z) => Math.Clamp((z - 4f) * 0.3f, 0f, Landing) + Math.Clamp((z - 18f) * 0.3f, 0f, Landing);

    private static Vector3 On(float x, float z) => new(x, Height(z), z);

    private void Ground()
    {
        var palette = stair.Palette;
        var pale = Color.Lerp(palette.Path, palette.Stone, 0.35f);
        stair.Floor("Lowest landing", new Vector3(-Half, -4f, -1.2f), new Vector3(Half, 0f, 4f), pale).MadeOf(SubstanceType.HardStone);
        stair.Steps("First flight", new Vector3(0f, 0f, 4f), new Vector3(0f, Landing, 12f), 2f * Half, 16);
        stair.Floor("Middle landing", new Vector3(-Half, -2f, 12f), new Vector3(Half, Landing, 18f), pale).MadeOf(SubstanceType.HardStone);
        stair.Steps("Second flight", new Vector3(0f, Landing, 18f), new Vector3(0f, Top, 26f), 2f * Half, 16);
        stair.Floor("Highest landing", new Vector3(-Half, 0f, 26f), new Vector3(Half, Top, 34f), pale).MadeOf(SubstanceType.HardStone);
        foreach (var (low, high) in ((float, float)[])[(0.1f, 3.9f), (12.1f, 17.9f), (26.1f, 30.9f)])
            stair.Paving(On(-Half + 0.2f, low), On(Half - 0.2f, high), 0.8f, Color.Lerp(pale, Color.White, 0.16f), palette.PathAccent,
                0.2f);
    }

    private void Rained()
    {
        stair.Gleams(new Vector3(0f, 0f, 4f), new Vector3(0f, Landing, 12f), Half, 16);
        stair.Gleams(new Vector3(0f, Landing, 18f), new Vector3(0f, Top, 26f), Half, 16);
        stair.Footing(Half, -1.2f, 3.6f);
        foreach (var side in (float[])[-1f, 1f]) stair.Balustrade(z => On(side * (Half + 0.34f), z), -0.7f, 30.6f);
        foreach (var (x, z, radius) in ((float, float, float)[])[(-2.2f, 0.9f, 0.7f), (1.7f, 0.9f, 0.55f), (4.6f, 1f, 0.5f),
            (-3.8f, 14.2f, 0.9f), (1.4f, 13.4f, 0.6f), (-1.6f, 16.9f, 0.6f), (2.6f, 27.1f, 0.7f), (-3.4f, 27.2f, 0.6f)])
            stair.Puddle(On(x, z), radius, x is > -3f and < 2f && z < 2f ? HollowParts.Warm : Color.White);
    }

    /// <summary>Adds the dark surroundings of the stair, where the hero can't walk.</summary>
    private void Borders()
    {
        var palette = stair.Palette;
        var night = Color.Lerp(palette.Ground, palette.Sky[^1], 0.6f);
        stair.Backdrop(new Vector3(0f, 2f, 48f));
        stair.Hills(new Vector3(0f, 3f, 40f), 60f, 5f, Color.Lerp(palette.Sky[^1], palette.Sky[1], 0.3f), 4, firs: true);
        foreach (var side in (float[])[-1f, 1f])
        {
            foreach (var (near, far, height) in ((float, float, float)[])[(-1.2f, 9f, -0.5f), (9f, 21f, 1.2f), (21f, 36f, 3.4f)])
                stair.Floor($"Night {side} {near:0}", new Vector3(side * Half, -4f, near), new Vector3(side * 18f, height, far),
                    night, walk: false);
            for (var i = 0; i < 9; i++)
            {
                var z = 1.5f + i * 3.7f;
                var ground = z < 9f ? -0.5f : z < 21f ? 1.2f : 3.4f;
                stair.Fir(new Vector3(side * (8f + i * 1.7f % 3f), ground, z), 1.3f + i * 0.7f % 0.8f);
                // Eyes between the fir trees.
                if (i % 3 == 1) stair.Eyes(new Vector3(side * (6.9f + i * 0.3f), ground + 0.9f, z - 0.6f));
            }

            stair.GlowCaps(new Vector3(side * 6.6f, -0.5f, 0.6f), 9);
            stair.GlowCaps(new Vector3(side * 6.8f, 1.2f, 14.5f), 7);
        }

        // The wall with the door, and moonlight behind it.
        foreach (var side in (float[])[-1f, 1f])
        {
            var wall = new Card { Fineness = 0.6f }.Paint(palette.Stone)
                .Box(new Vector3(0f, 0f, -0.2f), new Vector3(side * (Half - 0.78f), 3.4f, 0.3f));
            var chance = Scenery.ChanceOf("Wall", new Vector3(side, 0f, 31f));
            for (var row = 0; row < 7; row++)
                for (var x = 0.06f - row % 2 * 0.5f; x < Half - 0.85f;)
                {
                    var next = x + chance.Range(0.8f, 1.4f);
                    wall.Paint(Color.Lerp(palette.Stone, palette.Walls[0], 0.5f * chance.Value)).Box(
                        new Vector3(side * Math.Max(x, 0.04f), 0.05f + row * 0.46f, -chance.Range(0.22f, 0.28f)),
                        new Vector3(side * (Math.Min(next, Half - 0.82f) - 0.05f), 0.46f + row * 0.46f, -0.2f));
                    x = next;
                }

            wall.Paint(Color.Lerp(palette.Path, palette.Stone, 0.4f))
                .Box(new Vector3(0f, 3.26f, -0.38f), new Vector3(side * (Half - 0.7f), 3.5f, 0.3f));
            var standing = stair.Place($"Wall {side}", wall, new Vector3(side * 0.78f, Top, 31f));
            stair.Solid(standing, new Vector3(Math.Min(0f, side * (Half - 0.78f)), 0f, -0.2f),
                new Vector3(Math.Max(0f, side * (Half - 0.78f)), 3f, 0.3f));
        }

        stair.Light.Lamp(new Vector3(0f, Top + 1.5f, 32.5f), 3.6f, new Color(0.75f, 0.85f, 1f), 1f);
        // Light from the room behind the door, which shines through below it.
        stair.Light.Lamp(new Vector3(0f, Top + 0.3f, 30.3f), 4.2f, palette.Foam, 0.8f);
    }

    /// <summary>
    /// Builds the lower half of the stair: umbrellas as shelters, flower boxes as obstacles, and a great lamp that ends the waves.
    /// </summary>
    /// <param name="opens">Orders that are sent when the spiders are defeated.</param>
    /// <param name="isOver">The signal that no more waves come.</param>
    /// <param name="above">The shelters of the upper half. They also protect from the first waves, in case the hero climbs past the
    /// lamp.</param>
    private void FirstFlight(Order[] opens, Signal isOver, Transform[] above)
    {
        Transform[] shelters = [stair.Umbrella("First umbrella", On(-2.5f, 9.5f), dry: 5f).Transform,
            stair.Umbrella("Second umbrella", On(3.5f, 14.5f), dry: 7f).Transform];
        foreach (var shelter in shelters) stair.Solid(shelter.Object, new Vector3(-0.1f, 0f, -0.1f), new Vector3(0.1f, 1.4f, 0.1f));
        isOver.Then(stair.FlowerBox("Lower flowers", On(3f, 7.5f), 6f).After(1.5f),
            stair.FlowerBox("Upper flowers", On(-2.5f, 11.5f), 7f).After(1.5f));
        // The wave only has visible gaps behind the first two shelters in this list. The shelters of the upper half come first, because the
        // gaps behind them continue through the lower half.
        var wave = Wave("Lower wave", new Vector3(0f, 1.3f, 5.3f), [.. above, .. shelters]);
        var breath = Breath("Long breath", DialogueEvent.FearofLossEvent, wave, isOn: true);

        // The spawner needs its own parent, because a fight only ends when all spiders below the same parent are defeated.
        var fight = new SceneObject("Fight in the light") { Transform = { Position = On(0f, 15.5f) } };
        var spiders = Machine.Part<SpiderSpawnPingable>(fight.Transform, "Spitters");
        (spiders.spiderTemplates, spiders.radius) = ([Spiders.Spitter], 3f);
        var lamp = stair.DeadLamp("Great lamp", On(0.5f, 16.5f), 6f, 2.6f, size: 1.8f);
        lamp.Struck.Then(Order.Switch(breath, false), Order.Reset(wave), Patter("Heavy drops", 0.8f)).Then(Change(pours, drizzles)).Then(
            stair.Checkpoint("The great lamp burns", On(0.5f, 15f), default, 0f), Order.Number(spiders, 3).After(1.5f));
        // In this area, a hint tells the player to light the great lamp. It also covers the upper half of the stair, where nothing works
        // before the lamp is lit.
        var near = stair.Area("Near the great lamp", On(-Half, 12.5f), On(Half, 30f) + Vector3.Up * 2f);
        near.Begins.Then(stair.Hint("OBJECTIVE_W03_GREATLAMP", 41, after: 0f), near.Rest);
        // After the lamp has been lit, the next objective appears only in the pause menu, because the hero has to fight the spiders first.
        lamp.Struck.Then(near.Rest, climb[0]);

        // Only the first signal at the end of the fight counts, because the spawner sends another one each time the hero collects a
        // defeated spider's star.
        stair.Count("Spitters are beaten", new Signal(spiders.encounterEndTargets), 1)[0]
            .Then(Array.ConvertAll(opens, static order => order.After(2f))).Then(lights)
            .Then(stair.Checkpoint("Behind the fight", On(0.5f, 15f), default, 0f).After(2.5f));
    }

    /// <summary>
    /// Builds the upper half of the stair. Each hit moves an umbrella on, and the hero follows in its shelter. At the top, the umbrella
    /// moves in a loop past four lamps and the door, in case the hero has missed a lamp.
    /// </summary>
    private (Order[] Opens, Signal IsOver, Transform[] Shelters) LastLamps()
    {
        var umbrella = new SceneObject("Travelling umbrella") { Transform = { Position = On(-2.5f, 20.5f) } };
        var look = stair.Umbrella("Itself", default, HollowParts.Scarlet, dry: 4f, moves: true).Transform;
        look.SetParent(umbrella.Transform, keepWorldPlacement: false);
        var blows = stair.Strikeable(umbrella, new Vector3(0f, 0.9f, 0f), new Vector3(0.9f, 1.8f, 0.9f), StrikeEffect2.ParticleDust)
            .Asleep();
        var stops = new SceneObject("Stops").Transform;
        foreach (var (x, z) in ((float, float)[])[(-2.5f, 20.5f), (-2.5f, 24.5f), (-4.5f, 28.2f), (-1.5f, 28.2f), (1.5f, 28.2f),
            (4.5f, 28.2f), (0f, 29.2f)])
            stops.Object.Below($"Stop {stops.ChildCount}", On(x, z));
        var hops = umbrella.Add<StepMoverPingable>();
        hops.stateParent = stops;
        hops.fixedDuration = true;
        hops.movementDuration = 0.35f;
        new Signal(hops.startTargets).Then(blows.Rest);
        new Signal(hops.stopTargets).Then(blows.Wake);
        var ahead = umbrella.Add<GoesAhead>();
        ahead.mover = hops;
        ahead.blows = umbrella.Get<HitableStateBehaviour>()!;
        ahead.look = look;
        ahead.firstOfRound = 2;
        blows.Struck.Then(Order.To(ahead), umbrella.Voice("Slider").Play);

        // Near the umbrella, a hint tells the player to hit it, unless he already has.
        var tells = Machine.Part<PingableRelay>(null, "The umbrella has not been struck");
        new Signal(tells.targets).Then(stair.Hint("OBJECTIVE_W03_UMBRELLA", 41, after: 0f), Order.Switch(tells, false));
        var near = stair.Area("Near the travelling umbrella", On(-Half, 18.4f), On(Half, 23f) + Vector3.Up * 2f);
        near.Object.Get<PlayerTriggerPingable>()!.transmit = false;
        near.Begins.Then(Order.To(tells));
        stair.Count("The umbrella has gone ahead", blows.Struck, 1)[0].Then(Order.Switch(tells, false), lights[0]);

        var yellow = stair.Umbrella("Yellow umbrella", On(3.5f, 22.5f), HollowParts.Yellow, dry: 4f);
        stair.Solid(yellow, new Vector3(-0.1f, 0f, -0.1f), new Vector3(0.1f, 1.4f, 0.1f));
        stair.WetCoat(On(4.9f, 24.1f));
        Transform[] shelters = [umbrella.Transform, yellow.Transform];
        var wave = Wave("Upper wave", new Vector3(0f, 3.9f, 20f), shelters);
        var breath = Breath("Short breath", DialogueEvent.PathwayEvent, wave, isOn: false);

        // The lamps are inactive until the spiders are defeated, so that the hero can't light them earlier.
        var lit = Machine.Part<PingableRelay>(null, "A lamp is lit");
        List<Order> opens = [Order.Switch(breath, true), blows.Wake, near.Wake.After(3f)];
        for (var i = 0; i < 4; i++)
        {
            var lamp = stair.DeadLamp($"Lamp {i + 1}", On(-4.5f + i * 3f, 29.5f), 3f).Asleep();
            lamp.Struck.Then(Order.To(lit));
            opens.Add(lamp.Wake);
        }

        var door = stair.Door("Door", new Vector3(0f, Top, 31f));
        var burning = stair.CountAloud("Four lamps", new Signal(lit.targets), 1, 2, 3, 4);
        // A checkpoint in a sheltered position is saved after each lamp, so that lit lamps stay lit.
        var dry = stair.Checkpoint("Below the yellow umbrella", On(3.5f, 21.6f), default, 0f);
        foreach (var lamp in burning[..^1]) lamp.Then(dry.After(0.5f));
        var isOver = burning[^1];
        // Repeats the objective if the hero waits at the door while the waves still come.
        var waits = stair.Area("Before the door", new Vector3(-1f, Top, 29.6f), new Vector3(1f, Top + 2f, 30.9f));
        waits.Object.Get<PlayerTriggerPingable>()!.transmit = false;
        new Signal(breath.activations).Then(waits.Wake);
        waits.Begins.Then(lights);
        isOver.Then(stair.Objective("OBJECTIVE_W03_DOOR", 41)).Then(waits.Rest);
        isOver.Then(Order.Switch(breath, false), Order.Reset(wave), Order.Switch(hops, false), blows.Rest.After(0.5f))
            .Then(Change(drizzles, dries)).Then(Patter("Fine drops", 1.25f))
            .Then(stair.Checkpoint("Four lamps burn", On(0f, 27.5f), default, 0f).After(1f)).Opens(door, 0.6f)
            .Then(stair.Spill("Stars of the last lamp", On(0f, 29.6f) + Vector3.Up * 0.5f, 8).After(1.2f))
            .Then(Order.Switch(Despair(), false), Order.Follow(Banister()).After(1f));
        return ([.. opens], isOver, shelters);
    }

    /// <summary>
    /// Adds the darkness behind the door. Until the last lamp is lit, it pushes the hero away from the door, where he has no shelter from
    /// the waves.
    /// </summary>
    private Despair Despair()
    {
        var dark = Machine.Part<Despair>(null, "Dark behind the door", new Vector3(0f, Top, 30.9f));
        dark.Object.Layer = GameLayers.PlayerCollidable;
        dark.radius = 2.4f;
        dark.power = 0.05f;
        dark.gravityMode = PushZone.GravityMode.Push;
        dark.ambienceAudio = dark.Object.Noise("Despair");
        // Not audible at the foot of the stair, so that it leads the player to the door.
        dark.ambienceAudio.CachedAudioSource.SpatialBlend = 1f;
        dark.particles = [Shreds(dark.Transform.Position + new Vector3(0f, 0.25f, -0.3f))];
        return dark;
    }

    /// <summary>Creates the shreds of darkness that creep out from under the door, towards the hero.</summary>
    private static ParticleSystemPingable Shreds(Vector3 at)
    {
        var shreds = new SceneObject("Shreds of the dark") { Transform = { Position = at, Rotation = Quaternion.Euler(0f, 180f, 0f) } }
            .Add<ParticleSystem>();
        shreds.Shape = ParticleShape.Box(new Vector3(1.8f, 0.4f, 0.1f));
        shreds.StartSpeed = new ParticleNumber(0.5f, 0.9f);
        shreds.StartLifetime = 2.4f;
        shreds.EmissionRate = 9f;
        shreds.MaxParticles = 24;
        shreds.StartSize = new ParticleNumber(0.2f, 0.5f);
        (shreds.StartRotation, shreds.AngularVelocity) = (new ParticleNumber(0f, 360f), new ParticleNumber(-60f, 60f));
        shreds.StartColor = new ParticleColor(new Color(0.07f, 0.04f, 0.12f), new Color(0.20f, 0.13f, 0.30f));
        shreds.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.2f, 1f), new CurveKey(1f, 0f));
        shreds.Renderer.SharedMaterial = CutPaper.Material("Shred", static (x, y) => 0.7f - MathF.Abs(x) * 1.5f - MathF.Abs(y));
        var shown = shreds.Object.Add<ParticleSystemPingable>();
        // This component isn't saved, because the zone of darkness saves whether the shreds are visible.
        shown.Identifier = (short)Identifier.Ignore;
        return shown;
    }

    /// <summary>Adds the banister, on which the hero can slide down when the rain has stopped.</summary>
    private UseActivatable Banister()
    {
        const float side = -5.75f, high = 0.85f;
        var line = new SceneObject("Banister").Add<BezierLine>();
        var rail = new Card { Fineness = 0.6f }.Paint(stair.Palette.Gold);
        Vector3[] bends = [On(side, 29f), On(side, 26f), On(side, 18f), On(side, 12f), On(side, 4f), On(side, 2.4f)];
        for (var i = 0; i < bends.Length; i++)
        {
            var point = new SceneObject($"{i}").Add<BezierPoint>();
            point.Transform.SetParent(line.Transform, keepWorldPlacement: false);
            (point.Transform.LocalPosition, point.LocalControlPoint1) =
                (bends[i] + Vector3.Up * high, (bends[Math.Max(i - 1, 0)] - bends[Math.Min(i + 1, bends.Length - 1)]) / 8f);
            if (i > 0) rail.Beam(bends[i - 1] + Vector3.Up * high, bends[i] + Vector3.Up * high, 0.14f);
        }

        line.Initialize();
        for (var z = 2.4f; z <= 29f; z += 1.9f) rail.Beam(On(side, z), On(side, z) + Vector3.Up * high, 0.08f);
        stair.Place("Rail", rail, Vector3.Zero);

        var top = new SceneObject("Top of the banister") { Transform = { Position = On(side + 0.2f, 28.6f),
            Rotation = Quaternion.Euler(0f, 270f, 0f) } };
        var used = top.Add<UseableRelay>();
        (used.useType, used.CanBeUsed) = (UseType.Interact, false);
        Starters.Reach(top, new Vector3(0f, 0f, -0.8f), "EMPTY", "ACTION_RIDE");
        var ride = new Signal(used.activations);
        var up = Machine.Part<PlayerJumpPingable>(null, "Onto the banister", bends[0] + Vector3.Up * high);
        var down = Machine.Part<PlayerJumpPingable>(null, "Off the banister", On(-4f, 2f));
        up.height = 1f;
        up.speed = 4f;
        down.height = 0.8f;
        down.speed = 4f;
        var slides = Machine.Part<PlayerSplinePingable>(null, "Down the banister");
        (slides.bezierLine, slides.duration) = (line, 5f);
        ride.Then(Order.To(Machine.Part<PlayerCancelInteractPingable>(null, "Lets go of the banister")).After(0.15f), Order.To(up)
            .After(0.3f));
        new Signal(up.onJumpCompleted).Then(Order.To(slides));
        new Signal(slides.onCompleted).Then(Order.To(down));
        // If the hero can't start the slide, he jumps back to the start of the banister.
        var back = Machine.Part<PlayerJumpPingable>(null, "Back off the banister", On(side + 1f, 28.6f));
        (back.height, back.speed) = (0.8f, 4f);
        slides.LeapsBack(back);
        down.Insists();
        var opens = Machine.Part<UseActivatable>(null, "The banister is dry");
        opens.interactable = used;
        return opens;
    }

    /// <summary>Adds a spawner that sends one wave down the stair each time it is switched on.</summary>
    private DarknessSpawner Wave(string name, Vector3 to, params Transform[] shelters)
    {
        // The wave also covers the balustrades, so that the hero can't avoid it at the sides.
        var wave = stair.Darkness(name, new Vector3(0f, 6.2f, 33f), to, 2f * Half + 1.8f, shelters);
        wave.setup.deactivateAfterSpawns = 1;
        return wave;
    }

    /// <summary>Adds a relay that starts a wave at the given event of the music.</summary>
    private DialogueEventRelayPingable Breath(string name, DialogueEvent moment, DarknessSpawner wave, bool isOn)
    {
        var breath = Machine.Part<DialogueEventRelayPingable>(null, name);
        (breath.targetDialogueEvent, breath.transmit) = (moment, isOn);
        var sends = Machine.Part<PingableRelay>(breath.Transform, $"{name} sends a wave");
        new Signal(breath.activations).Then(Order.To(sends));
        new Signal(sends.targets).Then(Order.Switch(wave, true));
        calm.AddRange([Order.Switch(sends, false), Order.Reset(wave), Order.Switch(sends, true).After(5f)]);
        return breath;
    }

    /// <summary>Adds a relay that sets the strength of the rain. Only one of the three relays is enabled at a time.</summary>
    private static PingableRelay Weather(int state)
    {
        var relay = Machine.Part<PingableRelay>(null, $"Weather {state}");
        var weather = Machine.Part<VariablePingable>(relay.Transform, $"Rain {state}");
        weather.variable = Variable.W03_RainState;
        new Signal(relay.targets).Then(Order.Number(weather, state));
        return relay;
    }

    /// <summary>Adds one of the sounds that together make up the sound of the rain.</summary>
    /// <returns>The order that fades the sound out.</returns>
    private static Order Patter(string name, float pitch)
    {
        var fades = Machine.Part<AudioSourceVolumePingable>(null, name);
        var drops = fades.targetControlledAudioSource = fades.Object.Speaker(name, [Beds.Get("Rain")], Mixing.Beds);
        drops.Loop = true;
        drops.PlayOnAwake = true;
        drops.CachedAudioSource.Pitch = pitch;
        // The first duration only applies to the first frame of the fade.
        (fades.fadeInDuration, fades.fadeOutDuration) = (4f, 4f);
        return Order.Switch(fades, true);
    }

    private static Order[] Change(PingableRelay from, PingableRelay to) =>
        [Order.Switch(from, false), Order.Switch(to, true), Order.To(to).After(0.05f)];

    /// <summary>Adds the gentleman, who waits for the rain to stop and looks at the hero when he is near.</summary>
    private void Waiting(Signal isOver, Transform hero)
    {
        stair.NightLantern("Lamp that always burns", On(-4.5f, 2.5f), 6f);
        stair.Light.Lamp(new Vector3(0f, 1.6f, 1.5f), 7f, new Color(1f, 0.72f, 0.34f), 0.8f);
        var man = stair.Gentleman("Gentleman", On(3f, 2.5f));
        var comes = stair.Area("Near the gentleman", new Vector3(1.4f, 0f, 0.4f), new Vector3(4.8f, 2f, 3.8f));
        var looks = man.Faces("Gentleman looks at the knight", hero);
        comes.Begins.Then(Order.Switch(looks, true)).Then(man.Says("SPEAK_GENTLEMAN_01", 0.8f)).Then(comes.Rest);
        // When the rain has stopped, the gentleman walks to the door, but keeps to the sheltered strips.
        var (goes, arrives) = man.Way("up to the door", On(-2.6f, 5.5f), On(-2.9f, 9.2f), On(3.2f, 9.6f), On(3.3f, 14f), On(2.6f, 20f),
            On(2.2f, 29.3f), On(2f, 29.6f));
        isOver.Then(Order.Switch(looks, false)).Then(goes);
        arrives.Then(Order.Switch(looks, true)).Then(man.Says("SPEAK_GENTLEMAN_02", 0.8f));
    }

    private void Doors()
    {
        stair.Entrance(SceneEntryPoint.W03_L01_E01, new Vector3(0f, 0f, 0.9f), new Vector3(0f, 0f, 2.8f)).Then(climb[1]);
        stair.Entrance(SceneEntryPoint.W03_L01_E02, new Vector3(0f, Top, 30.4f), new Vector3(0f, Top, 28.6f), showsName: false);
        var comes = Machine.Part<LevelStartRelay>(null, "Somebody comes in");
        new Signal(comes.onStart).Then(Order.To(pours), Order.To(drizzles), Order.To(dries));
        stair.Exit("To the square", new Vector3(-1.2f, 0f, -1f), new Vector3(1.2f, 2f, 0.1f), SceneEntryPoint.W00_L00_E04);
        stair.Exit("To the bridge", new Vector3(-0.8f, Top, 31.9f), new Vector3(0.8f, Top + 2f, 33f), SceneEntryPoint.W03_L02_E01);
        stair.Checkpoint("Before the stair", On(0f, 2.8f), new Vector3(8f, 1.6f, 0.8f), 0f);
    }
}
