using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>
/// The pond. Each acorn that the hero brings to the brass oak adds an instrument to the music, and swans then carry him to the next levels.
/// </summary>
public sealed class W01L05() : Level(Noon)
{
    private const float Water = -0.3f;

    /// <summary>The colours of noon: sand, mint and turquoise.</summary>
    private static readonly Palette Noon = Palette.Meadow with
    {
        Ground = new Color(0.56f, 0.78f, 0.52f), Path = new Color(0.99f, 0.90f, 0.70f), Water = new Color(0.10f, 0.58f, 0.68f),
        Foam = new Color(0.72f, 0.96f, 0.92f), Leaves = new Color(0.26f, 0.58f, 0.42f),
        Sky = [new(0.99f, 0.97f, 0.86f), new(0.82f, 0.94f, 0.94f), new(0.52f, 0.82f, 0.90f), new(0.36f, 0.70f, 0.86f)],
    };

    private static readonly Palette Rainy = Palette.Meadow with
    {
        LightWash = new Color(0.80f, 0.88f, 0.96f), MiddleWash = new Color(0.58f, 0.66f, 0.80f), ShadeWash = new Color(0.34f, 0.40f, 0.60f),
        SkyWash = new Color(0.66f, 0.74f, 0.88f),
    };

    private static readonly Palette Evening = Palette.Meadow with
    {
        LightWash = new Color(1.02f, 0.80f, 0.74f), MiddleWash = new Color(0.64f, 0.52f, 0.74f), ShadeWash = new Color(0.32f, 0.28f, 0.58f),
        SkyWash = new Color(0.86f, 0.50f, 0.62f),
    };

    private Scenery pond = null!;
    private Band band = null!;

    public override string Name => "W01_L05";

    protected override void Build(Scenery scenery)
    {
        pond = scenery;
        band = Sounds.Meadow.MakeMood("Pond");
        band.Rest();
        Ground();
        Growth();
        Oak();
        Reeds();
        Doors();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(5f, 0f, 7.5f), Quaternion.Euler(0f, 90f, 0f));
        pond.Eye(hero, 6f, front: 7f);
        pond.WillowBranches();
        // The camera shows the oak in the middle of the pond as soon as the hero arrives.
        pond.View("From the shore", new Vector3(0f, 0f, 3f), new Vector3(7.8f, 2f, 12f), new Vector3(11.4f, 0f, 9.4f), 7.6f);
        pond.Feathers(4);
        pond.Mirror(Water, new Vector3(0.07f, 0.3f, 1f));
        hero.Object.Mirrored();
    }

    private void Ground()
    {
        var palette = pond.Palette;
        pond.Water(new Vector3(-16f, -1.6f, -4f), new Vector3(58f, Water, 19f), 30);
        // Where the bridge, the jetties and the exits meet the shores.
        Vector3[] crossings = [new(8f, 0f, 8f), new(12f, 0f, 8f), new(14.8f, 0f, 11f), new(25f, 0f, 9.4f), new(25f, 0f, 5.2f),
            new(7f, 0f, 15.4f), new(33f, 0f, 15.4f), new(36f, 0f, 5.2f), new(3.75f, 0f, 19f), new(36.75f, 0f, 19f)];
        Shore("West shore", -14f, 8f, 3f, 12f);
        Shore("Way to the flower clock", -14f, 7f, 14f, 19f);
        Shore("Way to mill hill", 33f, 58f, 14f, 19f);
        Shore("East shore", 36f, 58f, 3f, 9f);
        Shore("Island", 12f, 25f, 3f, 11f);
        pond.Bridge("Footbridge", new Vector3(8f, 0f, 8f), new Vector3(12f, 0f, 8f), 1.9f);
        pond.Jetty("First jetty", new Vector3(14f, 0f, 11f), new Vector3(15.6f, 0f, 12.6f));
        pond.Jetty("Second jetty", new Vector3(25f, 0f, 8.6f), new Vector3(26.6f, 0f, 10.2f));
        pond.Jetty("Third jetty", new Vector3(25f, 0f, 4.4f), new Vector3(26.6f, 0f, 6f));
        pond.Jetty("Jetty of the clock", new Vector3(7f, 0f, 14.6f), new Vector3(8.6f, 0f, 16.2f));
        pond.Jetty("Jetty of the hill", new Vector3(31.4f, 0f, 14.6f), new Vector3(33f, 0f, 16.2f));
        pond.Jetty("Jetty of the loom", new Vector3(34.4f, 0f, 4.4f), new Vector3(36f, 0f, 6f));
        pond.Trail(new Vector3(-14f, 0f, 6.8f), new Vector3(8f, 0f, 9.2f));
        pond.Trail(new Vector3(12f, 0f, 7f), new Vector3(25f, 0f, 9f));
        // Paths lead from the far jetties to the exits behind the islands, and signs show their destinations.
        pond.Footpath(1.7f, petersOut: false, new Vector3(7f, 0f, 15.4f), new Vector3(5.2f, 0f, 15.5f), new Vector3(3.9f, 0f, 16.8f),
            new Vector3(3.75f, 0f, 18.6f), new Vector3(3.75f, 0f, 20.2f));
        pond.WayOverKnoll("Behind the way to the flower clock", new Vector3(3.75f, 0f, 19f), new Color(0.86f, 0.62f, 0.72f));
        foreach (var x in (float[])[1.9f, 5.7f]) pond.Cypress(new Vector3(x, 0.6f, 20.5f), 0.5f);
        pond.Signpost("Sign to the flower clock", new Vector3(5.5f, 0f, 17f), petals: 8);
        pond.Footpath(1.7f, petersOut: false, new Vector3(33f, 0f, 15.4f), new Vector3(35.3f, 0f, 15.5f), new Vector3(36.6f, 0f, 16.8f),
            new Vector3(36.75f, 0f, 18.6f), new Vector3(36.75f, 0f, 20.2f));
        pond.WayOverKnoll("Behind the way to mill hill", new Vector3(36.75f, 0f, 19f), new Color(0.94f, 0.80f, 0.36f));
        pond.Mill("Mill on the horizon", new Vector3(38.5f, 0.6f, 20.8f), 0f, 0.42f, 0);
        pond.Signpost("Sign to mill hill", new Vector3(35f, 0f, 17f), petals: 4);
        pond.Trail(new Vector3(36f, 0f, 4.4f), new Vector3(58f, 0f, 6f));

        void Shore(string name, float left, float right, float near, float far)
        {
            // The ground behind the exits is only decoration, so it isn't walkable.
            float first = Math.Max(left, 0f), last = Math.Min(right, 42f), end = Math.Min(far, 17.6f);
            pond.Floor(name, new Vector3(first, -1.4f, near), new Vector3(last, 0f, end), palette.Ground);
            pond.Beach(new Vector3(left, 0f, near), new Vector3(right, 0f, far));
            pond.Pebbles(new Vector3(left, 0f, near), new Vector3(right, 0f, far), crossings);
            if (left < first)
                pond.Floor($"{name}, left", new Vector3(left, -1.4f, near), new Vector3(first, 0f, far), palette.Ground, walk: false);
            if (right > last)
                pond.Floor($"{name}, right", new Vector3(last, -1.4f, near), new Vector3(right, 0f, far), palette.Ground, walk: false);
            if (far > end)
                pond.Floor($"{name}, behind", new Vector3(first, -1.4f, end), new Vector3(last, 0f, far), palette.Ground, walk: false);
        }
    }

    private void Growth()
    {
        pond.Backdrop(new Vector3(20f, 0f, 40f));
        pond.Hills(new Vector3(20f, -2.2f, 22f), 96f, 2.2f, new Color(0.62f, 0.84f, 0.88f), 31);
        pond.Hills(new Vector3(26f, -1.5f, 20.4f), 96f, 1.7f, new Color(0.40f, 0.72f, 0.62f), 32);
        pond.Worm(new Vector3(10f, Water + 0.15f, 5f), "SPEAK_WORM_03");
        foreach (var (x, z, size) in ((float, float, float)[])[(-3.4f, 10.8f, 1f), (1.4f, 11f, 1.15f), (5.8f, 11.2f, 0.9f),
            (39.6f, 8.2f, 1f), (0.4f, 18.4f, 0.9f), (41.4f, 18.2f, 0.9f)])
            pond.Willow(new Vector3(x, 0f, z), size);
        pond.Hedge(new Vector3(-4f, 0f, 3.5f), new Vector3(0.4f, 0f, 3.5f), 0.6f);
        foreach (var x in (float[])[-0.3f, 42.3f]) pond.Hedge(new Vector3(x, 0f, 14.3f), new Vector3(x, 0f, 18.6f), 0.6f);
        foreach (var (x, z) in ((float, float)[])[(1.5f, 10f), (13.3f, 4.2f), (23.4f, 4.3f), (38.6f, 7.4f), (2f, 16.4f), (39.4f, 16f)])
            pond.Flowers(new Vector3(x, 0f, z), 0.8f, 12);
        foreach (var (x, z, color) in ((float, float, Color)[])[(10f, 6.6f, pond.Palette.Cloth), (28f, 8f, pond.Palette.Water),
            (15f, 2f, pond.Palette.Gold), (31f, 12f, pond.Palette.Cloth), (9.4f, 13f, pond.Palette.Leaves)])
            pond.Dragonfly(new Vector3(x, 1.1f, z), color);
        foreach (var (x, z, size) in ((float, float, float)[])[(15f, 1.2f, 0.34f), (16.2f, 0.8f, 0.2f), (17f, 1.1f, 0.2f),
            (17.8f, 0.7f, 0.2f)])
            pond.SwimmingSwan($"Cygnet at {x:0.0}", new Vector3(x, Water, z), -95f, size).Mirrored();
        for (var x = -3f; x < 48f; x += 2.7f) pond.Rushes(new Vector3(x, Water, -0.9f + MathF.Sin(x * 1.7f) * 0.7f));
        var random = Scenery.ChanceOf("Lilies", default);
        foreach (var (x, z) in ((float, float)[])[(9.6f, 5f), (10.4f, 10.4f), (29f, 7.2f), (28f, 12.6f), (20f, 13.6f), (17.6f, 1.2f),
            (30.6f, 2.4f), (9f, 1.4f), (33f, 11f), (23.4f, 15.6f), (12.2f, 16.6f)])
            pond.LilyPad(new Vector3(x, Water + 0.12f, z), random.Range(0.45f, 0.85f), random.Value < 0.5f);
    }

    /// <summary>
    /// Adds the oak with three cups for acorns. The first acorn wakes the swans, the second one brings rain and spiders, and the third one
    /// the evening.
    /// </summary>
    private void Oak()
    {
        pond.BrassOak(new Vector3(18.5f, 0f, 10.2f));
        pond.Item("Acorn on the shore", InventoryItemType.NUT, new Vector3(7.3f, 0f, 6.1f));

        var first = pond.Swan("Swan of the clock", new Vector3(14.8f, 0f, 12f), new Vector3(14.4f, Water, 14.2f),
            new Vector3(10.6f, Water, 15.4f), new Vector3(7.9f, 0f, 15.4f), -1.5f);
        var second = pond.Swan("Swan of the hill", new Vector3(26.2f, 0f, 9.4f), new Vector3(28.2f, Water, 9.8f),
            new Vector3(29.6f, Water, 14.4f), new Vector3(32f, 0f, 15.4f), 2f);
        var third = pond.Swan("Swan of the loom", new Vector3(26.2f, 0f, 5.2f), new Vector3(28.2f, Water, 5.2f),
            new Vector3(32.8f, Water, 5.2f), new Vector3(35f, 0f, 5.2f), 2.5f);
        foreach (var swan in (Swan[])[first, second, third]) swan.Object.Mirrored();

        var given = Machine.Part<PingableRelay>(null, "An acorn is home");
        for (var i = 0; i < 3; i++)
            pond.AcornCup($"Cup {i + 1}", new Vector3(16.3f + i * 2.2f, 0f, 8.6f)).Filled.Then(Order.To(given));
        var home = pond.CountAloud("Acorns", new Signal(given.targets), 1, 2, 3);
        var lamp = Cast.Companion();
        lamp.Mirrored().Transform.Position = new Vector3(22.8f, 0f, 8.4f);
        home[0].Then(pond.SleepingLamp(new Vector3(22.8f, 0f, 9.2f), lamp).After(0.8f));
        LampShows(first, "The lamp flies ahead", home[0]);
        LampShows(third, "The lamp flies to the last swan", home[2]);
        home[0].Then([band.Joins(Stem.Strings), .. first.Wake, .. second.Wake]);

        var rain = pond.Rain(new Vector3(20f, 0f, 6f), new Vector3(46f, 8f, 18f));
        var spiders = Machine.Part<SpiderSpawnPingable>(null, "Spiders with umbrellas", new Vector3(20f, 0f, 5.6f));
        (spiders.spiderTemplates, spiders.radius) = ([Spiders.Spitter], 3f);
        var land = Machine.Part<PingableRelay>(null, "Spiders land in the rain");
        new Signal(land.targets).Then(Order.Number(spiders, 2).After(2.5f));
        home[1].Then(band.Joins(Stem.Drums), band.Joins(Stem.Colour), Order.Switch(rain, true), Order.To(land));
        // A hero who brings two acorns at once ends the rain before the spiders have landed, so their landing is cancelled.
        home[2].Then([band.Joins(Stem.Melody), Order.Switch(rain, false), Order.Reset(land), Order.Reset(spiders), .. third.Wake,
            .. pond.Objective("OBJECTIVE_W01_06", 13)]);
        home[1].Then(pond.Hour("Rain comes", Palette.Meadow, Rainy));
        home[2].Then(pond.Hour("Evening comes", Rainy, Evening, 6f));
        Lanterns(home[2]);
        // The loom, the goal of the last swan, is on the far shore. After the third acorn, the moon rises behind it.
        pond.Loom(new Vector3(49.5f, 0f, 8.6f), 11f).Mirrored();
        var moon = pond.Moon(new Vector3(49.5f, -5f, 12f), 2.6f, new Color(0.72f, 0.62f, 0.42f));
        home[2].Opens(new Moving(moon, Vector3.Up * 11f, there: 7f));
        pond.View("At the far shore", new Vector3(36f, 0f, 3f), new Vector3(42f, 2f, 9f), new Vector3(43.6f, 0f, 9.2f), 7.6f);
    }

    /// <summary>Makes the lamp fly to a swan that has woken up, so that the player sees which one to ride.</summary>
    private static void LampShows(Swan swan, string name, Signal wakes)
    {
        var flies = Machine.Part<LampFlight>(null, name);
        flies.place = swan.Transform;
        // The second order is for a hero who has moved in the meantime, because the lamp then returns to him.
        wakes.Then(Order.To(flies).After(1.6f), Order.To(flies).After(2.6f));
    }

    /// <summary>Adds lanterns that rise out of the water when the signal is sent.</summary>
    private void Lanterns(Signal signal)
    {
        var number = 0;
        foreach (var (x, z) in ((float, float)[])[(13f, 1.6f), (20f, 1.2f), (29f, 3f), (31.4f, 7.2f), (28.4f, 11.8f), (22f, 13f),
            (10.4f, 12.8f)])
        {
            var card = new Card { Fineness = 0.5f }.Paint(pond.Palette.Cloth).Cone(8, 0.34f, 0.34f, 0f, 0.06f).Shine(pond.Palette.Lamp)
                .Cone(8, 0.24f, 0.28f, 0.06f, 0.5f).Paint(pond.Palette.Gold).Cone(8, 0.3f, 0.1f, 0.5f, 0.66f);
            var lantern = pond.Place($"Lantern {++number}", card, new Vector3(x, Water - 1f, z)).Mirrored();
            signal.Opens(new Moving(lantern, Vector3.Up * 1.1f, there: 2.5f), number * 0.4f);
        }
    }

    /// <summary>Adds four reeds. When the hero hits them from the longest to the shortest, a picture appears.</summary>
    private void Reeds()
    {
        PingableRelay? last = null;
        for (var i = 0; i < 4; i++)
        {
            var reed = pond.Reed($"Reed {i + 1}", new Vector3(1.5f + i, 0f, 4.4f), 1.7f - i * 0.3f, "HitUkulele");
            var next = Machine.Part<PingableRelay>(null, $"After reed {i + 1}");
            next.transmit = i == 0;
            reed.Struck.Then(Order.To(next));
            if (last is not null) new Signal(last.targets).Then(Order.Switch(next, true).After(0.1f));
            last = next;
        }

        pond.Photograph(CollectibleType.Ukulele, new Vector3(7.2f, 0f, 3.8f), new Signal(last!.targets));
    }

    private void Doors()
    {
        pond.Entrance(SceneEntryPoint.W01_L05_E01, new Vector3(2.2f, 0f, 7.8f), new Vector3(5f, 0f, 7.8f))
            .Then(pond.Objective("OBJECTIVE_W01_03", 12));
        pond.Entrance(SceneEntryPoint.W01_L05_E02, new Vector3(36.5f, 0f, 16.2f), new Vector3(35f, 0f, 15.4f), showsName: false);
        pond.Entrance(SceneEntryPoint.W01_L05_E03, new Vector3(4f, 0f, 16.2f), new Vector3(5.6f, 0f, 15.4f), showsName: false);
        pond.Entrance(SceneEntryPoint.W01_L05_E04, new Vector3(39f, 0f, 5.2f), new Vector3(37.4f, 0f, 5.2f), showsName: false);
        pond.Exit("To the burrows", new Vector3(-0.4f, 0f, 6.5f), new Vector3(0.9f, 2f, 9.5f), SceneEntryPoint.W01_L02_E02);
        pond.Exit("To mill hill", new Vector3(35.5f, 0f, 16.9f), new Vector3(38f, 2f, 18f), SceneEntryPoint.W01_L03_E01);
        pond.Exit("To the flower clock", new Vector3(2.5f, 0f, 16.9f), new Vector3(5f, 2f, 18f), SceneEntryPoint.W01_L04_E01);
        pond.Exit("To the loom", new Vector3(40.8f, 0f, 4f), new Vector3(42.4f, 2f, 7f), SceneEntryPoint.W01_L06_E01);
        foreach (var (x, z, width) in ((float, float, float)[])[(3.4f, 7.8f, 1.8f), (18.5f, 5f, 6f), (36.4f, 15.4f, 1.8f),
            (4.4f, 15.4f, 1.8f), (38.4f, 5.2f, 1.8f)])
            pond.Checkpoint($"Checkpoint {x:0.0}", new Vector3(x, 0f, z), new Vector3(width, 1.6f, 1.8f));
    }
}
