using System;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W03;

/// <summary>
/// The fight against the toad, which must slip and be hit five times. The first time, it slips without the hero's help. Twice he must lure
/// it onto a tambourine, and twice he must have moved the tambourine to the right xylophone bar in time.
/// </summary>
internal sealed class ToadFight(Scenery stage, Creep toad, Band band)
{
    /// <summary>Seconds from the drum roll until the toad lands.</summary>
    private const float Landing = 3f;

    private readonly Order slips = OnlyThis(toad, CreepAction.CrushVulnerable), stands = OnlyThis(toad, CreepAction.CrushStanding);
    private readonly PingableRelay first = Part("He falls by himself", isOn: true), led = Part("He comes to the knight"),
        ends = Part("He goes where the tune ends"), bar4IsEmpty = Part("Bar 4 is empty", isOn: true);

    /// <summary>Sets up the fight. Returns the signal that the toad is defeated.</summary>
    public Signal Begin()
    {
        var (tambourine, hops) = Tambourine();
        // Until the toad always drops onto the same bar, a hit makes the tambourine rattle, but doesn't move it.
        var moves = Part("The tambourine can be moved", isOn: true);
        new Signal(first.targets).Then(Order.Switch(moves, false), Falls(W03L03.Bar(1)), slips.After(0.05f));
        // The player is told about the tambourine's use at the start of each part of the fight, and again when the toad has landed on its
        // feet.
        var lure = stage.Objective("OBJECTIVE_W03_TAMBOURINE", 43, spokenAfter: Landing);
        var strike = stage.Hint("OBJECTIVE_W03_GREENBAR", 43, after: 0f);
        Led(lure);
        var backToBar1 = Ends(tambourine, hops, moves, strike);

        // The toad acts with each drum roll of the music, starting when the hero first enters the stage.
        var roll = W03L03.On("Roll", DialogueEvent.FearofLossEvent, false);
        roll.Signal.Then(Order.To(first), Order.To(led), Order.To(ends));
        var fight = Lairs.Fight("The toad fights");
        var bar = stage.Place("What he can bear", new Card(), new Vector3(0f, -0.72f, -4.05f)).Add<HealthbarPingable>();
        (bar.healthbarCreator, bar.maxHealth) = (bar.Object.Wear(FoeKit.GreatBar, default), 5);
        var boards = stage.Area("On the boards", new Vector3(StageRide.Docks + 0.4f, -1f, -4f), new Vector3(10.5f, 2f, 5.5f));
        // The stay event is used, too, because the enter event isn't triggered when the hero is carried into this area.
        boards.Object.GetInChildren<TriggerEnter>()!.Object.Add<TriggerStay>().minActivationInterval = 0.5f;
        // The drums join later, because the hero's arrival stops those of the ride. They must not join again when he returns after the
        // fight.
        boards.Begins.Then(Order.Switch(roll.Relay, true), band.Joins(Stem.Drums).After(3f), boards.Rest);
        new Signal(toad.loomTargets).Then(Order.Switch(fight, true), Order.Switch(bar, true));
        // The game is saved after each hit, so that a death never costs one.
        var still = stage.Checkpoint("Between two falls", new Vector3(0f, 0f, -2f), default, 0f);
        new Signal(toad.hurtTargets).Then(Order.To(bar), still.After(2f));

        var buttons = toad.Buttons();
        var falls = stage.Count("Falls", new Signal(toad.hurtTargets), 1, 3, 4, 5);
        falls[0].Then(band.Joins(Stem.Strings), Order.Switch(first, false), Order.Switch(led, true), Order.Switch(buttons, true),
            toad.Object.Says("SPEAK_TOAD_01"));
        falls[1].Then(band.Joins(Stem.Colour), Order.Switch(led, false), Order.Switch(ends, true), Order.Switch(buttons, false),
            tambourine.Wake, Order.Switch(moves, true));
        falls[2].Then(backToBar1);
        falls[3].Then(Order.Switch(ends, false), Order.Switch(roll.Relay, false), Order.Switch(fight, false),
            Order.Switch(bar, false).After(1f), tambourine.Rest, band.Leaves(Stem.Drums), band.Leaves(Stem.Colour));
        // The player is told to hit the toad if he has missed the first chance.
        stage.Count("Nobody has struck him", new Signal(first.targets), 2)[0].Then(stage.Hint("OBJECTIVE_W03_TOAD", 43, after: 0f));
        falls[0].Then(lure);
        // This text comes only if the player hasn't moved the tambourine there in the meantime.
        falls[1].Then(strike.Undone, Order.To(bar4IsEmpty).After(Landing));
        var hearts = Hearts();
        foreach (var fall in falls[..2]) fall.Then(hearts);
        Teeth(falls[1], falls[3]);
        // In the first two parts of the fight, the toad can slip only on the first bar. The player may have moved the tambourine away
        // before the fight, so each drum roll returns it.
        foreach (var part in (PingableRelay[])[first, led]) new Signal(part.targets).Then(backToBar1);
        return falls[3];
    }

    /// <summary>
    /// Returns the orders that give back all lost hearts, so that the hero starts the next part of the fight with full health.
    /// </summary>
    private Order[] Hearts()
    {
        var spill = Machine.Part<OrbSpawnPingable>(toad.Transform, "Swallowed hearts");
        spill.persistOrbs = true;
        spill.spawnInfos = [Orbs.Spill(Orbs.Health, 1.8f)];
        var come = Machine.Part<HeartsReturnPingable>(spill.Transform, "They come back");
        come.hearts = spill;
        return [Order.Switch(come, true), Order.Switch(come, false).After(1.2f)];
    }

    /// <summary>Adds the tambourine, on which the toad slips. Hits move it from bar to bar of the xylophone.</summary>
    private (Target Target, StepMoverPingable Hops) Tambourine()
    {
        var card = new Card { Fineness = 0.4f }.Paint(stage.Palette.Cloth).Cone(14, 0.62f, 0.62f, 0f, 0.2f)
            .Paint(new Color(0.97f, 0.92f, 0.82f)).Cone(14, 0.55f, 0.55f, 0.2f, 0.22f);
        for (var i = 0; i < 7; i++)
            card.Paint(stage.Palette.Gold).Block(0.64f * MathF.Sin(i * 0.9f), 0.05f, 0.64f * MathF.Cos(i * 0.9f), 0.12f, 0.1f, 0.12f);
        var thing = new SceneObject("Tambourine") { Transform = { Position = W03L03.Bar(1) + Vector3.Up * 0.07f } };
        // The tambourine rattles with the drum roll, to draw the player's attention.
        var skin = stage.Place("Skin and jingles", card, default, 0f, thing.Transform);
        var rattles = skin.Add<ObjectShakePingable>();
        rattles.target = skin.AddManaged<ControlledTransform>();
        rattles.power = 0.06f;
        rattles.interpolation = new ExtendedCurve(Curve.Linear(0f, 1f, 1f, 0f));
        foreach (var phase in (PingableRelay[])[led, ends])
            new Signal(phase.targets).Then(Order.Amount(rattles, 0.9f), thing.Voice("Tambourine").Play);
        var target = stage.Strikeable(thing, new Vector3(0f, 0.5f, 0f), new Vector3(1.3f, 1f, 1.3f), StrikeEffect2.ParticleDust,
            StrikeEffect2.SoundHitTin);
        target.Struck.Then(Order.Amount(rattles, 0.3f));
        var stops = new SceneObject("Bars for the tambourine");
        for (var i = 1; i <= 5; i++) stops.Below($"Stop {i}", W03L03.Bar(i) + Vector3.Up * 0.07f);
        var hops = thing.Add<StepMoverPingable>();
        hops.stateParent = stops.Transform;
        hops.fixedDuration = true;
        hops.movementDuration = 0.3f;
        return (target, hops);
    }

    /// <summary>
    /// Sets up the part of the fight in which the toad drops onto the hero's position. If the hero stands on the tambourine, the toad
    /// slips.
    /// </summary>
    /// <param name="objective">Two orders: the first hides the objective when the toad slips, the second announces it otherwise.</param>
    private void Led(Order[] objective)
    {
        PingableRelay misses = Part("He misses the tambourine", isOn: true), meets = Part("He meets the tambourine");
        new Signal(led.targets).Then(Order.To(misses), Order.To(meets));
        new Signal(meets.targets).Then(slips, objective[0]);
        new Signal(misses.targets).Then(stands, objective[1]);
        var size = new Vector3(0.9f, 1f, 1f);
        var onIt = stage.Area("On the tambourine", W03L03.Bar(1) - size, W03L03.Bar(1) + size with { y = 2f });
        onIt.Begins.Then(Order.Switch(meets, true), Order.Switch(misses, false));
        onIt.Ends.Then(Order.Switch(meets, false), Order.Switch(misses, true));
    }

    /// <summary>
    /// Sets up the part of the fight in which the toad always drops onto the fourth xylophone bar, and slips if the tambourine lies there.
    /// The player can also move it there while the toad hovers; see <see cref="TambourineHopPingable"/>. Returns the orders that move the
    /// tambourine back to the first bar.
    /// </summary>
    /// <param name="moves">Whether hits move the tambourine.</param>
    /// <param name="objective">Announces the objective. This happens when the toad lands on its feet. The objective is hidden when the
    /// tambourine lies there.</param>
    private Order[] Ends(Target tambourine, StepMoverPingable hops, PingableRelay moves, Order objective)
    {
        var with = Part("The tambourine lies on bar 4");
        // If the tambourine lies there, the order to slip replaces the one to land on its feet.
        new Signal(ends.targets).Then(Falls(W03L03.Bar(4)), stands.After(0.05f), Order.To(with).After(0.05f),
            Order.To(bar4IsEmpty).After(Landing));
        new Signal(with.targets).Then(slips);
        new Signal(bar4IsEmpty.targets).Then(objective);
        var hop = Machine.Part<CycleRelayPingable>(null, "Where the tambourine lies");
        hop.targets = Array.ConvertAll(W03L03.Tune, static _ => new BehaviourTriggerCollection());
        for (var i = 0; i < hop.targets.Length; i++)
            new Signal(hop.targets[i]).Then(Order.Switch(with, i == 2), Order.Switch(bar4IsEmpty, i != 2));
        new Signal(hop.targets[2]).Then(objective.Undone);
        tambourine.Struck.Then(Order.To(moves));
        var moved = Machine.Part<TambourineHopPingable>(null, "The tambourine hops");
        (moved.hops, moved.lies, moved.toad) = (hops, hop, toad);
        new Signal(moves.targets).Then(Order.To(moved));

        // In older saves, the tambourine doesn't move, or ignores hits, from the drum roll until the toad is gone. This ends it.
        var again = Part("It can be struck again");
        new Signal(ends.targets).Then(Order.Switch(again, true));
        new Signal(toad.hidingTargets).Then(Order.To(again), Order.Switch(again, false));
        new Signal(again.targets).Then(tambourine.Wake, Order.Switch(moves, true));
        return [Order.Number(hops, 0), Order.Number(hop, 0), Order.Switch(with, false), Order.Switch(bar4IsEmpty, true)];
    }

    /// <summary>
    /// Adds teeth that fall with the tune, starting after the first fall of the toad. Later, more teeth fall next to the xylophone bars, so
    /// that the hero stays on them.
    /// </summary>
    private void Teeth(Signal ledTwice, Signal isBeaten)
    {
        var tune = Array.ConvertAll(W03L03.Tune, W03L03.Bar);
        var teeth = stage.ToothTune("Tune of teeth", Vector3.Zero, 5f, tune[..^1]);
        // By default, the last tooth of a tune falls at a random position. Here, it falls at a fixed position like the others.
        var last = teeth.Transform.Find($"Note{tune.Length}")!.Get<ToothNote>()!;
        (last.fallMode, last.staticLocation) = (FallMode.StaticLocation, tune[^1]);

        // The teeth start to fall with a drum roll, so that the first tooth falls with the first note.
        var begins = stage.Count("Teeth begin", new Signal(led.targets), 1)[0];
        teeth.logic = Logic.AND;
        begins.Then(Order.Follow(teeth));
        // The circles in which teeth fall cover all the ground next to the xylophone bars, but don't reach beyond the edge of the stage.
        Vector3[] strips = [.. from x in (float[])[-6f, -4f, -2f, 0f, 2f, 4f, 6f] from z in (float[])[-2.6f, 3.2f]
            select new Vector3(x, 0f, z)];
        var beside = stage.ToothRain("Teeth beside the bars", strips[0], 1.4f, strips[1..]);
        beside.logic = Logic.AND;
        beside.maxSimultaneousTeeth = 3;
        beside.minimumDelayBetweenTeeth = 0.6f;
        beside.maximumDelayBetweenTeeth = 1.2f;
        ledTwice.Then(Order.Follow(beside));
        // The counter that lets the teeth fall can't also end them, because only one of its orders would be repeated after a load.
        var noMore = Machine.Part<ActivatableRelay>(null, "No more teeth");
        isBeaten.Then(Order.Follow(noMore));
        foreach (var rain in (ActivatableStateBehaviour[])[teeth, beside])
            new Signal(noMore.targets).Then(Order.Follow(rain, isOn: false));
    }

    /// <summary>
    /// Returns an order that replaces all queued actions of the toad. Otherwise, the toad would never slip after loading some older saves,
    /// in which other drops are queued.
    /// </summary>
    private static Order OnlyThis(Creep toad, CreepAction what)
    {
        var order = toad.Tell(what);
        order.clearQueue = true;
        return Order.To(order);
    }

    private static PingableRelay Part(string name, bool isOn = false)
    {
        var relay = Machine.Part<PingableRelay>(null, name);
        relay.transmit = isOn;
        return relay;
    }

    /// <summary>Returns an order that sets the position where the toad lands next.</summary>
    private Order Falls(Vector3 place)
    {
        var order = toad.TellToCrush(place);
        order.Object.Name += $" {place.x:0}";
        order.enqueueCrush = false;
        return Order.To(order);
    }
}
