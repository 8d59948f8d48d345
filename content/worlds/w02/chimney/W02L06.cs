using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>The chimney. The stoker throws burning coal, which the hero sends back, on three floors one above the other.</summary>
public sealed class W02L06() : Level(Evening)
{
    private static readonly Palette Evening = Palette.Clockwork with
    {
        Daylight = 0.80f, Stone = new(0.40f, 0.34f, 0.44f), Window = new(0.84f, 0.42f, 0.16f),
        Sky = [new(1f, 0.76f, 0.44f), new(0.98f, 0.56f, 0.38f), new(0.72f, 0.40f, 0.50f), new(0.40f, 0.30f, 0.52f)],
    };

    private static readonly float[] Windows = [3.5f, 9.5f, 15.5f];
    private static readonly Vector3 Landing = new(9.5f, 0f, 8.4f);

    /// <summary>Times in seconds after the stoker's defeat: when the sun sets, and when the wind-up man arrives.</summary>
    private const float Sunset = 9.5f, Down = 20f;

    private Scenery chimney = null!;
    private Band band = null!;
    private TownClock clock = null!;
    private Moving wayBack = null!;

    public override string Name => "W02_L06";

    protected override void Build(Scenery scenery)
    {
        (chimney, band) = (scenery, Sounds.Chimney.MakeMood("Chimney", Stem.Drums, Stem.Strings));
        Ground();
        clock = new TownClock(chimney, new Vector3(16.9f, 2.5f, 9.6f), 0.75f, minute: 59, post: 2.5f);
        Doors();
        Fight();

        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(4f, 0f, 3f), Quaternion.Euler(0f, 90f, 0f));
        Cast.Companion().Transform.Position = new Vector3(3f, 0f, 4f);
        // There is room above the windows, so that the objective doesn't cover the stoker.
        chimney.Eye(hero, 7f, new Vector3(9.5f, 0f, 9.8f), margin: 0.74f);
        chimney.HeatHaze();
    }

    private void Ground()
    {
        var palette = chimney.Palette;
        Color brass = Color.Lerp(palette.Gold, palette.Wood, 0.35f), dark = Color.Lerp(brass, Color.Black, 0.25f);
        chimney.Floor("Piston", new Vector3(1f, -3f, 1f), new Vector3(18f, 0f, 10f), brass).MadeOf(SubstanceType.Metal01);
        chimney.Floor("Wind-up man's hat", new Vector3(18f, -3f, 2f), new Vector3(21f, 0f, 5f), dark).MadeOf(SubstanceType.Metal01);
        chimney.Floor("Depth", new Vector3(-12f, -6f, -3f), new Vector3(31f, -1.6f, 11.4f), Color.Lerp(dark, Color.Black, 0.5f),
            walk: false);
        chimney.Floor("Back", new Vector3(1f, -3f, 10f), new Vector3(18f, 0f, 11.4f), dark, walk: false);
        chimney.Floor("Threshold", new Vector3(-0.2f, -3f, 1.6f), new Vector3(1f, 0f, 4.4f), dark, walk: false);
        chimney.Shaft();
        chimney.EveningSky();
        chimney.Rosette(new Vector3(9.5f, 0f, 5f), 3.4f, brass, dark);

        var grates = new Card { Fineness = 0.7f }.Paint(Color.Lerp(dark, TownPaint.Soot, 0.6f));
        for (var x = 2.4f; x < 17f; x += 0.5f) grates.Box(new Vector3(x, 0f, 1.4f), new Vector3(x + 0.22f, 0.03f, 2.6f));
        chimney.Place("Grates", grates, default);
        chimney.PistonPlates(new Vector3(1f, 0f, 1f), new Vector3(18f, 0f, 10f), brass);

        // Light from the fire in the windows and below the floor. The front of the level is darker.
        foreach (var x in Windows)
            chimney.Light.Band(new Vector3(x, 0f, 10.6f), new Vector3(x + 0.8f, 0f, 6f), 4.4f, new Color(1.34f, 1.16f, 0.90f));
        chimney.Light.Band(new Vector3(-12f, 0f, 0f), new Vector3(31f, 0f, 0f), 6f, new Color(0.52f, 0.40f, 0.52f));
        chimney.Light.Lamp(new Vector3(9.5f, -1f, -0.8f), 9f, new Color(1f, 0.40f, 0.12f), 1.1f);

        chimney.Backdrop(new Vector3(9.5f, 0f, 40f));
        chimney.TownBehind(-12f, 31f, 15f, 2.4f, 26f, 0.6f);
        foreach (var x in (float[])[2f, 8f, 14f]) chimney.Light.Lamp(new Vector3(x, 1.6f, 10.4f), 3.6f, new Color(1f, 0.62f, 0.30f), 0.8f);
    }

    private void Fight()
    {
        // The floor stands still while the wall sinks by one storey at a time, so that the hero seems to rise.
        var first = new SceneObject("Wall") { Transform = { Position = new Vector3(0f, 0f, 11.5f) } };
        var second = new SceneObject("Upper wall");
        second.Transform.SetParent(first.Transform, keepWorldPlacement: false);
        chimney.Storeys(second.Transform, Windows);
        chimney.Tallies(second.Transform, 2.0f);
        Moving pipes = new(first, Vector3.Down * ChimneyParts.Storey, there: 5f),
            sky = new(second, Vector3.Down * ChimneyParts.Storey, there: 5f);

        var thrower = chimney.Thrower("Stoker", new Vector3(Windows[1], ChimneyParts.Sill + 0.1f, 11.2f), Bombs.Bomb, Bombs.Seed,
            Bombs.Smoker);
        // The mark on the floor appears before the bomb flies, and not every bomb lands on a hero who stands still.
        (thrower.throwDelay, thrower.randomnessRadius) = (0.35f, 1.25f);
        var above = new Moving(chimney.Stoker("Stoker in the window", default, thrower.Transform).Thing, Vector3.Up * 9f, there: 0.3f)
            .Ease(Interpolation.QuadraticEaseIn, Interpolation.QuadraticEaseOut);
        var moves = NextWindow(thrower.Object);
        var (slow, slowThrows) = Beat("Slow coal", DialogueEvent.PlagueThrow, thrower);
        var (quick, quickThrows) = Beat("Quick coal", DialogueEvent.ClockworkMusicEvent_BigBeat, thrower);

        var fight = Lairs.Fight("Stoker fights");
        var floor = chimney.Area("On the piston", new Vector3(3.2f, 0f, 1f), new Vector3(18f, 2f, 10f));
        floor.Begins.Then(Order.Switch(fight, true), Order.Switch(slow, true), thrower.Object.Says("W02L06_StartEncounter_01_Plague_01"),
            floor.Rest);
        new Signal(thrower.onReturnedToSender).Then(moves, thrower.Object.Voice("BombReturn").Play);

        var hits = chimney.Count("Coal sent back", new Signal(thrower.onReturnedToSender), 2, 6);
        hits[0].Opens(pipes, 1f).Then(band.Joins(Stem.Colour), Order.Switch(slow, false),
            chimney.Checkpoint("Second floor", new Vector3(9.5f, 0f, 4f), default, 0f).After(6.2f), Order.Switch(quick, true).After(6.5f));
        hits[1].Opens(sky, 1f).Then(band.Joins(Stem.Melody), Order.Switch(quick, false),
            chimney.Checkpoint("Third floor", new Vector3(9.5f, 0f, 4f), default, 0f).After(6.2f), Order.Switch(quick, true).After(6.5f));
        // The hit that ends a floor throws the stoker up, and he comes down into a window of the next one.
        foreach (var (hit, wall) in ((Signal, Moving)[])[(hits[0], pipes), (hits[1], sky)])
        {
            hit.Opens(above);
            wall.Opened.Closes(above);
        }

        // The first bomb is harmless, because the player doesn't know bombs yet.
        var smoke = Machine.Part<PingableRelay>(null, "The first one only smokes");
        new Signal(smoke.targets).Then(Order.Number(thrower, 2));
        slowThrows.Then(Order.To(smoke));
        new Signal(thrower.onBombCreate).Then(Order.Switch(smoke, false));
        Harder(thrower, quickThrows, hits, sky);
        chimney.GratesAndBellows(pipes.Opened, hits[1]);
        chimney.Sparks(pipes.Opened);
        // While there is gas, pale flakes around the stoker show that his mask protects him from it.
        var filter = chimney.GasShield("What the mask keeps off", thrower.Transform);
        pipes.Opened.Then(filter.Begin);
        hits[1].Then(filter.End);
        chimney.GasBubbles();
        // The exit on the left is only open while the hero is on the first floor, and at the end of the level.
        wayBack = chimney.LiftGate("Gate to the way down", new Vector3(0.8f, 0f, 3f), 90f, 2.3f, 1.9f);
        new Signal(Machine.Part<PingSelf>(null, "One could still go back").pingThis).Opens(wayBack);
        hits[0].Closes(wayBack);
        chimney.HealthFlower("Health flower", new Vector3(15.6f, 0f, 7.6f), 5);
        Tumbles(thrower, above, sky, quick, fight);
    }

    /// <summary>
    /// Makes the fight harder: on the second floor, the stoker throws two bombs at a time; on the third floor, a tentacle grows from every
    /// fourth bomb.
    /// </summary>
    private static void Harder(ThrowBombsPingable thrower, Signal throws, Signal[] floors, Moving sky)
    {
        PingableRelay pairs = Machine.Part<PingableRelay>(null, "Two at a time"), bulbs = Machine.Part<PingableRelay>(null,
            "Bulbs among the coal");
        (pairs.transmit, bulbs.transmit) = (false, false);
        new Signal(pairs.targets).Then(Order.Number(thrower, 0).After(0.5f), Order.Reset(thrower).After(0.55f), Order.To(thrower)
            .After(0.6f));
        floors[0].Then(Order.Switch(pairs, true));
        floors[1].Then(Order.Switch(pairs, false));
        var fourth = Machine.Part<CycleRelayPingable>(null, "Every fourth is a bulb");
        fourth.targets = [new(), new(), new(), new()];
        new Signal(fourth.targets[3]).Then(Order.Number(thrower, 1));
        new Signal(bulbs.targets).Then(Order.To(fourth));
        sky.Opened.Then(Order.Switch(bulbs, true));
        throws.Then(Order.To(pairs), Order.To(bulbs));
    }

    /// <summary>
    /// Sets up the third floor. Each bomb that hits the stoker makes him fall onto the piston, where the hero can hit him with the sword
    /// for a while.
    /// </summary>
    private void Tumbles(ThrowBombsPingable thrower, Moving above, Moving sky, DialogueEventRelayPingable beat, CombatPingable fight)
    {
        const float spin = 1.2f, dizzy = 4f, high = 15f;
        var (stoker, plays, unmasks, gives) = chimney.Stoker("Stoker on the floor", Landing + Vector3.Up * high);
        // Each attack moves the hero forwards. This zone keeps him out of the stoker's coat and from the space behind it, where he would be
        // hidden.
        stoker.Below("Back", new Vector3(0f, 0f, -0.5f)).Keep(1.7f);
        var lands = new Moving(stoker, Vector3.Down * high, there: 0.8f, back: 0.5f)
            .Ease(Interpolation.QuadraticEaseIn, Interpolation.QuadraticEaseOut);
        var coat = chimney.Strikeable(stoker, new Vector3(0f, 1f, 0f), new Vector3(1.5f, 2f, 1.5f), StrikeEffect2.ParticleGreySplinters,
            StrikeEffect2.SoundHitMetal);
        new Signal(Machine.Part<PingSelf>(null, "He can't be struck while he spins").pingThis).Then(coat.Rest);
        var bar = stoker.Add<HealthbarPingable>();
        (bar.healthbarCreator, bar.maxHealth) = (stoker.Wear(FoeKit.Bar, new Vector3(0f, 2.8f, 0f)), 6);

        var falls = Machine.Part<PingableRelay>(null, "He falls");
        falls.transmit = false;
        sky.Opened.Then(Order.Switch(falls, true));
        new Signal(thrower.onReturnedToSender).Then(Order.To(falls));
        var down = new Signal(falls.targets);
        // A bomb that hits the stoker throws him up from the rim of the chimney, and he lands on the piston.
        down.Opens(above).Opens(lands, 0.2f).Then(Order.Switch(beat, false), Order.Switch(bar, true), Order.Switch(falls, false));
        // The stoker first spins with his shovel, then he is dizzy and can be hit.
        lands.Opened.Then(stoker.Voice("BombLand").Play, plays(FearOfLossSpinTrails.SpinState), stoker.Voice("SwingHard").Play.After(0.3f),
            coat.Wake.After(spin));
        Shovel(lands.Opened, spin);

        PingableRelay gets = Machine.Part<PingableRelay>(null, "He gets up"), lies = Machine.Part<PingableRelay>(null, "He lies there");
        lands.Opened.Then(Order.To(lies));
        new Signal(lies.targets).Then(Order.To(gets).After(spin + dizzy));
        var up = new Signal(gets.targets);
        up.Closes(lands).Closes(above, 0.4f).Then(plays("Idle"), coat.Rest,
            Order.Switch(beat, true).After(1f), Order.Switch(falls, true).After(1f));

        coat.Struck.Then(Order.To(bar));
        var blows = chimney.Count("Blows at the stoker", coat.Struck, 2, 4, 6);
        for (var i = 0; i < 2; i++) blows[i].Then(Order.Reset(lies), Order.To(gets).After(0.4f));
        blows[2].Then(coat.Rest, Order.Reset(lies), Order.Switch(gets, false), Order.Switch(beat, false), Order.Switch(fight, false),
            Order.Switch(bar, false).After(0.5f), band.Leaves(Stem.Drums), band.Leaves(Stem.Melody));
        blows[2].Then(plays("Unmasks").After(0.6f)).Then(Array.ConvertAll(unmasks, static order => order.After(3.3f)))
            .Then(gives.After(7.2f));
        Six(blows[2], stoker);
    }

    /// <summary>Takes two hearts from a hero who is too near while the stoker spins, unless he dodges.</summary>
    private void Shovel(Signal spins, float seconds)
    {
        var hits = Machine.Part<CanHurtPlayerPingableRelay>(null, "The shovel hits");
        hits.transmit = false;
        var hurts = Machine.Part<PlayerHealthPingable>(hits.Transform, "It hurts");
        new Signal(hits.targets).Then(Order.Number(hurts, -2));
        var near = chimney.Area("Near the shovel", Landing - new Vector3(1.8f, 0f, 1.8f), Landing + new Vector3(1.8f, 2f, 1.8f));
        near.Begins.Then(Order.Switch(hits, true));
        near.Ends.Then(Order.Switch(hits, false));
        for (var turn = 0.6f; turn < seconds; turn += 0.2f) spins.Then(Order.To(hits).After(turn));
    }

    /// <summary>Sets up the end of the level: the stoker gives his mask to the hero, the clock strikes six, and the sun sets.</summary>
    private void Six(Signal beaten, SceneObject stoker)
    {
        var sun = new Card { Fineness = 1f }.Shine(new Color(1f, 0.70f, 0.30f)).At(default, Quaternion.Euler(-90f, 0f, 0f))
            .Cone(24, 1f, 1f, 0f, 0.08f);
        var sets = new Moving(chimney.Place("Sun", sun, new Vector3(4.6f, 4.1f, 12.9f)), Vector3.Down * 2.6f, there: 7f)
            .Ease(Interpolation.QuadraticEaseIn);
        var fades = sets.Object.Add<RendererFloatCurvePingable>();
        fades.variableName = "_GlowAmt";
        fades.fromFloat = 0.7f;
        fades.toFloat = 0f;
        fades.durationIn = 7f;
        beaten.Then(Order.Switch(fades, true).After(Sunset));
        var sinks = Order.To(Machine.Part<TentaclesSinkPingable>(null, "Tentacles sink"));
        var (defeated, place) = (Machine.Part<VariablePingable>(null, "It is six"),
            Machine.Part<VariablePingable>(null, "The wind-up man waits below"));
        (defeated.variable, place.variable) = (Variable.PlagueDefeated, Variable.W02_TrainManPositionID);
        beaten.Then(Order.Switch(chimney.Stars(), true).After(Sunset + 7f));
        // The tentacles sink at once and again after 5 seconds, because a bomb that was still in the air may have created another tentacle.
        beaten.Opens(sets, Sunset)
            .Then(sinks, sinks.After(5f), Order.Number(defeated, 1), Order.Number(place, 6), stoker.Voice("TowerChime").Play.After(1.5f),
                stoker.Says("W02L06_KillPlague_01_Plague").After(4.4f));
        beaten.Then(chimney.Checkpoint("It strikes six", new Vector3(12f, 0f, 4f), default).After(3f));
        // Gives the hero the mask, and opens the exits.
        var mask = Machine.Part<InventoryPingable>(null, "Coffee filter");
        mask.giveItem = InventoryItemType.PLAGUEMASK;
        beaten.Then(Order.To(mask).After(7.2f));
        beaten.Opens(wayBack, 3f);
        var night = chimney.Hour("The sun is down", Evening, Evening with
        {
            LightWash = new(0.84f, 0.86f, 1.16f), MiddleWash = new(0.60f, 0.62f, 0.94f), ShadeWash = new(0.34f, 0.36f, 0.64f),
        }, 8f);
        beaten.Then(clock.Tock(1.2f)).Then(Array.ConvertAll([.. night, .. chimney.ClerkOnTime()], static order => order.After(Sunset)));

        // The hat of the wind-up man, who stands at the foot of the chimney and serves as a lift.
        var hat = new Card { Fineness = 0.6f }.Paint(TownPaint.Ink).Cone(24, 1.5f, 1.5f, 0f, 0.08f).Paint(TownPaint.Signal)
            .Cone(24, 1.05f, 1.05f, 0.08f, 0.1f).Paint(TownPaint.Ink).Cone(24, 0.95f, 0.95f, 0.1f, 0.12f);
        var below = chimney.Place("Hat", hat, new Vector3(19.7f, -2.4f, 3.75f));
        chimney.KettlesOnTheHat(below);
        var comes = new Moving(below, Vector3.Up * 2.4f, there: 1.8f);
        beaten.Opens(comes, Down).Then(below.Voice("ManWhistle").Play.After(Down + 1.6f));
        comes.Opened.Then(chimney.Objective("OBJECTIVE_W00_LIGHT", 30, spokenAfter: 14f));
        // Arrows light up one after another and lead to the wind-up man's hat.
        for (var i = 0; i < 5; i++) beaten.Then(Order.Switch(chimney.LightToTheHat(i), true).After(Down + 1.8f + i * 0.35f));

        var rail = new Card { Fineness = 0.5f }.Paint(chimney.Palette.Gold);
        foreach (var y in (float[])[0.5f, 1f]) rail.Beam(new Vector3(0f, y, -1.5f), new Vector3(0f, y, 1.5f), 0.09f);
        for (var i = 0; i < 4; i++) rail.Block(0f, 0f, -1.5f + i, 0.12f, 1.1f, 0.12f);
        var edge = chimney.Place("Rail", rail, new Vector3(18f, 0f, 3.5f));
        Barriers.Shut(edge, new Vector3(0f, 0.7f, 0f), new Vector3(0.3f, 1.4f, 3.2f));
        beaten.Opens(new Moving(edge, Vector3.Down * 1.6f, there: 1f), Down + 0.8f);
    }

    /// <summary>
    /// Creates the relay that makes the stoker throw in time with the music: he marks the target on the beat, and the bomb flies 0.45
    /// seconds later.
    /// </summary>
    private static (DialogueEventRelayPingable Beat, Signal Throws) Beat(string name, DialogueEvent moment, ThrowBombsPingable thrower)
    {
        var beat = Machine.Part<DialogueEventRelayPingable>(null, name);
        beat.targetDialogueEvent = moment;
        var turn = Machine.Part<OneAfterAnother>(beat.Transform, $"{name}: one after another");
        turn.thrower = thrower;
        new Signal(beat.activations).Then(Order.To(turn));
        return (beat, new Signal(turn.targets).Then(Order.Number(thrower, 0), Order.Reset(thrower).After(0.05f),
            Order.To(thrower).After(0.1f)));
    }

    /// <summary>Returns the order that moves the stoker to his next window after each hit.</summary>
    private static Order NextWindow(SceneObject stoker)
    {
        var stops = new SceneObject("Windows").Transform;
        foreach (var x in (float[])[Windows[1], Windows[2], Windows[0]])
        {
            var stop = new SceneObject($"Window {x:0}").Transform;
            stop.SetParent(stops, keepWorldPlacement: false);
            stop.Position = stoker.Transform.Position with { x = x };
        }

        var mover = stoker.Add<StepMoverPingable>();
        (mover.stateParent, mover.movementSpeed) = (stops, 9f);
        return Order.To(mover);
    }

    private void Doors()
    {
        chimney.Entrance(SceneEntryPoint.W02_L06_E01, new Vector3(1.6f, 0f, 3f), new Vector3(4.4f, 0f, 3f))
            .Then(chimney.Objective("OBJECTIVE_W02_09", 29));
        chimney.Exit("To the town", new Vector3(19f, 0f, 2f), new Vector3(21f, 2f, 5f), SceneEntryPoint.W00_L00_E03);
        chimney.Exit("To the weigh house", new Vector3(-1.6f, -1.6f, 1.8f), new Vector3(0.1f, 2f, 4.2f), SceneEntryPoint.W02_L05_E02);
        chimney.Checkpoint("Checkpoint", new Vector3(4.4f, 0f, 3f), new Vector3(1.6f, 1.6f, 1.6f));
    }
}
