using System;
using System.Linq;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>
/// Gear street. When the hero hits a bell, three gears with streets on them rotate, which connects other parts of the town.
/// </summary>
public sealed class W02L02() : Level(Palette.Clockwork with
{
    Daylight = 0.78f,
    Ground = new(0.50f, 0.44f, 0.52f), Path = new(0.80f, 0.68f, 0.66f), PathAccent = new(0.56f, 0.46f, 0.56f),
    Roofs = [new(0.20f, 0.42f, 0.44f), new(0.58f, 0.26f, 0.28f), new(0.36f, 0.30f, 0.46f)],
    Window = new(0.84f, 0.42f, 0.16f),
    Sky = [new(0.98f, 0.74f, 0.56f), new(0.84f, 0.54f, 0.52f), new(0.50f, 0.40f, 0.56f), new(0.26f, 0.26f, 0.46f)],
})
{
    /// <summary>The colour of the depth below the gears.</summary>
    private static readonly Color Deep = new(0.16f, 0.16f, 0.30f);

    /// <summary>Seconds that the gears need for a quarter turn, including a short pause.</summary>
    private const float Quarter = 1.7f;

    private Scenery street = null!;
    private TownClock clock = null!;
    private TrainTrackPath tunnel = null!;

    /// <summary>Passes on the hits of all bells that turn the gears.</summary>
    private PingableRelay hour = null!;

    public override string Name => "W02_L02";

    protected override void Build(Scenery scenery)
    {
        street = scenery;
        Yards();
        var gears = (StreetGear[])[.. Enumerable.Range(0, 3).Select(number => new StreetGear(street, number))];
        street.WashingLine(new Vector3(4.1f, 2.5f, 12.4f), 8.6f, gears[0].Transform);
        var tower = street.StreetTower(new Vector3(20.9f, 0f, 15f));
        clock = new TownClock(street, new Vector3(2.9f, 2.3f, 11.4f), 0.7f, minute: 56, post: 2.3f);
        street.Steam(new Vector3(9f, 0.2f, 13.2f), new Vector3(14f, -0.5f, 2f), new Vector3(30.6f, 0.1f, 13.4f));
        var man = street.WindUpMan(new Vector3(-6f, 0f, 8f), 90f);
        Hours(gears, man, tower);
        Parade(gears, man);
        Doors();
        RideHome(gears, man);
        Dizzy(gears[0]);
        street.PaperHorse(new Vector3(25.6f, 0f, 14f), new Vector3(26.8f, 0f, 13.4f));

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(3f, 0f, 6.5f), Quaternion.Euler(0f, 90f, 0f));
        Cast.Companion().Transform.Position = new Vector3(2f, 0f, 7.5f);
        street.Eye(hero, 8f, new Vector3(15f, 0f, 9.4f), new Vector3(23f, 0f, 9.4f));
        Sounds.Town.MakeMood("Gears", Stem.Drums, Stem.Strings, Stem.Colour);
    }

    private void Yards()
    {
        var p = street.Palette;
        street.Backdrop(new Vector3(16f, 0f, 60f));
        street.TownBehind(-14f, 52f, 15.5f, 0.9f, 13.2f, 1.05f);
        street.Floor("Bed", new Vector3(-14f, -5f, -2.9f), new Vector3(50f, -1f, 15.5f), Deep, walk: false);
        // Slower gears below the street, which never stop.
        foreach (var (x, z, radius, speed) in ((float, float, float, float)[])[(12f, 2.2f, 2.6f, 4f), (17.3f, 0.6f, 2.2f, -4.7f),
            (6.6f, 0.4f, 2.2f, -4.7f), (11f, 13.6f, 1.6f, 6f), (30.4f, 0.9f, 2.4f, 4f), (31.6f, 13.8f, 1.5f, -6f)])
        {
            var turns = street.DeepGear(new Vector3(x, -0.8f, z), radius, Color.Lerp(Deep, p.Roofs[0], 0.5f), Deep).Add<Turning>();
            (turns.axis, turns.degreesPerSecond) = (Vector3.Up, speed);
        }

        // The floor is two centimetres below the gears, so that the hero stands on the gears, which carry him along.
        foreach (var (name, left, right, near, far) in ((string, float, float, float, float)[])
            [("Street", -14f, 4.2f, -3f, 15.5f), ("Market", 13f, 20f, 12f, 15.5f), ("Horse's yard", 22f, 29f, 12f, 15.5f),
                ("Lower yard", 21f, 27f, -3f, 4f), ("Right yard", 27.8f, 31f, 4f, 12f), ("End of the street", 34f, 50f, -3f, 15.5f)])
        {
            street.Floor(name, new Vector3(left, -5f, near), new Vector3(right, -0.02f, far), p.Ground, walk: false);
            street.Paving(new Vector3(Math.Max(left, -3f) + 0.1f, 0f, Math.Max(-1.8f, near) + 0.1f),
                new Vector3(Math.Min(right, 40f) - 0.1f, -0.02f, far - 0.2f), 0.7f, p.Path, p.PathAccent, 0.2f);
        }

        street.Walk("Street", 0f, 5.3f, 4f, 10.7f, 0f);
        street.Walk("Street gate", 4f, 6.8f, 4.6f, 9.2f, 0f);
        street.Walk("Market", 13.4f, 12.2f, 18.6f, 14.6f, 0f);
        street.Walk("Market gate", 14.6f, 11f, 17.4f, 12.4f, 0f);
        street.Walk("Horse's yard", 22.4f, 12.2f, 27.6f, 14.6f, 0f);
        street.Walk("Horse's gate", 22.6f, 11f, 25.4f, 12.4f, 0f);
        street.Walk("Lower yard", 21.4f, 1.3f, 26.6f, 3.7f, 0f);
        street.Walk("Lower gate", 22.6f, 3.5f, 25.4f, 5f, 0f);
        street.Walk("Right yard", 28f, 5.3f, 30.7f, 10.7f, 0f);
        street.Walk("Right gate", 27.4f, 6.8f, 28f, 9.2f, 0f);
        street.Walk("End of the street", 34.3f, 6.3f, 38f, 9.7f, 0f);
        for (var seam = 0; seam < 2; seam++) street.Walk($"Seam {seam + 1}", 11f + seam * 8f, 6.8f, 13f + seam * 8f, 9.2f, 0f);
        // Houses with onlookers where the hero can't walk.
        foreach (var (name, left, right, z, height) in ((string, float, float, float, float)[])
            [("Houses on the left", -9f, 3.8f, 13.6f, 1.9f), ("Houses before the street", -9f, 3.8f, 1.2f, 1.1f),
                ("Houses on the right", 34.3f, 44f, 12.6f, 1.9f),
                ("Houses before the end", 34.3f, 44f, 2.2f, 1.2f)])
            street.HouseRow(name, new Vector3(left, 0f, z), new Vector3(right, 0f, z), height);
        street.RoofsInFront("Roofs close by", new Vector3(-12f, -0.2f, -3.4f), 60f, Color.Lerp(Deep, p.Roofs[2], 0.3f));
        foreach (var x in (float[])[8f, 16f, 24f]) street.Light.Lamp(new Vector3(x, 3.4f, 8f), 7f, p.Lamp, 0.55f);
        street.Lantern(new Vector3(3.2f, 0f, 4.2f));
        street.Lantern(new Vector3(19.2f, 0f, 12.6f));
        // The market's gate is wider than the houses at the second gear's rim. Without the posts, the hero could step onto the rim beside
        // the houses, and the gear would carry him to a place where he is enclosed.
        foreach (var x in (float[])[14.5f, 17.5f]) GatePost.Add(street, new Vector3(x, 0f, 12f));
    }

    /// <summary>Makes each bell rotate all gears by a quarter turn. The hero can't move in the meantime.</summary>
    private void Hours(StreetGear[] gears, WindUpMan man, Order tower)
    {
        hour = Machine.Part<PingableRelay>(null, "Hour");
        var strikes = new Signal(hour.targets);
        foreach (var gear in gears) strikes.Then(gear.Turn);
        var holds = Machine.Part<PlayerStatePingable>(null, "Everybody holds on");
        strikes.Then(Order.Switch(holds, true), Order.Switch(holds, false).After(Quarter), Order.Switch(hour, false),
            Order.Switch(hour, true).After(Quarter + 0.1f), gears[1].Object.Voice("GearStep").Play, tower)
            .Then(gears[1].Object.VoiceFor("GearTurn", Quarter));

        // Each hit on a bell plays the next note of the tune.
        var tune = Machine.Part<CycleRelayPingable>(null, "Tune of the hours");
        tune.targets = Array.ConvertAll(TownParts.Notes, static _ => new BehaviourTriggerCollection());
        for (var i = 0; i < TownParts.Notes.Length; i++) new Signal(tune.targets[i]).Then(tune.Object.Sign(TownParts.Notes[i]));
        strikes.Then(Order.To(tune));
        man.SetsOut.Then(Order.Switch(hour, false));
        man.SitsDown.Then(Order.Switch(hour, true));

        foreach (var (name, at) in ((string, Vector3)[])
            [("Bell in the street", new(1.5f, 0f, 10.2f)), ("Market bell", new(13.8f, 0f, 13.6f)), ("Horse's bell", new(22.8f, 0f, 13.8f)),
                ("Lower bell", new(21.8f, 0f, 1.7f)), ("Right bell", new(30.2f, 0f, 10.2f))])
            street.TownBell(name, at, TownPaint.Verdigris).Then(Order.To(hour));
        foreach (var gear in gears)
            foreach (var bell in gear.Bells) bell.Then(Order.To(hour));
    }

    /// <summary>
    /// Sets up the wind-up man's path over all three gears, which he can take when their rails are connected. He sits down in the ditch,
    /// where his hat is a bridge.
    /// </summary>
    private void Parade(StreetGear[] gears, WindUpMan man)
    {
        Vector3 At(float x, float y = 0.02f) => new(x, y, 8f);
        tunnel = street.Track("Tunnel track", At(-6f), At(3.95f));
        var ditch = street.Track("Ditch track", At(28.05f), At(30.6f), At(31.6f, -WindUpMan.Folded + 0.02f),
            At(32.5f, -WindUpMan.Folded + 0.02f));
        var sits = man.SitsAt(street, "Crossing", new Vector3(32.5f, 0f, 8f), 3.6f, ditch.EndTransform!, MovementDirection.Forward,
            degrees: 90f);
        var first = Machine.Part<PingableRelay>(null, "The first time over");
        sits.Then(Order.To(first).After(1.2f));
        new Signal(first.targets).Then(clock.Tock()).Then(Order.Switch(first, false));
        var plank = street.Plank("Plank over the ditch", new Vector3(32.5f, 0f, 8f), 3.6f, 90f);
        street.IsHereAt(man, [1, 5], [plank.Show], plank.Hide);

        var signal = street.Signal("Signal", new Vector3(30.4f, 0f, 4.6f));
        var red = Machine.Part<PingableRelay>(null, "He may come");
        red.transmit = false;
        new Signal(red.targets).Then(man.ComesTo(ditch));
        street.RedBell("Red bell", new Vector3(29.4f, 0f, 5.6f)).Then(Order.To(red));
        foreach (var (step, meet) in ((int, bool)[])[(0, false), (1, true), (2, false), (3, true)])
            gears[0].Reaches(step).Then(Order.Switch(red, meet).After(meet ? 0.5f : 0f), meet ? signal.Open.After(0.5f) : signal.Close);
    }

    private void Doors()
    {
        street.Entrance(SceneEntryPoint.W02_L02_E01, new Vector3(0.9f, 0f, 7.5f), new Vector3(2.8f, 0f, 7f));
        street.Entrance(SceneEntryPoint.W02_L02_E02, new Vector3(37f, 0f, 8f), new Vector3(35.4f, 0f, 8f), showsName: false);
        street.Exit("To the station", new Vector3(-0.8f, 0f, 6f), new Vector3(0.3f, 2f, 9f), SceneEntryPoint.W02_L01_E02);
        var (ask, isSo) = TownParts.ManIsAt("He sits in the ditch", 1);
        isSo.Then(TownParts.ManGoesTo("He goes to the lamp works", 4));
        street.Exit("To the lamp works", new Vector3(37.6f, 0f, 6f), new Vector3(38.8f, 2f, 10f),
            SceneEntryPoint.W02_L03_E01).Begins.Then(ask);
        street.Checkpoint("Checkpoint in the street", new Vector3(2.5f, 0f, 6.2f), new Vector3(2.4f, 1.6f, 1f));
        street.Checkpoint("Checkpoint on the right", new Vector3(29f, 0f, 6.8f), new Vector3(7.8f, 1.6f, 1f));
        var once = Machine.Part<PingSelf>(null, "First time");
        new Signal(once.pingThis).Then(street.Objective("OBJECTIVE_W02_03", 23));
    }

    /// <summary>
    /// Sets up the way home after the great lamp has been lit: as soon as the hero stands still on the wind-up man's hat, the wind-up man
    /// carries him home.
    /// </summary>
    private void RideHome(StreetGear[] gears, WindUpMan man)
    {
        var (ask, isSo) = TownParts.ManIsAt("The great lamp burns", 5);
        var meets = TownParts.ManIsAt("Rails meet for the way home", 5);
        var back = new Signal(Machine.Part<LevelStartRelay>(null, "Somebody comes back").onStart).Then(meets.Ask);
        Order[] meet = [gears[0].TurnTo(1), gears[1].TurnTo(3), gears[2].TurnTo(1)];
        meets.IsSo.Then(meet);

        var hat = street.Area("On his hat", new Vector3(31.4f, 0f, 6.8f), new Vector3(33.6f, 2f, 9.2f));
        var stays = Machine.Part<PingableRelay>(null, "He stands still on the hat");
        stays.transmit = false;
        hat.Begins.Then(Order.Switch(stays, true), Order.To(stays));
        hat.Ends.Then(Order.Reset(stays), Order.Switch(stays, false));
        // The hero can strike a bell from the edge of the hat. The ride then waits until the gears have stopped.
        new Signal(hour.targets).Then(Order.Reset(stays), Order.To(stays).After(Quarter));
        new Signal(stays.targets).Then(ask.After(1.5f));

        var holds = Machine.Part<PlayerStatePingable>(null, "He is carried");
        var lap = Machine.Part<TransformCopyPingable>(man.Hat, "Place on the hat", Vector3.Up * 0.16f);
        lap.autofillTarget = Tag.Player;
        lap.copyValues = TransformCopyPingable.TransformValues.Position;
        lap.usePhysicsStep = true;
        man.StaysAt("Crossing", since: 2, lap).Then(ask);
        // The gears are also rotated so that their rails connect when the ride starts. The hero may have hit a bell since he came back,
        // which rotates all gears.
        isSo.Then(hat.Rest, Order.Reset(stays), Order.Switch(stays, false), Order.Switch(holds, true), Order.Switch(lap, true),
            hat.Object.Voice("ManWhistle").Play, man.Lift, Order.Switch(hour, false), man.Go.After(2.4f)).Then(meet);
        var arrives = Machine.Part<ControlPointReachedRelay>(null, "Home again");
        arrives.trackControlPointTrigger = [new ControlPointReachedRelay.TriggerPoint
        {
            trackControlPoint = tunnel.EndTransform, movementDirection = MovementDirection.Back
        }];
        var leaves = Machine.Part<ChangeLevelPingable>(hat.Transform, "Ride home");
        leaves.entryPoint = SceneEntryPoint.W02_L01_E02;
        var home = Machine.Part<PingableRelay>(null, "With somebody on his hat");
        home.transmit = false;
        isSo.Then(Order.Switch(home, true));
        // When the hero comes back later, he no longer stands on the wind-up man's hat. He must then neither be moved with the hat nor be
        // taken to another level.
        back.Then(Order.Switch(lap, false), Order.Switch(home, false));
        new Signal(arrives.trackControlPointTrigger[0].triggers).Then(Order.To(home));
        new Signal(home.targets).Then(man.Rest.After(0.6f), Order.To(leaves).After(0.6f));
    }

    /// <summary>Adds the clerk on the first gear, who is confused because the gear has moved him.</summary>
    private void Dizzy(StreetGear gear)
    {
        var clerk = street.Clerk(gear.Transform.Position + new Vector3(-0.35f, 0.03f, 2.6f), 150f);
        clerk.Transform.SetParent(gear.Transform);
        var once = Machine.Part<PingableRelay>(null, "He looks up");
        gear.Reaches(2).Then(Order.To(once));
        new Signal(once.targets).Then(clerk.Says("SPEAK_CLERK_02", 0.4f)).Then(Order.Switch(once, false));
    }
}
