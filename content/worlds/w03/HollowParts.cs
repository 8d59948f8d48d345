using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;
using static Vimbrel.Content.Nights;

namespace Vimbrel.Content.W03;

/// <summary>Builds the props and characters of the hollow, such as umbrellas, unlit lamps and boxes of paper flowers.</summary>
internal static class HollowParts
{
    /// <summary>The colour of warm light, which marks safe ground.</summary>
    public static readonly Color Warm = Nights.Warm;

    /// <summary>Colours of the two special umbrellas: a small yellow one, and a red one that moves on when the hero hits it.</summary>
    public static readonly Color Yellow = new(1f, 0.80f, 0.26f), Scarlet = new(0.90f, 0.28f, 0.34f);

    private static readonly Color Black = new(0.16f, 0.14f, 0.24f), Coat = new(0.30f, 0.30f, 0.46f), Face = new(0.95f, 0.88f, 0.78f);

    /// <summary>Adds an open umbrella, twice as tall as the hero. A strip of the steps behind it stays dry.</summary>
    /// <param name="moves">Whether the umbrella can move, together with its shadow and the dry strip of ground.</param>
    public static SceneObject Umbrella(this Scenery stair, string name, Vector3 at, Color? cloth = null, float dry = 0f,
        bool moves = false)
    {
        var color = cloth ?? Black;
        var card = new Card { Fineness = 0.5f }.Paint(stair.Palette.Gold).Cone(6, 0.05f, 0.05f, 0f, 2.5f).Paint(color);
        // The umbrella leans against the wind and rain.
        card.At(new Vector3(0f, 1.35f, 0.1f), Quaternion.Euler(14f, 0f, 0f));
        for (var i = 0; i < 8; i++)
            card.Paint(Color.Lerp(color, Color.White, i % 2 == 0 ? 0.16f : 0.04f)).Side(Rib(i, 1.15f, 0f), Rib(i + 1, 1.15f, 0f),
                Rib(i + 1, 0.7f, 0.5f), Rib(i, 0.7f, 0.5f)).Side(Rib(i, 0.7f, 0.5f), Rib(i + 1, 0.7f, 0.5f), Vector3.Up * 0.78f);
        card.Paint(stair.Palette.Gold).Cone(6, 0.05f, 0f, 0.74f, 1.05f);
        var thing = stair.Place(name, card, at);
        if (moves) thing.Add<BlobShadowCreator>().blobShadowTemplate = FoeEffects.Shadow!;
        else stair.Light.Shade(at, 0.5f);
        if (dry > 0f) Strip(name + " dry", at, dry).SetParent(moves ? thing.Transform : null);
        return thing;
    }

    /// <summary>Adds a strip of light on the steps, which marks where neither waves nor rain reach the hero.</summary>
    private static Transform Strip(string name, Vector3 at, float length)
    {
        var light = new SceneObject(name) { Transform = { Position = at + new Vector3(0f, 1f, -length / 2f) } }.Add<Projector>();
        light.Transform.Rotation = Quaternion.LookRotation(Vector3.Down, Vector3.Forward);
        light.Material = new Material("Level/Decal") { Name = "Dry", Color = new Color(0.86f, 0.82f, 0.94f, 0.34f) };
        light.Material.SetTexture("_ShadowTex", Soft("Dry", static (x, y) => Math.Min(1f - MathF.Abs(x), (1f - MathF.Abs(y)) * 3f) * 4f));
        light.OrthographicSize = length / 2f;
        light.AspectRatio = 1.8f / length;
        light.Far = 6f;
        light.IgnoredLayers = 1 << GameLayers.Player | 1 << GameLayers.Agent;
        return light.Transform;
    }

    /// <summary>Adds an unlit lamp, which a hit lights. Its wick glows while a hit would have an effect.</summary>
    public static Target DeadLamp(this Scenery stair, string name, Vector3 at, float radius, float height = 1.7f, float size = 1f)
    {
        var lantern = stair.NightLantern(name, at, radius, isLit: false, height, size);
        var target = stair.Strikeable(lantern.Object, new Vector3(0f, 0.7f, 0f), new Vector3(0.7f, 1.6f, 0.7f), StrikeEffect2.HitSpark,
            StrikeEffect2.SoundHitTin).Once();
        var lamp = lantern.Object.GetInChildren<NightLamp>()!;
        lamp.wick = lantern.Object.Get<HitableStateBehaviour>()!;
        target.Struck.Then(lantern.Kindle);
        var sleeping = lantern.Object.Add<SleepingLamp>();
        (sleeping.lamp, sleeping.body, sleeping.effects) = (lamp, lamp.wick.colliders[0], FoeKit.Repel());
        sleeping.sparks = Bursts.Clash;
        return target;
    }

    /// <summary>Adds a stone flower box that is too high to climb. The chrysanthemums in it duck when a wave of darkness comes.</summary>
    /// <returns>The order that makes the flowers stand upright for good.</returns>
    public static Order FlowerBox(this Scenery stair, string name, Vector3 at, float length)
    {
        var ducks = new List<Component>();
        var chance = Scenery.ChanceOf("Flower box", at);
        var palette = stair.Palette;
        var card = new Card { Fineness = 0.5f }.Paint(palette.Stone)
            .Box(new Vector3(-length / 2f, -0.6f, -0.35f), new Vector3(length / 2f, 0.8f, 0.35f))
            .Paint(Color.Lerp(palette.Ground, Color.Black, 0.3f))
            .Box(new Vector3(-length / 2f + 0.08f, 0.8f, -0.27f), new Vector3(length / 2f - 0.08f, 0.82f, 0.27f));
        // A rim of lighter stone around the flower box, with panels below it.
        var pale = Color.Lerp(palette.Stone, palette.Path, 0.7f);
        card.Paint(pale).Box(new Vector3(-length / 2f - 0.06f, 0.66f, -0.42f), new Vector3(length / 2f + 0.06f, 0.81f, -0.3f));
        for (var x = -length / 2f + 0.12f; x < length / 2f - 0.5f; x += (length - 0.24f) / MathF.Round(length))
            card.Paint(Color.Lerp(palette.Stone, pale, 0.4f))
                .Box(new Vector3(x + 0.08f, 0.02f, -0.39f), new Vector3(x + (length - 0.24f) / MathF.Round(length) - 0.08f, 0.56f, -0.34f));
        var box = stair.Place(name, card, at);
        stair.Solid(box, new Vector3(-length / 2f, -0.6f, -0.35f), new Vector3(length / 2f, 0.8f, 0.35f));
        for (var x = -length / 2f + 0.35f; x < length / 2f; x += 0.5f)
        {
            var flower = new Card { Fineness = 0.4f }.Paint(palette.Leaves).Cone(5, 0.03f, 0.03f, 0f, 0.35f);
            var petals = Color.Lerp(palette.Blossom, Color.White, 0.5f + 0.45f * chance.Value);
            flower.Paint(petals).Cone(9, 0.05f, 0.24f, 0.3f, 0.42f, 0f, 0.3f).Paint(Color.Lerp(petals, Color.White, 0.5f))
                .Cone(7, 0.05f, 0.14f, 0.38f, 0.5f, 0f, 0.3f);
            var place = new Vector3(x + 0.1f * chance.Value, 0.8f, chance.Value * 0.3f - 0.15f);
            var nods = stair.Place($"{name} flower", flower, place, chance.Value * 360f, box.Transform).Add<Nodding>();
            nods.moment = DialogueEvent.FearofLossEvent;
            nods.depth = 0.34f;
            nods.seconds = 2.4f + chance.Value;
            ducks.Add(nods);
        }

        return stair.Still($"{name} rise", [.. ducks]);
    }

    private static readonly Clothes Waiting = new("Gentleman", Coat, Black, new Color(0.62f, 0.22f, 0.52f))
    {
        Face = Face, Hem = 0.28f, Wide = 0.2f, Brim = 0.27f, Crown = 0.36f, Top = 0.19f,
            Gait = HeroGait.Walk with { Speed = 1.36f, Round = 0.8f },
        Bearing = static pose => pose with { RightArm = new(20f, 84f, 0.62f), Blade = new(12f, 206f, 0f) },
    };

    /// <summary>Adds a gentleman who waits under his umbrella.</summary>
    public static Person Gentleman(this Scenery stair, string name, Vector3 at)
    {
        var man = new Person(Waiting, name, at, 200f);
        var umbrella = stair.Umbrella(name + "'s umbrella", default, moves: true);
        umbrella.Transform.LocalScale = Vector3.One * 0.8f;
        man.Holds(umbrella, grip: 0.15f);
        // The umbrella always leans away from the camera, whatever direction its owner faces.
        var upright = umbrella.Add<TransformLock>();
        (upright.TargetRotation, upright.lateUpdate) = (Quaternion.Euler(22f, 0f, 0f), true);
        return man;
    }

    /// <summary>Adds a wet black coat on a hook, with an envelope in its pocket.</summary>
    public static void WetCoat(this Scenery stair, Vector3 at) => stair.Place("Coat on a hook",
        new Card { Fineness = 0.4f }.Paint(stair.Palette.Wood)
        .Block(0f, 0f, 0.1f, 0.1f, 2.1f, 0.1f).Block(0f, 0f, 0.1f, 0.5f, 0.08f, 0.38f).Block(0f, 1.95f, 0f, 0.5f, 0.07f, 0.07f).Paint(Black)
        .Cutout(0.12f, new(-0.42f, 0.45f), new(-0.34f, 1.5f), new(-0.16f, 1.86f), new(0.16f, 1.86f), new(0.34f, 1.5f), new(0.42f, 0.45f))
        .Paint(Color.Lerp(Black, Color.White, 0.12f)).At(0f, 0f, -0.01f)
        .Cutout(0.14f, new(-0.36f, 0.86f), new(-0.34f, 1.12f), new(-0.08f, 1.12f), new(-0.08f, 0.86f)).At(0f, 0f, 0f)
        .Paint(Face).Block(-0.2f, 1.06f, -0.03f, 0.18f, 0.16f, 0.02f), at);

    /// <summary>Adds a lamplighter on stilts, who carries a pole with a lantern at one end and oil at the other.</summary>
    /// <returns>The object that moves the lamplighter along his path, and the lamplighter himself.</returns>
    public static (SceneObject Way, Person Man) Lamplighter(this Scenery lake, Vector3 at)
    {
        const float stilts = 0.9f, pole = stilts + 1.02f;
        var p = lake.Palette;
        var way = new SceneObject("Lamplighter") { Transform = { Position = at } };
        var man = new Person(new Clothes("Lamplighter", Color.Lerp(Coat, Warm, 0.3f), p.Cloth, p.Wood)
        {
            Face = Face, Hem = 0.16f, Brim = 0.34f, Crown = 0.16f, Top = 0.12f, Stilts = stilts,
            Gait = HeroGait.Walk with { Speed = 1.2f, Round = 1.1f, Lift = 0.16f },
            // The lamplighter's stilts stay vertical while he walks.
            Bearing = static pose => pose with
            {
                LeftSole = default, RightSole = default, LeftArm = new(76f, 92f, 0.9f), RightArm = new(76f, 92f, 0.9f),
            },
        }, "Lamplighter himself", at, 0f);
        man.Transform.SetParent(way.Transform);
        var load = new Card { Fineness = 0.4f }.Paint(p.Wood).Beam(new Vector3(1.5f, pole, 0.02f), new Vector3(-2f, pole, 0.02f), 0.06f)
            .Beam(new Vector3(1.45f, pole, 0f), new Vector3(1.45f, pole - 0.5f, 0f), 0.025f)
            .Beam(new Vector3(-1.95f, pole, 0f), new Vector3(-1.95f, pole - 0.4f, 0f), 0.025f).Paint(p.Gold)
            .At(1.45f, pole - 0.8f, 0f).Cone(8, 0.12f, 0.16f, 0f, 0.2f).Cone(8, 0.16f, 0.05f, 0.2f, 0.32f).At(0f, 0f, 0f);
        Lantern(load, new Vector3(-1.95f, pole - 0.8f, 0f));
        lake.Place("Pole with a lantern", load, default, 0f, way.Transform);
        return (way, man);
    }

    /// <summary>Adds a lady with a lantern.</summary>
    public static (SceneObject Way, Person Woman) Lady(this Scenery lake, Vector3 at)
    {
        var p = lake.Palette;
        var way = new SceneObject("Lady") { Transform = { Position = at } };
        var woman = new Person(new Clothes("Lady", Color.Lerp(p.Blossom, Color.White, 0.15f), p.Roofs[0], p.Gold)
        {
            Face = Face, Hem = 0.53f, Wide = 0.36f, Brim = 0.36f, Crown = 0.12f, Top = 0.14f,
            Gait = HeroGait.Walk with { Speed = 1.2f, Round = 0.8f },
            // In this pose, the lady points to the petals in front of her, which are dark while the hero blocks the light.
            Bearing = static pose => pose with
            {
                RightArm = new(20f, 62f, 0.74f), LeftArm = new(8f, 80f, 0.98f), Look = pose.Look + new Vector3(-4f, 0f, 0f),
            },
        }, "Lady herself", at, 104f);
        woman.Transform.SetParent(way.Transform);
        var lantern = new Card { Fineness = 0.4f };
        Lantern(lantern, new Vector3(0f, -0.46f, 0.04f));
        lake.Place("Her lantern", lantern, default, 0f, woman.Figure.Point("RightHand"));
        return (way, woman);
    }

    /// <summary>Adds an angler, who sits on a box and holds his rod over the lake.</summary>
    public static Person Angler(this Scenery lake, Vector3 at)
    {
        var p = lake.Palette;
        var man = new Person(new Clothes("Angler", p.Cloth, Color.Lerp(p.Gold, p.Wood, 0.4f), p.Wood)
        {
            Face = Face, Brim = 0.40f, Crown = 0.14f, Top = 0.1f,
            Bearing = static pose => pose with
            {
                Hips = new(0f, -0.20f, -0.2f), HipsTurn = default, LeftFoot = new(-0.13f, 0f, 0.2f), RightFoot = new(0.13f, 0f, 0.16f),
                LeftSole = default, RightSole = default, RightArm = new(6f, 70f, 0.7f), LeftArm = new(4f, 58f, 0.7f),
                    Blade = new(0f, 128f, 0f),
            },
        }, "Angler", at, 165f);
        lake.Place("His box", new Card { Fineness = 0.4f }.Paint(p.Wood).Block(0f, 0f, 0f, 0.5f, 0.36f, 0.4f).Paint(p.Gold)
            .Block(0f, 0.14f, 0f, 0.52f, 0.05f, 0.42f), at + new Vector3(0f, 0f, 0.2f));
        var rod = lake.Place("His rod", new Card { Fineness = 0.4f }.Paint(p.Wood).Cone(5, 0.025f, 0.008f, 0f, 2.1f), default);
        man.Holds(rod, grip: 0.2f);
        var cork = lake.Place("His float", new Card { Fineness = 0.4f }.Paint(p.Gold).Cone(8, 0.07f, 0.07f, 0f, 0.08f).Paint(p.Cloth)
            .Cone(8, 0.07f, 0f, 0.08f, 0.2f), new Vector3(at.x + 0.3f, 0f, at.z - 1.7f)).Add<MoveSine>();
        (cork.moveAmount, cork.speed) = (Vector3.Down * 0.06f, 2.1f);
        var ring = lake.Place("Ring round his float", new Card { Fineness = 0.4f }.Paint(Color.Lerp(p.Foam, p.Sky[^1], 0.45f))
            .Ring(0.28f, 0.31f, 24),
            new Vector3(at.x + 0.3f, 0.01f, at.z - 1.7f)).Add<ScaleMultiplyCurve>();
        (ring.curve, ring.speed) = (new Curve(new CurveKey(0f, 0.5f), new CurveKey(1f, 1.7f)) { wrapAfter = CurveWrap.Loop }, 1f / 3f);
        var line = new SceneObject("His line").Add<LineRenderer>();
        (line.StartWidth, line.EndWidth) = (0.018f, 0.018f);
        line.Object.Add<LineRendererPointTransforms>().lineRendererPoints =
            [rod.Below("Tip", Vector3.Up * 2.1f).Transform, cork.Object.Below("Eye", Vector3.Up * 0.2f).Transform];
        return man;
    }

    /// <summary>Adds a bench, seen from behind, with an instrument leaning on it.</summary>
    public static void Bench(this Scenery lake, Vector3 at, float degrees)
    {
        var p = lake.Palette;
        var card = new Card { Fineness = 0.4f }.Paint(Black);
        foreach (var x in (float[])[-0.75f, 0.75f]) card.Block(x, 0f, 0f, 0.08f, 0.9f, 0.1f).Block(x, 0f, 0.45f, 0.08f, 0.42f, 0.1f);
        card.Paint(Color.Lerp(p.Wood, p.Path, 0.35f)).Block(0f, 0.42f, 0.24f, 1.8f, 0.06f, 0.5f).Block(0f, 0.6f, 0f, 1.8f, 0.12f, 0.05f)
            .Block(0f, 0.8f, 0f, 1.8f, 0.12f, 0.05f).Paint(p.Blossom).At(new Vector3(-0.55f, 0.66f, 0.2f), Quaternion.Euler(0f, 0f, 14f))
            .Cutout(0.09f, RoundCards.Disc(12, 0.2f)).At(new Vector3(-0.6f, 0.88f, 0.2f), Quaternion.Euler(0f, 0f, 14f))
                .Cutout(0.09f, RoundCards.Disc(12, 0.14f))
            .Paint(p.Wood).Block(0f, 0.08f, -0.02f, 0.05f, 0.5f, 0.05f);
        lake.Solid(lake.Place("Bench", card.At(0f, 0f, 0f), at, degrees), new Vector3(-0.9f, 0f, -0.1f), new Vector3(0.9f, 0.9f, 0.5f));
    }

    /// <summary>
    /// Adds a strip of light on the ground. If <paramref name="side"/> is 1, the strip is in front of the object; if it is -1, behind it.
    /// </summary>
    public static Projector Beam(this Scenery lake, Transform from, float side)
    {
        var light = new SceneObject(side > 0f ? "Beam" : "Other beam").Add<Projector>();
        light.Transform.SetParent(from, keepWorldPlacement: false);
        light.Transform.LocalPosition = new Vector3(0f, 0.4f, side * 4.4f);
        light.Transform.LocalRotation = Quaternion.LookRotation(Vector3.Down, Vector3.Forward);
        light.Material = new Material("Level/Decal") { Name = "Beam", Color = Warm with { a = 0.45f } };
        light.Material.SetTexture("_ShadowTex", Soft("Beam", static (x, y) => Math.Min(1f - MathF.Abs(x), (1f - MathF.Abs(y)) * 3f) * 2f));
        light.OrthographicSize = 3.4f;
        light.AspectRatio = 0.42f;
        light.Far = 3f;
        return light;
    }

    private static void Lantern(Card card, Vector3 at) => card.Paint(Black).Block(at.x, at.y, at.z, 0.24f, 0.04f, 0.24f).Shine(Warm)
        .Block(at.x, at.y + 0.04f, at.z, 0.18f, 0.26f, 0.18f).Paint(Black).Block(at.x, at.y + 0.3f, at.z, 0.26f, 0.05f, 0.26f);

    private static Vector3 Rib(int index, float radius, float height)
    {
        var (sin, cos) = MathF.SinCos(-index * MathF.Tau / 8f);
        return new Vector3(cos * radius, height, sin * radius);
    }
}
