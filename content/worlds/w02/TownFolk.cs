using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W02;

/// <summary>
/// Adds the characters who appear in every room of the town: a clerk who is always late, and the wind-up man, who can only be in one room
/// at a time.
/// </summary>
internal static class TownFolk
{
    private static readonly Clothes Timetable = new("Clerk", TownPaint.Cream, TownPaint.Ink, TownPaint.Signal)
    {
        IsPrinted = true, HasGlasses = true, Hem = 0.24f, Legs = new Color(0.30f, 0.36f, 0.50f),
        Gait = HeroGait.Run with { Speed = 3.4f, Lean = 16f },
    };

    private static readonly Clothes Seated = Timetable with
    {
        Name = "Clerk on a bench",
        Bearing = static pose => pose with
        {
            Hips = new(0f, 0.02f, -0.24f), HipsTurn = default, LeftFoot = new(-0.11f, 0.27f, 0.06f), RightFoot = new(0.11f, 0.29f, 0.12f),
            LeftSole = default, RightSole = default, LeftArm = new(8f, 78f, 0.62f), Look = pose.Look + new Vector3(8f, 0f, 0f),
        },
    };

    /// <summary>Adds the clerk, who is folded from a timetable.</summary>
    public static Person Clerk(this Scenery town, Vector3 at, float degrees = 180f) =>
        town.WithBag(new Person(Timetable, "Clerk", at, degrees));

    public static Person SittingClerk(this Scenery town, Vector3 at)
    {
        var clerk = new Person(Seated, "Clerk", at);
        town.Place("Sandwich", new Card { Fineness = 0.3f }.Paint(town.Palette.Path).Block(0f, -0.12f, 0.06f, 0.22f, 0.04f, 0.16f)
            .Paint(town.Palette.Leaves).Block(0f, -0.08f, 0.06f, 0.24f, 0.025f, 0.18f).Paint(town.Palette.Path)
            .Block(0f, -0.055f, 0.06f, 0.22f, 0.04f, 0.16f), default, 0f, clerk.Figure.Point("LeftHand"));
        return clerk;
    }

    private static Person WithBag(this Scenery town, Person clerk)
    {
        var bag = new Card { Fineness = 0.4f }.Paint(town.Palette.Wood).Block(0f, -0.36f, 0f, 0.09f, 0.24f, 0.34f).Paint(town.Palette.Gold)
            .Block(0f, -0.13f, 0f, 0.04f, 0.03f, 0.12f);
        town.Place("Briefcase", bag, default, 0f, clerk.Figure.Point("RightHand"));
        return clerk;
    }

    /// <summary>
    /// Shows the wind-up man only if his position, a story variable, is one of the given numbers, or 0 because the room was opened
    /// directly. While he is away, sends the orders <paramref name="whileAway"/>, for example to show a replacement.
    /// </summary>
    public static void IsHereAt(this Scenery town, WindUpMan man, byte[] numbers, Order[] whileAway, params Order[] whileHere)
    {
        numbers = [0, .. numbers];
        man.Object.Add<TrainManSetStartVariable>();
        var seen = man.Object.Add<RendererPingable>();
        seen.searchChildren = true;
        seen.includeProjectors = true;
        seen.active = true;
        var comes = new Signal(Machine.Part<LevelStartRelay>(null, "Is he here?").onStart);
        comes.Then(town.If("He is elsewhere", Array.ConvertAll(numbers, static number => Variable.W02_TrainManPositionID.IsNot(number)),
            [Order.Switch(seen, false), .. whileAway]));
        foreach (var number in numbers)
            comes.Then(town.If($"He is here, {number}", [Variable.W02_TrainManPositionID.Is(number)],
                [Order.Switch(seen, true), .. whileHere]));
    }

    /// <summary>Adds a plank that replaces the wind-up man's hat as a bridge while he is away.</summary>
    public static (Order Show, Order Hide) Plank(this Scenery town, string name, Vector3 middle, float length, float degrees = 0f)
    {
        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i < 5; i++)
            card.Paint(Color.Lerp(town.Palette.Wood, town.Palette.Path, 0.25f + 0.2f * (i % 3)))
                .Box(new Vector3(-0.9f + i * 0.37f, -0.08f, -length / 2f - 0.2f), new Vector3(-0.56f + i * 0.37f, 0.03f,
                    length / 2f + 0.2f));
        foreach (var z in (float[])[-length * 0.3f, length * 0.3f])
            card.Paint(town.Palette.Gold).Box(new Vector3(-0.92f, 0.03f, z - 0.06f), new Vector3(0.95f, 0.05f, z + 0.06f));
        var shown = town.Place(name, card, middle, degrees).Add<RendererPingable>();
        return (Order.Switch(shown, true), Order.Switch(shown, false));
    }
}
