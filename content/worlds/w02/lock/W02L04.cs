using System;
using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content.W02;

/// <summary>
/// The lock. The hero cools red-hot kettles with ice, and they pump water, which lifts him on a raft from one terrace to the next.
/// </summary>
public sealed class W02L04() : Level(Palette.Clockwork with
{
    Daylight = 0.80f,
    Path = new(0.70f, 0.78f, 0.66f), PathAccent = new(0.46f, 0.58f, 0.52f), Stone = new(0.42f, 0.56f, 0.56f),
    Wood = new(0.36f, 0.36f, 0.36f), Leaves = new(0.30f, 0.52f, 0.40f), Water = new(0.14f, 0.42f, 0.44f),
    Walls = [new(0.56f, 0.64f, 0.58f), new(0.74f, 0.76f, 0.62f), new(0.42f, 0.54f, 0.56f)],
    Roofs = [new(0.18f, 0.34f, 0.38f), new(0.24f, 0.42f, 0.38f), new(0.30f, 0.34f, 0.42f)],
    Window = new(0.84f, 0.42f, 0.16f),
    Sky = [new(0.98f, 0.86f, 0.56f), new(0.80f, 0.78f, 0.56f), new(0.42f, 0.58f, 0.56f), new(0.16f, 0.32f, 0.40f)],
    LightWash = new(1.06f, 1.00f, 0.86f),
    MiddleWash = new(0.70f, 0.76f, 0.78f),
    ShadeWash = new(0.38f, 0.46f, 0.56f),
})
{
    public const int Levels = 3;

    /// <summary>Height difference between two water levels, in metres.</summary>
    public const float Step = 1.2f;

    private static readonly string[] Names = ["low", "middle", "high"];

    private Scenery town = null!;
    private TownClock clock = null!;

    public override string Name => "W02_L04";

    protected override void Build(Scenery scenery)
    {
        town = scenery;
        Terraces();
        clock = new TownClock(town, new Vector3(23f, Step * 3f + 2.2f, 12.4f), 0.7f, minute: 58, post: 2.2f);
        Water();
        Doors();
        var hero = Cast.Hero();
        hero.Object.Transform.SetPlacement(new Vector3(3f, Step * 3f, 9.9f), Quaternion.Euler(0f, 90f, 0f));
        Cast.Companion().Transform.Position = new Vector3(2f, Step * 3f, 10f);
        town.Eye(hero, 7.4f, new Vector3(14f, 2.6f, 8f));
        Sounds.Town.MakeMood("Canal", Stem.Drums, Stem.Strings);
    }

    private void Terraces()
    {
        var p = town.Palette;
        town.Backdrop(new Vector3(16f, 0f, 60f));
        town.TownBehind(-14f, 44f, 17f, 0.9f, 14f, 1.2f);
        town.Place("Sun", new Card { Fineness = 2f }.Shine(new Color(1f, 0.66f, 0.34f)).Cutout(0f, RoundCards.Disc(36, 1.5f)),
            new Vector3(14f, 0.5f, 23f))
            .Transform.Rotation = Views.Rotation;
        town.LockGate();
        var green = Color.Lerp(p.Stone, p.Leaves, 0.45f);
        town.Floor("Basin", new Vector3(-8f, -4f, -3f), new Vector3(37f, 0f, 14f), Color.Lerp(green, TownPaint.Soot, 0.35f), walk: false);
        foreach (var (side, left, right) in ((string, float, float)[])[("Left", -8f, 9f), ("Right", 19f, 37f)])
        {
            town.Floor(side + " front", new Vector3(left, -1f, -3f), new Vector3(side == "Left" ? 5f : right, Step, 3f),
                Color.Lerp(green, p.Path, 0.15f), walk: false);
            town.Paving(new Vector3(Math.Max(left, -4f) + 0.1f, 0f, -2.8f), new Vector3(side == "Left" ? 4.9f : 33f, Step, 2.95f), 0.85f,
                Color.Lerp(green, p.Path, 0.34f), Color.Lerp(green, p.Stone, 0.4f), 0.2f);
            for (var level = 0; level < Levels; level++)
            {
                float z = 3f + level * 3f, y = Step * (level + 1);
                town.Floor($"{side} terrace {level + 1}", new Vector3(left, -1f, z), new Vector3(right, y, level == 2 ? 14f : z + 3f),
                    Color.Lerp(green, p.Path, 0.10f + 0.22f * level), walk: false);
                town.Paving(new Vector3(Math.Max(left, -4f) + 0.1f, 0f, z + 0.15f), new Vector3(Math.Min(right, 33f) - 0.1f, y, z + 2.9f),
                    0.85f, Color.Lerp(green, p.Path, 0.40f + 0.22f * level), Color.Lerp(green, p.Stone, 0.4f), 0.2f);
            }
        }

        // The top terraces are in warm sunlight; the lower ones are colder and darker.
        town.Light.Band(new Vector3(-10f, 0f, 13f), new Vector3(39f, 0f, 13f), 9f, new Color(1.34f, 1.14f, 0.80f));
        town.Light.Band(new Vector3(-10f, 0f, -2.5f), new Vector3(39f, 0f, -2.5f), 13f, new Color(0.50f, 0.60f, 0.78f));
        town.HouseRow("Houses on the left", new Vector3(-9f, Step * 3f, 13.2f), new Vector3(6.6f, Step * 3f, 13.2f), 1.5f);
        town.HouseRow("Houses on the right", new Vector3(24.6f, Step * 3f, 13.2f), new Vector3(38f, Step * 3f, 13.2f), 1.5f);
        town.RoofsInFront("Roofs before the lock", new Vector3(-10f, 1.75f, -3.9f), 49f, Color.Lerp(TownPaint.Ink, p.Water, 0.3f));
        foreach (var at in (Vector3[])[new(7f, Step, 5.6f), new(6.6f, Step * 2f, 8.6f), new(20.4f, Step * 2f, 8.6f),
            new(20.6f, Step * 3f, 11.6f)])
            town.Lantern(at);
        town.Steps("Basin steps", new Vector3(9f, 0f, 2f), new Vector3(5f, Step, 2f), 1.8f, 5);
        // Closes the side of the basin's steps. They begin directly below the terrace, so the hero could otherwise step down beside the
        // chain.
        town.Rail("Railing beside the basin steps", new Vector3(5.8f, Step, 3.08f), 1.6f, 0f);
        town.Steps("Right steps", new Vector3(26f, Step, 4.4f), new Vector3(26f, Step * 2f, 6f), 1.8f, 4);
        town.Steps("Left steps", new Vector3(2f, Step * 2f, 7.4f), new Vector3(2f, Step * 3f, 9f), 1.8f, 4);

        town.Walk("Gutter", 9f, 1f, 19f, 3f, 0f);
        town.Walk("Left terrace 1", 1f, 3f, 9f, 6f, Step);
        town.Walk("Left landing", 1f, 1f, 5f, 3f, Step);
        town.Walk("Left terrace 2", 1f, 6f, 9f, 7.4f, Step * 2f);
        town.Walk("Left terrace 2 far", 3.1f, 7.4f, 9f, 9f, Step * 2f);
        town.Walk("Left terrace 3", 0f, 9f, 9f, 12f, Step * 3f);
        town.Walk("Right terrace 1", 19f, 3f, 28f, 4.4f, Step);
        town.Walk("Right terrace 1 far", 19f, 4.4f, 24.9f, 6f, Step);
        town.Walk("Right terrace 2", 19f, 6f, 28f, 9f, Step * 2f);
        town.Walk("Right terrace 3", 19f, 9f, 29f, 12f, Step * 3f);
        // While the raft floats, the hero stays away from its edges, except at the terraces. Otherwise he would seem to stand on the water.
        const float edge = 0.3f;
        town.Walk("Raft 0", 9f, 3f, 19f, 12f, 0f);
        for (var level = 1; level <= Levels; level++)
        {
            float height = Step * level, near = Math.Max(level * 3f, 3f + edge), far = level * 3f + 3f;
            town.Walk($"Raft {level}", 9f + edge, 3f + edge, 19f - edge, 12f, height);
            town.Walk($"Raft {level} left", 9f, near, 9f + edge, far, height);
            town.Walk($"Raft {level} right", 19f - edge, near, 19f, far, height);
        }
    }

    private void Water()
    {
        var lifts = town.Raft(new Vector3(9f, 0f, 3f), new Vector3(19f, 0f, 12f));
        var kettles = Kettles();
        var (foes, down) = Foes();
        var fills = Thief(foes[0][0], down.Begins);
        town.Item("Left ice behind the pipe", InventoryItemType.ICECUBES_02, new Vector3(22.6f, Step, 5.2f));
        town.Item("Right ice behind the pipe", InventoryItemType.ICECUBES_03, new Vector3(23.8f, Step, 5.2f));
        town.Item("Ice on the left", InventoryItemType.ICECUBES_04, new Vector3(5.5f, Step * 2f, 8.2f));

        var slime = Slime(lifts[1].Opened, foes[2]);
        Letters(lifts);
        // The fourth kettle, near the entrance, tells the hero about its dream of ice when he comes in.
        var near = town.Area("Near the fourth kettle", new Vector3(3.6f, Step * 3f - 0.5f, 9f), new Vector3(7f, Step * 3f + 1.2f, 12f));
        near.Begins.Then(kettles[3].Object.Says("SPEAK_KETTLEBROTHER_04_01_01").After(0.3f)).Then(near.Rest);
        kettles[3].Cools.Then(near.Rest);
        Wet(kettles[0].Cools, lifts[0].Object.Transform);

        var (called, leans) = Friend();
        kettles[0].Cools.Then(town.HintUnless("OBJECTIVE_W02_REDBELL", 27, called).After(8f));
        var first = new Signal[]
        {
            Both("First kettle and the friend", kettles[0].Cools, leans), Both("A bench for two", kettles[1].Cools, kettles[2].Cools),
            kettles[3].Cools
        };
        // The slime stops dripping when the water rises for the third time, because the raft no longer passes below the pipe then.
        first[2].Then(slime);
        first[0].Then(down.Rest);
        Moving[] chains =
        [
            town.Chain("Chain above the basin", new Vector3(5f, Step, 2f), 2f, 90f),
            town.Chain("Chain on the right", new Vector3(26f, Step * 2f, 6f), 2f, 0f),
            town.Chain("Chain on the left", new Vector3(2f, Step * 3f, 9f), 2f, 0f),
        ];
        // Raises the chain that closes the steps to the basin when the water is about to rise. Otherwise the hero could get trapped below
        // the water.
        Both("The water is about to rise", kettles[0].Cools, called).Opens(chains[0]).Then(fills);
        // Closes the way to the last piece of ice until the water has risen. Otherwise the hero could use this ice for the wrong kettle.
        var shut = Machine.Part<PingSelf>(null, "No way down yet");
        new Signal(shut.pingThis).Then(town.If("No head is cool yet", [Variable.KettleGuy01.Is(0)], chains[2].Jump(1f)));
        lifts[1].Opened.Closes(chains[2]);
        Rise(lifts, first, chains, foes);
        WayDown(first[0]);
        Gate(kettles[4].Cools);
        Gush();
    }

    private Kettle[] Kettles() =>
    [
        new(town, "First kettle", new Vector3(3.5f, Step, 4.9f), Variable.KettleGuy01, pump: -1.2f),
        new(town, "Second kettle", new Vector3(22.6f, Step * 2f, 8.2f), Variable.KettleGuy02, pump: -1.2f),
        new(town, "Third kettle", new Vector3(24.8f, Step * 2f, 8.2f), Variable.KettleGuy03, pump: 1.3f),
        new(town, "Fourth kettle", new Vector3(4.5f, Step * 3f, 11f), Variable.KettleGuy04),
        new(town, "Fifth kettle", new Vector3(24.5f, Step * 3f, 11f), Variable.KettleGuy05, pump: -1.2f, wantsBrothersIce: true),
    ];

    /// <summary>Creates the tentacles of each water level, and the area that activates the first one when the hero comes down.</summary>
    private (Ratacle[][] Foes, Starter Down) Foes()
    {
        // One tentacle at the first water level, two at the second and three at the third.
        Ratacle[] one = [Foe(0, 14f, 7f, true)], pair = [Foe(1, 12f, 7f, true), Foe(1, 16f, 8f, true)],
            three = [Foe(2, 11f, 6f, true), Foe(2, 14f, 9f, true), Foe(2, 17f, 6f, true)];
        // The first tentacle doesn't hide after its attacks, so that the player can learn how to fight it.
        one[0].hideAfterAttack = false;
        // One hit defeats each of these three tentacles, because they and the slime leave the hero little space.
        foreach (var foe in three) foe.maxHealth = 1;
        Tentacles.RiseQuietly([.. pair, .. three]);

        var down = town.Area("Down on the raft", new Vector3(9f, -0.5f, 1f), new Vector3(19f, 0.9f, 12f));
        down.Begins.Then(Order.Switch(one[0], false), down.Rest);
        Tentacles.Join(pair);
        new Signal(pair[0].onDeathTargets).Then(town.Spill("For whoever has beaten both", new Vector3(14f, Step, 6f), 4));
        return ([one, pair, three, []], down);
    }

    /// <summary>
    /// Lets the first tentacle hold the ice for the first kettle. The ice appears on the raft when the tentacle is beaten. Until the hero
    /// takes it, hints lead the player to it, because all other ice is out of reach.
    /// </summary>
    /// <returns>The order that sets the objective of the room again without an announcement, to end a hint.</returns>
    private Order Thief(Ratacle tentacle, Signal isDown)
    {
        HeldIce.Place(tentacle);
        var isTaken = town.Item("First ice", InventoryItemType.ICECUBES, new Vector3(14f, 0f, 6f), new Signal(tentacle.onDeathTargets));
        var fill = town.Objective("OBJECTIVE_W02_07", 27, spokenAfter: Objectives.Curtain);
        var once = Machine.Part<PingSelf>(null, "First time");
        new Signal(once.pingThis).Then(fill).Then(town.HintUnless("OBJECTIVE_W02_ARROW", 27, isDown).After(14f));
        isDown.Then(town.HintUnless("OBJECTIVE_W02_ICE", 27, isTaken).After(3f));
        isTaken.Then(fill);
        return fill[0];
    }

    /// <summary>
    /// Connects the water levels: the water lifts the raft, railings close the flooded stairs, and the next tentacles appear.
    /// </summary>
    private void Rise(IReadOnlyList<Moving> lifts, Signal[] first, Moving[] chains, Ratacle[][] foes)
    {
        var stars = Order.To(Machine.Part<StarsComeAlongPingable>(null, "Stars on the raft"));
        for (var level = 0; level < Levels; level++)
        {
            var (gurgles, isFull) = lifts[level].Object.Voice("WaterRise", from: new Vector3(14f, 0f, 7.5f));
            var rises = first[level].Opens(chains[level]).Opens(lifts[level]).Then(gurgles, stars);
            // When the raft has arrived, the experience stars fly to the hero once more, because new stars may have appeared since the
            // first time.
            lifts[level].Opened.Then(isFull, stars);
            foreach (var below in foes[level]) rises.Then(Order.Switch(below, true));
            foreach (var next in foes[level + 1]) lifts[level].Opened.Then(Order.Switch(next, false).After(1f));
            foreach (var (side, x) in ((string, float)[])[("Left", 8.9f), ("Right", 19.1f)])
                lifts[level].Opened.Opens(town.SinkingRailing($"{side} railing {Names[level]}",
                    new Vector3(x, Step * (level + 1), 4.5f + level * 3f), 3f, 90f, hasGap: level == Levels - 1 && side == "Left"));
        }
    }

    /// <summary>Lets the hero jump down to the raft while the water is low.</summary>
    private void WayDown(Signal rises)
    {
        // The actual ring is larger than the drawn one and ends in the gap of the railing. The hero jumps wherever he steps into this gap.
        town.CrayonRing(new Vector3(7.45f, Step * 3f, 9.9f), 0.55f, Vector3.Right);
        var edge = town.Ring("Edge", new Vector3(7.46f, Step * 3f, 9.9f), 1.3f, drawn: false);
        var landing = Machine.Part<JumpTarget>(null, "Raft below", new Vector3(11f, 0.02f, 9.9f));
        var dust = landing.Object.Add<OneShotParticleSystemPingable>();
        dust.particles = Bursts.Dust!;
        new Signal(landing.onPointReached).Then(Order.To(dust), landing.Object.Voice("PlateDown").Play);
        edge.connections = [new JumpPointConnection { target = landing.Transform, height = 1f, speed = 6f, angle = 90f }];
        rises.Then(Order.Follow(edge, false));
    }

    private void Gate(Signal cools)
    {
        var gate = town.LiftGate("Gate to the weigh house", new Vector3(27.4f, Step * 3f, 10.5f), 90f, 2.4f);
        town.NameBoard(gate, "SCENENAME_W02L05", new Vector3(27.4f, Step * 3f + 3.1f, 9f));
        cools.Opens(gate, 0.6f)
            .Then(town.Checkpoint("Checkpoint at the exit", new Vector3(26f, Step * 3f, 10f), Vector3.One));
        // When all five kettles are cool, the clock moves on, and the whistles of the kettles sound together as a chord.
        cools.Then(clock.Tock(2.6f));
        foreach (var note in TownParts.Notes) cools.Then(gate.Object.Voice(note).Play.After(1.4f));
    }

    /// <summary>Adds slime that drips from a pipe onto three positions in turn and hurts the hero and the tentacles.</summary>
    /// <returns>The orders that end the slime.</returns>
    private Order[] Slime(Signal begins, Ratacle[] foes)
    {
        var pipe = town.Place("Dripping pipe", new Card { Fineness = 0.5f }.Paint(Color.Lerp(town.Palette.Gold, TownPaint.Soot, 0.3f))
            .At(new Vector3(0f, 0f, 0f), Quaternion.Euler(-90f, 0f, 0f)).Cone(12, 0.42f, 0.42f, -0.3f, 0.4f)
                .Paint(new Color(0.56f, 0.78f, 0.28f))
            .Cone(12, 0.3f, 0.3f, 0.4f, 0.42f), new Vector3(14f, 5.4f, 11.8f));
        var beam = town.Thrower("Slime", pipe.Transform.Position + Vector3.Back * 0.5f, Bombs.Drop);
        beam.includePlayer = false;
        beam.randomnessRadius = 0.2f;
        beam.throwDelay = 0.6f;
        beam.projectionDuration = 2.2f;
        var drips = Machine.Part<PingableRelay>(null, "Slime drips");
        drips.transmit = false;
        town.OnOne("Drop after drop").Then(Order.To(drips));
        var marks = Machine.Part<CycleRelayPingable>(null, "Three marks");
        marks.targets = [new(), new(), new()];
        for (var i = 0; i < 3; i++)
        {
            var next = Machine.Part<ThrowBombsTargetsPingable>(null, $"Mark {i + 1}");
            (next.bombThrower, next.targets) = (beam, [next.Object.Below("Place", new Vector3(11.4f + i * 2.6f, Step * 2f,
                i == 1 ? 4.8f : 8.4f)).Transform]);
            new Signal(marks.targets[i]).Then(Order.To(next), Order.Reset(beam).After(0.05f), Order.To(beam).After(0.1f));
        }

        beam.targets = [marks.Object.Below("First mark", new Vector3(14f, Step * 2f, 4.8f)).Transform];
        new Signal(drips.targets).Then(Order.To(marks), pipe.Voice("Drip").Play);
        begins.Then(Order.Switch(drips, true).After(2f));
        var falls = Machine.Part<PingableRelay>(null, "One of three falls");
        foreach (var foe in foes) new Signal(foe.onDeathTargets).Then(Order.To(falls));
        var dries = Machine.Part<DeallocatePoolablesPingable>(null, "Slime dries");
        dries.target = FoeEffects.Puddle!;
        Order[] ends = [Order.Switch(drips, false), Order.To(dries).After(1.5f)];
        town.Count("All three fell", new Signal(falls.targets), foes.Length)[0].Then(ends)
            .Then(town.Spill("For whoever has beaten all three", new Vector3(14f, Step * 2f, 6f), 6));
        return ends;
    }

    /// <summary>
    /// Adds the letters that fall into the basin. When the water has risen, they float there as paper boats, and a picture appears.
    /// </summary>
    private void Letters(IReadOnlyList<Moving> lifts)
    {
        var struck = town.LetterBox(new Vector3(7.4f, Step * 3f, 11.5f), new(10.4f, 0.05f, 2.2f), new(12f, 0.05f, 1.5f),
            new(13.7f, 0.05f, 2.3f),
            new(15f, 0.05f, 1.6f));
        var water = lifts[^1].Object.Transform;
        var boats = new SceneObject("Letters as boats");
        boats.Transform.SetParent(water);
        for (var i = 0; i < 4; i++)
        {
            var boat = town.Place($"Boat {i + 1}", new Card { Fineness = 0.3f }.Paint(Color.Lerp(TownPaint.Cream, Color.White,
                0.3f * (i % 2)))
                .Cutout(0.2f, new(-0.32f, 0.16f), new(-0.08f, 0.1f), new(0f, 0.3f), new(0.08f, 0.1f), new(0.32f, 0.16f), new(0.18f, 0f),
                    new(-0.18f, 0f)),
                new Vector3(10.2f + i * 1.8f, -0.24f, 1.5f + i % 2 * 0.7f), i * 24f - 30f, boats.Transform).Add<Swaying>();
            boat.way = new Vector3(0.2f, 0f, 0.05f);
            boat.degrees = new Vector3(0f, 9f, 5f);
            boat.seconds = 4f + i;
            boat.phase = i * 0.3f;
        }

        var float_ = boats.Add<RendererPingable>();
        float_.searchChildren = true;
        struck.Then(Order.Switch(float_, true));
        town.Photograph(CollectibleType.ToMum, new Vector3(17.6f, 0.03f, 4f), Both("Letters and water", struck, lifts[0].Opened),
            under: water);
    }

    /// <summary>
    /// Adds the clerk, who sits in the basin with his feet in a puddle. When the water has risen, only his hat floats there.
    /// </summary>
    private void Wet(Signal rises, Transform water)
    {
        var clerk = town.SittingClerk(new Vector3(11f, -0.28f, 2.1f));
        town.Place("Puddle", new Card { Fineness = 0.6f }.Paint(Color.Lerp(town.Palette.Water, town.Palette.Foam, 0.4f)).Ring(0f, 0.8f, 20),
            new Vector3(11f, 0.012f, 1.7f));
        var near = town.Area("Near the gutter", new Vector3(9f, -0.5f, 1f), new Vector3(14.5f, 1.2f, 5f));
        near.Begins.Then(clerk.Says("SPEAK_CLERK_04", 0.4f)).Then(near.Rest);
        rises.Then(near.Rest, town.Away(clerk.Object).After(1.2f));
        var hat = town.Place("Hat that sails", new Card { Fineness = 0.4f }.Paint(TownPaint.Ink).Cone(12, 0.28f, 0.28f, 0f, 0.03f)
            .Cone(12, 0.19f, 0.13f, 0.03f, 0.2f).Paint(TownPaint.Signal).Cone(12, 0.195f, 0.19f, 0.03f, 0.07f),
                new Vector3(7.4f, -0.24f, 1.7f), 0f, water)
            .Add<Swaying>();
        hat.way = new Vector3(1.2f, 0.02f, 0.2f);
        hat.degrees = new Vector3(6f, 40f, 6f);
        hat.seconds = 11f;
    }

    private Ratacle Foe(int level, float x, float z, bool hides)
    {
        var foe = town.Tentacle($"Tentacle {level} at {x:0}", new Vector3(x, Step * level, z), 1.5f);
        // The tentacle lies on the ground for a long time after an attack, so that beginners can hit it.
        (foe.forceHidden, foe.weakDuration) = (hides, 3f);
        return foe;
    }

    /// <summary>Returns a signal that is sent when both of the given signals have been sent.</summary>
    private Signal Both(string name, Signal one, Signal other)
    {
        var push = Machine.Part<PingableRelay>(null, name + ", each");
        one.Then(Order.To(push));
        other.Then(Order.To(push));
        return town.Count(name, new Signal(push.targets), 2)[0];
    }

    /// <summary>Adds the wind-up man, who has to hold the gate closed, because otherwise the water runs out again.</summary>
    /// <returns>The signals that the wind-up man has been called, and that he leans against the gate.</returns>
    private (Signal Called, Signal Leans) Friend()
    {
        // The wind-up man waits behind the houses, so that only his hat is visible.
        var waits = new Vector3(-6f, 1.2f, 15.7f);
        var man = town.WindUpMan(waits, 90f);
        var track = town.Track("Behind the gate", waits, new(12.6f, 1.2f, 15.9f), new(14f, 1.2f, 16.6f),
            new(14f, 1.2f, 16.2f), new(14f, 1.2f, 14.6f));
        town.IsHereAt(man, [2], []);
        var called = Machine.Part<PingableRelay>(null, "Called once");
        var (bell, rings) = town.Bell("Red bell", new Vector3(6.5f, Step, 4.9f), TownPaint.Signal);
        rings.Then(Order.To(called));
        var leak = town.Shallows(new Vector3(5f, 0f, -3f), new Vector3(19f, 0f, 2.96f)).Add<Leaking>();
        leak.bell = bell.Object.GetInChildren<TransformPingable>()!;
        leak.helper = man.Transform;
        leak.waits = waits;
        var comes = new Signal(called.targets).Then(man.Push, Order.Switch(called, false));
        var leans = Machine.Part<ControlPointReachedRelay>(null, "He leans against the gate");
        leans.trackControlPointTrigger = [new ControlPointReachedRelay.TriggerPoint { trackControlPoint = track[track.Count - 2] }];
        // Stops the wind-up man at the gate for good.
        return (comes, new Signal(leans.trackControlPointTrigger[0].triggers).Then(Order.Amount(man.Object.Get<TrainManMovement>()!, 0f)));
    }

    /// <summary>Adds a pipe that gushes for two seconds and pauses for two seconds.</summary>
    private void Gush()
    {
        town.Place("Pipe", new Card { Fineness = 0.5f }.Paint(town.Palette.Gold)
            .At(new Vector3(0f, 0.5f, 0f), Quaternion.Euler(-90f, 0f, 0f)).Cone(12, 0.5f, 0.5f, 0f, 0.4f).Paint(TownPaint.Soot)
            .Cone(12, 0.36f, 0.36f, 0.4f, 0.41f), new Vector3(20.8f, Step, 6f));
        Gusher.Place(town, "Gush", new Vector3(20.8f, Step, 6f), new Vector3(1.6f, 1.6f, 3f), seconds: 2.0);
    }

    private void Doors()
    {
        const float high = Step * 3f;
        town.Entrance(SceneEntryPoint.W02_L04_E01, new Vector3(1f, high, 9.9f), new Vector3(2.8f, high, 9.9f));
        town.Entrance(SceneEntryPoint.W02_L04_E02, new Vector3(28f, high, 10.5f), new Vector3(26f, high, 10f), showsName: false);
        town.Exit("To the station", new Vector3(-1f, high, 9f), new Vector3(0.4f, high + 2f, 12f), SceneEntryPoint.W02_L01_E03);
        var (ask, isSo) = TownParts.ManIsAt("He leaned against the gate", 2);
        isSo.Then(TownParts.ManGoesTo("He goes to the weigh house", 7));
        town.Exit("To the weigh house", new Vector3(28.4f, high, 9f), new Vector3(30f, high + 2f, 12f), SceneEntryPoint.W02_L05_E01)
            .Begins.Then(ask);
        foreach (var (name, at) in ((string, Vector3)[])
            [("Checkpoint at the entrance", new(3f, high, 10f)), ("Checkpoint below", new(7.9f, Step, 4.5f)),
                ("Checkpoint on the right", new(21f, Step * 2f, 7f))])
            town.Checkpoint(name, at, new Vector3(2.4f, 1.6f, 1f));
    }
}
