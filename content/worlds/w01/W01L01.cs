using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W01;

/// <summary>
/// The orchard. The hero learns that he can cut objects that hang on threads: first apples, then the apple that holds up a bridge, and
/// finally the spiders' nest.
/// </summary>
public sealed class W01L01() : Level(OrchardParts.Sunrise)
{
    private Scenery orchard = null!;
    private Order[] asksForWay = [];

    public override string Name => "W01_L01";

    protected override void Build(Scenery scenery)
    {
        orchard = scenery;
        asksForWay = orchard.Objective("OBJECTIVE_W01_01", 10, spokenAfter: 1f);
        orchard.Morning(30f);
        orchard.Sun(new Vector3(11.2f, -0.9f, 17f), 1.4f, new Color(1f, 0.86f, 0.44f));
        Ground();
        Borders();
        Apples();
        Lawns();
        Kite();
        Nest();
        orchard.HealingRing();
        orchard.View("At the ring", new Vector3(53f, 0f, 5f), new Vector3(58f, 2f, 9f), new Vector3(55.5f, 0f, 6.4f), 4.6f);
        Doors();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(6.5f, 0f, 5.5f), Quaternion.Euler(0f, 90f, 0f));
        orchard.Eye(hero, 5.5f, front: 7.6f);
        orchard.AppleBranches();
        // At first, only the strings and the colour stem play. The other stems join in when the first spider appears, and keep playing.
        var band = Sounds.Meadow.MakeMood("Orchard", Stem.Strings, Stem.Colour);
        var lawn = orchard.Area("The band on the first lawn", new Vector3(14f, 0f, 1f), new Vector3(25f, 2f, 9f));
        lawn.Begins.Then(band.Joins(Stem.Drums), band.Joins(Stem.Melody), lawn.Rest);
    }

    private void Ground()
    {
        var palette = orchard.Palette;
        var earth = Color.Lerp(palette.Ground, palette.Leaves, 0.2f);
        orchard.Floor("Meadow", new Vector3(-14f, -8f, -1.2f), new Vector3(37f, 0f, 12.6f), earth, walk: false);
        orchard.Floor("Far meadow", new Vector3(39f, -8f, -1.2f), new Vector3(74f, 0f, 12.6f), earth, walk: false);
        orchard.Brook(new Vector3(37f, -8f, -1.2f), new Vector3(39f, -0.35f, 12.6f));

        orchard.Walk("Entrance", 0f, 4f, 4f, 7f, 0f);
        orchard.Walk("Yard", 4f, 1f, 14f, 9f, 0f);
        orchard.Walk("First lawn", 14f, 1f, 25f, 9f, 0f);
        orchard.Walk("Lane", 25f, 3f, 27f, 8f, 0f);
        orchard.Walk("Second lawn", 27f, 1f, 36.75f, 9f, 0f);
        orchard.LastLawn();
        orchard.Walk("Way out", 58.6f, 4f, 60f, 7f, 0f);

        orchard.Trail(new Vector3(-14f, 0f, 4.1f), new Vector3(14.2f, 0f, 6.9f));
        orchard.Trail(new Vector3(24.6f, 0f, 3.6f), new Vector3(27.4f, 0f, 7.4f));
        orchard.Trail(new Vector3(50f, 0f, 4.1f), new Vector3(74f, 0f, 6.9f));
        orchard.Lawn(new Vector3(14f, 0f, 1f), new Vector3(24.9f, 0f, 9f));
        orchard.Lawn(new Vector3(27f, 0f, 1f), new Vector3(36.8f, 0f, 9f));
    }

    private void Borders()
    {
        orchard.SpoolGate(new Vector3(3.4f, 0f, 5.5f), 64f, 4.3f);
        orchard.OldTree(new Vector3(2.6f, 0f, 10.4f));
        foreach (var (from, to) in ((float, float)[])[(-8f, -0.6f), (5.6f, 36f)])
            orchard.Hedge(new Vector3(from, 0f, 10.9f), new Vector3(to, 0f, 10.9f), 1.1f, trees: true, fruit: orchard.Palette.Cloth);
        orchard.Hedge(new Vector3(-2f, 0f, 0f), new Vector3(36f, 0f, 0f), 0.6f);
        orchard.Hedge(new Vector3(40f, 0f, 0f), new Vector3(62f, 0f, 0f), 0.6f);
        orchard.Hedge(new Vector3(25.9f, 0f, 1.2f), new Vector3(25.9f, 0f, 2.6f), 0.8f);
        orchard.Hedge(new Vector3(25.9f, 0f, 8.2f), new Vector3(25.9f, 0f, 10f), 0.9f);

        orchard.StageFront(-12f, 37f, -1.2f);
        orchard.StageFront(39f, 72f, -1.2f);
        orchard.Grass(new Vector3(-4f, 0f, 1f), new Vector3(14f, 0f, 9.6f), 110);
        orchard.Verge(-10f, 36.4f, -0.75f);
        orchard.Verge(39.6f, 70f, -0.75f);
        Crayons();
        foreach (var (x, z, radius) in ((float, float, float)[])[(7f, 2.2f, 1f), (12.6f, 8f, 0.8f), (17f, 8f, 0.9f), (23f, 2.2f, 0.8f),
            (28.6f, 2f, 0.8f), (35f, 3f, 0.7f)])
            orchard.Flowers(new Vector3(x, 0f, z), radius, (int)(radius * 15f));
    }

    /// <summary>
    /// Adds a fence of crayons. The first crayon is loose: when the hero hits it, all fall over one after another, play the tune and reveal
    /// a picture.
    /// </summary>
    private void Crayons()
    {
        const float pause = 0.25f;
        string[] notes = ["A4", "F4", "G4", "D5", "C5", "A4", "C5", "Bb4"];
        Target? loose = null;
        Moving? last = null;
        for (var i = 0; i < notes.Length; i++)
        {
            var crayon = orchard.Crayon($"Crayon {i + 1}", new Vector3(5.5f + i, 0f, 9.4f), i);
            loose ??= orchard.Strikeable(crayon, new Vector3(0f, 0.8f, -0.2f), new Vector3(0.7f, 1.8f, 1f),
                StrikeEffect2.ParticleBrownSplinters);
            last = new Moving(crayon, default, new Vector3(0f, 0f, -84f), 0.45f).Ease(Interpolation.BounceEaseOut);
            loose.Struck.Then(last.Open.After(pause * i), crayon.Voice($"Toy{notes[i]}").Play.After(pause * i));
        }

        loose!.Struck.Then(loose.Rest);
        orchard.Photograph(CollectibleType.Crayons, new Vector3(8.5f, 0f, 10.1f), last!.Opened);
    }

    /// <summary>Adds a kite on a string. When the hero cuts the string, the kite lands and brings a picture.</summary>
    private void Kite()
    {
        var palette = orchard.Palette;
        var peg = orchard.Place("Peg", new Card { Fineness = 0.4f }.Paint(palette.Wood).Cone(6, 0.09f, 0.05f, 0f, 0.55f),
            new Vector3(30.5f, 0f, 8.3f));
        var cut = orchard.Strikeable(peg, new Vector3(0f, 0.6f, 0f), new Vector3(1f, 1.6f, 1f), StrikeEffect2.ParticleBrownSplinters);

        var card = new Card { Fineness = 0.5f }.Paint(palette.Cloth)
            .Cutout(0.04f, new(0f, -0.9f), new(-0.6f, 0.2f), new(0f, 0.7f), new(0.6f, 0.2f));
        card.Paint(palette.Gold).At(0f, 0f, -0.01f)
            .Cutout(0.06f, new(-0.03f, -0.9f), new(-0.03f, 0.7f), new(0.03f, 0.7f), new(0.03f, -0.9f));
        var kite = orchard.Place("Kite", card, new Vector3(32f, 6.2f, 9.5f));
        Cast.Shade(kite, 0.9f);
        // Two shadows circle over the lawn while the kite is flying.
        var round = new SceneObject("Kite's round") { Transform = { Position = new Vector3(31.6f, 0f, 5.4f) } };
        round.Add<Rotater>().rotate = new Vector3(0f, 0.6f, 0f);
        foreach (var (x, size) in ((float, float)[])[(2.3f, 1.05f), (2.75f, 0.6f)])
        {
            var shadow = new SceneObject("Kite's shadow");
            shadow.Transform.SetParent(round.Transform, keepWorldPlacement: false);
            shadow.Transform.LocalPosition = new Vector3(x, 0f, x > 2.5f ? -0.7f : 0f);
            Cast.Shade(shadow, size);
        }

        // Draws the string from the peg to the kite's current position.
        var line = new SceneObject("Kite's string").Add<LineRenderer>();
        line.StartWidth = 0.03f;
        line.EndWidth = 0.03f;
        line.StartColor = palette.Path;
        line.EndColor = palette.Path;
        line.Object.Add<HookStringRenderer>().stringPoints = [peg.Transform, kite.Transform];
        var seen = round.Add<RendererPingable>();
        seen.active = true;
        seen.searchChildren = true;
        seen.includeProjectors = true;
        cut.Struck.Then(Order.Switch(seen, false));
        // The kite lands behind the lawn, so that it doesn't hide a fight.
        var sails = new Moving(kite, new Vector3(-2.7f, -5.7f, 0.2f), new Vector3(60f, 0f, 50f), 2.6f);
        cut.Struck.Opens(sails).Then(cut.Rest, peg.Voice("HitWeb").Play);
        orchard.Photograph(CollectibleType.RuziPlay, new Vector3(30.5f, 0f, 7.4f), sails.Opened);
    }

    /// <summary>Adds apples that fall when the hero hits them. The last apple holds up a drawbridge.</summary>
    private void Apples()
    {
        var number = 0;
        var cuts = new Signal[3];
        foreach (var (x, z) in ((float, float)[])[(8.5f, 3.5f), (10.5f, 6.4f), (12.5f, 2.5f)])
        {
            var hanging = orchard.HangingApple($"Apple {++number}", new Vector3(x, 0.95f, z));
            cuts[number - 1] = hanging.Struck;
            // A worm lives in the first apple.
            if (number == 1)
                hanging.Struck.Then(orchard.Worm(new Vector3(x, 0f, z - 0.5f), new Vector3(14f, 0f, 0f), "SPEAK_WORM_01", after: 0.6f));
        }

        var past = orchard.Area("Behind the apples", new Vector3(12.8f, 0f, 1f), new Vector3(14f, 2f, 9f));
        past.Begins.Then(orchard.HintUnless("OBJECTIVE_W00_ATTACK", 10, cuts));
        var bridge = orchard.Drawbridge("Plank", new Vector3(36.75f, 0f, 6f), 90f, 2.5f, 2.2f);
        var apple = orchard.HangingApple("Heavy apple", new Vector3(35.6f, 0.95f, 8.2f), orbs: 0);
        apple.Struck.Opens(bridge, after: 0.15f);
        orchard.Light.Lamp(new Vector3(35.6f, 1.6f, 8f), 2.4f, new Color(1f, 0.92f, 0.6f), 0.5f);
    }

    /// <summary>Adds the lawns on which spiders appear. The paths between them are safe.</summary>
    private void Lawns()
    {
        orchard.Lair("First lawn", new Vector3(14f, 0f, 1f), new Vector3(25f, 2f, 9f), new Vector3(19.5f, 0f, 5.5f), 1,
            Content.Spiders.Apprentice);
        orchard.Lair("Second lawn", new Vector3(27f, 0f, 1f), new Vector3(36.7f, 2f, 9f), new Vector3(31.5f, 0f, 5f), 2,
            Content.Spiders.Apprentice);
        Teach("First lawn, first time", 14f, 25f, "OBJECTIVE_W00_DODGE", after: 5f);
        Teach("Second lawn, first time", 27f, 36.7f, "OBJECTIVE_W00_FINISH", after: 12f);
        foreach (var x in (float[])[13.2f, 26f, 39.8f])
            orchard.Checkpoint($"Checkpoint {x:0}", new Vector3(x, 0f, 5.5f), new Vector3(9f, 1.6f, 0.8f));
    }

    /// <summary>
    /// Shows a hint once, but only while the hero fights a spider. If he has already left the lawn, the hint appears in the next fight.
    /// After the fight, the menus show the normal objective again.
    /// </summary>
    private void Teach(string name, float from, float to, Localization text, float after)
    {
        var lawn = orchard.Area(name, new Vector3(from, 0f, 1f), new Vector3(to, 2f, 9f));
        var fights = Machine.Part<VariablePingableRelay>(lawn.Transform, $"{name}: spiders");
        fights.conditions.conditions = [new VariableCondition
        {
            variable = Variable.SpidersInCombat, comparison = VariableComparison.IsGreaterThan, value = 0
        }];
        lawn.Begins.Then(Order.Switch(fights, true), Order.To(fights).After(after));
        lawn.Ends.Then(Order.Switch(fights, false));
        var ends = Machine.Part<CombatPingableRelay>(null, $"End of the fight for {text}");
        (ends.combatant, ends.transmit) = (CombatantType.Spider, false);
        new Signal(fights.onPingSatisfied).Then(orchard.Hint(text, 10, after: 0f), Order.Switch(ends, true), Order.Switch(fights, false),
            lawn.Rest);
        foreach (var end in (BehaviourTriggerCollection[])[ends.combatExitVictoryTargets, ends.combatExitEscapeTargets])
            new Signal(end).Then(asksForWay[0], Order.Switch(ends, false));
    }

    /// <summary>
    /// Adds the fight at the nest. A spider comes with each bar of the music until the nest has fallen. Each time the nest tears, it is out
    /// of reach for two bars, so that the spiders can attack.
    /// </summary>
    private void Nest()
    {
        const float bar = 2.88f;
        var nest = orchard.Nest(orchard.BigTree(), 5, 10, 15);
        var lawn = orchard.Area("Third lawn", OrchardParts.LawnLow, OrchardParts.LawnHigh);
        var spiders = Machine.Part<SpiderSpawnPingable>(lawn.Transform, "Nest spiders");
        spiders.Transform.Position = new Vector3(45f, 0f, 5f);
        (spiders.spiderTemplates, spiders.radius) = ([Content.Spiders.Apprentice], 3f);
        var bars = Machine.Part<DialogueEventRelayPingable>(lawn.Transform, "Each bar");
        bars.targetDialogueEvent = DialogueEvent.Filament;
        // At most two spiders fight at a time, because they attack the hero from behind while he hits the nest.
        var few = Machine.Part<VariablePingableRelay>(lawn.Transform, "Fewer than two");
        few.conditions.conditions = [new VariableCondition
        {
            variable = Variable.SpidersInCombat, comparison = VariableComparison.IsLessThan, value = 2
        }];
        new Signal(few.onPingSatisfied).Then(Order.Number(spiders, 1)).Then(nest.Stirs);
        new Signal(bars.activations).Then(Order.To(few));
        lawn.Begins.Then(Order.Switch(bars, true), Order.Switch(spiders, false));
        lawn.Ends.Then(Order.Switch(bars, false), Order.Switch(spiders, true));

        // Saves a checkpoint each time the nest tears.
        var stays = orchard.Checkpoint("The nest is torn", new Vector3(39.8f, 0f, 5.5f), default);
        foreach (var tear in nest.Torn)
            tear.Then(stays, Order.To(few).After(0.4f), nest.Thread.Open, nest.Thread.Close.After(2f * bar - 0.8f));
        lawn.Begins.Then(orchard.HintUnless("OBJECTIVE_W01_NEST", 10, nest.Torn[0]).After(4f));
        // Sets the level's normal objective again. Otherwise, the pause menu would continue to show the hint about the nest.
        nest.Falls.Then(asksForWay[0]);
        nest.Falls.Then(lawn.Rest, Order.Switch(bars, false), Order.Switch(few, false), Order.Reset(spiders),
            orchard.Checkpoint("Way is open", new Vector3(49f, 0f, 5.5f), default).After(2f));
        orchard.View("Under the tree", new Vector3(40.5f, 0f, 1f), new Vector3(50.6f, 2f, 9.6f), new Vector3(45.5f, 0f, 9.6f), 6.6f);
    }

    private void Doors()
    {
        orchard.Entrance(SceneEntryPoint.W01_L01_E01, new Vector3(2.2f, 0f, 5.5f), new Vector3(6.5f, 0f, 5.5f))
            .Then(asksForWay[1]);
        orchard.Entrance(SceneEntryPoint.W01_L01_E02, new Vector3(57f, 0f, 5.5f), new Vector3(54.5f, 0f, 5.5f), showsName: false);
        orchard.Exit("To the square", new Vector3(-0.4f, 0f, 4f), new Vector3(0.9f, 2f, 7f), SceneEntryPoint.W00_L00_E02);
        orchard.Exit("To the burrows", new Vector3(59.2f, 0f, 4f), new Vector3(60.6f, 2f, 7f), SceneEntryPoint.W01_L02_E01);
    }
}
