using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>The station. The hat of the wind-up man is the only bridge over a ditch, and he moves along rails.</summary>
public sealed class W02L01() : Level(Palette.Clockwork with
{
    Daylight = 0.76f,
    Ground = new(0.46f, 0.40f, 0.44f),
    Window = new(0.84f, 0.42f, 0.16f),
    Sky = [new(1f, 0.82f, 0.50f), new(0.98f, 0.68f, 0.42f), new(0.74f, 0.54f, 0.50f), new(0.38f, 0.42f, 0.56f)],
})
{
    /// <summary>
    /// Height of the rails in metres. The ditch is as deep as the sitting wind-up man is tall, so that his hat is level with the platforms.
    /// </summary>
    private const float Rails = -W02.WindUpMan.Folded;

    private const string Buffer = "Crossing at the buffer";

    /// <summary>Seconds until the objective names the next step, and on the upper platform, where nothing else can be used.</summary>
    private const float Patience = 14f, PatienceAbove = 8f;

    /// <summary>Colours of the platforms, which look like pages from a maths exercise book, and of the dark gravel between them.</summary>
    private static readonly Color Sheet = new(0.86f, 0.74f, 0.62f), Gravel = new(0.30f, 0.31f, 0.42f);

    private Scenery station = null!;
    private TownClock clock = null!;
    private TrainTrackPath toBuffer = null!;
    private Band band = null!;
    private int holds;

    public override string Name => "W02_L01";

    protected override void Build(Scenery scenery)
    {
        station = scenery;
        Platforms();
        station.StationFront();
        clock = new TownClock(station, new Vector3(17.5f, 1.5f, 15.55f), 0.95f, minute: 55);
        station.Steam(new Vector3(-0.5f, 1.7f, 16.2f), new Vector3(21.5f, 1.7f, 16.2f), new Vector3(30f, 1.7f, 16.2f),
            new Vector3(27f, -0.9f, 8.5f));
        station.Windows("Window in the front", new Vector2(0.56f, 0.62f), new(-3.7f, 0.5f, 15.94f), new(7.7f, 0.5f, 15.94f),
            new(9.4f, 0.5f, 15.94f),
            new(20.4f, 0.5f, 15.94f), new(23.8f, 0.5f, 15.94f), new(28.9f, 0.5f, 15.94f), new(34f, 0.5f, 15.94f));
        station.Pigeons("Pigeons before the ditch", new Vector3(22.5f, 0f, 2.2f), 4);
        station.Pigeons("Pigeons above", new Vector3(18.6f, 0f, 14.4f), 5);
        band = Sounds.Town.MakeMood("Station", Stem.Drums);
        var man = station.WindUpMan(new Vector3(10.5f, Rails, 5.5f), 90f);
        Machines(man);
        Doors(man);
        station.HatStand(new Vector3(32.3f, 0f, 9.5f), new Vector3(33.4f, 0f, 9.2f));

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(5f, 0f, 2.5f), Quaternion.Euler(0f, 90f, 0f));
        Cast.Companion().Transform.Position = new Vector3(4f, 0f, 3f);
        station.Eye(hero, 7f, new Vector3(13f, 0f, 11.5f), new Vector3(25f, 0f, 11.5f));
    }

    private void Platforms()
    {
        var palette = station.Palette;
        foreach (var (name, from, to, near, far) in ((string, float, float, float, float)[])
            [("Ditch", -14f, 50f, 0f, 14.2f), ("Ditch beside the tunnel", 6.3f, 50f, 14.2f, 17f)])
            station.Floor(name, new Vector3(from, -4f, near), new Vector3(to, Rails, far), Gravel, walk: false)
                .MadeOf(SubstanceType.Gravel);
        foreach (var (name, from, to, near, far) in ((string, float, float, float, float)[])
            [("Near platform", -14f, 50f, -5f, 4f), ("Hall", -14f, 8f, 4f, 10f), ("Island", 8f, 21f, 7f, 10f),
                ("Upper platform", 7f, 50f, 13f, 17f), ("Wall of the tunnel", -14f, 2.7f, 10f, 17f), ("Last platform", 30f, 50f, 7f, 10f)])
        {
            station.Floor(name, new Vector3(from, -4f, near), new Vector3(to, 0f, far), palette.Ground, walk: false);
            station.Squares(new Vector3(Math.Max(from, -7f), 0f, near), new Vector3(Math.Min(to, 45f), 0f, Math.Min(far, 16f)), 1f,
                Sheet, Color.Lerp(Sheet, palette.PathAccent, 0.35f), Color.Lerp(Sheet, TownPaint.Ink, 0.45f));
        }

        station.Walk("Near platform", 0f, 1f, 37f, 4f, 0f);
        station.Walk("Island", 8f, 7f, 21f, 10f, 0f);
        station.Walk("Upper platform", 7f, 13f, 30f, 15.9f, 0f);
        station.Walk("Last platform", 31f, 7f, 38f, 10f, 0f);
        station.Protractor(new Vector3(14.5f, 0.035f, 0.9f), (0f, 38f, -2f, 4f), (8f, 21f, 7f, 10f), (7f, 38f, 13f, 16f));
        station.Luggage();
        station.OldEngine(new Vector3(23.6f, Rails, 8.1f));
        station.TicketHall(new Vector3(-8f, 0f, 4.2f), new Vector3(7.8f, 1.3f, 7.4f));
        station.Railing("Railing before the platform", new Vector3(0.8f, 0f, 0.7f), new Vector3(37.4f, 0f, 0.7f));
        station.Railing("Railing at the platform's end", new Vector3(37.4f, 0f, 0.7f), new Vector3(37.4f, 0f, 3.8f));
        station.Railing("Railing above", new Vector3(30.3f, 0f, 13.2f), new Vector3(30.3f, 0f, 15.9f));
        foreach (var at in (Vector3[])[new(6.6f, 0f, 3.4f), new(20.2f, 0f, 9.4f), new(23f, 0f, 15.2f)]) station.Lantern(at);
        // Strips of low sunlight, which shines in between the roofs.
        for (var i = 0; i < 7; i++)
            station.Light.Band(new Vector3(-6f + i * 6.4f, 0f, -6f), new Vector3(4f + i * 6.4f, 0f, 17f), i % 2 == 0 ? 3.2f : 1.8f,
                new Color(1.42f, 1.20f, 0.92f));
        station.Light.Band(new Vector3(-14f, 0f, -3.6f), new Vector3(50f, 0f, -3.6f), 8.6f, new Color(0.44f, 0.42f, 0.66f));
        station.Light.Band(new Vector3(-14f, 0f, 16.2f), new Vector3(50f, 0f, 16.2f), 2.6f, new Color(0.66f, 0.60f, 0.78f));
        for (var i = 0; i < 8; i++)
            station.Light.Lamp(new Vector3(1f + i * 4.5f, 1.2f, i % 2 == 0 ? 2f : 14.5f), 3.4f, new Color(1f, 0.74f, 0.40f), 0.45f);
    }

    private void Machines(WindUpMan man)
    {
        Vector3 At(float x, float z) => new(x, Rails + 0.02f, z);
        var first = station.Track("First track", At(10.5f, 5.5f), At(22.5f, 5.5f));
        var bend = station.Track("Bend", At(22.5f, 5.5f), At(24.6f, 5.7f), At(26.5f, 6.4f), At(27.6f, 7.3f), At(28f, 8.5f), At(27.6f, 9.7f),
            At(26.5f, 10.6f), At(24.6f, 11.3f), At(22.5f, 11.5f));
        var straight = toBuffer = station.Track("Buffer track", At(22.5f, 5.5f), At(33.5f, 5.5f));
        var back = station.Track("Second track", At(22.5f, 11.5f), At(12.5f, 11.5f));
        station.Track("To the table", At(12.5f, 11.5f), At(6.5f, 11.5f));
        var tunnel = station.Track("Tunnel", At(4.5f, 13.5f), At(4.5f, 14.2f), At(4.5f, 19f) + Vector3.Down * 3f);

        man.SitsAt(station, "First crossing", new Vector3(10.5f, 0f, 5.5f), 3f, first.StartTransform!, MovementDirection.Back);
        station.Lips("Boards at the hat", new Vector3(10.5f, 0f, 5.5f), 3f);
        man.SitsAt(station, "Second crossing", new Vector3(12.5f, 0f, 11.5f), 3f, back.EndTransform!, MovementDirection.Forward);
        man.SitsAt(station, Buffer, new Vector3(33.5f, 0f, 5.5f), 3f, straight.EndTransform!, MovementDirection.Forward);

        var points = station.Fork("Points", bend, straight);
        Rusty(station.Lever("Points lever", new Vector3(19.8f, 0f, 8.8f)), points)
            .Then(Order.To(points), points.Object.Voice("SwitchTrack").Play);
        var (ask, sleeps) = Conditions.Ask("Nobody has wound him up", null, Variable.W02_L01_TrainManTrapped.Is(1),
            Variable.W02_TrainManPositionID.Is(0));
        sleeps.Then(man.Stir);
        Bell("Near bell", new Vector3(16f, 0f, 3.2f));
        Bell("Island bell", new Vector3(17.5f, 0f, 8.8f));
        var (upperBell, callsAbove) = Bell("Upper bell", new Vector3(10.5f, 0f, 15.2f));

        // At first, the wind-up man's hat is the bridge over the ditch. When he has left, a large timetable falls over and takes its place.
        // Later, a second timetable becomes another bridge.
        var first_ = station.Timetable("First timetable", new Vector3(19.2f, 0f, 4f), 0f, 3f);
        var second = station.Timetable("Second timetable", new Vector3(17.5f, 0f, 10f), 0f, 3f);
        Passing(man, "Round the bend", bend.EndTransform!).Opens(first_);
        var (table, crank) = Table(man, second, tunnel);
        var cup = upperBell.GetInChildren<TransformPingable>()!;
        var bellBeckons = Beckons(upperBell, cup.Transform, "BellD5", back.EndTransform!, table.Transform);
        bellBeckons.mover = cup;
        bellBeckons.voice.CachedAudioSource.Volume *= 0.6f;
        var crankBeckons = Beckons(crank.Object, crank.Transform.Find("Handle")!, "CrankClick", table.Transform);
        crankBeckons.swing = 100f;
        crankBeckons.whileStuck = true;
        var opensGate = station.Objective("OBJECTIVE_W02_02", 22, spokenAfter: 5f);
        Key(man, opensGate[1]);
        // Players hesitate to ring the upper bell, because the wind-up man then takes away their way back.
        var above = station.Area("On the upper platform", new Vector3(7f, 0f, 13f), new Vector3(30f, 2f, 16f));
        above.Begins.Then(station.HintUnless("OBJECTIVE_W02_BELL", 22, callsAbove, table.Arrived).After(PatienceAbove));
        callsAbove.Then(opensGate[0]);
        // The island's bell can also have sent him to the turntable.
        table.Arrived.Then(opensGate[0]);
        crank.Begins.Then(opensGate[0]);

        (SceneObject Bell, Signal Calls) Bell(string name, Vector3 at)
        {
            var (bell, struck) = station.Bell(name, at, TownPaint.Signal);
            var calls = man.ComesAt(struck, name, Variable.W02_L01_TrainManTrapped);
            struck.Then(ask);
            return (bell.Object, calls);
        }
    }

    /// <summary>Makes a lever stick: the hero has to kick it loose once before he can pull it.</summary>
    /// <returns>The signal that the hero has pulled the lever.</returns>
    private static Signal Rusty(Starter lever, SplitterTrackPingable points)
    {
        var used = lever.Object.Get<UseableRelay>()!;
        used.useType = UseType.Kick;
        var words = lever.Object.Reads(("OBJECT_LEVER_STUCK", "ACTION_KICK"), ("OBJECT_LEVER", "ACTION_PULL"));
        var loose = Machine.Part<UseableTypePingable>(lever.Transform, "Lever is loose");
        loose.targetUsable = used;
        var rusty = Machine.Part<PointsLever>(lever.Transform, "Lever is rusty");
        rusty.lever = used;
        rusty.prompt = words;
        rusty.points = points;
        lever.Begins.Then(Order.To(rusty));

        // Each use moves the lever's arm forwards. After the kick, it falls back, and so it does when the points return.
        var arm = lever.Transform.Find($"{lever.Object.Name} arm")!.Get<TransformPingable>()!;
        new Signal(rusty.kicked).Then(Order.Play(arm, PlayDirection.Reverse).After(0.12f),
            Order.Number(loose, (int)UseType.Grab).After(0.5f), Order.Number(words, 1).After(0.5f));
        // At the kick, the points and their lights turn a little and spring back, to show that they still lead to the same track.
        var springs = new Moving(points.Object, default, new Vector3(0f, -4f, 0f), there: 0.12f, back: 2f)
            .Ease(Interpolation.QuadraticEaseOut, Interpolation.ElasticEaseIn);
        new Signal(rusty.kicked).Opens(springs).Closes(springs, 0.13f).Then(points.Object.Voice("BlockStop").Play);
        new Signal(rusty.returned).Then(Order.Play(arm, PlayDirection.Reverse));
        return new Signal(rusty.pulled);
    }

    /// <summary>Makes an object on the upper platform draw attention while the wind-up man waits for it at one of the stops.</summary>
    private static Beckoning Beckons(SceneObject thing, Transform part, string sound, params Transform[] stops)
    {
        var beckons = thing.Add<Beckoning>();
        beckons.part = part;
        beckons.voice = thing.Noise(sound);
        beckons.stops = stops;
        beckons.low = new Vector3(7f, 0f, 13f);
        beckons.high = new Vector3(30f, 0f, 16f);
        return beckons;
    }

    /// <summary>
    /// Adds the turntable, which the hero must rotate with a crank before the wind-up man can leave it. The crank only works while the man
    /// stands on the table, because he couldn't walk onto a rotated one. One turn rotates the table to its next notch and disables the
    /// crank.
    /// </summary>
    private (TurnTable Table, Starter Crank) Table(WindUpMan man, Moving timetable, TrainTrackPath tunnel)
    {
        var table = station.TurnTable("Turn table", new Vector3(4.5f, Rails, 11.5f), 2f, 0f, 90f);
        var crank = station.Crank("Crank", new Vector3(8f, 0f, 14.2f), usable: false);
        table.Arrived.Then(station.If("He has to be turned", [Variable.IsTrainManStuck.Is(1)], crank.Wake,
            station.HintUnless("OBJECTIVE_W02_TURN", 22, crank.Begins).After(PatienceAbove)));
        table.Wheel.logic = Logic.AND;
        crank.Begins.Then(Order.Follow(table.Wheel), station.If("He stands on the table", [Variable.IsTrainManStuck.Is(1)],
            crank.Rest, crank.LetGo.After(1.6f)));
        // Cancels a rotation of the turntable that started before the wind-up man arrived.
        table.Arrived.Then(crank.LetGo, Order.Follow(table.Wheel)).Opens(timetable);

        var gate = station.LiftGate("Gate to gear street", new Vector3(13f, 0f, 15.6f));
        station.NameBoard(gate, "SCENENAME_W02L02", new Vector3(13f, 3.1f, 15.5f));
        var number = Machine.Part<VariablePingable>(null, "Where he is");
        number.variable = Variable.W02_TrainManPositionID;
        var through = Passing(man, "Through the tunnel", tunnel.EndTransform!).Opens(gate)
            .Then(crank.Rest, man.Rest, Order.Number(number, 1), Hold(1)).Then(clock.Tock(0.6f));
        Late(gate, through);
        return (table, crank);
    }

    /// <summary>
    /// Adds the clerk, who is too late when the gate closes at the start. He is the first to go through when it opens for good.
    /// </summary>
    private void Late(Moving gate, Signal opensForGood)
    {
        var clerk = station.Clerk(new Vector3(25.5f, 0f, 14.6f), 270f);
        var (runs, stops) = clerk.Way("to the gate", new(20f, 0f, 14.2f), new(13.4f, 0f, 14.3f), new(13f, 0f, 14.9f));
        var (goes, isGone) = clerk.Way("through the gate", new(13f, 0f, 16f), new(13f, 0f, 18f));
        var once = Machine.Part<PingSelf>(null, "He may still catch it");
        new Signal(once.pingThis).Opens(gate).Closes(gate, 4.9f).Then(Array.ConvertAll(runs, static order => order.After(2.6f)));
        stops.Then(clerk.Says("SPEAK_CLERK_01", 0.3f));
        opensForGood.Then(Array.ConvertAll(goes, static order => order.After(0.9f)));
        var seen = clerk.Object.Add<RendererPingable>();
        seen.searchChildren = true;
        seen.includeProjectors = true;
        seen.active = true;
        isGone.Then(Order.Switch(seen, false));
    }

    /// <summary>Adds the key that winds up the wind-up man, who is asleep until then.</summary>
    private void Key(WindUpMan man, Order opensGate)
    {
        station.LostProperty(new Vector3(15.5f, 0f, 9.5f));
        station.Item("Key", InventoryItemType.WIND_UP_KEY, new Vector3(15.5f, 0f, 8.6f));
        var (turned, takes) = station.Keyhole(new Vector3(10.5f, 0f, 5.5f), keepsKey: true, new Vector3(0f, 0f, 2.3f),
            new Vector3(0f, 0f, -2.3f));
        turned.Then(man.Object.Voice("ManWhistle").Play.After(1.4f), man.Wake.After(1.2f), man.Speak.After(2.6f),
            band.Joins(Stem.Strings).After(1.2f), band.Joins(Stem.Melody).After(1.2f), band.Joins(Stem.Colour).After(1.2f),
            Hold(0).After(4f), Order.Switch(takes, false), opensGate);

        // The wind-up man can't leave until the hero has wound him up.
        var once = Machine.Part<PingSelf>(null, "Asleep");
        var wakes = station.Objective("OBJECTIVE_W02_01", 21);
        var isAcross = station.Area("On the island", new Vector3(8f, 0f, 7f), new Vector3(21f, 2f, 10f)).Begins;
        new Signal(once.pingThis).Then(Hold(1)).Then(wakes)
            .Then(station.HintUnless("OBJECTIVE_W02_KEY", 21, isAcross).After(Patience));
        isAcross.Then(wakes);
    }

    private Order Hold(int number)
    {
        var held = Machine.Part<VariablePingable>(null, $"Held {number} ({++holds})");
        held.variable = Variable.W02_L01_TrainManTrapped;
        return Order.Number(held, number);
    }

    private static Signal Passing(WindUpMan man, string name, Transform place)
    {
        var relay = Machine.Part<ControlPointReachedRelay>(null, name);
        relay.trackControlPointTrigger = [new ControlPointReachedRelay.TriggerPoint { trackControlPoint = place }];
        return new Signal(relay.trackControlPointTrigger[0].triggers);
    }

    private void Doors(WindUpMan man)
    {
        station.Entrance(SceneEntryPoint.W02_L01_E01, new Vector3(1.6f, 0f, 2.5f), new Vector3(5f, 0f, 2.5f));
        var home = station.Entrance(SceneEntryPoint.W02_L01_E02, new Vector3(13f, 0f, 15.2f), new Vector3(13f, 0f, 14f), showsName: false);
        station.Entrance(SceneEntryPoint.W02_L01_E03, new Vector3(37f, 0f, 8.5f), new Vector3(35f, 0f, 8.5f), showsName: false);

        // The gate to the lock opens when the hero returns from gear street after the lamp works. The wind-up man then sits down at the end
        // of the track, so that his hat is the bridge to this gate.
        var gate = station.LiftGate("Gate to the lock", new Vector3(36.2f, 0f, 8.5f), 90f, 2.4f);
        station.NameBoard(gate, "SCENENAME_W02L04", new Vector3(36.2f, 3.1f, 7f));
        var (ask, isSo) = TownParts.ManIsAt("The great lamp burns", 5);
        home.Then(ask);
        isSo.Opens(gate).Then(man.ComesAlong("He comes home", new Vector3(10.5f, Rails + 0.02f, 5.5f), toBuffer))
            .Then(TownParts.ManGoesTo("He is home", 3)).Then(station.Objective("OBJECTIVE_W02_06", 26));
        var plank = station.Plank("Plank at the buffer", new Vector3(33.5f, 0f, 5.5f), 3f);
        station.IsHereAt(man, [5, 3], [plank.Show, .. man.IsAt(Buffer)], plank.Hide);
        var (onward, isReady) = TownParts.ManIsAt("He sits at the buffer", 3);
        isReady.Then(TownParts.ManGoesTo("He goes to the lock", 2));
        station.Exit("To the lock", new Vector3(37.5f, 0f, 7f), new Vector3(38.6f, 2f, 10f),
            SceneEntryPoint.W02_L04_E01).Begins.Then(onward);
        station.Exit("To gear street", new Vector3(11.8f, 0f, 15.7f), new Vector3(14.2f, 2f, 17f), SceneEntryPoint.W02_L02_E01);
        station.Exit("To the square", new Vector3(-0.4f, 0f, 1f), new Vector3(0.7f, 2f, 4f), SceneEntryPoint.W00_L00_E03);
        foreach (var (name, at) in ((string, Vector3)[])[("Checkpoint at the entrance", new(6f, 0f, 2.5f)),
            ("Checkpoint above", new(16f, 0f, 14.5f))])
            station.Checkpoint(name, at, new Vector3(3f, 1.6f, 1f));
    }
}
