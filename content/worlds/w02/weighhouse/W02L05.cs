using System;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>
/// The weigh house. The gate opens when two plates have the right weight, and in the end the hero has to leave his key behind.
/// </summary>
public sealed class W02L05() : Level(Palette.Clockwork with
{
    Daylight = 0.70f, Window = new(0.84f, 0.46f, 0.18f), Lamp = new(1f, 0.52f, 0.18f),
    LightWash = new(0.86f, 0.92f, 1.06f),
    MiddleWash = new(0.60f, 0.62f, 0.82f),
    ShadeWash = new(0.36f, 0.38f, 0.60f),
})
{
    /// <summary>Height by which a ball rises for each unit of weight, in metres.</summary>
    private const float Rise = 0.285f;

    /// <summary>Seconds from the last click of the key until the wind-up man has sat down for good.</summary>
    private const float Goodbye = 11.4f;

    /// <summary>Distance between the plates in metres.</summary>
    private const float Apart = 14f;

    /// <summary>
    /// Corners of the first plate. Its width is three squares of the floor, so that a crate, which moves by whole squares, is never only
    /// partly on it.
    /// </summary>
    private static readonly Vector3 PlateLow = new(5f, 0f, 3f), PlateHigh = new(11f, 0f, 12f);

    private Scenery town = null!;
    private TownClock clock = null!;
    private Band band = null!;

    public override string Name => "W02_L05";

    protected override void Build(Scenery scenery)
    {
        town = scenery;
        band = Sounds.Town.MakeMood("WeighHouse", Stem.Strings, Stem.Melody);
        Hall();
        var gate = town.LiftGate("Gate to the chimney", new Vector3(15f, 0f, 12.3f), width: 2.2f);
        town.NameBoard(gate, "SCENENAME_W02L06", new Vector3(15f, 3.15f, 12.1f));
        clock = new TownClock(town, new Vector3(8.6f, 4.15f, 11.5f), 0.8f, minute: 59);
        Weighing(gate);
        Doors();
        TooHeavy();
        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(3f, 0f, 5f), Quaternion.Euler(0f, 90f, 0f));
        Cast.Companion().Transform.Position = new Vector3(2f, 0f, 6f);
        town.Eye(hero, 7f, new Vector3(12.5f, 0f, 9.3f), new Vector3(19.5f, 0f, 9.3f));
        // A magnifying glass enlarges the hero when he enters.
        town.ReadingGlass(new Vector3(4.8f, 0f, 2.45f), new Vector3(-1.15f, 2.3f, 1.15f), 1.05f);
    }

    private void Hall()
    {
        var p = town.Palette;
        town.Backdrop(new Vector3(16f, 0f, 60f));
        town.Floor("Floor", new Vector3(-14f, -4f, -3f), new Vector3(46f, 0f, 16f), Color.Lerp(p.Stone, p.Path, 0.25f), walk: false);
        town.Walk("Hall", 0f, 1f, 31f, 12f, 0f);
        town.Walk("Way to the chimney", 13.9f, 11.8f, 16.1f, 15f, 0f);
        // The squares of the floor are as large as the steps by which crates move.
        town.Squares(new Vector3(-13f, 0f, -3f), new Vector3(45f, 0f, 12.3f), 2f, new Color(0.78f, 0.73f, 0.70f),
            new Color(0.52f, 0.51f, 0.58f), Color.Lerp(p.Gold, TownPaint.Ink, 0.5f), isBoard: true);
        town.Light.Band(new Vector3(-14f, 0f, -2.6f), new Vector3(46f, 0f, -2.6f), 8f, new Color(0.46f, 0.44f, 0.60f));
        town.Light.Band(new Vector3(-14f, 0f, 12.6f), new Vector3(46f, 0f, 12.6f), 3f, new Color(0.56f, 0.56f, 0.78f));
        foreach (var (name, x, near, far) in ((string, float, float, float)[])
            [("Railing before the door", 0.4f, 0.6f, 3.3f), ("Railing behind the door", 0.4f, 6.7f, 9.6f),
                ("Railing on the right", 31.3f, 0.6f, 11.8f)])
            town.Railing(name, new Vector3(x, 0f, near), new Vector3(x, 0f, far));
        town.Lantern(new Vector3(-0.4f, 0f, 7f));
        var plates = new Card { Fineness = 0.5f };
        foreach (var x in (float[])[PlateLow.x, PlateLow.x + Apart])
        {
            plates.Paint(p.Wood).Box(new Vector3(x, 0.01f, 3f), new Vector3(x + 6f, 0.03f, 12f))
                .Paint(p.Gold).Box(new Vector3(x + 0.12f, 0.03f, 3.12f), new Vector3(x + 5.88f, 0.05f, 11.88f));
            Engrave(plates.Paint(Color.Lerp(p.Gold, p.Wood, 0.5f)), new Vector3(x + 3f, 0.06f, 7.5f));
            town.Light.Lamp(new Vector3(x + 3f, 3.2f, 6.4f), 6f, p.Lamp, 0.9f);
        }

        town.Place("Plates", plates, Vector3.Zero);

        // The back wall shows two tubes with a red line at seven, and the gate between them.
        var wall = new Card { Fineness = 0.6f }.Paint(Color.Lerp(p.Walls[2], p.Roofs[0], 0.25f));
        foreach (var (left, right) in ((float, float)[])[(-14f, 13.7f), (16.3f, 46f)])
            wall.Box(new Vector3(left, 0f, 12.4f), new Vector3(right, 6.3f, 16f));
        wall.Box(new Vector3(13.7f, 2.7f, 12.4f), new Vector3(16.3f, 6.3f, 16f));
        foreach (var x in (float[])[12.5f, 17.5f])
        {
            wall.Paint(p.Gold).Box(new Vector3(x - 0.42f, 0f, 12.1f), new Vector3(x + 0.42f, 0.45f, 12.4f))
                .Box(new Vector3(x - 0.42f, 4.75f, 12.1f), new Vector3(x + 0.42f, 5.0f, 12.4f));
            wall.Paint(new Color(0.86f, 0.94f, 0.96f)).Box(new Vector3(x - 0.30f, 0.45f, 12.2f), new Vector3(x + 0.30f, 4.75f, 12.4f));
            for (var n = 0; n <= 14; n++)
                wall.Paint(TownPaint.Ink).Box(new Vector3(x - 0.30f, 0.6f + n * Rise, 12.17f),
                    new Vector3(x - (n % 7 == 0 ? 0f : 0.14f), 0.63f + n * Rise, 12.2f));
        }

        town.Place("Wall", wall, Vector3.Zero);
        town.WeighHouseWall(15f);
        foreach (var x in (float[])[4.4f, 11.4f, 18.8f, 25.6f]) town.Lantern(new Vector3(x, 0f, 1.6f));
        town.Light.Lamp(new Vector3(15f, 2.5f, 10.5f), 4.6f, p.Lamp, 0.5f);
    }

    /// <summary>Engraves a plate: a dial with a mark for each unit, a frame, and screws.</summary>
    private static void Engrave(Card plate, Vector3 middle)
    {
        plate.At(middle, Quaternion.Identity).Ring(1.34f, 1.42f, 40).Ring(0.5f, 0.56f, 24);
        for (var i = 0; i < 28; i++) plate.Ring(i % 4 == 0 ? 1.0f : 1.18f, 1.34f, 1, i * 360f / 28f - 1.4f, i * 360f / 28f + 1.4f);
        foreach (var x in (float[])[-2.68f, 2.62f]) plate.Box(new Vector3(x, -0.01f, -4.1f), new Vector3(x + 0.06f, 0f, 4.1f));
        foreach (var z in (float[])[-4.1f, -2f, 1.94f, 4.04f]) plate.Box(new Vector3(-2.68f, -0.01f, z), new Vector3(2.68f, 0f, z + 0.06f));
        foreach (var z in (float[])[-3.05f, 3.0f])
            for (var i = -5; i <= 5; i++)
                plate.At(middle + new Vector3(i * 0.44f, 0f, z), Quaternion.Euler(0f, 45f, 0f))
                    .Box(new Vector3(-0.1f, -0.01f, -0.1f), new Vector3(0.1f, 0f, 0.1f));
        plate.At(0f, 0f, 0f);
    }

    private void Weighing(Moving gate)
    {
        // A barrier keeps crates off the rails.
        var iron = new SceneObject("Iron below the rails").SoundsLike(SubstanceType.Metal01);
        Barriers.Shut(iron, new Vector3(15f, -0.09f, 10.6f), new Vector3(34f, 0.2f, 2.6f));
        Block[] crates = [Crate("Crate 3", new Vector3(14f, 0f, 6f), 3), Crate("Crate 2", new Vector3(16f, 0f, 6f), 2)];

        var man = town.WindUpMan(new Vector3(-3f, 0.05f, 10.5f), 90f);
        // If the hero stands on the rails, the wind-up man pushes him aside.
        var pushes = man.Object.Keep(1.5f);
        var first = town.Track("To the first plate", new Vector3(-3f, 0.05f, 10.5f), new Vector3(8f, 0.05f, 10.5f));
        var second = town.Track("To the second plate", new Vector3(8f, 0.05f, 10.5f), new Vector3(22f, 0.05f, 10.5f));
        var house = new Vector3(1.9f, 1.35f, 1.5f);
        var carried = town.Place("House on his hat", new Card { Fineness = 0.5f }.TinyHouse(town.Palette, default, house, 1),
            Vector3.Up * 0.12f, -90f, man.Hat);
        // The house on the wind-up man's hat stays level when he leans.
        carried.Add<LockTrainManRotation>();
        var stands = town.Place("House", new Card { Fineness = 0.5f }.TinyHouse(town.Palette, default, house, 1),
            new Vector3(8f, 0.05f, 8.2f))
            .Add<RendererPingable>();
        stands.Object.Keep(1.1f);
        var knock = Knock(stands.Object);

        var hand = town.Place("Hand below the hat", WeighHouseParts.Hand(), new Vector3(23.5f, 0.1f, 8.5f)).Add<RendererPingable>();
        town.IsHereAt(man, [7, 8], [Order.Switch(hand, false), Order.Switch(pushes, false)], Order.Switch(pushes, true));
        var carries = Machine.Part<VariablePingable>(null, "He carries a house");
        carries.variable = Variable.W02_TrainManIsCarryingHouse;
        var begins = Machine.Part<PingSelf>(null, "There was nobody at home to ask");
        new Signal(begins.pingThis).Then(Order.Number(carries, 1), man.Lift);
        var bell = town.RedBell("Red bell", new Vector3(12.2f, 0f, 7.5f));
        // After the farewell, the bell no longer calls the wind-up man, because the gate would close again if he left the plate.
        bell.Then(town.If("He still comes", [Variable.W02_TrainManPositionID.IsNot(8)], man.ComesTo(second)));
        Reached("First plate", first).Then(man.PutDown, Order.Number(carries, 0).After(1f), town.Away(carried).After(1f),
            Order.Switch(stands, true).After(1f), knock.Wake.After(1.5f));

        var scales = Machine.Part<Scales>(null, "Scales", new Vector3(15f, 0f, 8f));
        scales.low = PlateLow;
        scales.high = PlateHigh;
        scales.apart = Apart;
        (scales.man, scales.house) = (man.Transform, stands.Transform);
        (scales.whiteInnerHalves, scales.whiteOuterHalves) = town.RedLines(0.59f + Scales.Wanted * Rise, 12.5f, 17.5f);
        (scales.crates, scales.weights) = ([crates[0].Transform, crates[1].Transform], [3, 2]);
        // The balls hang in front of the tubes, a little higher than the marks, because the camera looks down.
        scales.balls = Array.ConvertAll([12.5f, 17.5f], x => town.Place($"Ball {x:0}",
            new Card { Fineness = 0.4f }.At(Vector3.Zero, Views.Rotation).Paint(TownPaint.Signal).Cutout(0.1f, RoundCards.Disc(20, 0.27f)),
            new Vector3(x, 0.78f, 11.9f)).Slides(Vector3.Up * Rise * Scales.Most));
        scales.tips = scales.Object.Noise("ScaleTip");
        scales.beam = town.Balance(new Vector3(15f, 5.55f, 11.9f)).Leans(Scales.Furthest);
        (scales.smallLow, scales.smallHigh) = (new Vector3(13f, 0f, 3f), new Vector3(17f, 1f, 5f));
        scales.smallBall = town.SmallScale(scales.smallLow, scales.smallHigh).Slides(Vector3.Up * 0.17f * Scales.MostCrates);
        var flour = town.Specks("Flour in the air", new Vector3(17f, 3f, 7f), new Vector3(26f, 3f, 8f), TownPaint.Cream);
        flour.Add<DisableForPlatform>().disableForPlatform = TownParts.Phones;
        // The dust is offset upwards, so that it seems to float on top of the light.
        flour.Add<ParticleOffset>().offset = Vector3.Up * 0.5f;
        town.ToyTrain(new Signal(scales.allCrates), new Vector3(28.6f, 0f, 11.4f), new(28.6f, 0f, 11.2f), new(28.8f, 0f, 9f),
            new(29.4f, 0f, 5f),
            new(28f, 0f, 1.9f), new(23f, 0f, 1.4f), new(18.6f, 0f, 1.7f));
        new Signal(scales.balanced).Opens(gate);
        new Signal(scales.unbalanced).Closes(gate);
        Reached("Second plate", second).Then(man.Rest).Then(Key(man, hand, scales));
    }

    /// <summary>Makes the lights of the house go on when the hero hits it, and off again after a while.</summary>
    private Target Knock(SceneObject house)
    {
        var door = town.Strikeable(house.Below("Door"), new Vector3(0f, 0.8f, 0f), new Vector3(2f, 1.5f, 1.8f), StrikeEffect2.HitSpark);
        new Signal(Machine.Part<PingSelf>(null, "Nobody knocks in the air").pingThis).Then(door.Rest);
        // Each further hit restarts the time until the lights go off.
        var sleeps = Machine.Part<PingableRelay>(house.Transform, "Back to bed");
        door.Struck.Then(house.Voice("HitTin").Play, Order.Reset(sleeps), Order.To(sleeps));
        for (var floor = 0; floor < 2; floor++)
        {
            var light = town.Place($"Light {floor + 1}", new Card { Fineness = 1f }.Shine(town.Palette.Window)
                .Cutout(0f, RoundCards.Disc(14, 0.2f - floor * 0.07f)), new Vector3(0f, 1.52f + floor * 0.3f, -0.78f), 0f, house.Transform);
            var burns = light.Add<RendererPingable>();
            door.Struck.Then(Order.Switch(burns, true).After(0.5f + floor * 0.5f));
            new Signal(sleeps.targets).Then(Order.Switch(burns, false).After(3.6f - floor * 0.5f));
        }

        return door;
    }

    /// <summary>Sets up the keyhole in the wind-up man's hat. Here, the hero doesn't get the key back.</summary>
    private Order[] Key(WindUpMan man, RendererPingable hand, Scales scales)
    {
        var (turned, takes) = town.Keyhole(new Vector3(22f, 0f, 9f), keepsKey: false, new Vector3(0f, 0f, -0.9f),
            new Vector3(-1.5f, 0f, 0.4f), new Vector3(1.5f, 0f, 0.4f));
        var stays = town.Comes(town.Place("Key in the hat", WeighHouseParts.Key(Color.Lerp(town.Palette.Gold, Color.White, 0.3f)),
            new Vector3(0f, 0.46f, 0f), 0f, man.Hat));
        // The wind-up man's hand waves. Shortly afterwards, the melody stops, while the other instruments continue.
        var waves = hand.Object.Add<Swaying>();
        (waves.degrees, waves.seconds) = (new Vector3(0f, 0f, 32f), 0.9f);
        // The wind-up man's hand appears with a delay, and must stay hidden if he has left by then.
        var comes = town.If("He still waves", [Variable.W02_TrainManPositionID.Is(8)], Order.Switch(hand, true));
        turned.Then(clock.Tock(Goodbye)).Then(stays, man.SayGoodbye.After(1.4f), man.Speak.After(3f), comes.After(Goodbye),
                band.Leaves(Stem.Melody).After(Goodbye + 1f))
            .Then(Order.To(scales), TownParts.ManGoesTo("He stays behind", 8),
                town.Checkpoint("Checkpoint by the key", new Vector3(22f, 0f, 7f), Vector3.One), Order.Switch(takes, false));
        // The camera shows the farewell, because otherwise the player might leave through the open gate immediately.
        var closer = Machine.Part<CameraBehaviourPingable>(null, "Farewell");
        (closer.priority, closer.cameraTarget) = (20f, Looks.At(closer.Transform, new Vector3(19f, 0f, 10.2f), 5f, 1.6f));
        turned.Then(Order.Switch(closer, true).After(0.8f), Order.Switch(closer, false).After(Goodbye + 2.4f));
        // When only the key's weight is missing, the wind-up man points to the keyhole in his hat, so that the player doesn't search the
        // hall.
        var looks = Machine.Part<PingableRelay>(null, "He looks at the bag");
        looks.transmit = false;
        new Signal(scales.oneTooLight).Then(Order.To(looks).After(0.8f));
        new Signal(looks.targets).Then(man.ShowKeyhole);
        // The objective says where the key belongs 20 seconds after the wind-up man has pointed to the keyhole.
        var names = Machine.Part<PingableRelay>(null, "The key is named");
        new Signal(looks.targets).Then(Order.To(names).After(20f));
        new Signal(names.targets).Then(town.Objective("OBJECTIVE_W02_KEYHOLE", 28));
        // Once the hero has left the key behind, the relays for the hints about the key are switched off, and the objective names the next
        // level.
        turned.Then(Order.Switch(looks, false), Order.Switch(names, false))
            .Then(town.Objective("OBJECTIVE_W02_CHIMNEY", 28, spokenAfter: Goodbye + 8f));
        var waits = Machine.Part<PingSelf>(null, "No key yet");
        new Signal(waits.pingThis).Then(Order.Switch(takes, false));
        // When the wind-up man stands up again, the keyhole can't be used any more.
        man.SetsOut.Then(Order.Switch(takes, false), Order.Switch(looks, false));
        // Checks again whether the scales lack only the weight of the key. They may have sent the signal for this before the wind-up man
        // arrived.
        var isTooLight = town.If("One too light already", [Variable.W02_L05_ScaleA.Is(Scales.Wanted),
            Variable.W02_L05_ScaleB.Is(Scales.Wanted - 1)], Order.To(looks));
        return [Order.Switch(takes, true), Order.Switch(looks, true).After(1.8f), isTooLight.After(2f)];
    }

    private static Signal Reached(string name, TrainTrackPath track)
    {
        var relay = Machine.Part<ControlPointReachedRelay>(null, name);
        relay.trackControlPointTrigger = [new ControlPointReachedRelay.TriggerPoint { trackControlPoint = track.EndTransform }];
        return new Signal(relay.trackControlPointTrigger[0].triggers);
    }

    private Block Crate(string name, Vector3 at, int weight)
    {
        var p = town.Palette;
        var card = new Card { Fineness = 0.5f }.Paint(p.Wood).Block(0f, -0.6f, 0f, 1.8f, 1.2f, 1.8f).Paint(p.Path)
            .Block(0f, -0.52f, -0.03f, 1.6f, 1.04f, 1.8f).Block(0f, 0.6f, 0f, 1.6f, 0.03f, 1.6f).Paint(TownPaint.Ink);
        for (var i = 0; i < weight; i++)
        {
            var x = (i - (weight - 1) / 2f) * 0.5f;
            card.At(x, 0f, -0.96f).Cutout(0f, RoundCards.Disc(14, 0.19f)).At(x, 0.65f, 0f).Ring(0f, 0.19f, 14);
        }

        return town.Pushable(name, card.At(0f, 0f, 0f), at, new Vector3(2f, 1.2f, 2f), "OBJECT_PUSHABLEBOX");
    }

    /// <summary>Adds the clerk, who stands on a letter scale without his shoes and hat.</summary>
    private void TooHeavy()
    {
        var at = new Vector3(3.4f, 0f, 9f);
        town.LetterScale(at);
        var clerk = town.Clerk(at + Vector3.Up * 0.16f, 150f);
        var near = town.Area("Near the letter scale", at - new Vector3(2.4f, 0.5f, 3.6f), at + new Vector3(2.4f, 2f, 1.6f));
        near.Begins.Then(clerk.Says("SPEAK_CLERK_05", 0.5f)).Then(near.Rest);
    }

    private void Doors()
    {
        town.Entrance(SceneEntryPoint.W02_L05_E01, new Vector3(1.2f, 0f, 5f), new Vector3(3.4f, 0f, 5f));
        town.Entrance(SceneEntryPoint.W02_L05_E02, new Vector3(15f, 0f, 13.2f), new Vector3(15f, 0f, 11f), showsName: false);
        town.Exit("To the lock", new Vector3(-1f, 0f, 3.5f), new Vector3(0.5f, 2f, 6.5f), SceneEntryPoint.W02_L04_E02);
        town.Exit("Up the chimney", new Vector3(13.7f, 0f, 13.8f), new Vector3(16.3f, 2f, 15.4f), SceneEntryPoint.W02_L06_E01);
        town.Checkpoint("Checkpoint in the hall", new Vector3(3.5f, 0f, 4.2f), new Vector3(2f, 1.6f, 1f));
        var once = Machine.Part<PingSelf>(null, "First time");
        new Signal(once.pingThis).Then(town.Objective("OBJECTIVE_W02_08", 28));
        // Gives the hero the key if the game was started in this room.
        var key = Machine.Part<InventoryPingable>(null, "The key, as from the station");
        key.giveItem = InventoryItemType.WIND_UP_KEY;
        new Signal(once.pingThis).Then(town.If("The story hasn't begun", [Variable.W02_TrainManPositionID.Is(0)], Order.Switch(key, true)));
    }
}
