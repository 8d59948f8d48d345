using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>The flower clock. The hero hits a musical flower, which lights a pattern of stones, and then walks along them.</summary>
public sealed class W01L04() : Level(Evening)
{
    /// <summary>Seconds between two strokes of the clock at midnight.</summary>
    private const float Stroke = 1.44f;

    private static readonly Color Red = new(0.88f, 0.24f, 0.22f), Blue = new(0.26f, 0.46f, 0.84f);

    private static readonly Palette Evening = Palette.Meadow with
    {
        Ground = new Color(0.93f, 0.74f, 0.58f), Path = new Color(0.99f, 0.88f, 0.70f), Leaves = new Color(0.28f, 0.42f, 0.42f),
        LightWash = new Color(1.14f, 0.96f, 0.78f), MiddleWash = new Color(0.92f, 0.70f, 0.66f), ShadeWash = new Color(0.56f, 0.42f, 0.62f),
        Sky = [new(1f, 0.70f, 0.36f), new(1f, 0.56f, 0.40f), new(0.94f, 0.52f, 0.52f), new(0.60f, 0.44f, 0.66f)],
        CloudShade = default,
    };

    private static readonly Palette Moonlight = Evening with
    {
        LightWash = new Color(0.62f, 0.72f, 1.02f), MiddleWash = new Color(0.42f, 0.48f, 0.82f), ShadeWash = new Color(0.22f, 0.24f, 0.56f),
        SkyWash = new Color(0.26f, 0.34f, 0.78f),
    };

    private static readonly Vector3 Face = new(13f, 0f, 8f);

    private Scenery clock = null!;

    /// <summary>Announces the objective: to wake the clock, and after midnight to find the acorns.</summary>
    private Order[] whatToDo = [];

    private Order[] findAcorns = [];
    private PingableRelay isAsleep = null!, isAwake = null!;

    /// <summary>
    /// Send the hint about charged attacks when the hero hits the bell, and show the stones when he hits it with one. Both are off during
    /// the fight at night, when the bell only sounds.
    /// </summary>
    private PingableRelay hums = null!, shows = null!;

    private Order remember;

    /// <summary>The hands of the tower clock, which move together with those in the grass.</summary>
    private Moving small = null!, big = null!;

    public override string Name => "W01_L04";

    protected override void Build(Scenery scenery)
    {
        clock = scenery;
        // The sun is behind the tower, so all shadows point towards the camera.
        clock.Light.Shadows = new Vector3(0f, 0f, -2.2f);
        Ground();
        isAsleep = Machine.Part<PingableRelay>(null, "The clock is asleep");
        isAwake = Machine.Part<PingableRelay>(null, "The clock is awake");
        isAwake.transmit = false;
        new Signal(isAsleep.targets).Then(clock.Objective("OBJECTIVE_W01_05", 12));
        findAcorns = clock.Objective("OBJECTIVE_W01_03", 12, spokenAfter: Objectives.Curtain);
        new Signal(isAwake.targets).Then(findAcorns);
        whatToDo = [Order.To(isAsleep), Order.To(isAwake)];
        remember = clock.Checkpoint("Before the tower", new Vector3(13f, 0f, 12.8f), default, 180f);
        var isSix = clock.StepFloor("Clock's stones", Face, StepLayout.Clock);
        var (bell, shutters, porch) = Tower(isSix);
        Flowers(shutters, bell);
        Midnight(isSix, porch);
        Doors();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(13f, 0f, 2.4f), Quaternion.Identity);
        Cast.Companion().Transform.Position = new Vector3(14f, 0f, 2f);
        clock.Eye(hero, 8.2f, new Vector3(13f, 0f, 12.2f), margin: 0.72f);
        clock.RoseBranches();
        Sounds.Meadow.MakeMood("Clock", Stem.Drums, Stem.Colour);
    }

    private void Ground()
    {
        var palette = clock.Palette;
        clock.Floor("Garden", new Vector3(1f, -2.4f, 1f), new Vector3(25f, 0f, 14f), palette.Ground).MadeOf(SubstanceType.Gravel);
        clock.Floor("Porch", new Vector3(12f, -2.4f, 14f), new Vector3(14f, 0f, 15.4f), palette.Path).MadeOf(SubstanceType.HardStone);
        clock.Floor("Way out", new Vector3(12f, -2.4f, -1.2f), new Vector3(14f, 0f, 1f), palette.Path).MadeOf(SubstanceType.HardStone);
        foreach (var (name, low, high) in ((string, Vector3, Vector3)[])
            [("Left meadow", new(-16f, 0f, -1.2f), new(1f, 0f, 15.8f)), ("Right meadow", new(25f, 0f, -1.2f), new(42f, 0f, 15.8f)),
                ("Behind", new(1f, 0f, 15.4f), new(25f, 0f, 15.8f)),
             ("Behind, left", new(1f, 0f, 14f), new(12f, 0f, 15.4f)), ("Behind, right", new(14f, 0f, 14f), new(25f, 0f, 15.4f)),
                 ("In front, left", new(1f, 0f, -1.2f), new(12f, 0f, 1f)), ("In front, right", new(14f, 0f, -1.2f), new(25f, 0f, 1f))])
            clock.Floor(name, low with { y = -2.4f }, high, palette.Ground, walk: false);

        // Raked soil, in which tulips grow after the hero has played a musical flower.
        var soil = new Color(0.56f, 0.36f, 0.34f);
        foreach (var (low, high) in ((Vector3, Vector3)[])[(new(3f, 0f, 4f), new(7f, 0f, 12f)), (new(19f, 0f, 4f), new(23f, 0f, 12f)),
            (new(9f, 0f, 4f), new(17f, 0f, 12f))])
        {
            var card = new Card { Fineness = 0.8f }.Paint(soil).Box(low, high + Vector3.Up * 0.012f)
                .Paint(Color.Lerp(soil, Color.Black, 0.15f));
            for (var z = low.z + 0.3f; z < high.z; z += 0.5f)
                card.Box(new Vector3(low.x + 0.1f, 0.012f, z), new Vector3(high.x - 0.1f, 0.018f, z + 0.14f));
            clock.Place("Soil", card, default);
            clock.Raked(low, high, 3);
        }

        clock.StageFront(-14f, 40f, -1.2f);
        clock.Verge(-6f, 11.6f, -0.75f);
        clock.Verge(14.4f, 32f, -0.75f);
        var lawn = new Card { Fineness = 0.8f }.Paint(new Color(0.62f, 0.66f, 0.36f)).Cone(32, 2f, 2f, 0f, 0.025f);
        clock.Place("Face", lawn, Face);

        clock.Worm(new Vector3(8.4f, 0f, 13.2f), "SPEAK_WORM_05");
        clock.Backdrop(new Vector3(13f, 0f, 40f));
        clock.Hills(new Vector3(13f, -1.5f, 16.8f), 80f, 2f, new Color(0.58f, 0.38f, 0.50f), 41);
        foreach (var (x, size) in ((float, float)[])[(-1.6f, 1.2f), (0.6f, 1.45f), (2.8f, 1.25f), (6.6f, 1.1f), (19.4f, 1.1f),
            (23.2f, 1.25f), (25.4f, 1.45f), (27.6f, 1.2f)])
            clock.Cypress(new Vector3(x, 0f, 14.9f), size);
        // Lavender bushes, with lower plants in front.
        var lavender = new Color(0.62f, 0.50f, 0.78f);
        foreach (var x in (float[])[0.3f, 25.7f])
            for (var z = 1.4f; z < 13.6f; z += 1.05f) clock.HoneycombBush(new Vector3(x, 0f, z), 0.75f, lavender);
        for (var x = 1.2f; x < 25f; x += 1.02f)
            if (x is < 11.2f or > 14.8f) clock.HoneycombBush(new Vector3(x, 0f, 0.4f), 0.52f, lavender);
        // Bushes close the exit during the fight at midnight. Otherwise the spiders would drive the hero out of the level.
        clock.HedgeGap(new Vector3(12.93f, 0f, 0.4f), 4.08f, 0.52f, lavender);
        foreach (var (x, z) in ((float, float)[])[(2f, 2.4f), (24f, 2.6f), (8.2f, 13f), (18f, 13f)])
            clock.Flowers(new Vector3(x, 0f, z), 0.6f, 10);
    }

    /// <summary>
    /// Adds the tower's bell. A normal hit only makes it hum; a charged attack shows the pattern of stones until the hero leaves the porch.
    /// </summary>
    private (Target Bell, Moving Shutters, Starter Porch) Tower(StepFloor stones)
    {
        (small, big) = clock.ClockTower(new Vector3(13f, 0f, 14f));
        var card = new Card { Fineness = 0.4f }.Paint(clock.Palette.Gold).Cone(14, 0.5f, 0.26f, 0f, 0.62f)
            .Paint(Color.Lerp(clock.Palette.Gold, Color.White, 0.4f)).Cone(14, 0.54f, 0.5f, -0.1f, 0.02f).Paint(clock.Palette.Wood)
            .Block(0f, 0.6f, 0f, 0.08f, 1.6f, 0.08f);
        var thing = clock.Place("Bell", card, new Vector3(13f, 1f, 15.1f));
        // Keeps the hero in front of the bell, which would otherwise hide him and the glow of his charged sword.
        Barriers.Shut(new SceneObject("Under the bell") { Transform = { Position = new Vector3(13f, 0f, 15f) } }, Vector3.Up,
            new Vector3(2.2f, 2f, 0.7f));
        var light = clock.Strikeable(thing, new Vector3(0f, 0.1f, 0f), new Vector3(1.2f, 1.8f, 1f), StrikeEffect2.ParticleDust,
            harmedBy: DamageType.PlayerSword);
        light.Struck.Then(thing.Voice("HitTin").Play);
        // The hint is about waking the clock, so it isn't shown any more when the clock is awake.
        hums = Machine.Part<PingableRelay>(null, "The bell only hums");
        light.Struck.Then(Order.To(hums));
        new Signal(hums.targets).Then(clock.Objective("OBJECTIVE_W00_CHARGE", 12));
        new Signal(isAwake.targets).Then(Order.Switch(hums, false));

        var heavy = new SceneObject("Held blow") { Transform = { Position = thing.Transform.Position } };
        var rings = clock.Strikeable(heavy, new Vector3(0f, 0.1f, 0f), new Vector3(1.2f, 1.8f, 1f), StrikeEffect2.HitSpark,
            harmedBy: DamageType.PlayerWindupSword);
        shows = Machine.Part<PingableRelay>(null, "The bell shows the stones");
        rings.Struck.Then(thing.Voice("TowerChime").Play, Order.To(shows));
        new Signal(shows.targets).Then(stones.ShowWay.After(0.3f)).Then(whatToDo);

        var porch = clock.Area("In the porch", new Vector3(12f, 0f, 13.6f), new Vector3(14f, 2f, 15.4f));
        // Hides the pattern of stones when the hero leaves the porch. The relay passes on this signal only after the bell has shown the
        // pattern.
        var darkens = Machine.Part<PingableRelay>(null, "The bell has shown the stones");
        darkens.transmit = false;
        new Signal(shows.targets).Then(Order.Switch(darkens, true));
        porch.Ends.Then(Order.To(darkens));
        new Signal(darkens.targets).Then(stones.Darken);

        var boards = new Card { Fineness = 0.5f };
        for (var i = 0; i < 7; i++)
            boards.Paint(i % 2 == 0 ? clock.Palette.Leaves : Color.Lerp(clock.Palette.Leaves, Color.White, 0.2f))
                .Box(new Vector3(-1.08f, i * 0.36f, 0f), new Vector3(1.08f, i * 0.36f + 0.34f, 0.1f));
        var shutters = clock.Place("Shutters", boards, new Vector3(13f, 0f, 14.24f));
        Barriers.Shut(shutters, new Vector3(0f, 1.25f, 0f), new Vector3(2.2f, 2.5f, 0.3f));
        return (rings, new Moving(shutters, Vector3.Up * 2.45f, there: 2f), porch);
    }

    /// <summary>
    /// Adds the two musical flowers. The red one lights the stones that the hero has to step on, the blue one those that he has to avoid.
    /// </summary>
    private void Flowers(Moving shutters, Target bell)
    {
        var played = Machine.Part<PingableRelay>(null, "A hand is at twelve");
        Bed("Drum", new Vector3(5f, 0f, 8f), Red, clock.DrumFlower(new Vector3(4f, 0f, 10f), Red), new Vector3(0f, 1.2f, -0.3f),
            clock.StepFloor("Drum's stones", new Vector3(5f, 0f, 8f), StepLayout.Drum), "HitTrumpet",
            clock.ClockHand("Small hand", Face + Vector3.Up * 0.05f, 1.35f, 0.2f), small, Variable.W01_L04_DrumFlower);
        Bed("Horn", new Vector3(21f, 0f, 8f), Blue, clock.HornFlower(new Vector3(21f, 0f, 13.2f), Blue), new Vector3(0f, 1.2f, -0.3f),
            clock.StepFloor("Horn's stones", new Vector3(21f, 0f, 8f), StepLayout.Horn, isSecretive: true), "HitTrumpet",
            clock.ClockHand("Big hand", Face + Vector3.Up * 0.12f, 1.9f, 0.14f), big, Variable.W01_L04_ZuduruzevoFlower);
        clock.Count("Hands at twelve", new Signal(played.targets), 2)[0].Opens(shutters);

        void Bed(string name, Vector3 bed, Color color, SceneObject flower, Vector3 middle, StepFloor stones, string sound, Moving hand,
            Moving above, Variable variable)
        {
            flower.Beckons("DrumRoll", variable, Variable.W01_L04_DrumFlower);
            var blossom = clock.Strikeable(flower, middle, new Vector3(1.6f, 2.4f, 1.6f), StrikeEffect2.ParticleRedDrops);
            blossom.Struck.Then(flower.Voice(sound).Play, stones.ShowWay);
            stones.Stumbled.Then(stones.Begin.After(2f), stones.ShowWay.After(2.2f));
            var blooms = clock.Tulips($"{name}'s tulips", bed, 4.5f, 8.5f, color);
            stones.Danced.Then(stones.Ripple, blossom.Rest).Opens(hand).Opens(above).Opens(blooms);
            var remembered = Machine.Part<VariablePingable>(null, $"{name} flower has played");
            remembered.variable = variable;
            hand.Opened.Then(Order.Number(remembered, 1), Order.To(played), remember.After(0.1f));
        }

        clock.Photograph(CollectibleType.School, new Vector3(10.4f, 0f, 13f), clock.Count("School's out", bell.Struck, 12)[0]);
    }

    /// <summary>
    /// Adds the scene at midnight with twelve strokes of the clock. Two spiders land with every third stroke, unless many are still
    /// fighting. After the last stroke, and when all spiders are beaten, an acorn appears at the tower.
    /// </summary>
    private void Midnight(StepFloor stones, Starter porch)
    {
        stones.Stumbled.Then(stones.Begin.After(2f));
        var night = Machine.Part<PingableRelay>(null, "Midnight");
        stones.Danced.Then(stones.Ripple, porch.Rest, Order.To(night), Order.Switch(night, false).After(0.1f));

        var sun = clock.Sun(new Vector3(13f, 1.3f, 18f), 4f, new Color(1f, 0.66f, 0.26f));
        var moon = new Card { Fineness = 0.8f }.Shine(new Color(0.86f, 0.92f, 1f)).At(default, Quaternion.Euler(-90f, 0f, 0f))
            .Cone(20, 1f, 1f, 0f, 0.08f).At(default, Quaternion.Identity).String(new Vector3(0f, 1f, 0f));
        var sinks = new Moving(sun, Vector3.Down * 12f, there: 0.9f, back: 1.5f);
        var rises = new Moving(clock.Place("Moon", moon, new Vector3(5.4f, -1.6f, 17f)), Vector3.Up * 7f, there: 2.4f, back: 0.8f);

        var spiders = Machine.Part<SpiderSpawnPingable>(null, "Spiders of midnight", Face);
        (spiders.spiderTemplates, spiders.radius) = ([Spiders.Apprentice], 3f);
        // Adds two spiders, but only while fewer than four are fighting, so that slow players don't face all eight at once.
        var two = clock.If("Fewer than four spiders", [new VariableCondition
        {
            variable = Variable.SpidersInCombat, comparison = VariableComparison.IsLessThan, value = 4
        }], Order.Number(spiders, 2));
        var tower = new SceneObject("Tower's voice") { Transform = { Position = new Vector3(13f, 5f, 14f) } };
        var chime = tower.Voice("TowerChime").Play;
        var strokes = new Signal(night.targets);
        // The clock is awake now. Until the night is won, only the menus show the next objective.
        strokes.Then(Order.Switch(hums, false), Order.Switch(shows, false), Order.Switch(isAsleep, false), findAcorns[0]);
        // Checkpoints are saved before the first spiders land and after the last one is defeated.
        strokes.Opens(sinks).Opens(rises).Then(clock.Hour("Night falls", Evening, Moonlight, 1.5f)).Then(remember.After(0.6f * Stroke));
        for (var stroke = 1; stroke <= 12; stroke++)
        {
            strokes.Then(chime.After(stroke * Stroke));
            if (stroke % 3 == 1) strokes.Then(two.After(stroke * Stroke));
        }

        var morning = Machine.Part<PingableRelay>(null, "The cuckoo has seen the moon");
        strokes.Then(Order.To(morning).After(12f * Stroke + 0.5f));
        var wakes = new Signal(morning.targets);
        wakes.Then(clock.Hour("Day comes back", Moonlight, Palette.Meadow, 1.5f)).Closes(sinks).Closes(rises)
            .Then(Cuckoo(tower));
        var beaten = Machine.Part<CombatPingableRelay>(null, "Spiders beaten");
        beaten.combatant = CombatantType.Spider;
        // The acorn ends the night, so it appears only when the last spider is beaten. Otherwise, a hero who takes it during the fight and
        // dies would have to fight the whole night again.
        var won = Machine.Part<PingableRelay>(null, "The night is won");
        won.transmit = false;
        wakes.Then(Order.Switch(won, true), clock.If("No spider is left", [Variable.SpidersInCombat.Is(0)], Order.To(won)));
        new Signal(beaten.combatExitVictoryTargets).Then(Order.To(won), remember.After(0.2f));
        // If the player rings the bell again later, the stones show another pattern, which is rewarded with experience stars.
        var byDay = Machine.Part<PatternStepTileLayoutPingable>(null, "Another pattern");
        byDay.controller = stones.Object.Get<PatternStepTileController>();
        var again = Machine.Part<PingableRelay>(null, "Danced by day");
        again.transmit = false;
        wakes.Then(Order.Number(byDay, (int)StepLayout.ClockByDay).After(4f), Order.Switch(again, true).After(4f),
            Order.Switch(shows, true).After(4f));
        stones.Danced.Then(Order.To(again));
        new Signal(again.targets).Then(clock.Spill("Stars of the day", Face + Vector3.Up, 6), tower.Voice("Cuckoo").Play);
        clock.Item("Acorn of the clock", InventoryItemType.NUT, new Vector3(15.6f, 0f, 13.2f), new Signal(won.targets))
            .Then(findAcorns);
        new Signal(won.targets).Then(Order.Switch(isAsleep, false), Order.Switch(isAwake, true)).Then(whatToDo);
    }

    /// <summary>Returns the orders for the cuckoo, which comes out of the tower twice.</summary>
    private Order[] Cuckoo(SceneObject tower)
    {
        var bird = new Card { Fineness = 0.4f }.Ball(default, 0.34f, Blue, Color.Lerp(Blue, Color.Black, 0.3f))
            .Ball(new Vector3(0f, 0.36f, -0.16f), 0.24f, Blue, Blue).Paint(clock.Palette.Gold)
            .Beam(new Vector3(0f, 0.34f, -0.36f), new Vector3(0f, 0.3f, -0.66f), 0.1f).Paint(Color.White)
            .Block(-0.12f, 0.38f, -0.38f, 0.09f, 0.11f, 0.04f).Block(0.12f, 0.38f, -0.38f, 0.09f, 0.11f, 0.04f).Paint(clock.Palette.Wood)
            .Beam(new Vector3(0f, -0.2f, 0f), new Vector3(0f, -0.2f, 1.8f), 0.08f);
        var comes = new Moving(clock.Place("Cuckoo", bird, new Vector3(13f, 5.9f, 15.4f)), Vector3.Back * 2.2f, there: 0.25f, back: 0.6f);
        return [comes.Open, tower.Voice("Cuckoo").Play.After(0.2f), comes.Close.After(1.1f), comes.Open.After(1.9f),
            tower.Voice("Cuckoo").Play.After(2.1f), comes.Close.After(3.2f)];
    }

    private void Doors()
    {
        clock.Entrance(SceneEntryPoint.W01_L04_E01, new Vector3(13f, 0f, 0.9f), new Vector3(13f, 0f, 2.4f))
            .Then(whatToDo);
        clock.Exit("To the pond", new Vector3(11.8f, 0f, -1.2f), new Vector3(14.2f, 2f, 0.1f), SceneEntryPoint.W01_L05_E03);
    }
}
