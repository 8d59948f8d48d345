using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>
/// The lamp works. The hero kicks lamps on wheels onto plates, collects batteries, and lights the great lamp with the help of the wind-up
/// man.
/// </summary>
public sealed class W02L03() : Level(Palette.Clockwork with
{
    Daylight = 0.54f,
    Stone = new(0.40f, 0.52f, 0.56f), Path = new(0.66f, 0.54f, 0.46f),
    Walls = [new(0.20f, 0.34f, 0.38f), new(0.88f, 0.76f, 0.58f), new(0.58f, 0.60f, 0.62f)],
})
{
    /// <summary>Colours of the floor tiles, light enough to make the strips of light visible.</summary>
    private static readonly Color Tile = new(0.50f, 0.42f, 0.44f), Burnt = new(0.32f, 0.31f, 0.38f);

    /// <summary>Position of the front left corner of the iron floor on which the lamps roll.</summary>
    private static readonly Vector3 Iron = new(9f, 0f, 3f);

    private Scenery works = null!;
    private TownClock clock = null!;

    public override string Name => "W02_L03";

    protected override void Build(Scenery scenery)
    {
        works = scenery;
        Hall();
        works.Workshop([.. Workplaces()]);
        clock = new TownClock(works, new Vector3(5.4f, 2.9f, 12.3f), 0.8f, minute: 57);
        works.Steam(new Vector3(11f, 3.4f, 12.6f), new Vector3(24.4f, 3.4f, 12.6f));
        Lamps();
        GreatLamp();
        Doors();
        Sandwich();
        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(3f, 0f, 6f), Quaternion.Euler(0f, 90f, 0f));
        works.Eye(hero, 7f, new Vector3(13f, 0f, 10.2f), new Vector3(18f, 0f, 10.2f));
    }

    private static Color Bright(Color wash) => Color.Lerp(wash, new Color(1.1f, 0.98f, 0.80f), 0.35f) * 1.36f;

    private static Vector3 CellAt(int column, int row) => Iron + new Vector3(column * 2f + 1f, 0f, row * 2f + 1f);

    private void Hall()
    {
        var p = works.Palette;
        works.Backdrop(new Vector3(16f, 0f, 60f));
        works.Floor("Floor", new Vector3(-14f, -4f, -3f), new Vector3(45f, 0f, 16f), Burnt, walk: false);
        works.Walk("Hall", 1f, 1f, 30f, 12.7f, 0f);
        foreach (var (left, right, near, far) in ((float, float, float, float)[])[(-6f, 36f, -3f, 2.9f), (-6f, 8.9f, 2.9f, 13f),
            (23.1f, 36f, 2.9f, 13f)])
            works.Paving(new Vector3(left, 0f, near), new Vector3(right, 0f, far), 1f, Tile, Burnt);
        // The gap stops the lamps like an obstacle, but the hero can stand in it and kick a lamp back to the left. Without this, lamps that
        // have left the first column could never reach the corner that opens the shop.
        works.IronFloor("Iron floor", Iron, 7, 4, gap: (3, 0));
        works.Paving(CellAt(3, 0) - new Vector3(1f, 0f, 1f), CellAt(3, 0) + new Vector3(1f, 0f, 1f), 1f, Tile, Burnt);
        works.Railing("Railing before the door", new Vector3(0.4f, 0f, 0.6f), new Vector3(0.4f, 0f, 4.6f));
        works.Railing("Railing on the right", new Vector3(30.4f, 0f, 0.6f), new Vector3(30.4f, 0f, 12.6f));
        // A separate lamp lights the sockets, so that the player sees where the batteries belong.
        works.Light.Lamp(new Vector3(25.6f, 3f, 6f), 7.5f, works.Palette.Lamp, 1.3f);
        works.Light.Band(new Vector3(-14f, 0f, -2.4f), new Vector3(45f, 0f, -2.4f), 6f, new Color(0.36f, 0.38f, 0.62f));

        // Three niches in the wall, each behind a shutter. One of them was a shop.
        var wall = new Card { Fineness = 0.6f }.Paint(p.Walls[0]);
        foreach (var (left, right) in ((float, float)[])[(-14f, 7.2f), (9.2f, 13f), (15f, 17f), (19f, 45f)])
            wall.Box(new Vector3(left, 0f, 13f), new Vector3(right, 1.6f, 16f));
        wall.Box(new Vector3(-14f, 1.6f, 13f), new Vector3(45f, 6.4f, 16f));
        works.Place("Wall", wall, Vector3.Zero);
        foreach (var x in (float[])[7.2f, 13f, 17f]) works.Walk("Hollow", x + 0.3f, 12.6f, x + 1.7f, 14.6f, 0f);

        works.BoxOfBulbs("Chest", new Vector3(31.4f, 0f, 11.6f));
        works.Solid(works.VentedBox("Switch box", CellAt(3, 3)), new Vector3(-0.9f, 0f, -0.9f), new Vector3(0.9f, 1f, 0.9f));
        works.Solid(works.Place("Bench", new Card { Fineness = 0.5f }.Paint(p.Wood).Block(0f, 0f, 0f, 2.2f, 0.5f, 0.8f).Paint(p.Path)
            .Block(0f, 0.5f, 0f, 2.4f, 0.1f, 1f), new Vector3(6.5f, 0f, 2.6f)), new Vector3(-1.2f, 0f, -0.5f),
                new Vector3(1.2f, 0.6f, 0.5f));
    }

    /// <summary>
    /// Adds the two rolling lamps. The right lamp stops on the near plate, where it later blocks the path of the left lamp.
    /// </summary>
    private void Lamps()
    {
        works.Item("Battery on the bench", InventoryItemType.BATTERY_01, new Vector3(5f, 0f, 2.2f));
        works.Item("Battery behind the first shutter", InventoryItemType.BATTERY_02, new Vector3(14f, 0f, 13.9f));
        works.Item("Left battery behind the second shutter", InventoryItemType.BATTERY_03, new Vector3(17.6f, 0f, 13.9f));
        works.Item("Right battery behind the second shutter", InventoryItemType.BATTERY_04, new Vector3(18.4f, 0f, 13.9f));

        (Block Lamp, int Column)[] lamps = [(works.RollingLamp("Left lamp", CellAt(0, 0)), 0),
            (works.RollingLamp("Right lamp", CellAt(2, 0)), 2)];
        // The shop opens when either of the two rolling lamps reaches the corner, because the left lamp may be unable to get there later.
        var shop = Shutter("Shutter of the shop", 8.2f);
        var opens = shop.Object.Voice("GateOpen").Play;
        foreach (var (lamp, column) in lamps) lamp.Reaches(-column, 3).Opens(shop).Then(opens);
        works.ShopWindow(new Vector3(8.2f, 0f, 14.9f));
        works.Photograph(CollectibleType.SoldUkulele, new Vector3(8.5f, 0f, 13.9f));
        foreach (var (name, x, plate) in ((string, float, int)[])[("First shutter", 14f, 2), ("Second shutter", 18f, 4)])
        {
            works.Place(name + " plate", new Card { Fineness = 0.5f }.Paint(works.Palette.Gold)
                .Box(new Vector3(-0.95f, 0f, -0.95f), new Vector3(0.95f, 0.035f, 0.95f)).At(0f, 0.045f, 0f).Paint(works.Palette.Wood)
                .Ring(0.5f, 0.62f, 24), CellAt(plate, 3));
            var shutter = Shutter(name, x);
            foreach (var (lamp, column) in lamps) lamp.Reaches(plate - column, 3).Opens(shutter)
                .Then(shutter.Object.Voice("GateOpen").Play);
        }
    }

    private Moving Shutter(string name, float x)
    {
        var leaf = new Card { Fineness = 0.5f };
        for (var i = 0; i < 5; i++)
            leaf.Paint(Color.Lerp(works.Palette.Stone, Color.White, i % 2 * 0.12f))
                .Box(new Vector3(-1f, i * 0.32f, -0.05f), new Vector3(1f, i * 0.32f + 0.31f, 0.05f));
        var thing = works.Place(name, leaf, new Vector3(x, 0f, 13.08f));
        Barriers.Shut(thing, new Vector3(0f, 0.8f, 0f), new Vector3(2f, 1.6f, 0.2f));
        return new Moving(thing, Vector3.Up * 2.2f, there: 0.8f);
    }

    /// <summary>
    /// Sets up the great lamp with its five sockets. Four batteries are in the hall; the fifth is in the lantern on the wind-up man's hat.
    /// </summary>
    private void GreatLamp()
    {
        works.GreatLamp();
        var (man, room) = Friend();
        var hall = Light(man.Glow());
        var shift = works.NightShift([.. Workplaces()]);
        var little = Cast.Companion();
        little.Transform.Position = new Vector3(2f, 0f, 7f);
        // On this layer, the companion isn't lit by the wind-up man's lantern, whose light is too strong for anything but floor and wall.
        little.GetInChildren<SkinnedRenderer>()!.Object.Layer = GameLayers.Agent;
        var seen = little.Add<RendererPingable>();
        seen.searchChildren = true;
        seen.includeProjectors = true;
        seen.active = true;

        // Makes the companion follow the hero. Switched off in the dark, so that the companion hides.
        var follows = Machine.Part<CompanionNavigationSettingsPingable>(null, "Little lamp follows");
        var lantern = works.HatLantern(new Vector3(3.5f, W02.WindUpMan.Folded, 10.5f));
        lantern.Emptied.Then(Order.Switch(hall, false), Order.Switch(seen, false), Order.Switch(follows, false),
            Order.Switch(shift, true).After(0.8f),
            lantern.Object.Voice("LampOff").Play, little.Mutters(Sounds.LampFright).After(0.4f));
        lantern.Filled.Then(Order.Switch(hall, true), Order.Switch(seen, true), Order.Switch(follows, true), Order.Switch(shift, false),
            lantern.Object.Voice("LampOn").Play, little.Mutters(Sounds.LampLaugh).After(0.5f));

        // When the hero has used all four batteries, the wind-up man whistles now and then, until the hero takes the fifth one.
        var calls = Machine.Part<PingableRelay>(null, "He still has his light");
        lantern.Emptied.Then(Order.Switch(calls, false));
        lantern.Filled.Then(Order.Switch(calls, true));
        var steam = Machine.Part<OneShotParticleSystemPingable>(null, "Steam of his whistle", new Vector3(2.5f, 1.3f, 10.2f));
        steam.particles = Bursts.Steam!;
        new Signal(calls.targets).Then(man.Object.Voice("ManWhistle").Play, man.Stir, Order.To(steam), Order.To(steam).After(0.35f),
            Order.To(calls).After(9f));
        // The camera shows the whole hall once, because the wind-up man is far from the sockets.
        var whole = Machine.Part<CameraBehaviourPingable>(null, "Whole hall");
        (whole.priority, whole.cameraTarget) = (20f, Looks.At(whole.Transform, new Vector3(15.5f, 0f, 9.8f), 8.7f, 1.2f));
        var shows = Machine.Part<PingableRelay>(null, "He is shown");
        new Signal(calls.targets).Then(Order.To(shows));
        new Signal(shows.targets).Then(Order.Switch(whole, true), Order.Switch(whole, false).After(4f), Order.Switch(shows, false));

        var goes = works.Away(lantern.Object);

        var coils = Machine.Part<PingableRelay>(null, "Coils");
        var lights = works.Coils();
        // Each of the first three batteries adds an instrument to the music.
        var band = Sounds.Town.MakeMood("LampWorks", Stem.Colour);
        foreach (var (coil, stem) in ((int, Stem)[])[(0, Stem.Drums), (1, Stem.Strings), (2, Stem.Melody)])
            lights[coil].Then(band.Joins(stem).After(0.4f));
        lights[3].Then(Order.To(calls).After(1.5f));
        works.Gauge(new Vector3(22.6f, 4.5f, 12.2f), lights);
        foreach (var lit in lights) lit.Then(Order.To(coils).After(0.4f));
        new Signal(coils.targets).Then(Order.To(hall));
        var number = Machine.Part<VariablePingable>(null, "Where he is");
        number.variable = Variable.W02_TrainManPositionID;
        var burns = works.CountAloud("All coils", new Signal(coils.targets), HallLight.Coils)[0];
        works.Wakes(burns);
        burns
            .Then(Order.To(shift), Order.Switch(seen, true), Order.Switch(follows, true), Order.Number(number, 5),
                works.Checkpoint("Checkpoint by the light", new Vector3(26f, 0f, 6f), Vector3.One),
                man.Object.Voice("ManWhistle").Play.After(2f), man.Go.After(2.5f), Order.Switch(room, false).After(6f))
            .Then(works.Objective("OBJECTIVE_W02_05", 25)[0].After(3f)).Then(clock.Tock(1.2f, indoors: true))
                .Then(works.NewLantern(goes, man))
            .Then(works.SleepingBulbs()).Then(works.Glass())
            .Then(works.NewLamps(new Vector3(20.7f, 0.68f, 12.6f), new Vector3(25.1f, 0.68f, 12.6f)));
        works.IsHereAt(man, [4], [Order.Switch(room, false), goes]);
    }

    /// <summary>Adds the wind-up man with the lantern on his hat, and a collider that keeps the hero from passing him.</summary>
    private (WindUpMan Man, ColliderPingable Room) Friend()
    {
        var man = works.WindUpMan(new Vector3(3.5f, 0f, 10.5f), 270f);
        var out_ = works.Track("Way out", new Vector3(3.5f, 0.02f, 10.5f), new Vector3(-6f, 0.02f, 10.5f));
        var gone = Machine.Part<ControlPointReachedRelay>(null, "He has walked out");
        gone.trackControlPointTrigger = [new ControlPointReachedRelay.TriggerPoint { trackControlPoint = out_.EndTransform }];
        new Signal(gone.trackControlPointTrigger[0].triggers).Then(man.Rest);
        var body = new SceneObject("Room for his hat") { Transform = { Position = new Vector3(3.5f, 0f, 10.5f) } };
        Barriers.Shut(body, new Vector3(0f, 0.6f, 0f), new Vector3(3f, 1.2f, 3f));
        var room = body.Add<ColliderPingable>();
        room.active = true;
        return (man, room);
    }

    private HallLight Light(Projector[] glow)
    {
        var hall = Machine.Part<HallLight>(null, "Hall light");
        hall.glow = glow;
        Color dark = new(0.11f, 0.12f, 0.28f);
        hall.light = [dark, new(0.92f, 0.82f, 0.74f), Bright(works.Palette.LightWash)];
        hall.middle = [dark * 0.8f, new(0.62f, 0.55f, 0.60f), Bright(works.Palette.MiddleWash)];
        hall.shade = [dark * 0.6f, new(0.36f, 0.32f, 0.44f), Bright(works.Palette.ShadeWash)];
        return hall;
    }

    /// <summary>Adds the clerk, who waits for light to see what time it is.</summary>
    private void Sandwich()
    {
        var clerk = works.SittingClerk(new Vector3(7.2f, 0.14f, 1.98f));
        var near = works.Area("Near the bench", new Vector3(4f, -0.5f, 0.5f), new Vector3(9.6f, 2f, 4.4f));
        near.Begins.Then(clerk.Says("SPEAK_CLERK_03", 0.6f)).Then(near.Rest);
    }

    private static IEnumerable<Vector3> Workplaces()
    {
        // Positions of the workbenches, none of them in front of a niche.
        foreach (var x in (float[])[11.1f, 16f, 20.4f, 22.6f, 24.8f, 27f]) yield return new Vector3(x, 0f, 12.1f);
        for (var i = 0; i < 6; i++) yield return new Vector3(9.5f + i * 3.1f, 0f, 1.7f);
    }

    private void Doors()
    {
        works.Entrance(SceneEntryPoint.W02_L03_E01, new Vector3(1.4f, 0f, 6f), new Vector3(3.2f, 0f, 6f));
        // The exit is wide, so that the hero can also follow the wind-up man along the rails.
        works.Exit("To gear street", new Vector3(-0.6f, 0f, 5f), new Vector3(0.8f, 2f, 12.6f), SceneEntryPoint.W02_L02_E02);
        works.Checkpoint("Checkpoint in the hall", new Vector3(4.2f, 0f, 5f), new Vector3(16f, 1.6f, 1f));
        var once = Machine.Part<PingSelf>(null, "First time");
        new Signal(once.pingThis).Then(works.Objective("OBJECTIVE_W02_04", 24));
    }
}
