using Engine;

namespace Vimbrel.Content;

/// <summary>Things of the town that are good for nothing, until somebody strikes them: below each
/// lies one of the sixteen photographs.</summary>
public static class TownMemories
{
    private static readonly Color White = new(0.96f, 0.93f, 0.86f);

    /// <summary>Square hats, and one pair of hands that claps for all.</summary>
    public static void HatStand(this Scenery town, Vector3 at, Vector3 picture)
    {
        var card = new Card { Fineness = 0.4f }.Paint(town.Palette.Wood).Cone(8, 0.3f, 0.2f, 0f, 0.1f).Cone(6, 0.05f, 0.04f, 0.1f, 1.6f);
        foreach (var (x, y, z) in ((float, float, float)[])[(-0.28f, 1.2f, 0f), (0.28f, 1.35f, 0f), (0f, 1.6f, 0f)])
            card.Paint(TownParts.Ink).Block(x, y, z, 0.26f, 0.12f, 0.26f).Block(x, y + 0.12f, z, 0.46f, 0.03f, 0.46f)
                .Paint(town.Palette.Gold).Block(x + 0.2f, y - 0.02f, z - 0.2f, 0.03f, 0.16f, 0.03f);
        town.Memory("Hat stand", CollectibleType.Degree, card, at, picture);
    }

    /// <summary>Folded from an invoice, and never smoothed flat again.</summary>
    public static void PaperHorse(this Scenery town, Vector3 at, Vector3 picture)
    {
        var card = new Card { Fineness = 0.4f }.Paint(White).Block(0f, 0.45f, 0f, 0.9f, 0.4f, 0.3f);
        foreach (var x in (float[])[-0.36f, 0.36f])
            foreach (var z in (float[])[-0.1f, 0.1f]) card.Block(x, 0f, z, 0.09f, 0.46f, 0.09f);
        card.Block(0.48f, 0.75f, 0f, 0.2f, 0.45f, 0.16f).Block(0.62f, 1.05f, 0f, 0.4f, 0.18f, 0.16f).Paint(TownParts.Ink);
        for (var line = 0; line < 3; line++) card.Block(-0.05f, 0.54f + line * 0.09f, -0.152f, 0.6f - line * 0.12f, 0.025f, 0.01f);
        town.Memory("Paper horse", CollectibleType.Job, card, at, picture);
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
        town.Memory("Letter box", CollectibleType.ToMum, card.At(0f, 0f, 0f), at, picture);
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
        town.Memory("Toy train", CollectibleType.ByeRuzi, card, at, picture);
    }

    private static void Memory(this Scenery town, string name, CollectibleType type, Card card, Vector3 at, Vector3 picture)
    {
        var thing = town.Place(name, card, at);
        town.Solid(thing.Below("Foot"), new Vector3(-0.35f, 0f, -0.2f), new Vector3(0.35f, 1f, 0.2f));
        var struck = town.Strikeable(thing, Vector3.Up * 0.7f, new Vector3(1.3f, 1.4f, 1.1f), StrikeEffect2.ParticleDust).Once().Struck;
        town.Photograph(type, picture, struck);
    }
}
