using System;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>
/// Builds props that exist only in the square: doors at which the hero can knock, the prompter's box, and the line on which the album's
/// pictures hang.
/// </summary>
internal static class SquareThings
{
    private const float HalfDoor = 0.22f;

    /// <summary>The sixteen pictures from left to right, each with the beat of the tune that determines its position on the line.</summary>
    private static readonly (CollectibleType Type, int Beat)[] Pegs =
    [
        (CollectibleType.RuziPlay, 0), (CollectibleType.Crayons, 1), (CollectibleType.Kettle, 2), (CollectibleType.Teddy, 3),
        (CollectibleType.School, 5), (CollectibleType.Ukulele, 6), (CollectibleType.Spiders, 7), (CollectibleType.Degree, 8),
        (CollectibleType.Job, 9), (CollectibleType.SoldUkulele, 10), (CollectibleType.ToMum, 12), (CollectibleType.ByeRuzi, 13),
        (CollectibleType.Funeral, 14), (CollectibleType.Love, 15), (CollectibleType.Marriage, 17), (CollectibleType.Babby, 18),
    ];

    /// <summary>Adds a door at which the hero can knock, with a lit room behind it.</summary>
    /// <param name="place">Position of the door relative to the house: to the side, and towards the street.</param>
    /// <param name="title">Text id of the prompt.</param>
    public static (Signal Knocked, Moving Leaf, SceneObject Thing) KnockDoor(this Scenery town, string name, SceneObject house,
        Vector2 place, Color color, string title)
    {
        var behind = new Card { Fineness = 0.3f }.Shine(town.Palette.Window)
            .Side(new(-HalfDoor, 0.01f, 0f), new(-HalfDoor, 0.76f, 0f), new(-0.11f, 0.9f, 0f), new(0.11f, 0.9f, 0f),
                new(HalfDoor, 0.76f, 0f), new(HalfDoor, 0.01f, 0f));
        var door = town.Place(name, behind, new Vector3(place.x, 0f, place.y - 0.04f), 0f, house.Transform);
        var wood = new Card { Fineness = 0.3f }.Paint(color)
            .Cutout(0.03f, new(0f, 0.01f), new(0f, 0.76f), new(HalfDoor * 0.5f, 0.9f), new(HalfDoor * 1.5f, 0.9f),
                new(HalfDoor * 2f, 0.76f), new(HalfDoor * 2f, 0.01f));
        wood.Paint(town.Palette.Gold).Block(HalfDoor * 1.65f, 0.42f, -0.04f, 0.05f, 0.05f, 0.05f);
        var leaf = new Moving(town.Place(name + " leaf", wood, new Vector3(-HalfDoor, 0f, -0.03f), 0f, door.Transform), default,
            new Vector3(0f, 115f, 0f), 0.45f).Heard("Door", "Door");
        var relay = door.Add<UseableRelay>();
        relay.useType = UseType.Knock;
        var reach = Starters.Reach(door, new Vector3(0f, 0f, -0.65f), title, "ACTION_KNOCK");
        // The hero's hand touches the door for the first time 0.3 s after the start of his movement.
        new Signal(reach.onInteractStartAnimation).Then(door.Voice("DoorKnock").Play.After(0.3f));
        var use = door.Add<UsePingable>();
        use.useable = relay;
        return (new Signal(relay.activations), leaf, door);
    }

    /// <summary>Adds the prompter's box, a half-round hood between the footlights.</summary>
    public static SceneObject PromptersBox(this Scenery town, Vector3 at)
    {
        var hood = new Card { Fineness = 0.4f };
        for (var i = 0; i < 6; i++)
        {
            float from = MathF.PI * i / 6f, to = MathF.PI * (i + 1) / 6f;
            Vector3 low = new(-0.75f * MathF.Cos(from), 0.55f * MathF.Sin(from), 0f),
                high = new(-0.75f * MathF.Cos(to), 0.55f * MathF.Sin(to), 0f);
            hood.Paint(Color.Lerp(town.Palette.Wood, town.Palette.Path, 0.12f * (i % 2)))
                .Side(low, low + Vector3.Forward * 0.7f, high + Vector3.Forward * 0.7f, high);
            hood.Side(high, high + Vector3.Forward * 0.7f, low + Vector3.Forward * 0.7f, low);
        }

        hood.Shine(town.Palette.Window)
            .Side(new(-0.5f, 0.02f, 0.5f), new(-0.42f, 0.34f, 0.5f), new(0.42f, 0.34f, 0.5f), new(0.5f, 0.02f, 0.5f));
        return town.Place("Prompter's box", hood, at);
    }

    /// <summary>
    /// Adds a line with sixteen pegs for the album's pictures above the upper street. Each found picture plays its note when the hero walks
    /// below it, so that a complete line plays the tune.
    /// </summary>
    /// <returns>The position of the last peg.</returns>
    public static Vector3 PictureLine(this Scenery town, float street)
    {
        var line = new Card { Fineness = 0.5f }.Paint(new Color(0.78f, 0.20f, 0.20f));
        Vector3 Peg(int beat) => new(-7f + 0.78f * beat, 4.35f + 0.0022f * (beat - 9) * (beat - 9), 1.9f);
        for (var beat = -1; beat < 19; beat++)
        {
            var (from, to) = (Peg(beat), Peg(beat + 1));
            line.Side(from, from + Vector3.Up * 0.035f, to + Vector3.Up * 0.035f, to);
        }

        town.Place("Red thread", line, default);
        foreach (var (type, beat) in Pegs)
        {
            var peg = Peg(beat);
            town.Place($"Peg {beat}", new Card { Fineness = 0.3f }.Paint(town.Palette.Wood).Block(0f, -0.1f, -0.02f, 0.06f, 0.18f, 0.06f),
                peg);
            // If the player restarts the square after finding the last picture, he must take it again, but its copy is already there. The
            // copy's prompt is farther away, so that the picture gets the button press.
            var seenFrom = new Vector3(peg.x, street, type == CollectibleType.Babby ? 1.9f : 2.45f);
            var copy = town.HangingPhotograph(type, peg + Vector3.Down * 0.98f, seenFrom);
            var below = town.Area($"Below {type}", new Vector3(peg.x - 0.3f, street, 1.75f), new Vector3(peg.x + 0.3f, street + 2f, 3.9f));
            // A picture that hasn't been found is inactive, so its note is silent.
            var sings = copy.Speaker("Note", Album.Hum(type)).Object.Add<AudioSourcePingable>();
            sings.controlledAudioSource = sings.Get<ControlledAudioSource>();
            sings.Identifier = (short)QuenbyCore.Identifiable.Identifier.Ignore;
            below.Begins.Then(Order.Switch(sings, true));
        }

        return Peg(Pegs[^1].Beat);
    }

    /// <summary>Adds a child's hand in a yellow sleeve, as large as a house door, which reaches down.</summary>
    /// <param name="at">Position of the wrist.</param>
    /// <param name="light">Colour of the light on the hand. If null, the hand is as grey as the rest of the square at that time of
    /// day.</param>
    public static SceneObject Hand(this Scenery town, string name, Vector3 at, Color? light = null)
    {
        Color skin = new(0.98f, 0.80f, 0.68f), shade = new(0.90f, 0.66f, 0.56f), sleeve = new(0.98f, 0.80f, 0.30f);
        var card = new Card { Fineness = 0.8f };
        for (var i = 0; i < 14; i++)
            card.Paint(Color.Lerp(sleeve, Color.White, 0.16f * (i % 2)))
                .Cutout(0.2f, new(-0.62f - i * 0.02f, 1.1f + i), new(-0.62f - i * 0.02f, 2.1f + i), new(0.62f + i * 0.02f, 2.1f + i),
                    new(0.62f + i * 0.02f, 1.1f + i));
        card.Paint(Color.Lerp(sleeve, Color.Black, 0.14f)).At(0f, 0f, -0.04f)
            .Cutout(0.28f, new(-0.7f, 0.95f), new(-0.7f, 1.22f), new(0.7f, 1.22f), new(0.7f, 0.95f));
        // Four fingers and a thumb for the child's hand.
        foreach (var (x, length, turn) in ((float, float, float)[])[(-0.36f, 0.36f, -9f), (-0.12f, 0.5f, -3f), (0.13f, 0.5f, 3f),
            (0.37f, 0.38f, 9f),
            (-0.5f, 0.34f, -58f)])
        {
            var (top, layer) = turn < -50f ? (0.62f, -0.06f) : (0.3f, 0.02f);
            card.At(new Vector3(x, top, layer), Quaternion.Euler(0f, 0f, turn)).Paint(Color.Lerp(skin, shade, 0.35f))
                .Cutout(0.12f, new(-0.12f, -length), new(-0.12f, 0.1f), new(0.12f, 0.1f), new(0.12f, -length))
                .At(new Vector3(x, top, layer) + Quaternion.Euler(0f, 0f, turn) * new Vector3(0f, -length, 0f), Quaternion.Identity)
                .Cutout(0.12f, RoundCards.Disc(12, 0.12f));
        }

        card.At(0f, 0.52f, -0.02f).Paint(skin).Cutout(0.16f, RoundCards.Disc(18, 0.5f));
        var hand = town.Place(name, card.At(0f, 0f, 0f), at);
        if (light is { } warm) town.Keep(hand, new Material("Level/Paper") { Name = "Hand", Color = warm });
        return hand;
    }
}
