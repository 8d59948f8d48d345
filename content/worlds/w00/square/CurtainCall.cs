using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>The end of the play: the last picture is hung up, everybody comes out, and the hero bows.</summary>
internal static class CurtainCall
{
    /// <summary>How deep those who come out stand below the stage until then.</summary>
    private const float Trap = 4f;

    /// <summary>The last stage leaves 1, and the main menu makes 2 of it; afterwards it is over for good.</summary>
    private const byte NotYet = 0, Over = 3;

    /// <param name="town">The square.</param>
    /// <param name="street">The height of the upper street.</param>
    /// <param name="peg">Where the last picture belongs.</param>
    /// <param name="opening">Curtain and name.</param>
    /// <param name="others">What else one could use near the prompter's box.</param>
    public static void AddCurtainCall(this Scenery town, float street, Vector3 peg, Opening opening, UsePingable[] others)
    {
        VariableCondition[] isDue = [Variable.PhoneDefeatState.IsNot(NotYet), Variable.PhoneDefeatState.IsNot(Over)];
        var below = town.Place("Below the last peg", new Vector3(peg.x - 1f, street, 1.75f), new Vector3(peg.x + 1f, street + 2f, 3.9f));
        var comes = Machine.Part<PingableRelay>(null, "A hand comes");
        below.Begins.Then(town.If("The last picture is due", isDue, Order.To(comes), below.Rest));

        var hand = new Moving(town.Hand(peg + new Vector3(0.5f, 7f, 0.3f)), Vector3.Down * 8.7f, there: 1.5f, back: 2.5f);
        var hung = new Signal(comes.targets).Opens(hand);
        hand.Opened.Then(hand.Close.After(0.8f));
        var found = town.Photograph(CollectibleType.Babby, new Vector3(peg.x, street + 0.3f, 3f), hung, comesFrom: Vector3.Up * 6f);

        Everybody(town, street, found);
        var music = Sounds.CurtainCall.MakeBand(plays: false);
        var plays = music.leader.Object.Add<SubtitledAudioSourcePingable>();
        found.Then(Order.Switch(plays, true).After(1f)).Then(town.Objective("OBJECTIVE_W00_BOW", 50));
        foreach (var other in others) found.Then(Order.Switch(other, false));
        Bow(town, found, opening, others);
    }

    /// <summary>A child's forearm in a yellow sleeve, as large as a house.</summary>
    private static SceneObject Hand(this Scenery town, Vector3 at)
    {
        Color skin = new(0.96f, 0.78f, 0.66f), sleeve = new(0.98f, 0.80f, 0.30f);
        var card = new Card { Fineness = 0.8f }.Paint(sleeve).Box(new Vector3(-0.5f, 1.1f, -0.1f), new Vector3(0.5f, 6f, 0.1f));
        card.Paint(Color.Lerp(sleeve, Color.White, 0.3f)).Box(new Vector3(-0.56f, 1f, -0.13f), new Vector3(0.56f, 1.25f, 0.13f));
        card.Paint(skin).Box(new Vector3(-0.4f, 0.3f, -0.08f), new Vector3(0.4f, 1.05f, 0.08f));
        for (var i = 0; i < 4; i++)
            card.Box(new Vector3(-0.4f + i * 0.2f, -0.25f - 0.08f * MathF.Sin(i * 1.1f), -0.07f),
                new Vector3(-0.23f + i * 0.2f, 0.32f, 0.07f));
        card.Box(new Vector3(-0.62f, 0.25f, -0.07f), new Vector3(-0.4f, 0.75f, 0.07f));
        return town.Place("A child's hand", card, at);
    }

    /// <summary>Whoever was a foe comes up through a trap, and bows when it is his turn.</summary>
    private static void Everybody(Scenery town, float street, Signal found)
    {
        (string Name, Card Look, Vector3 At)[] cast =
        [
            ("First spider", Spider(), new(-2.9f, 0f, -3.4f)), ("Second spider", Spider(), new(-1.9f, 0f, -2.4f)),
            ("First rat", Rat(), new(2.7f, 0f, -3.5f)), ("Second rat", Rat(), new(4.1f, 0f, -4.1f)),
            ("Kettle", Kettle(town.Palette), new(5.4f, 0f, -3.1f)), ("Toad", Toad(), new(7.2f, 0f, -4f)),
            ("Third spider", Spider(), new(-6.4f, street, 3f)), ("Second kettle", Kettle(town.Palette), new(1.6f, street, 3.2f)),
        ];
        for (var i = 0; i < cast.Length; i++)
        {
            var (name, look, at) = cast[i];
            var trap = new SceneObject($"{name} comes out") { Transform = { Position = at + Vector3.Down * Trap } };
            var figure = town.Place(name, look, default, 0f, trap.Transform);
            var up = new Moving(trap, Vector3.Up * Trap, there: 1.2f).Ease(Interpolation.QuadraticEaseOut);
            var bows = new Moving(figure, default, new Vector3(-32f, 0f, 0f), 0.5f, 0.7f);
            found.Then(up.Open.After(2f + i * 0.6f), bows.Open.After(8f + i), bows.Close.After(8.8f + i));
        }
    }

    /// <summary>Off duty they wear a red bow tie, as all artists do.</summary>
    private static Card Tie(this Card card, float height, float ahead)
    {
        card.Paint(new Color(0.90f, 0.22f, 0.20f)).At(0f, height, -ahead);
        card.Cutout(0.03f, new(-0.16f, -0.08f), new(-0.16f, 0.08f), new(0f, 0f))
            .Cutout(0.03f, new(0f, 0f), new(0.16f, 0.08f), new(0.16f, -0.08f));
        return card.At(0f, 0f, 0f);
    }

    private static Card Spider()
    {
        Color violet = new(0.36f, 0.22f, 0.50f), mark = new(0.98f, 0.60f, 0.20f);
        var card = new Card { Fineness = 0.5f }.Ball(new Vector3(0f, 0.62f, 0f), 0.36f, violet, Color.Lerp(violet, Color.White, 0.15f));
        for (var i = 0; i < 8; i++)
        {
            var side = i < 4 ? -1f : 1f;
            var depth = (i % 4 - 1.5f) * 0.22f;
            Vector3 knee = new(side * 0.62f, 0.95f, depth * 1.6f), foot = new(side * 0.92f, 0f, depth * 2.4f);
            card.Paint(violet).Beam(new Vector3(side * 0.25f, 0.62f, depth), knee, 0.07f).Beam(knee, foot, 0.06f);
        }

        return card.Paint(mark).Block(0f, 0.66f, -0.34f, 0.16f, 0.16f, 0.06f).Tie(0.4f, 0.36f);
    }

    private static Card Rat()
    {
        Color grey = new(0.66f, 0.64f, 0.70f), pink = new(0.94f, 0.66f, 0.68f);
        var card = new Card { Fineness = 0.5f }.Paint(grey).Cone(8, 0.34f, 0.2f, 0f, 0.75f)
            .Ball(new Vector3(0f, 0.92f, 0f), 0.27f, grey, Color.White);
        foreach (var side in (float[])[-1f, 1f]) card.Ball(new Vector3(side * 0.24f, 1.16f, 0.04f), 0.13f, pink, grey);
        return card.Paint(new Color(0.16f, 0.10f, 0.24f)).Block(0f, 0.86f, -0.28f, 0.1f, 0.08f, 0.08f).Tie(0.66f, 0.28f);
    }

    private static Card Kettle(Palette palette)
    {
        var card = new Card { Fineness = 0.5f }.Paint(palette.Gold).Cone(10, 0.34f, 0.44f, 0f, 0.3f).Cone(10, 0.44f, 0.26f, 0.3f, 0.8f);
        card.Paint(palette.Cloth).Cone(10, 0.28f, 0.1f, 0.8f, 0.92f).Block(0f, 0.92f, 0f, 0.1f, 0.1f, 0.1f).Paint(palette.Gold);
        return card.Beam(new Vector3(0.38f, 0.36f, 0f), new Vector3(0.74f, 0.72f, 0f), 0.11f).Tie(0.42f, 0.46f);
    }

    private static Card Toad()
    {
        Color green = new(0.40f, 0.62f, 0.38f);
        var card = new Card { Fineness = 0.6f }.Ball(new Vector3(0f, 0.8f, 0f), 0.95f, green, Color.Lerp(green, Color.White, 0.2f), 0.85f);
        foreach (var side in (float[])[-1f, 1f])
        {
            card.Ball(new Vector3(side * 0.45f, 1.55f, -0.2f), 0.24f, Color.White, green);
            card.Paint(new Color(0.16f, 0.10f, 0.24f)).Block(side * 0.45f, 1.5f, -0.43f, 0.1f, 0.12f, 0.04f);
            card.Ball(new Vector3(side * 0.85f, 0.2f, -0.3f), 0.3f, green, green, 0.7f);
        }

        return card.Tie(0.7f, 0.98f);
    }

    /// <summary>A cross of crayon before the prompter's box. The curtain closes behind him, and it is over.</summary>
    private static void Bow(Scenery town, Signal found, Opening opening, UsePingable[] others)
    {
        var mark = new SceneObject("Mark") { Transform = { Position = new Vector3(0f, 0f, -5.1f) } };
        var used = mark.Add<UseableRelay>();
        (used.useType, used.CanBeUsed) = (UseType.Interact, false);
        Starters.Reach(mark, new Vector3(0f, 0f, 0.1f), "EMPTY", "ACTION_BOW");
        var use = mark.Add<UsePingable>();
        use.useable = used;
        found.Then(Order.Switch(use, true).After(4f));
        var over = Machine.Part<VariablePingable>(mark.Transform, "The call is over");
        over.variable = Variable.PhoneDefeatState;
        new Signal(used.activations).Then(Order.Switch(use, false), Order.Switch(opening, true).After(0.8f),
            mark.Voice("Applause").Play.After(6.5f),
            mark.Voice("Applause").Play.After(10f), Order.Number(over, Over));
        foreach (var other in others) new Signal(used.activations).Then(Order.Switch(other, true).After(20f));
    }
}
