using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W01;

/// <summary>The loom. The hero fights dancing spiders and cuts the threads that hold the loom's weights, in time with the music.</summary>
public sealed class W01L06() : Level(Night)
{
    /// <summary>Seconds between two stages of the fight.</summary>
    private const float Verse = 4f;

    private static readonly Palette Night = Palette.Meadow with
    {
        Daylight = 0.62f, Ground = new Color(0.34f, 0.50f, 0.56f), Path = new Color(0.58f, 0.60f, 0.72f),
        Leaves = new Color(0.16f, 0.36f, 0.46f),
        Sky = [new(0.42f, 0.48f, 0.72f), new(0.30f, 0.34f, 0.60f), new(0.20f, 0.22f, 0.48f), new(0.13f, 0.14f, 0.36f)],
        LightWash = new Color(0.94f, 0.98f, 1.08f), MiddleWash = new Color(0.66f, 0.70f, 0.90f), ShadeWash = new Color(0.36f, 0.36f, 0.66f),
    };

    private Scenery hall = null!;
    private Band band = null!;

    public override string Name => "W01_L06";

    protected override void Build(Scenery scenery)
    {
        (hall, band) = (scenery, Sounds.Loom.MakeMood("Loom", Stem.Strings));
        Ground();
        Dance();
        FirstDancer();
        Doors();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(3.6f, 0f, 4f), Quaternion.Euler(0f, 90f, 0f));
        Cast.Companion().Transform.Position = new Vector3(2.6f, 0f, 5f);
        hall.Eye(hero, 8.6f, new Vector3(13.5f, 0f, 12.9f), margin: 0.74f);
        hall.Webs();
        hall.Fireflies(6);
    }

    private void Ground()
    {
        var palette = hall.Palette;
        hall.Floor("Dancing floor", new Vector3(1f, -2.4f, 1f), new Vector3(26f, 0f, 10f), palette.Ground);
        hall.Floor("Way behind the loom", new Vector3(12f, -2.4f, 10f), new Vector3(15f, 0f, 15f), palette.Ground);
        hall.Floor("Way in", new Vector3(-1f, -2.4f, 3f), new Vector3(1f, 0f, 5f), palette.Ground);
        foreach (var (name, low, high) in ((string, Vector3, Vector3)[])
            [("In front", new(-16f, 0f, -1.2f), new(42f, 0f, 1f)), ("Left", new(-16f, 0f, 5f), new(1f, 0f, 15.6f)),
                ("Left of the way in", new(-16f, 0f, 3f), new(-1f, 0f, 5f)), ("Before the way in", new(-16f, 0f, 1f), new(1f, 0f, 3f)),
             ("Right", new(26f, 0f, 1f), new(42f, 0f, 15.6f)), ("Behind, left", new(1f, 0f, 10f), new(12f, 0f, 15.6f)),
                 ("Behind, right", new(15f, 0f, 10f), new(26f, 0f, 15.6f)), ("Behind", new(12f, 0f, 15f), new(15f, 0f, 15.6f))])
            hall.Floor(name, low with { y = -2.4f }, high, palette.Ground, walk: false);

        hall.Backdrop(new Vector3(13f, 0f, 40f));
        hall.Moon(new Vector3(13.5f, 2.6f, 19f), 4f, new Color(0.72f, 0.70f, 0.58f));
        foreach (var (x, y, radius) in ((float, float, float)[])[(-0.6f, 3.4f, 0.34f), (2.6f, 5.2f, 0.24f), (5.6f, 2.6f, 0.3f),
            (7.6f, 5.4f, 0.22f), (20f, 5f, 0.3f), (22.2f, 2.8f, 0.24f), (24.6f, 4.9f, 0.32f), (27.8f, 3.2f, 0.26f)])
            hall.Star(new Vector3(x, y, 18f), radius);
        hall.Hills(new Vector3(13f, -1.7f, 17f), 80f, 2.2f, new Color(0.22f, 0.26f, 0.50f), 61);
        hall.Hedge(new Vector3(0f, 0f, 0.4f), new Vector3(27f, 0f, 0.4f), 0.5f);
        hall.SewingBox();
        foreach (var (x, z) in ((float, float)[])[(3f, 8.8f), (25f, 5.4f), (11f, 1.8f), (19f, 1.8f)])
        {
            hall.Flowers(new Vector3(x, 0f, z), 0.7f, 10);
            hall.Light.Lamp(new Vector3(x, 1.2f, z), 3f, new Color(1f, 0.80f, 0.46f), 0.7f);
        }

        hall.StageFront(-14f, 40f, -1.2f);
        hall.Grass(new Vector3(-6f, 0f, 1f), new Vector3(34f, 0f, 10f), 190);
        hall.Verge(-6f, 33f, -0.7f);
        hall.Trail(new Vector3(-14f, 0f, 3f), new Vector3(6.4f, 0f, 5f), petersOut: true);
        hall.Rosette(new Vector3(13.5f, 0f, 5f), 3.6f, palette.Path, palette.Stone);
        hall.Worm(new Vector3(3f, 0f, 8f), "SPEAK_WORM_06");
        hall.HealthFlower("Health flower", new Vector3(24.4f, 0f, 2.6f), 5);
    }

    /// <summary>Adds a single dancer on the floor, from which the player can learn its attack. The entrance is safe.</summary>
    private static void FirstDancer()
    {
        var waits = new SceneObject("First dancer") { Transform = { Position = new Vector3(16f, 0f, 5f) } }.Add<SingleSpiderCreator>();
        waits.spiderTemplate = Spiders.Dancer;
    }

    /// <summary>
    /// Sets up the three stages of the fight: cutting threads, hitting balls of wool back, and both. Each stage drops two of the six
    /// weights.
    /// </summary>
    private void Dance()
    {
        var loom = hall.Loom(new Vector3(13.5f, 0f, 11f), 19f);
        var queen = hall.SpiderQueen(new Vector3(0f, LoomParts.Height + 0.3f, 0f), loom.Transform);
        // The loom sinks until its upper beam lies on the grass, and the dancers on top stand at ground level.
        var falls = new Moving(loom, Vector3.Down * (LoomParts.Height + 0.32f), there: 4f).Ease(Interpolation.QuadraticEaseIn)
            .Heard("LoomSinks", rests: "LoomFall");
        var rail = new SceneObject("Under the loom") { Transform = { Position = new Vector3(13.5f, 0f, 10.2f) } };
        Barriers.Shut(rail, new Vector3(0f, 1f, 0f), new Vector3(3.4f, 2f, 0.3f));
        falls.Unbars(rail);

        var bar = queen.Add<HealthbarPingable>();
        // Two metres closer to the camera than the threads, so that the hanging weights don't hide it.
        var belowHer = new Vector3(0f, -1.6f, -0.5f) + Views.Rotation * Vector3.Back * 2f;
        (bar.healthbarCreator, bar.maxHealth) = (queen.Wear(FoeKit.GreatBar, belowHer), 6);
        var landed = Machine.Part<PingableRelay>(null, "A sandbag lands");
        var boom = Machine.Part<PlayerStrikeEffectPingable>(loom.Transform, "Boom of sand", new Vector3(0f, 0.6f, -1.2f));
        foreach (var seen in (StrikeEffect2[])[StrikeEffect2.ParticleDust, StrikeEffect2.ParticleBrownSplinters])
            boom.strikeEffects2.SetBit((int)seen, true);
        new Signal(landed.targets).Then(Order.To(boom), Order.To(bar), Order.Switch(Shake(), true), loom.Voice("LoomFall").Play);
        var weights = hall.Count("Weights", new Signal(landed.targets), 2, 4, 6);

        var left = Dancers("Left dancers", new Vector3(8f, 0f, 5f));
        var right = Dancers("Right dancers", new Vector3(18.5f, 0f, 5f));
        var floor = hall.Area("On the floor", new Vector3(5f, 0f, 1f), new Vector3(26f, 2f, 10f));
        var first = Machine.Part<PingableRelay>(null, "First figure");
        // While the hero is on the dancing floor, opening the inventory must not lower the music. The inventory's mixer setting therefore
        // has a lower priority there than the level's own.
        var hush = Machine.Part<PlayerInventoryActionSnapshotOverridePingable>(null, "Bag at the dance");
        hush.snapshot = Moods.Add(hush.Object, Moment.Still, priority: 600f).Fight;
        floor.Begins.Then(Order.Switch(hush, true));
        floor.Ends.Then(Order.Switch(hush, false));
        floor.Begins.Then(Order.Switch(left, false), Order.Switch(right, false), Order.To(first));
        floor.Ends.Then(Order.Switch(left, true), Order.Switch(right, true));
        var begins = new Signal(first.targets);
        begins.Then(band.Joins(Stem.Drums), Order.Switch(first, false).After(0.1f), Order.Switch(bar, true),
            queen.Says("SPEAK_SPIDERQUEEN_01"), Order.Number(right, 1).After(2f),
            // The fight starts with one dancer. A second one is added if the dancer at the entrance is already defeated. More than two
            // dancers would be too many while the hero has to cut threads.
            hall.If("Nobody dances yet", [Variable.SpidersInCombat.Is(0)], Order.Number(left, 1)).After(2f));
        var ways = new float[] { 6.5f, 20.5f, 11.3f, 15.7f, 9f, 18f };
        Cut(1, ways[0], begins, landed);
        Cut(2, ways[1], begins, landed);

        var (thrower, wool) = Wool(floor);
        weights[0].Then(band.Joins(Stem.Melody), Order.Reset(left), Order.Reset(right), Order.Switch(wool, true).After(Verse),
            hall.Checkpoint("Second figure", new Vector3(13.5f, 0f, 4f), default).After(1f));
        var returned = hall.Count("Wool comes back", new Signal(thrower.onReturnedToSender), 1, 2, 3, 4);
        for (var i = 0; i < 2; i++) Bag(3 + i, ways[2 + i], landed, returned[i]);
        // Shows a hint if the player hasn't hit any wool back after a while.
        var late = Machine.Part<PingableRelay>(null, "No wool has come back yet");
        weights[0].Then(Order.To(late).After(Verse + 10f));
        returned[0].Then(Order.Switch(late, false));
        new Signal(late.targets).Then(hall.Hint("OBJECTIVE_W01_08", 15, after: 0f));
        weights[1].Then(band.Joins(Stem.Colour), Order.Switch(wool, false), Order.Switch(wool, true).After(Verse),
            Order.Number(left, 1).After(Verse), Order.Number(right, 1).After(Verse),
            hall.Checkpoint("Third figure", new Vector3(13.5f, 0f, 4f), default).After(1f));
        Cut(5, ways[4], returned[2], landed);
        Cut(6, ways[5], returned[3], landed);
        returned[3].Then(Order.Switch(wool, false));
        var company = Company(left, floor);
        weights[1].Then(Order.Switch(company, true).After(Verse + 2f));
        weights[2].Then(Order.Switch(company, false));
        Fall(weights[2], falls, left, right, bar, queen, hall.MoonShadows(new Vector3(13.5f, 0f, 10.7f), 19f));
    }

    /// <summary>In the last stage of the fight, adds a dancer with each bar of the queen's music while there are fewer than two.</summary>
    private DialogueEventRelayPingable Company(SpiderSpawnPingable dancers, Starter floor)
    {
        var bar = Machine.Part<DialogueEventRelayPingable>(null, "Bars of the last figure");
        bar.targetDialogueEvent = DialogueEvent.SpiderQueenEvent;
        var few = new VariableCondition { variable = Variable.SpidersInCombat, comparison = VariableComparison.IsLessThan, value = 2 };
        new Signal(bar.activations).Then(WhileOn(floor, "Company comes", hall.If("Fewer than two dance", [few], Order.Number(dancers, 1))));
        return bar;
    }

    /// <summary>
    /// Returns an order that runs the given order only while the hero is on the dancing floor, so that he is safe at the entrance.
    /// </summary>
    private static Order WhileOn(Starter floor, string name, Order order)
    {
        var dances = Machine.Part<PingableRelay>(null, name);
        dances.transmit = false;
        floor.Begins.Then(Order.Switch(dances, true));
        floor.Ends.Then(Order.Switch(dances, false));
        new Signal(dances.targets).Then(order);
        return Order.To(dances);
    }

    /// <summary>Sets up the end of the fight, when the loom slowly sinks into the ground.</summary>
    private void Fall(Signal weights, Moving falls, SpiderSpawnPingable left, SpiderSpawnPingable right, HealthbarPingable bar,
        SceneObject queen, RendererPingable[] shadows)
    {
        weights.Opens(falls, 1.2f).Then(Order.Reset(left), Order.Reset(right), Order.Switch(bar, false).After(1f),
            band.Leaves(Stem.Drums), band.Leaves(Stem.Melody));
        var defeated = Machine.Part<VariablePingable>(null, "The queen has danced");
        defeated.variable = Variable.SpiderQueenDefeated;
        falls.Opened.Then(Order.Number(defeated, 1), hall.Checkpoint("The loom lies", new Vector3(13.5f, 0f, 8f), default, 0f).After(0.5f));
        falls.Opened.Then(hall.Spill("A queen's thanks", new Vector3(13.5f, 1f, 8f), 12),
            hall.Keepsake("A queen's keepsake", new Vector3(13.5f, 0.4f, 7f)).After(3f));
        falls.Opened.Then(queen.Says("SPEAK_SPIDERQUEEN_02").After(1f),
            hall.MoonPath(new Vector3(13.5f, 0f, 5f), new Vector3(13.5f, 0f, 15.4f)))
            .Then(hall.Objective("OBJECTIVE_W00_LIGHT", 15, spokenAfter: 14f));

        foreach (var shade in shadows) weights.Then(Order.Switch(shade, false).After(2f));

        // The hero can't be attacked while the loom falls. The blanket comes down, and the dancers carry the queen away.
        var peace = Machine.Part<PlayerCanBeAttackedPingable>(null, "Peace");
        var bars = Machine.Part<BlackBarsPingable>(null, "The fall");
        var company = queen.Transform.Parent!.Object.Add<RendererPingable>();
        (company.active, company.searchChildren) = (true, true);
        weights.Then(Order.Switch(peace, false), Order.Switch(bars, true).After(0.6f),
            Order.To(Machine.Part<DanceOverPingable>(null, "The dance is over")).After(0.8f));
        weights.Opens(hall.Blanket(new Vector3(13.5f, 0f, 8f), new Vector2(13f, 3.6f)), after: 2.8f);
        falls.Opened.Then(Order.Switch(peace, true), Order.Switch(bars, false), Order.Switch(company, false))
            .Then(hall.Procession(new Vector3(12f, 0.05f, 8.2f), new Vector3(-15f, 0f, 0f), 11f));
        hall.Photograph(CollectibleType.Spiders, new Vector3(9f, 0f, 9f), falls.Opened);
    }

    /// <summary>
    /// Adds a thread that hangs down when the signal is sent. Eight hits or one charged attack cut it, and its weight falls.
    /// </summary>
    private void Cut(int number, float x, Signal sags, PingableRelay landed)
    {
        var (thread, shake) = hall.KnottedThread($"Thread {number}", new Vector3(x, 5f, 8.6f));
        var size = new Vector3(1f, 1.8f, 1f);
        var knot = hall.Strikeable(thread, Vector3.Up, size, StrikeEffect2.ParticleOrangeSplinters, harmedBy: DamageType.PlayerSword);
        var held = hall.Strikeable(thread.Below($"Held blow at thread {number}"), Vector3.Up, size, StrikeEffect2.ParticleOrangeSplinters,
            harmedBy: DamageType.PlayerWindupSword);
        // The cut thread springs up quickly.
        var hangs = new Moving(thread, Vector3.Down * 5f, there: 1.2f, back: 0.25f)
            .Ease(Interpolation.QuadraticEaseInOut, Interpolation.QuadraticEaseOut);
        sags.Opens(hangs);
        knot.Struck.Then(thread.Voice("HitUkulele").Play, Order.Amount(shake, 0.3f));
        // The first hit already tears a strand, so that players go on.
        var frays = hall.CountAloud($"Blows at thread {number}", knot.Struck, 1, 4, 8);
        frays[0].Then(hall.Strand(thread.Name, shake.Transform, -1f), thread.Voice("ThreadCut").Play);
        frays[1].Then(hall.Strand(thread.Name, shake.Transform, 1f), thread.Voice("ThreadCut").Play);
        var cut = Machine.Part<PingableRelay>(null, $"Thread {number} is cut");
        frays[2].Then(Order.To(cut));
        held.Struck.Then(Order.To(cut));
        var parted = new Signal(cut.targets);
        parted.Then(knot.Rest, held.Rest, thread.Voice("ThreadCut").Play).Closes(hangs);
        Bag(number, x, landed, parted);
    }

    private void Bag(int number, float x, PingableRelay landed, Signal falls)
    {
        var bag = hall.Sandbag(number, new Vector3(x, 5f, 10.4f));
        falls.Opens(bag);
        bag.Opened.Then(Order.To(landed));
    }

    private SpiderSpawnPingable Dancers(string name, Vector3 at)
    {
        var dancers = Machine.Part<SpiderSpawnPingable>(null, name, at);
        (dancers.spiderTemplates, dancers.radius) = ([Spiders.Dancer], 1.5f);
        return dancers;
    }

    /// <summary>
    /// Adds the balls of wool, which the queen throws while the hero is on the dancing floor. She winds a ball in one bar of the music and
    /// throws it in the next.
    /// </summary>
    private (ThrowBombsPingable Thrower, DialogueEventRelayPingable Beat) Wool(Starter floor)
    {
        var thrower = hall.Thrower("Queen's arms", new Vector3(13.5f, 6f, 10.5f), Bombs.Wool);
        var winds = Machine.Part<CycleRelayPingable>(null, "Winds and throws");
        winds.targets = [new BehaviourTriggerCollection("Winds"), new BehaviourTriggerCollection("Throws")];
        new Signal(winds.targets[0]).Then(Order.Reset(thrower));
        new Signal(winds.targets[1]).Then(WhileOn(floor, "Wool comes flying", Order.To(thrower)));
        var beat = Machine.Part<DialogueEventRelayPingable>(null, "Queen's bars");
        beat.targetDialogueEvent = DialogueEvent.SpiderQueenEvent;
        new Signal(beat.activations).Then(Order.To(winds));
        return (thrower, beat);
    }

    private static CameraShakePingable Shake()
    {
        var shake = Machine.Part<CameraShakePingable>(null, "Boom");
        shake.cameraShake = Shakes.Hit;
        return shake;
    }

    private void Doors()
    {
        hall.Entrance(SceneEntryPoint.W01_L06_E01, new Vector3(1.6f, 0f, 4f), new Vector3(3.6f, 0f, 4f))
            .Then(hall.Objective("OBJECTIVE_W01_07", 14));
        hall.Exit("To the pond", new Vector3(-1.4f, 0f, 2.8f), new Vector3(0.4f, 2f, 5.2f), SceneEntryPoint.W01_L05_E04);
        hall.Exit("To the square", new Vector3(11.8f, 0f, 13f), new Vector3(15.2f, 2f, 15.4f), SceneEntryPoint.W00_L00_E02);
        hall.Checkpoint("Checkpoint", new Vector3(3.4f, 0f, 4f), new Vector3(1.6f, 1.6f, 1.6f));
    }
}
