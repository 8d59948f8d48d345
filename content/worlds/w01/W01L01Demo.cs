using System;
using Engine;

namespace Vimbrel.Content.W01;

/// <summary>
/// A short version of the orchard for trade fairs. It starts with the first input, takes two minutes and then restarts for the next
/// visitor. It clears the saved game, so only builds for fairs open it.
/// </summary>
public sealed class W01L01Demo() : Level(OrchardParts.Sunrise)
{
    /// <summary>
    /// Seconds until the demo ends: in total, without any action of the player, and after the hero has taken the picture.
    /// </summary>
    private const float Longest = 118f, Patience = 45f, Farewell = 7f;

    private static readonly Vector3 Mark = new(47.5f, 0f, -2.4f);

    private Scenery fair = null!;
    private PlayerInvulnerablePingable safe = null!;
    private Order ends;
    private Order[] staysAwake = [];

    public override string Name => "W01_L01_Demo";

    protected override void Build(Scenery scenery)
    {
        fair = scenery;
        Ground();
        var begins = Stage();
        Visitor(begins);
        Play(begins);

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(Mark, Quaternion.Euler(0f, 180f, 0f));
        fair.Eye(new Vector3(47.5f, 0f, 5.9f), 7f);
        Sounds.Meadow.MakeMood("Orchard");
    }

    private void Ground()
    {
        var palette = fair.Palette;
        fair.Morning(47f);
        var earth = Color.Lerp(palette.Ground, palette.Leaves, 0.2f);
        fair.Floor("Near meadow", new Vector3(30f, -8f, -0.9f), new Vector3(37f, 0f, 12.6f), earth, walk: false);
        fair.Floor("Far meadow", new Vector3(39f, -8f, -0.9f), new Vector3(66f, 0f, 12.6f), earth, walk: false);
        fair.Brook(new Vector3(37f, -8f, -0.9f), new Vector3(39f, -0.35f, 12.6f));
        fair.LastLawn();
        fair.HealingRing();
        fair.Hedge(new Vector3(40f, 0f, 0f), new Vector3(62f, 0f, 0f), 0.5f);
    }

    /// <summary>Adds the curtain, the footlights and the game's name, with the knight waiting in front of them.</summary>
    /// <returns>Sent when the first input has brought the hero onto the stage.</returns>
    private Signal Stage()
    {
        var palette = fair.Palette;
        fair.Floor("Apron", new Vector3(30f, -4f, -3.6f), new Vector3(66f, 0f, -0.9f), Color.Lerp(palette.Wood, palette.Path, 0.4f),
            walk: false);
        fair.Walk("Apron", 46f, -3.1f, 49f, -1.7f, 0f);
        fair.Footlights(new Vector3(47.5f, 0f, -3.6f), 36f);
        fair.Light.Lamp(Mark + new Vector3(0f, 2.2f, -1f), 4f, palette.Lamp, 0.5f);

        var cloth = new SceneObject("Stage curtain") { Transform = { Position = new Vector3(47.5f, 0f, -1.1f) } };
        foreach (var side in (float[])[-1f, 1f])
            fair.Curtain(new Vector3(47.5f + side * 14f, 0f, -1.1f), side, 14f).SetParent(cloth.Transform);
        var name = fair.Name("VIMBREL", new Vector3(47.5f, 8.2f, -1.7f), 1.9f, 24f);
        var curtain = new Moving(cloth, Vector3.Up * 15f, there: 2.2f, back: 1.6f);
        var title = new Moving(name.Object, Vector3.Up * 12f, there: 1.8f, back: 2.4f);

        var comes = Machine.Part<AnyInputRelay>(null, "Somebody comes");
        var lands = Machine.Part<PlayerJumpPingable>(null, "Onto the stage", new Vector3(47.5f, 0f, 2.4f));
        (lands.height, lands.speed) = (1.4f, 5f);
        // If the hero can't jump onto the stage yet, the jump is repeated half a second later. The curtain is open by then.
        new Signal(lands.onRefused).Then(Order.To(lands).After(0.5f));
        var rings = cloth.Voice("DrumRoll").Play;
        new Signal(comes.targets).Then(curtain.Open, title.Open, rings, Order.To(lands).After(1.5f));

        // Closes the curtain and restarts the demo for the next visitor.
        var over = Machine.Part<PingableRelay>(null, "The curtain falls");
        ends = Order.To(over);
        var again = Machine.Part<SceneLoaderPingable>(null, "For the next one");
        again.saveMode = SceneLoaderPingable.SaveMode.ClearSave;
        again.fadeSettings = again.Object.FadesToBlack(1f);
        (again.sceneLoad.mode, again.sceneLoad.entryPoint) =
            (SplashScreenSceneLoad.SplashScreenSceneLoadMode.EntryPoint, SceneEntryPoint.W01_L01_Demo_E01);
        safe = Machine.Part<PlayerInvulnerablePingable>(null, "Nothing hurts him");
        new Signal(over.targets).Then(Order.Switch(over, false).After(0.1f), Order.Switch(safe, true), curtain.Close,
            title.Close.After(0.8f),
            cloth.Voice("Applause").Play.After(2.4f), Order.To(again).After(9f))
            .Then(fair.Objective("RETAIL_DEMO_SPLASH", 9));
        return new Signal(lands.onJumpCompleted);
    }

    /// <summary>Ends the demo early if the visitor has left.</summary>
    private void Visitor(Signal begins)
    {
        var whole = Clock("Longest visit", Longest, ends);
        var quiet = Clock("Nobody plays", Patience, ends);
        // If the player doesn't move the hero for a while, the hero becomes invulnerable. Otherwise, he would be defeated again and again.
        var calm = Clock("He stands still", 8f, Order.Switch(safe, true));
        begins.Then(whole.Start, quiet.Start, calm.Start);
        staysAwake = [Order.Switch(safe, false), quiet.Stop, quiet.Start, calm.Stop, calm.Start];
        for (var i = 0; i < 10; i++)
        {
            var low = new Vector3(38.2f + i % 5 * 2.8f, 0f, 1f + i / 5 * 4f);
            fair.Area($"Part {i + 1} of the lawn", low, low + new Vector3(2.8f, 2f, 4f)).Begins.Then(staysAwake);
        }

        (Order Start, Order Stop) Clock(string name, float seconds, Order then)
        {
            var clock = Machine.Part<PingableTimer>(null, name);
            clock.delay = seconds;
            new Signal(clock.targets).Then(then);
            return (Order.Control(clock, PlayControls.Play), Order.Control(clock, PlayControls.Stop));
        }
    }

    /// <summary>
    /// Adds the demo's content: an apple, one spider, a pair of spiders, and the nest, from which more spiders come until it falls.
    /// </summary>
    private void Play(Signal begins)
    {
        var apple = fair.HangingApple("Apple", new Vector3(47.5f, 0.95f, 3.9f));
        apple.Struck.Then(fair.Worm(new Vector3(47.5f, 0f, 3.4f), new Vector3(14f, 0f, 0f), "SPEAK_WORM_01", after: 0.6f)).Then(staysAwake);
        begins.Then(fair.Hint("OBJECTIVE_W00_ATTACK", 1, after: 1f));

        var first = Wave("First spider", new Vector3(44f, 0f, 5f), 1, begins, after: 14f);
        var pair = Wave("A pair", new Vector3(46f, 0f, 5.5f), 2, first, after: 3f);
        begins.Then(fair.Hint("OBJECTIVE_W00_DODGE", 2, after: 17f));

        var nest = fair.Nest(fair.BigTree(), 4, 8, 12);
        var spiders = Spawner("Nest spiders", new Vector3(45f, 0f, 5f));
        var bar = Machine.Part<DialogueEventRelayPingable>(null, "Each bar");
        bar.targetDialogueEvent = DialogueEvent.Filament;
        var second = Machine.Part<CycleRelayPingable>(null, "Every second one");
        second.targets = [new BehaviourTriggerCollection("Spider"), new BehaviourTriggerCollection("Rest")];
        new Signal(bar.activations).Then(Order.To(second));
        var few = new VariableCondition { variable = Variable.SpidersInCombat, comparison = VariableComparison.IsLessThan, value = 2 };
        new Signal(second.targets[0]).Then(fair.If("Fewer than two", [few], Order.Number(spiders, 1)));
        pair.Then(Order.Switch(bar, true));

        // The nest starts to tear by itself after half a minute, so that every visitor sees the end.
        var tears = Machine.Part<PingableTimer>(null, "It tears by itself");
        tears.delay = 1.5f;
        new Signal(tears.targets).Then(nest.Tears);
        pair.Then(Order.Control(tears, PlayControls.Play).After(30f));
        nest.Falls.Then(Order.Control(tears, PlayControls.Stop), Order.Switch(bar, false), Order.Reset(spiders));
        nest.Falls.Then(staysAwake);

        var taken = fair.Photograph(CollectibleType.RuziPlay, new Vector3(46f, 0f, 4.6f), nest.Falls);
        taken.Then(ends.After(Farewell));
    }

    /// <returns>Sent when all spiders of the wave are defeated.</returns>
    private Signal Wave(string name, Vector3 at, int count, Signal comesWith, float after)
    {
        var spawner = Spawner(name, at);
        comesWith.Then(fair.Checkpoint($"{name}: checkpoint", new Vector3(47.5f, 0f, 2.4f), default).After(after - 0.1f),
            Order.Number(spawner, count).After(after));
        // A spawner can report the end of its fight several times, so only the first report counts.
        var once = Machine.Part<PingableCounter>(null, $"{name} beaten");
        (once.counterTarget, once.resetCounterWhenReached) = (1, false);
        new Signal(spawner.encounterEndTargets).Then(Order.To(once)).Then(staysAwake);
        return new Signal(once.targets);
    }

    private static SpiderSpawnPingable Spawner(string name, Vector3 at)
    {
        // Each spawner needs its own parent. Otherwise the spawners would count as one fight.
        var spawner = Machine.Part<SpiderSpawnPingable>(new SceneObject($"{name}: ground").Transform, name, at);
        (spawner.spiderTemplates, spawner.radius) = ([Spiders.Apprentice], 2.5f);
        return spawner;
    }
}
