using Engine;

namespace Vimbrel.Content;

/// <summary>Adds chests and shelves that contain items or stars.</summary>
public static class Chests
{
    /// <summary>
    /// Adds a hip-high chest that looks like a matchbox. The hero can pull out its drawer once, which releases the given number of
    /// experience stars.
    /// </summary>
    /// <returns>The drawer. Its <see cref="Moving.Opened"/> signal can trigger further orders.</returns>
    public static Moving Chest(this Scenery scenery, string name, Vector3 at, float degrees = 0f, int stars = 0)
    {
        const float half = 0.62f, high = 0.62f, deep = 0.44f, wall = 0.05f, pull = 0.5f;
        var palette = scenery.Palette;
        var sleeve = new Card { Fineness = 0.4f }.Paint(palette.Cloth).Box(new Vector3(-half, high, -deep),
            new Vector3(half, high + wall, deep))
            .Box(new Vector3(-half, 0f, -deep), new Vector3(half, wall, deep));
        foreach (var side in (float[])[-1f, 1f])
            sleeve.Paint(Color.Lerp(palette.Wood, Color.Black, 0.35f)).Block(side * half, 0f, 0f, wall, high + wall, deep * 2f);
        // Adds a star to the lid. It is the emblem of the theatre's maker.
        sleeve.Paint(palette.Gold);
        for (var ray = 0; ray < 4; ray++)
            sleeve.At(0f, high + wall + 0.005f, 0f, ray * 45f).Box(new Vector3(-0.2f, 0f, -0.035f), new Vector3(0.2f, 0.012f, 0.035f));
        var chest = scenery.Place(name, sleeve.At(0f, 0f, 0f), at, degrees);
        scenery.Solid(chest, new Vector3(-half, 0f, -deep), new Vector3(half, high, deep));
        scenery.Light.Shade(at, 0.9f);

        var tray = new Card { Fineness = 0.4f }.Paint(Color.Lerp(palette.Path, Color.White, 0.35f))
            .Block(0f, wall, -deep + 0.03f, (half - wall) * 2f, high - wall, 0.06f)
            .Block(0f, wall, 0f, (half - wall) * 2f, 0.04f, deep * 2f - 0.1f)
            .Block(-half + 0.09f, wall, 0f, 0.05f, high - 0.16f, deep * 1.9f)
            .Block(half - 0.09f, wall, 0f, 0.05f, high - 0.16f, deep * 1.9f).Paint(palette.Gold)
            .Block(0f, 0.3f, -deep - 0.03f, 0.2f, 0.1f, 0.08f);
        var drawer = new Moving(scenery.Place(name + " drawer", tray, default, 0f, chest.Transform), Vector3.Back * pull, there: 0.45f)
            .Heard("DrawerOut");

        var hand = Starters.OneHand(chest, UseType.Grab, deep, "OBJECT_MATCHBOX", "ACTION_PULL");
        hand.Opens(drawer).Begins.Then(hand.Rest);
        if (stars > 0) drawer.Opened.Then(scenery.Spill(name + " stars", at + Vector3.Up * 0.5f, stars));
        return drawer;
    }

    /// <summary>Adds a niche behind a wall of loose stones, with a chest inside. The hero can break the wall with his sword.</summary>
    /// <param name="at">Centre of the niche's opening, which faces the camera.</param>
    public static Moving HiddenChest(this Scenery scenery, string name, Vector3 at, int stars)
    {
        const float half = 0.95f, deep = 1.75f;
        scenery.CrackedWall(name + " wall", at, width: half * 2f);
        scenery.Walk(name, at.x - 0.6f, at.z - 0.7f, at.x + 0.6f, at.z + 0.75f, at.y);
        foreach (var side in (float[])[-half - 0.1f, half + 0.1f])
            scenery.Wall($"{name} side", at + new Vector3(side, 0f, -0.1f), at + new Vector3(side, 0f, deep), 1.3f);
        return scenery.Chest(name, at + Vector3.Forward * (deep - 0.45f), 0f, stars);
    }
}
