using Engine;

namespace Vimbrel.Content.W01;

/// <summary>
/// The burrows. The hero pushes a box that serves as a bridge, and puts rats to sleep, because they hold the cranks that he needs.
/// </summary>
public sealed class W01L02() : Level(Below)
{
    /// <summary>Depth of the tunnel in metres, equal to the height of the matchbox.</summary>
    private const float Deep = 0.8f;

    /// <summary>
    /// Seconds that a rat sleeps: alone, and in the group of three, which sleeps longer because all three must be asleep at once.
    /// </summary>
    private const float Sleep = 25f, LongSleep = 60f;

    private static readonly Color Red = new(0.88f, 0.26f, 0.22f), Blue = new(0.26f, 0.46f, 0.80f), Yellow = new(0.96f, 0.78f, 0.26f);

    /// <summary>Colours of earth instead of grass. Daylight only falls through holes and doors.</summary>
    private static readonly Palette Below = Palette.Meadow with
    {
        Ground = new Color(0.72f, 0.55f, 0.39f), Path = new Color(0.96f, 0.82f, 0.58f), Daylight = 0.7f, CloudShade = default,
        LightWash = new Color(1.12f, 1.02f, 0.90f), MiddleWash = new Color(0.80f, 0.70f, 0.70f), ShadeWash = new Color(0.50f, 0.42f, 0.56f),
    };

    private Scenery burrows = null!;
    private Order[] asksForWay = [];

    public override string Name => "W01_L02";

    protected override void Build(Scenery scenery)
    {
        burrows = scenery;
        asksForWay = burrows.Objective("OBJECTIVE_W01_02", 11, spokenAfter: Objectives.Curtain);
        Ground();
        Growth();
        Box();
        var first = Bridge("First plank", 14f);
        var second = Bridge("Second plank", 30f);
        Guarded("Red", new Vector3(12.5f, 0f, 10.5f), Red, first,
            burrows.Burrow("First burrow", new Vector3(9.8f, 0f, 7f), 3f, new Vector3(7.2f, 0f, 2f), new Vector3(14f, 2f, 12f)));
        GivenUp("Blue", new Vector3(28.5f, 0f, 9.4f), Blue, second);
        Arena(second);
        Teach();
        Doors();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(6f, 0f, 7.5f), Quaternion.Euler(0f, 90f, 0f));
        burrows.Eye(hero, 5.5f, front: 8.2f);
        burrows.FieldAbove();
        Sounds.Meadow.MakeMood("Burrows", Stem.Drums, Stem.Strings);
    }

    private void Ground()
    {
        var palette = burrows.Palette;
        var earth = palette.Ground;
        foreach (var (name, from, to, near) in ((string, float, float, float)[])
            [("Near earth", -14f, 14f, -1.2f), ("Middle earth", 17f, 19f, -1.2f), ("Earth behind the steps", 19f, 21f, 3f),
                ("Second earth", 23f, 30f, -1.2f), ("Far earth", 33f, 70f, -1.2f)])
            burrows.Floor(name, new Vector3(from, -2.4f, near), new Vector3(to, 0f, 16f), earth, walk: false);
        burrows.Floor("Tunnel", new Vector3(19f, -2.4f, -1.2f), new Vector3(23f, -Deep, 13f), Color.Lerp(earth, palette.Wood, 0.6f),
            walk: false).MadeOf(SubstanceType.Dirt);
        foreach (var x in (float[])[14f, 30f])
        {
            burrows.Brook(new Vector3(x, -1.8f, -1.2f), new Vector3(x + 3f, -0.5f, 13f));
            burrows.Culvert(new Vector3(x + 1.5f, 0f, 12.9f), 3f);
        }

        burrows.Culvert(new Vector3(22f, 0f, 12.9f), 2f);

        burrows.Walk("Near bank", 0f, 7f, 3f, 9f, 0f);
        burrows.Walk("Before the first door", 0.9f, 9f, 3f, 11.6f, 0f);
        burrows.Walk("First ground", 3f, 2f, 13.7f, 11.6f, 0f);
        burrows.Walk("Middle ground", 17.3f, 3.3f, 20.7f, 12.6f, 0f);
        burrows.Walk("Before the steps", 17.3f, 1.3f, 19f, 3.4f, 0f);
        burrows.Walk("Tunnel", 21.3f, 1.3f, 22.7f, 12.7f, -Deep);
        burrows.Walk("Foot of the steps", 21f, 1.35f, 22.7f, 2.65f, -Deep);
        burrows.Steps("Steps", new Vector3(21f, -Deep, 2f), new Vector3(19f, 0f, 2f), 1.9f, 4);
        burrows.Walk("Second ground", 23.3f, 2f, 29.7f, 9.8f, 0f);
        burrows.Walk("Nook", 23.3f, 11.2f, 26.8f, 12.3f, 0f);
        burrows.Walk("Arena", 33.3f, 2f, 45.6f, 11.6f, 0f);
        burrows.Walk("Through the kettle", 45.6f, 7f, 56f, 9f, 0f);
    }

    private void Growth()
    {
        burrows.Backdrop(new Vector3(30f, 0f, 40f));
        var sky = burrows.Palette.Sky;
        burrows.Hills(new Vector3(28f, 1.5f, 24f), 96f, 5f, Color.Lerp(sky[2], sky[1], 0.4f), 15);
        burrows.EarthBank(-14f, 70f, 13f, 10);
        foreach (var (x, radius, color) in ((float, float, Color)[])[(1.4f, 0.8f, Blue), (7.2f, 1.2f, Red), (25.2f, 0.7f, Yellow),
            (34.6f, 0.8f, Red), (40.2f, 1.05f, Blue)])
        {
            burrows.Hillock(new Vector3(x, 0f, 12.85f), radius * 3.4f + 0.8f, radius * 2f + 0.75f);
            burrows.RatHome(new Vector3(x, 0f, 12.5f), radius, color);
        }

        for (var x = -10f; x < 46f; x += 3f) burrows.Light.Shade(new Vector3(x, 0f, 13.4f), 3f, 0.7f);
        // Daylight falls through holes in the ceiling.
        foreach (var (x, z, reach) in ((float, float, float)[])[(5.6f, 7.4f, 6f), (11.6f, 6.6f, 4.4f), (18.6f, 6f, 4.6f), (26.4f, 6.4f, 5f),
            (36f, 7f, 5f), (41.4f, 6.6f, 6f)])
            burrows.Light.Lamp(new Vector3(x, 1.6f, z), reach, new Color(1f, 0.90f, 0.66f), 0.46f);
        foreach (var (from, to) in ((float, float)[])[(-6f, 13.6f), (17.4f, 20.6f), (23.4f, 29.6f), (33.4f, 46f)])
            burrows.Grass(new Vector3(from, 0f, 1.4f), new Vector3(to, 0f, 12.4f), (int)((to - from) * 2.5f));
        foreach (var (x, z, size) in ((float, float, float)[])[(9.6f, 3.8f, 1.9f), (4.4f, 4.6f, 1f), (10.6f, 10.4f, 0.9f),
            (0.4f, 4.2f, 1.5f), (25.4f, 3.4f, 1.3f), (18.6f, 5f, 0.8f), (36f, 4f, 1.5f), (42.6f, 4.2f, 1.1f), (37.4f, 10.4f, 0.9f)])
            burrows.TornPatch(new Vector3(x, 0f, z), size, new Color(0.50f, 0.35f, 0.26f));
        foreach (var (from, to) in ((float, float)[])[(-14f, 14f), (17f, 21f), (23f, 30f), (33f, 46f), (54f, 70f)])
            burrows.Trail(new Vector3(from, 0f, 7f), new Vector3(to, 0f, 9f));
        foreach (var (from, to) in ((float, float)[])[(-2f, 13.4f), (23.6f, 29.4f), (33.6f, 60f)])
            burrows.Molehills(new Vector3(from, 0f, 0.7f), new Vector3(to, 0f, 0.7f));
        foreach (var (from, to) in ((float, float)[])[(-10f, 13.6f), (23.4f, 29.6f), (33.4f, 66f)])
        {
            burrows.StageFront(from - 0.4f, to + 0.4f, -1.2f);
            burrows.Verge(from, to, -0.7f);
        }

        foreach (var ditch in (float[])[13.4f, 29.4f]) burrows.StageFront(ditch, ditch + 4.2f, -1.2f, top: -1.5f);
        burrows.Hedge(new Vector3(27.6f, 0f, 11.4f), new Vector3(29.6f, 0f, 11.4f), 0.9f);
        burrows.Garland(new Vector3(34f, 3.2f, 12.6f), new Vector3(44f, 3.2f, 12.6f), 0.7f);
        burrows.Stockings(new Vector3(2.9f, 2.5f, 12.2f), new Vector3(5.4f, 2.6f, 12.2f), Red, Blue);
        burrows.Flowers(new Vector3(4f, 0f, 3.2f), 0.9f, 14);
        burrows.Flowers(new Vector3(18.3f, 0f, 11f), 0.7f, 10);
        burrows.Flowers(new Vector3(44f, 0f, 2.8f), 0.9f, 14);
        burrows.Kettle(46f, 54f, 8f);
        burrows.HiddenChest("Behind loose stones", new Vector3(36.5f, 0f, 11.7f), 6);
        // A collider around the worm, so that no rat comes up or falls asleep on top of him.
        var worm = burrows.Worm(new Vector3(44.8f, 0f, 4f), "SPEAK_WORM_02");
        burrows.Solid(worm, new Vector3(-0.7f, 0f, -0.5f), new Vector3(0.7f, 1f, 0.5f));
    }

    /// <summary>
    /// Adds the matchbox, which is an obstacle in the tunnel. It can also fill the gap in the path above, so its top is printed like the
    /// path.
    /// </summary>
    private void Box()
    {
        var palette = burrows.Palette;
        const float half = 0.98f, top = Deep / 2f;
        var card = new Card { Fineness = 0.5f }.Paint(palette.Cloth)
            .Box(new Vector3(-half, -top, -half), new Vector3(half, top - 0.01f, half));
        card.Paint(new Color(0.97f, 0.90f, 0.70f))
            .Box(new Vector3(-half, -top + 0.14f, -half - 0.01f), new Vector3(half, top - 0.14f, half + 0.01f));
        card.Paint(palette.Path).Box(new Vector3(-half, top - 0.01f, -half), new Vector3(half, top, half)).Paint(palette.PathAccent);
        for (var i = 0; i < 5; i++) card.At(-0.7f + i * 0.36f, top, i % 2 * 0.7f - 0.35f).Cone(7, 0.12f, 0.09f, 0f, 0.02f).At(0f, 0f, 0f);
        card.Paint(palette.Gold);
        foreach (var z in (float[])[-half, half]) card.Block(0f, -0.05f, z, 0.8f, 0.1f, 0.1f);
        var box = burrows.Pushable("Matchbox", card, new Vector3(22f, -Deep, 4f), new Vector3(2f, Deep, 2f), "OBJECT_MATCHBOX",
            BlockWays.Lengthwise);
        Over(box, "Path", 2, 8f).Then(burrows.Checkpoint("The gap is filled", new Vector3(18.6f, 0f, 6f), default).After(0.6f));
        Over(box, "Kettle", 4, 12f);

        foreach (var x in (float[])[20.94f, 23.06f])
            for (var z = 3.2f; z < 12.9f; z += 0.8f)
                burrows.Place("Peg", new Card { Fineness = 0.5f }.Paint(palette.Wood).Block(0f, 0f, 0f, 0.07f, 0.4f, 0.07f),
                    new Vector3(x, 0f, z));
    }

    /// <summary>
    /// Adds a path over the box, on which the hero can walk while the box fills the tunnel. While the box is elsewhere, rows of flags block
    /// this path.
    /// </summary>
    private Signal Over(Block box, string name, int cells, float z)
    {
        burrows.Walk($"{name} over the box", 20.4f, z - 0.7f, 23.6f, z + 0.7f, 0f);
        var arrives = box.Reaches(0, cells);
        arrives.Then(Order.To(Machine.Part<PlayerCancelInteractPingable>(null, $"{name}: let go")));
        foreach (var x in (float[])[20.85f, 23.15f])
        {
            var card = new Card { Fineness = 0.5f }.Paint(burrows.Palette.Gold)
                .Beam(new Vector3(0f, 0.42f, -1f), new Vector3(0f, 0.42f, 1f), 0.04f);
            for (var i = 0; i < 5; i++)
                card.Paint(i % 2 == 0 ? Red : Yellow)
                    .Side(new(0f, 0.4f, -0.9f + i * 0.4f), new(0f, 0.4f, -0.6f + i * 0.4f), new(-0.08f, 0.12f, -0.75f + i * 0.4f))
                    .Side(new(0f, 0.4f, -0.6f + i * 0.4f), new(0f, 0.4f, -0.9f + i * 0.4f), new(-0.08f, 0.12f, -0.75f + i * 0.4f));
            var flags = burrows.Place($"{name} flags {x:0}", card, new Vector3(x, 0f, z));
            var rail = new SceneObject($"{name} rail {x:0}") { Transform = { Position = flags.Transform.Position } };
            Barriers.Shut(rail, new Vector3(0f, 0.6f, 0f), new Vector3(0.16f, 1.2f, 2f));
            var folds = new Moving(flags, Vector3.Down * 0.5f, there: 0.2f).Unbars(rail);
            arrives.Opens(folds);
            box.Moves.Closes(folds);
        }

        return arrives;
    }

    private Moving Bridge(string name, float near)
    {
        // The ruler is wider than the path, so that the hero can walk onto it everywhere on the path.
        burrows.Walk($"{name} ends", near - 0.6f, 7f, near + 3.6f, 9f, 0f);
        return burrows.SlidingBridge(name, new Vector3(near, 0f, 8f), new Vector3(near + 3f, 0f, 8f), width: 2.6f);
    }

    /// <summary>
    /// Adds a crank that extends a ruler as a bridge. A single turn always extends the ruler completely, so that it never ends just before
    /// the other side.
    /// </summary>
    private Starter Crank(string color, Vector3 at, Moving plank)
    {
        var crank = burrows.Crank($"{color} crank", at, usable: false).Opens(plank);
        plank.Opened.Then(crank.Rest, crank.LetGo);
        return crank;
    }

    /// <summary>Adds a rat whose mittens hold a crank until the rat is asleep.</summary>
    private void Guarded(string color, Vector3 at, Color wool, Moving plank, RatDigAreaPingable burrow)
    {
        var rat = Sleeper($"{color} rat", burrow, Sleep);
        var crank = Crank(color, at, plank);
        var mittens = burrows.Mittens($"{color} mittens", at, 13f, wool);
        var sleeps = Machine.Part<PingableRelay>(null, $"{color} rat sleeps");
        new Signal(rat.onDyingTargets).Then(Order.To(sleeps)).Opens(mittens);
        // While the rat sleeps, it snores, and letters "Z" rise above its hole.
        var (snores, isAwake) = burrow.Object.Voice("RatSnore");
        var dreams = burrows.Dreams($"{color} rat", rat.Transform.Position + Vector3.Up * 0.7f);
        dreams.Transform.SetParent(rat.Transform);
        new Signal(sleeps.targets).Then(snores.After(1f), Order.Switch(dreams, true), isAwake.After(Sleep), Order.Switch(dreams, false)
            .After(Sleep));
        // When the rat wakes, its mittens hold the crank again, unless the plank already lies.
        var wakes = Machine.Part<PingableRelay>(null, $"{color} rat wakes");
        new Signal(wakes.targets).Then(crank.Rest.After(Sleep), mittens.Close.After(Sleep));
        new Signal(sleeps.targets).Then(crank.Wake, Order.To(wakes));
        plank.Opened.Then(Order.Switch(sleeps, false), Order.Reset(wakes), mittens.Open);
        Leaves(plank.Opened, burrow);
    }

    /// <summary>
    /// Adds a crank held by the mittens of a rat that surrenders without a fight: when the hero comes near, the mittens wave and let go of
    /// the crank.
    /// </summary>
    private void GivenUp(string color, Vector3 at, Color wool, Moving plank)
    {
        var crank = Crank(color, at, plank);
        var mittens = burrows.Mittens($"{color} mittens", at, 13f, wool);
        var near = burrows.Area($"Near the {color.ToLowerInvariant()} crank", at - new Vector3(4f, 0f, 4f),
            at + new Vector3(1.2f, 2f, 0.4f));
        near.Begins.Then(near.Rest, mittens.Object.Voice("RatAim").Play, mittens.Open, mittens.Close.After(0.6f), mittens.Open.After(1.1f),
            crank.Wake.After(1.2f));
    }

    /// <summary>Adds a fight against three rats. The crank is free when all of them are asleep at once.</summary>
    private void Arena(Moving plank)
    {
        // The hero can't leave the arena, but he can leave the area: at the ditch and in the niche with the chest. If the rats stopped
        // fighting then, the fight could be won before all of them are asleep, or not be won although they are.
        var burrow = burrows.Burrow("Third burrow", new Vector3(39.5f, 0f, 7f), 3.5f, new Vector3(34f, 0f, 2f),
            new Vector3(46f, 2f, 11.6f), canFlee: false);
        // The rat that sneezes twice only appears when another rat is asleep, so that the hero never fights three rats at once.
        var den = new SceneObject("Den of the last one") { Transform = { Position = burrow.Transform.Position } }.Add<RatDigAreaPingable>();
        den.Transform.SetParent(burrow.Transform);
        den.digRadius = burrow.digRadius;
        for (var i = 3; i <= 4; i++)
            new Signal(Sleeper($"Rat {i}", burrow, LongSleep).onDyingTargets).Then(Order.Switch(den, true));
        Sleeper("Rat 5", den, LongSleep, sneezes: 2);
        var crank = burrows.Crank("Crank of the lid", new Vector3(44.2f, 0f, 10.5f), usable: false)
            .Draws(burrows.KettleLid(new Vector3(46f, 0f, 8f)));
        var mittens = burrows.Mittens("Yellow mittens", new Vector3(44.2f, 0f, 10.5f), 13f, Yellow);

        var fight = Machine.Part<CombatPingableRelay>(null, "Three rats");
        (fight.combatant, fight.transmit) = (CombatantType.Rat, false);
        // The fight begins when the hero enters the area in which the rats surface, because his first step in it can already wake a rat.
        var arena = burrows.Area("Arena", new Vector3(34f, 0f, 2f), new Vector3(46f, 2f, 11.6f));
        arena.Begins.Closes(plank).Then(Order.Switch(fight, true), arena.Rest);
        plank.Frees(new Vector3(30f, -1f, 6f), new Vector3(33f, 1f, 10f), new Vector3(33.8f, 0f, 8f));
        // If the hero dies, he respawns on the other side of the ditch, where there are no rats but flowers that heal him.
        var lies = Machine.Part<PingableRelay>(null, "The plank to the three lies");
        new Signal(lies.targets).Then(burrows.Checkpoint("Before the three", new Vector3(28.4f, 0f, 8f), default).After(0.2f));
        plank.Opened.Then(Order.To(lies));
        arena.Begins.Then(Order.Switch(lies, false));
        burrows.HealthFlower("Flower on the bank", new Vector3(27.4f, 0f, 4.4f));
        var won = new Signal(fight.combatExitVictoryTargets);
        won.Opens(plank).Opens(mittens)
            .Then(crank.Wake, Order.Switch(fight, false), burrows.Checkpoint("Rats asleep", new Vector3(42f, 0f, 8f), default).After(1f));
        Leaves(won, burrow);
        won.Then(Order.Switch(den, false));
        burrows.View("Three at one handle", new Vector3(34f, 0f, 2f), new Vector3(45.6f, 2f, 11.6f), new Vector3(40f, 0f, 9.4f), 6.5f);
    }

    /// <summary>Shows how to fight rats while the hero fights them. After the fight, the menus show the normal objective again.</summary>
    private void Teach()
    {
        // Seconds from the beginning of a fight until the hint. The first sneeze comes at least two seconds later.
        const float calm = 2f;
        var fights = Machine.Part<CombatPingableRelay>(null, "A rat fights");
        fights.combatant = CombatantType.Rat;
        var sneezes = Machine.Part<PingableRelay>(null, "A rat is about to sneeze");
        new Signal(fights.combatEnterTargets).Then(Order.Switch(sneezes, true), Order.To(sneezes).After(calm));
        new Signal(sneezes.targets).Then(burrows.Hint("OBJECTIVE_W01_SNEEZE", 11, after: 0f));
        foreach (var end in (BehaviourTriggerCollection[])[fights.combatExitVictoryTargets, fights.combatExitEscapeTargets])
            new Signal(end).Then(Order.Switch(sneezes, false), asksForWay[0]);
    }

    private Rat Sleeper(string name, RatDigAreaPingable burrow, float sleep, int sneezes = 1)
    {
        var rat = burrows.Rat(name, sneezes, burrow);
        rat.indestructible = true;
        rat.respawnTime = sleep;
        rat.respawnGasTemplate = FoeEffects.Breath;
        // If a rat sneezes more than once, its sneezes also push the hero away.
        if (sneezes > 1) rat.splatTemplate = FoeEffects.Gust;
        return rat;
    }

    /// <summary>Deactivates the rats of a burrow for good when the signal is sent.</summary>
    private static void Leaves(Signal signal, RatDigAreaPingable burrow) =>
        signal.Then(Order.Switch(burrow.Transform.Parent!.Get<PlayerTriggerPingable>()!, false), Order.Switch(burrow, false));

    private void Doors()
    {
        burrows.Entrance(SceneEntryPoint.W01_L02_E01, new Vector3(2.5f, 0f, 7.5f), new Vector3(5f, 0f, 7.5f))
            .Then(asksForWay[1]);
        burrows.Entrance(SceneEntryPoint.W01_L02_E02, new Vector3(53f, 0f, 8f), new Vector3(50f, 0f, 8f), showsName: false);
        burrows.Exit("To the orchard", new Vector3(-0.4f, 0f, 6.5f), new Vector3(0.7f, 2f, 9.5f), SceneEntryPoint.W01_L01_E02);
        burrows.Exit("To the pond", new Vector3(55f, 0f, 6.5f), new Vector3(56.4f, 2f, 9.5f), SceneEntryPoint.W01_L05_E01);
        foreach (var x in (float[])[6f, 18.6f])
            burrows.Checkpoint($"Checkpoint {x:0}", new Vector3(x, 0f, 8f), new Vector3(13f, 1.6f, 1f));
        burrows.Photograph(CollectibleType.Kettle, new Vector3(25.5f, 0f, 11.8f))
            .Then(burrows.Keepsake("Left in the nook", new Vector3(24.2f, 0f, 11.8f)).After(1f));
    }
}
