using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W00;

/// <summary>
/// Builds the game's ending. The lanterns of the dark square lead the hero along the pictures to the last one. Then all characters come
/// out, and he takes a bow.
/// </summary>
internal sealed class CurtainCall
{
    /// <summary>
    /// Values of the story variable PhoneDefeatState before and after the curtain call. In between, the last stage sets it to 1, or the
    /// main menu to 2.
    /// </summary>
    public const byte NotYet = 0, Over = 3;

    /// <summary>Depth below the stage at which the characters wait until they come out, in metres.</summary>
    private const float Trap = 4f;

    private static readonly VariableCondition[] IsDue = [Variable.PhoneDefeatState.IsNot(NotYet), Variable.PhoneDefeatState.IsNot(Over)];

    private readonly Scenery town;
    private readonly float street;

    /// <param name="street">The height of the upper street.</param>
    public CurtainCall(Scenery town, float street) => (this.town, this.street) = (town, street);

    /// <summary>Sent when the hero has taken the last picture.</summary>
    public Signal Found { get; private set; } = null!;

    /// <summary>
    /// Orders that end the curtain call and remove its characters. They are also sent if the player has left in the middle of it.
    /// </summary>
    public List<Order> IsOver { get; } = [];

    /// <summary>Sent when the hero takes his bow.</summary>
    public Signal Bows { get; private set; } = null!;

    /// <summary>Sent when the hero returns to the square with the last picture, but hasn't seen the ending yet.</summary>
    public Signal ComesBack { get; private set; } = null!;

    /// <summary>The order that marks the ending as seen, so that it never starts again.</summary>
    public Order HasSeenIt { get; private set; }

    /// <param name="peg">Position of the last picture.</param>
    /// <param name="night">The component that controls the time of day, and starts the curtain call when it is due.</param>
    /// <param name="waltz">The square's usual music, which is silent during the scene.</param>
    /// <param name="giantGreets">The order that makes the wind-up man lift his hat.</param>
    /// <param name="shutsWaysOut">The orders that block all exits of the square until the hero has bowed.</param>
    public void Prepare(Vector3 peg, PassingNight night, Band waltz, Order giantGreets, Order[] shutsWaysOut)
    {
        // Starts the scene in which the dark town waits for the last picture. When the hero has taken the picture, this relay is switched
        // off, because all characters are awake from then on.
        var waits = Machine.Part<PingableRelay>(null, "The town waits for the last picture");
        night.Brings("The call is due", IsDue, Order.To(waits));
        var isGrey = new Signal(waits.targets).Then(shutsWaysOut)
            .Then(town.Objective("OBJECTIVE_W00_LIGHT", 45));
        var comesBack = Machine.Part<PingableRelay>(null, "The town waits for his bow");
        comesBack.transmit = false;
        night.Brings("He hasn't bowed yet", IsDue, Order.To(comesBack));
        ComesBack = new Signal(comesBack.targets).Then(shutsWaysOut);
        var lights = Lanterns(isGrey);
        night.Brings("The band is silent", IsDue, waltz.All(play: false));

        // Below the last peg, the hero stands still for a moment, so that he doesn't hide the child's hand and the picture that it brings.
        var below = town.Area("Below the last peg", new Vector3(peg.x - 1.8f, street, 1.75f),
            new Vector3(peg.x + 1.8f, street + 2f, 3.9f));
        var looksOn = Machine.Part<PlayerStatePingable>(null, "He looks on");
        var comes = Machine.Part<PingableRelay>(null, "A hand comes");
        below.Begins.Then(town.If("The last picture is due", IsDue, Order.To(comes), below.Rest, Order.Switch(looksOn, true),
            Order.Switch(looksOn, false).After(2.8f)));
        var hand = new Moving(town.Hand("A child's hand", peg + new Vector3(0.5f, 7f, 0.3f), new Color(2.3f, 1.5f, 1.15f)),
            Vector3.Down * 8.7f, there: 1.5f, back: 2.5f);
        var hung = new Signal(comes.targets).Opens(hand);
        hand.Opened.Then(hand.Close.After(0.8f));
        Found = town.Photograph(CollectibleType.Babby, new Vector3(peg.x, street + 0.3f, 3f), hung, comesFrom: Vector3.Up * 14f);

        var music = Sounds.CurtainCall.MakeBand(plays: false);
        var plays = music.leader.Object.Add<SubtitledAudioSourcePingable>();
        plays.fadeOutDuration = 3f;
        var asks = town.Objective("OBJECTIVE_W00_BOW", 50);
        Found.Then(Order.Switch(waits, false), Order.Switch(comesBack, true)).Then(lights).Then(Order.Switch(plays, true).After(1f))
            .Then(asks);
        ComesBack.Then(lights).Then(Order.Switch(plays, true).After(1f)).Then(asks);
        isGrey.Then([.. night.Sleepers.ConvertAll(static guest => guest.Sleep)]);
        foreach (var (wake, _) in night.Sleepers)
        {
            Found.Then(wake.After(2f));
            ComesBack.Then(wake);
        }

        IsOver.AddRange([.. lights, Order.Switch(plays, false)]);
        Everybody(giantGreets);
        Bow();
        Bows.Then(Order.Switch(plays, false).After(7f));
    }

    /// <summary>Adds the lanterns, which light up one after another in front of the hero, each with a note of the tune.</summary>
    /// <returns>The orders that light all lanterns.</returns>
    private Order[] Lanterns(Signal isGrey)
    {
        (Vector3 At, float Height, string Note)[] way =
        [
            (new(-2.6f, 0f, -1.6f), 1.7f, "ToyA4"), (new(-7.9f, street, 2f), 2.1f, "ToyF4"), (new(-2f, street, 2f), 2.1f, "ToyG4"),
            (new(1.6f, street, 2f), 2.1f, "ToyD5"), (new(6.4f, street, 2f), 2.1f, "ToyC5"), (new(2.4f, 0f, -1.6f), 1.7f, ""),
            (new(7.4f, 0f, -1.7f), 1.7f, ""),
        ];
        var all = new Order[way.Length];
        PingableRelay? last = null;
        for (var i = 0; i < way.Length; i++)
        {
            var (at, height, note) = way[i];
            var dark = town.Place($"Dark glass {i + 1}", new Card { Fineness = 0.5f }.Paint(new Color(0.30f, 0.32f, 0.44f))
                .Cone(6, 0.15f, 0.21f, height + 0.06f, height + 0.41f), at);
            var (goesOut, goesOn) = town.Later($"Lantern {i + 1} is out", dark);
            isGrey.Then(goesOut);
            all[i] = goesOn;
            if (note.Length == 0) continue;

            var lit = Machine.Part<PingableRelay>(dark.Transform.Parent!.Parent, $"Lantern {i + 1} goes on", at);
            var pool = new SceneObject($"Light {i + 1}") { Transform = { Position = at + Vector3.Up * 2f } };
            LittleLamp.Shine(pool.Transform, 2.1f);
            new Signal(lit.targets).Then(goesOn, town.Later($"Light of lantern {i + 1}", pool).Come, lit.Object.Voice(note).Play);
            if (last is null) isGrey.Then(Order.To(lit).After(5.5f));
            else town.Area($"Lantern {i} is reached", way[i - 1].At - new Vector3(1.9f, 0f, 1.6f), way[i - 1].At
                + new Vector3(1.9f, 2f, 1.9f))
                .Begins.Then(town.If($"Lantern {i + 1} is next", IsDue, Order.To(lit)));
            last = lit;
        }

        return all;
    }

    /// <summary>Adds the former enemies. They come up through trapdoors and bow in groups, in time with the music.</summary>
    private void Everybody(Order giantGreets)
    {
        var queen = Foes.Spider();
        var crown = new Card { Fineness = 0.4f }.Paint(town.Palette.Gold).Cone(7, 0.17f, 0.21f, 0f, 0.1f)
            .Cone(7, 0.21f, 0.05f, 0.1f, 0.26f, 0f, 0.6f);
        town.Place("Crown", crown, Vector3.Up * 0.14f, 0f, queen.Point("Head"));
        Caller[][] groups =
        [
            [Figure("Queen", new(-2.6f, 0f, -2.7f), queen, "Dance", "DanceMove", 1.7f),
                Figure("Her first dancer", new(-4.1f, 0f, -2.5f), Foes.Spider(), "Dance", "DanceMove"),
                Figure("Her second dancer", new(-1.5f, 0f, -1.9f), Foes.Spider(), "Dance", "DanceMove")],
            [Figure("First rat", new(2.3f, 0f, -2.4f), Foes.Rat(), "Targeting"),
                Figure("Second rat", new(3.4f, 0f, -1.9f), Foes.Rat(), "Targeting")],
            [Whistler("First kettle", new(5f, 0f, -2.3f), new Color(0.44f, 0.66f, 0.72f)),
                Whistler("Second kettle", new(6.2f, 0f, -1.9f), new Color(0.92f, 0.78f, 0.52f))],
            [Figure("Tentacle", new(-8f, street, 3f), Foes.Tentacle(), "Idle", size: 0.6f),
                Figure("Young tentacle", new(-6.2f, street, 3.2f), Foes.Tentacle(), "Idle", size: 0.42f)],
            [Figure("Toad", new(7.6f, 0f, -3.3f), Foes.Boss(), "Landed", "OnGround", 0.8f)],
        ];
        var turns = Machine.Part<CycleRelayPingable>(null, "Whose turn it is to bow");
        turns.targets = [.. Array.ConvertAll(groups, static group => new BehaviourTriggerCollection(group[0].Who.Name)),
            new("Wind-up man")];
        // The wind-up man is too large for a trapdoor, so he stands up behind the houses and lifts his hat.
        new Signal(turns.targets[^1]).Then(giantGreets);
        var beat = Machine.Part<DialogueEventRelayPingable>(null, "Every fourth bar");
        beat.targetDialogueEvent = DialogueEvent.HubBigEvent;
        new Signal(beat.activations).Then(Order.To(turns));
        foreach (var begins in (Signal[])[Found, ComesBack]) begins.Then(Order.Switch(beat, true).After(3f));

        IsOver.Add(Order.Switch(beat, false));
        for (var i = 0; i < groups.Length; i++)
            for (var k = 0; k < groups[i].Length; k++)
            {
                var (who, at, bow) = groups[i][k];
                var trap = new SceneObject($"{who.Name} comes out") { Transform = { Position = at + Vector3.Down * Trap } };
                who.Transform.SetParent(trap.Transform, keepWorldPlacement: false);
                var up = new Moving(trap, Vector3.Up * Trap, there: 1.2f).Ease(Interpolation.QuadraticEaseOut);
                var bends = new Moving(who, default, new Vector3(bow, 0f, 0f), 0.5f, 0.7f);
                var (come, leave) = town.Later($"{who.Name} is there", trap);
                Found.Then(come.After(2f), up.Open.After(2.1f + i * 0.6f + k * 0.25f));
                ComesBack.Then(come, up.Open);
                new Signal(turns.targets[i]).Then(bends.Open.After(k * 0.2f), bends.Close.After(1.3f + k * 0.2f));
                IsOver.Add(leave);
            }
    }

    /// <summary>Adds an animated figure. A positive rotation angle makes it bow, because its model faces along its forward axis.</summary>
    private Caller Figure(string name, Vector3 at, Figure figure, string state, string holds = "", float size = 1f) =>
        new(town.Extra(name, figure, default, 180f, state, holds, size), at, 32f);

    /// <summary>Adds a kettle character made of card. It faces backwards, so it bows with a negative angle.</summary>
    private Caller Whistler(string name, Vector3 at, Color coat)
    {
        var kettle = town.Place(name, KettleBody.Look(town.Palette, coat, steams: false), default);
        kettle.Transform.LocalScale = Vector3.One * 0.62f;
        return new Caller(kettle, at, -32f);
    }

    /// <summary>Adds the crayon cross on the floor on which the hero takes his bow before the curtain closes.</summary>
    private void Bow()
    {
        var mark = new SceneObject("Mark") { Transform = { Position = new Vector3(0f, 0f, -5.1f) } };
        var used = mark.Add<UseableRelay>();
        (used.useType, used.CanBeUsed) = (UseType.Interact, false);
        Starters.Reach(mark, new Vector3(0f, 0f, 0.1f), "OBJECT_MARK", "ACTION_BOW");
        var use = mark.Add<UsePingable>();
        use.useable = used;
        foreach (var begins in (Signal[])[Found, ComesBack]) begins.Then(Order.Switch(use, true).After(4f));
        var over = Machine.Part<VariablePingable>(mark.Transform, "The call is over");
        over.variable = Variable.PhoneDefeatState;
        Bows = new Signal(used.activations).Then(Order.Switch(use, false), mark.Voice("Applause").Play.After(6.5f),
            mark.Voice("Applause").Play.After(10f));
        HasSeenIt = Order.Number(over, Over);
        // The hero puts his sword away before he bows.
        var sword = Machine.Part<PlayerSwordSheathPingable>(mark.Transform, "Sword at his side");
        Bows.Then(Order.Flag(sword, true), Order.Reset(sword).After(30f));
        IsOver.Add(Order.Switch(use, false));
    }

    /// <summary>A character that comes out, its position, and the angle of its bow in degrees.</summary>
    private sealed record Caller(SceneObject Who, Vector3 At, float Bow);
}
