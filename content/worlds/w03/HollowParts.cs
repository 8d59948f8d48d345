using System;
using Engine;
using static Vimbrel.Content.Nights;

namespace Vimbrel.Content;

/// <summary>What stands about in the hollow: umbrellas, lamps that wait to be lit, boxes of paper flowers, people who wait.</summary>
internal static class HollowParts
{
    /// <summary>Where this shines, one is safe.</summary>
    public static readonly Color Warm = Nights.Warm;

    private static readonly Color Black = new(0.16f, 0.14f, 0.24f), Yellow = new(1f, 0.80f, 0.26f), Coat = new(0.30f, 0.30f, 0.46f),
        Face = new(0.95f, 0.88f, 0.78f);

    /// <summary>Open, and twice as tall as the knight. A dry strip runs down the steps behind it.</summary>
    public static SceneObject Umbrella(this Scenery stair, string name, Vector3 at, bool isYellow = false, float dry = 0f)
    {
        var color = isYellow ? Yellow : Black;
        var card = new Card { Fineness = 0.5f }.Paint(stair.Palette.Gold).Cone(6, 0.05f, 0.05f, 0f, 2.5f).Paint(color);
        // Seen from the front it leans against the weather.
        card.At(new Vector3(0f, 1.35f, 0.1f), Quaternion.Euler(14f, 0f, 0f));
        for (var i = 0; i < 8; i++)
            card.Paint(Color.Lerp(color, Color.White, i % 2 == 0 ? 0.16f : 0.04f)).Side(Rib(i, 1.15f, 0f), Rib(i + 1, 1.15f, 0f),
                Rib(i + 1, 0.7f, 0.5f), Rib(i, 0.7f, 0.5f)).Side(Rib(i, 0.7f, 0.5f), Rib(i + 1, 0.7f, 0.5f), Vector3.Up * 0.78f);
        card.Paint(stair.Palette.Gold).Cone(6, 0.05f, 0f, 0.74f, 1.05f);
        var thing = stair.Place(name, card, at);
        stair.Light.Shade(at, 0.5f);
        if (dry > 0f) stair.Strip(name + " dry", at, dry);
        return thing;
    }

    /// <summary>Lies on the steps where no wave and no rain comes.</summary>
    private static void Strip(this Scenery stair, string name, Vector3 at, float length)
    {
        var light = new SceneObject(name) { Transform = { Position = at + new Vector3(0f, 1f, -length / 2f) } }.Add<Projector>();
        light.Transform.Rotation = Quaternion.LookRotation(Vector3.Down, Vector3.Forward);
        light.Material = new Material("Level/Decal") { Name = "Dry", Color = new Color(0.86f, 0.82f, 0.94f, 0.34f) };
        light.Material.SetTexture("_ShadowTex", Soft("Dry", static (x, y) => Math.Min(1f - MathF.Abs(x), (1f - MathF.Abs(y)) * 3f) * 4f));
        (light.OrthographicSize, light.AspectRatio, light.Far) = (length / 2f, 1.8f / length, 6f);
        light.IgnoredLayers = 1 << GameLayers.Player | 1 << GameLayers.Agent;
    }

    /// <summary>A lamp that is out until somebody strikes it.</summary>
    public static Target DeadLamp(this Scenery stair, string name, Vector3 at, float radius, float height = 1.7f)
    {
        var lantern = stair.NightLantern(name, at, radius, isLit: false, height);
        var target = stair.Strikeable(lantern.Object, new Vector3(0f, 0.7f, 0f), new Vector3(0.7f, 1.6f, 0.7f), StrikeEffect2.HitSpark)
            .Once();
        target.Struck.Then(lantern.Kindle);
        return target;
    }

    /// <summary>A stone box of chrysanthemums, too high to climb.</summary>
    public static void FlowerBox(this Scenery stair, string name, Vector3 at, float length)
    {
        var chance = Scenery.ChanceOf("Flower box", at);
        var palette = stair.Palette;
        var card = new Card { Fineness = 0.5f }.Paint(palette.Stone)
            .Box(new Vector3(-length / 2f, -0.6f, -0.35f), new Vector3(length / 2f, 0.8f, 0.35f))
            .Paint(Color.Lerp(palette.Ground, Color.Black, 0.3f))
            .Box(new Vector3(-length / 2f + 0.08f, 0.8f, -0.27f), new Vector3(length / 2f - 0.08f, 0.82f, 0.27f));
        var box = stair.Place(name, card, at);
        stair.Solid(box, new Vector3(-length / 2f, -0.6f, -0.35f), new Vector3(length / 2f, 0.8f, 0.35f));
        for (var x = -length / 2f + 0.35f; x < length / 2f; x += 0.5f)
        {
            var flower = new Card { Fineness = 0.4f }.Paint(palette.Leaves).Cone(5, 0.03f, 0.03f, 0f, 0.35f);
            var petals = Color.Lerp(palette.Blossom, Color.White, 0.3f + 0.5f * chance.Value);
            flower.Paint(petals).Cone(9, 0.05f, 0.24f, 0.3f, 0.42f, 0f, 0.3f).Paint(Color.Lerp(petals, Color.White, 0.5f))
                .Cone(7, 0.05f, 0.14f, 0.38f, 0.5f, 0f, 0.3f);
            var place = new Vector3(x + 0.1f * chance.Value, 0.8f, chance.Value * 0.3f - 0.15f);
            stair.Place($"{name} flower", flower, place, chance.Value * 360f, box.Transform);
        }
    }

    /// <summary>He has put up his umbrella, and waits.</summary>
    public static SceneObject Gentleman(this Scenery stair, string name, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f }.Paint(Black).Block(-0.12f, 0f, 0f, 0.16f, 0.3f, 0.2f)
            .Block(0.12f, 0f, 0f, 0.16f, 0.3f, 0.2f)
            .Paint(Coat).Cone(8, 0.36f, 0.2f, 0.25f, 1.1f).Paint(Face).Cone(8, 0.15f, 0.19f, 1.1f, 1.42f).Paint(Black)
            .Cone(10, 0.3f, 0.3f, 1.42f, 1.46f).Cone(10, 0.18f, 0.2f, 1.46f, 1.86f).Paint(stair.Palette.Cloth)
            .Cone(10, 0.185f, 0.19f, 1.47f, 1.55f).Paint(Black).Block(-0.07f, 1.25f, -0.19f, 0.04f, 0.06f, 0.02f)
            .Block(0.07f, 1.25f, -0.19f, 0.04f, 0.06f, 0.02f).Paint(Coat)
            .Beam(new Vector3(0.2f, 0.95f, 0f), new Vector3(0.42f, 0.8f, -0.15f), 0.12f);
        var man = stair.Place(name, card, at);
        stair.Solid(man, new Vector3(-0.3f, 0f, -0.3f), new Vector3(0.3f, 1.4f, 0.3f));
        stair.Umbrella(name + "'s umbrella", at + new Vector3(0.42f, 0.2f, -0.15f));
        return man;
    }

    /// <summary>On stilts, with a lantern on a long pole.</summary>
    public static SceneObject Wader(this Scenery lake, string name, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f }.Paint(lake.Palette.Wood).Block(-0.16f, 0f, 0f, 0.07f, 1f, 0.07f)
            .Block(0.16f, 0f, 0f, 0.07f, 1f, 0.07f);
        Dress(card, 0.9f, Color.Lerp(Coat, Warm, 0.3f), lake.Palette.Cloth);
        card.Paint(lake.Palette.Wood).Beam(new Vector3(-0.2f, 1.6f, -0.1f), new Vector3(-1.5f, 2.3f, -0.1f), 0.05f);
        Lantern(card, new Vector3(-1.5f, 1.8f, -0.1f));
        return lake.Place(name, card, at);
    }

    /// <summary>A lady with a lantern, who looks past everybody.</summary>
    public static SceneObject Waiting(this Scenery lake, string name, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f }.Paint(lake.Palette.Blossom).Cone(10, 0.46f, 0.16f, 0f, 0.9f);
        Dress(card, 0.05f, lake.Palette.Blossom, lake.Palette.Roofs[0]);
        Lantern(card, new Vector3(0.42f, 0.55f, -0.16f));
        return lake.Place(name, card, at);
    }

    /// <summary>He sits on a box and holds his rod over the ink.</summary>
    public static SceneObject Angler(this Scenery lake, string name, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f }.Paint(lake.Palette.Wood).Block(0f, 0f, 0f, 0.6f, 0.35f, 0.5f);
        Dress(card, 0.1f, lake.Palette.Cloth, Color.Lerp(lake.Palette.Gold, lake.Palette.Wood, 0.4f));
        card.Paint(lake.Palette.Wood).Beam(new Vector3(0.2f, 0.7f, -0.2f), new Vector3(1.4f, 1.7f, -0.3f), 0.04f).Paint(Face)
            .Beam(new Vector3(1.4f, 0.02f, -0.3f), new Vector3(1.4f, 1.7f, -0.3f), 0.012f);
        return lake.Place(name, card, at);
    }

    /// <summary>A strip of light that lies on the ground ahead of something, or behind it.</summary>
    public static Projector Beam(this Scenery lake, Transform from, float side)
    {
        var light = new SceneObject(side > 0f ? "Beam" : "Other beam").Add<Projector>();
        light.Transform.SetParent(from, keepWorldPlacement: false);
        light.Transform.LocalPosition = new Vector3(0f, 0.4f, side * 4.4f);
        light.Transform.LocalRotation = Quaternion.LookRotation(Vector3.Down, Vector3.Forward);
        light.Material = new Material("Level/Decal") { Name = "Beam", Color = Warm with { a = 0.45f } };
        light.Material.SetTexture("_ShadowTex", Soft("Beam", static (x, y) => Math.Min(1f - MathF.Abs(x), (1f - MathF.Abs(y)) * 3f) * 2f));
        (light.OrthographicSize, light.AspectRatio, light.Far) = (3.4f, 0.42f, 3f);
        return light;
    }

    private static void Dress(Card card, float foot, Color coat, Color hat) =>
        card.Paint(coat).Cone(8, 0.32f, 0.18f, foot + 0.2f, foot + 1f).Paint(Face)
        .Cone(8, 0.14f, 0.18f, foot + 1f, foot + 1.3f).Paint(hat).Cone(10, 0.32f, 0.2f, foot + 1.3f, foot + 1.38f)
        .Cone(10, 0.18f, 0.05f, foot + 1.38f, foot + 1.66f)
        .Paint(Black).Block(-0.07f, foot + 1.14f, -0.18f, 0.04f, 0.06f, 0.02f).Block(0.07f, foot + 1.14f, -0.18f, 0.04f, 0.06f, 0.02f);

    private static void Lantern(Card card, Vector3 at) => card.Paint(Black).Block(at.x, at.y, at.z, 0.24f, 0.04f, 0.24f).Shine(Warm)
        .Block(at.x, at.y + 0.04f, at.z, 0.18f, 0.26f, 0.18f).Paint(Black).Block(at.x, at.y + 0.3f, at.z, 0.26f, 0.05f, 0.26f);

    private static Vector3 Rib(int index, float radius, float height)
    {
        var (sin, cos) = MathF.SinCos(-index * MathF.Tau / 8f);
        return new Vector3(cos * radius, height, sin * radius);
    }
}
