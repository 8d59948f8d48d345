using Engine;

namespace Vimbrel.Content;

/// <summary>Somebody like a kettle: red hot and whistling until he gets ice for his lid.</summary>
public sealed class Kettle : Machine
{
    private static readonly InventoryItemType[] Ice =
        [InventoryItemType.ICECUBES, InventoryItemType.ICECUBES_02, InventoryItemType.ICECUBES_03, InventoryItemType.ICECUBES_04];

    private readonly Socket lid;

    /// <param name="scenery">The room.</param>
    /// <param name="name">His name.</param>
    /// <param name="at">Where he sits.</param>
    /// <param name="story">Where the story notes that he has cooled down.</param>
    /// <param name="sleeps">He sleeps so soundly that one can take his ice again.</param>
    public Kettle(Scenery scenery, string name, Vector3 at, Variable story, bool sleeps = false)
        : base(scenery.Place(name, Look(scenery.Palette, new Color(0.80f, 0.52f, 0.34f), false), at))
    {
        scenery.Light.Lamp(at + new Vector3(0f, 0.7f, -0.6f), 2.2f, new Color(1f, 0.45f, 0.22f), 0.5f);
        scenery.Solid(Object, new Vector3(-0.6f, 0f, -0.6f), new Vector3(0.6f, 1.2f, 0.6f));
        var hot = scenery.Place(name + " hot", Look(scenery.Palette, new Color(1f, 0.36f, 0.16f), true), Vector3.Zero, 0f, Transform);
        hot.Transform.LocalScale = Vector3.One * 1.02f;
        var glow = hot.Add<RendererPingable>();
        glow.active = true;
        lid = Object.Takes(new Vector3(0f, 1.2f, 0f), new Vector3(0f, 0f, -1.15f), "OBJECT_KETTLEGUY", sleeps, Ice);
        var noted = Part<VariablePingable>(Transform, name + " is cool");
        noted.variable = story;
        var ticks = Object.Voice("IceDrop");
        lid.Filled.Then(ticks.Play, Object.Voice("Steam").Play.After(0.2f), Order.Switch(glow, false).After(0.5f), Order.Number(noted, 1));
    }

    /// <summary>He has got ice.</summary>
    public Signal Cools => lid.Filled;

    internal static Card Look(Palette palette, Color body, bool steams)
    {
        var card = new Card { Fineness = 0.4f }.Paint(TownParts.Soot).Block(-0.28f, 0f, 0f, 0.2f, 0.2f, 0.3f)
            .Block(0.28f, 0f, 0f, 0.2f, 0.2f, 0.3f)
            .Paint(body).Cone(14, 0.48f, 0.72f, 0.16f, 0.45f).Paint(Color.Lerp(body, Color.White, 0.08f))
            .Cone(14, 0.72f, 0.66f, 0.45f, 0.85f)
            .Cone(14, 0.66f, 0.40f, 0.85f, 1.15f).Paint(palette.Gold).Cone(14, 0.44f, 0.34f, 1.15f, 1.24f)
            .Beam(new Vector3(0.6f, 0.6f, -0.1f), new Vector3(1.0f, 1.1f, -0.2f), 0.2f);
        foreach (var x in (float[])[-0.24f, 0.24f])
        {
            Card On(int layer, float degrees) =>
                card.At(new Vector3(x, 0.74f, -0.70f - 0.02f * layer), Quaternion.AngleAxis(degrees, Vector3.Back));
            On(0, 0f).Paint(palette.Gold).Cutout(0.1f, RoundCards.Disc(14, 0.19f));
            On(1, 0f).Paint(TownParts.Cream).Cutout(0f, RoundCards.Disc(14, 0.15f));
            On(2, (x > 0f ? -1f : 1f) * (steams ? 40f : 100f)).Paint(TownParts.Ink)
                .Cutout(0f, new(-0.03f, -0.03f), new(0f, 0.13f), new(0.03f, -0.03f));
        }

        // Steam in white rings.
        for (var i = 0; steams && i < 3; i++)
            card.At(new Vector3(1.05f + i * 0.08f, 1.3f + i * 0.36f, -0.2f), Quaternion.Euler(14f, 0f, 0f)).Paint(TownParts.Cream)
                .Ring(0.10f + i * 0.07f, 0.18f + i * 0.10f, 14);
        return card.At(0f, 0f, 0f);
    }
}
