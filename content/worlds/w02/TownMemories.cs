using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Things of the town that are good for nothing, until somebody strikes them: below each
/// lies one of the sixteen photographs.</summary>
public static class TownMemories
{
    private static readonly Color White = new(0.96f, 0.93f, 0.86f);

    /// <summary>Square hats, and one pair of hands that claps for all.</summary>
    public static void HatStand(this Scenery town, Vector3 at, Vector3 picture)
    {
        var card = new Card { Fineness = 0.4f }.Paint(town.Palette.Wood).Cone(8, 0.3f, 0.2f, 0f, 0.1f).Cone(6, 0.05f, 0.04f, 0.1f, 1.8f)
            .Beam(new Vector3(-0.4f, 1.3f, 0f), new Vector3(0.4f, 1.3f, 0f), 0.05f).Beam(new Vector3(0f, 1f, -0.34f),
                new Vector3(0f, 1f, 0.1f), 0.05f);
        var (stand, struck) = town.Memory("Hat stand", card, at);
        // One blow, and all of them are in the air. Only the last one comes down again.
        for (var i = 0; i < 4; i++)
        {
            var hat = new Card { Fineness = 0.4f }.Paint(TownParts.Ink).Block(0f, 0f, 0f, 0.26f, 0.12f, 0.26f)
                .Block(0f, 0.12f, 0f, 0.46f, 0.03f, 0.46f)
                .Paint(i == 3 ? TownParts.Signal : town.Palette.Gold).Block(0.2f, -0.02f, -0.2f, 0.03f, 0.16f, 0.03f);
            var place = i switch { 0 => new Vector3(-0.4f, 1.3f, 0f), 1 => new(0.4f, 1.3f, 0f), 2 => new(0f, 1f, -0.34f),
                _ => new(0f, 1.78f, 0f) };
            var flies = new Moving(town.Place($"Hat {i + 1}", hat, place, i * 25f, stand.Transform),
                i == 3 ? picture - at + new Vector3(-0.7f, 0f, 0.2f) - place : new Vector3(i - 1f, 8f, 0.5f),
                    new Vector3(0f, 700f, i == 3 ? 0f : 40f), 1f + i * 0.15f)
                .Ease(i == 3 ? Interpolation.QuadraticEaseIn : Interpolation.QuadraticEaseOut);
            struck.Opens(flies, i * 0.09f);
        }

        town.Photograph(CollectibleType.Degree, picture, struck);
    }

    /// <summary>Folded from an invoice, and never smoothed flat again.</summary>
    public static void PaperHorse(this Scenery town, Vector3 at, Vector3 picture)
    {
        var card = new Card { Fineness = 0.4f }.Paint(White).Block(0f, 0.45f, 0f, 0.9f, 0.4f, 0.3f);
        foreach (var x in (float[])[-0.36f, 0.36f])
            foreach (var z in (float[])[-0.1f, 0.1f]) card.Block(x, 0f, z, 0.09f, 0.46f, 0.09f);
        card.Block(0.48f, 0.75f, 0f, 0.2f, 0.45f, 0.16f).Block(0.62f, 1.05f, 0f, 0.4f, 0.18f, 0.16f).Paint(TownParts.Ink);
        for (var line = 0; line < 3; line++) card.Block(-0.05f, 0.54f + line * 0.09f, -0.152f, 0.6f - line * 0.12f, 0.025f, 0.01f);
        // It goes once round its pole, at a gallop.
        var pole = town.Place("Pole", new Card { Fineness = 0.4f }.Paint(town.Palette.Gold).Cone(8, 0.06f, 0.05f, 0f, 2f)
            .Paint(TownParts.Signal)
            .Cone(8, 0.16f, 0f, 2f, 2.3f).Paint(town.Palette.Wood).Cone(12, 0.3f, 0.26f, 0f, 0.08f).Paint(town.Palette.Gold)
            .Beam(new Vector3(0f, 1.75f, 0f), new Vector3(0f, 1.75f, -1f), 0.05f).Beam(new Vector3(0f, 1.75f, -1f),
                new Vector3(0f, 0.8f, -1f), 0.03f), at);
        var (horse, struck) = town.Memory("Paper horse", card, at + Vector3.Back, pole.Transform);
        horse.Add<Nodding>().depth = 0.1f;
        var gallop = pole.Add<RotationCurvePingable>();
        (gallop.target, gallop.rotationAxis, gallop.rotationDegrees, gallop.rotationTime) = (pole.Transform, Axis.YAxis, -360f, 2.2f);
        gallop.rotationCurve = new ExtendedCurve(Interpolation.QuadraticEaseInOut);
        struck.Then(Order.Control(gallop, PlayControls.Play));
        town.Photograph(CollectibleType.Job, picture, struck);
    }

    /// <summary>Stuffed with letters that nobody has answered.</summary>
    public static void LetterBox(this Scenery town, Vector3 at, Vector3 picture)
    {
        var card = new Card { Fineness = 0.4f }.Paint(town.Palette.Wood).Cone(6, 0.06f, 0.06f, 0f, 0.7f)
            .Paint(TownParts.Signal).Block(0f, 0.7f, 0f, 0.6f, 0.7f, 0.4f).Paint(TownParts.Ink)
            .Block(0f, 1.15f, -0.2f, 0.44f, 0.07f, 0.02f);
        for (var letter = 0; letter < 4; letter++)
            card.Paint(Color.Lerp(White, town.Palette.Path, letter * 0.15f)).At(-0.15f + letter * 0.1f, 1.12f, -0.28f, 0f)
                .Block(0f, 0f, 0f, 0.2f, 0.16f, 0.14f);
        town.Photograph(CollectibleType.ToMum, picture, town.Memory("Letter box", card.At(0f, 0f, 0f), at).Struck);
    }

    /// <summary>A toy that is always about to leave.</summary>
    public static void ToyTrain(this Scenery town, Vector3 at, Vector3 picture)
    {
        var card = new Card { Fineness = 0.4f };
        for (var wagon = 0; wagon < 3; wagon++)
        {
            var x = (wagon - 1) * 0.62f;
            card.Paint(wagon == 2 ? TownParts.Signal : TownParts.Verdigris).Block(x, 0.1f, 0f, 0.54f, 0.36f, 0.34f)
                .Paint(town.Palette.Window).Block(x, 0.24f, -0.172f, 0.24f, 0.14f, 0.01f).Paint(TownParts.Ink)
                .Block(x, 0f, 0f, 0.4f, 0.1f, 0.3f);
        }

        card.Paint(town.Palette.Gold).At(0.72f, 0.46f, 0f).Cone(8, 0.05f, 0.08f, 0f, 0.22f).At(0f, 0f, 0f);
        town.Photograph(CollectibleType.ByeRuzi, picture, town.Memory("Toy train", card, at).Struck);
    }

    private static (SceneObject Thing, Signal Struck) Memory(this Scenery town, string name, Card card, Vector3 at, Transform? under = null)
    {
        var thing = town.Place(name, card, under is null ? at : at - under.Position, 0f, under);
        if (under is null) town.Solid(thing.Below("Foot"), new Vector3(-0.35f, 0f, -0.2f), new Vector3(0.35f, 1f, 0.2f));
        return (thing, town.Strikeable(thing, Vector3.Up * 0.7f, new Vector3(1.3f, 1.4f, 1.1f), StrikeEffect2.ParticleDust).Once().Struck);
    }
}
