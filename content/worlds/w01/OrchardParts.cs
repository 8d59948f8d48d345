using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W01;

/// <summary>
/// Builds the last lawn of the orchard, which the demo uses, too: a giant tree, a nest on a thread, and flowers that heal.
/// </summary>
internal static class OrchardParts
{
    /// <summary>The colours of sunrise: golden light from the left, and dew.</summary>
    public static readonly Palette Sunrise = Palette.Meadow with
    {
        Ground = new Color(0.60f, 0.76f, 0.40f), LightWash = new Color(1.14f, 1.04f, 0.84f), MiddleWash = new Color(0.90f, 0.80f, 0.76f),
        ShadeWash = new Color(0.50f, 0.52f, 0.70f),
        Sky = [new(1f, 0.90f, 0.62f), new(1f, 0.78f, 0.56f), new(0.98f, 0.84f, 0.68f), new(0.62f, 0.80f, 0.84f)],
    };

    /// <summary>Two opposite corners of the area in which spiders land and which they don't leave.</summary>
    public static readonly Vector3 LawnLow = new(39f, 0f, 1f), LawnHigh = new(50.8f, 2f, 9.6f);

    /// <summary>Sets long shadows, and adds two ranges of misty hills behind the trees.</summary>
    public static void Morning(this Scenery orchard, float middle)
    {
        orchard.Light.Shadows = new Vector3(1.2f, 0f, -1.3f);
        orchard.Backdrop(new Vector3(middle, 0f, 40f));
        orchard.Hills(new Vector3(middle - 2f, -3.6f, 18f), 96f, 2.4f, new Color(0.66f, 0.84f, 0.90f), 5);
        orchard.Hills(new Vector3(middle + 3f, -1.7f, 14.4f), 96f, 2.2f, new Color(0.50f, 0.76f, 0.56f), 8);
    }

    /// <summary>Adds the ground, hedges and background from the brook to the ring of flowers.</summary>
    public static void LastLawn(this Scenery orchard)
    {
        orchard.Walk("Third lawn", 39.25f, 1f, 50.6f, 8.8f, 0f);
        orchard.Walk("Gateway", 50.6f, 4f, 52f, 7f, 0f);
        orchard.Walk("Ring", 52f, 1f, 58.6f, 9f, 0f);
        orchard.Lawn(new Vector3(39.2f, 0f, 1f), new Vector3(50.6f, 0f, 9.6f));
        orchard.Hedge(new Vector3(52f, 0f, 10.4f), new Vector3(64f, 0f, 10.4f), 1.1f, trees: true, fruit: orchard.Palette.Cloth);
        orchard.Hedge(new Vector3(51.3f, 0f, 1.2f), new Vector3(51.3f, 0f, 2.6f), 0.8f);
        orchard.Hedge(new Vector3(51.3f, 0f, 8.2f), new Vector3(51.3f, 0f, 10f), 0.9f);
        orchard.Flowers(new Vector3(54f, 0f, 2f), 1f, 16);
    }

    public static void OldTree(this Scenery orchard, Vector3 at)
    {
        var palette = orchard.Palette;
        var chance = Scenery.ChanceOf("Old tree", at);
        Color leaves = Color.Lerp(palette.Leaves, palette.Ground, 0.45f), light = Color.Lerp(leaves, palette.Gold, 0.3f);
        var card = new Card { Fineness = 0.6f }.Paint(palette.Wood).Cone(9, 0.62f, 0.34f, 0f, 2.4f, 0f, 0.08f)
            .Beam(new Vector3(0f, 1.9f, 0f), new Vector3(-1.5f, 3.2f, 0f), 0.3f)
            .Beam(new Vector3(0f, 1.9f, 0f), new Vector3(1.5f, 3.3f, 0f), 0.3f);
        foreach (var (x, y, z, radius) in ((float, float, float, float)[])[(-1.8f, 3.3f, 0.2f, 1.25f), (1.9f, 3.4f, 0.2f, 1.3f),
            (0f, 4.1f, 0.5f, 1.7f), (0.3f, 3f, -0.3f, 0.95f)])
            card.Ball(new Vector3(x, y, z), radius, Color.Lerp(leaves, light, chance.Value))
                .Fruit(chance, new Vector3(x, y, z), radius, (int)(radius * 7f), 0.17f, palette.Cloth);
        var tree = orchard.Place("Old tree", card, at);
        orchard.Solid(tree, new Vector3(-0.6f, 0f, -0.5f), new Vector3(0.6f, 3f, 0.5f));
        orchard.Light.Shade(at, 2.2f);
        orchard.Light.Tall(at, 4.4f, 2.4f);

        var ladder = new Card { Fineness = 0.8f }.Paint(palette.Gold);
        foreach (var x in (float[])[0f, 0.55f]) ladder.Beam(new Vector3(x, 0f, 0f), new Vector3(x, 3.2f, 0f), 0.09f);
        for (var y = 0.3f; y < 3.1f; y += 0.4f) ladder.Beam(new Vector3(0f, y, 0f), new Vector3(0.55f, y, 0f), 0.07f);
        orchard.Place("Ladder", ladder, at + new Vector3(0.9f, 0f, -1.1f)).Transform.LocalRotation = Quaternion.Euler(14f, 0f, 9f);

        var basket = new Card { Fineness = 0.5f }.Paint(palette.PathAccent).Cone(12, 0.36f, 0.5f, 0f, 0.42f, 0f, 0.06f).Paint(palette.Wood)
            .Cone(12, 0.52f, 0.52f, 0.38f, 0.46f);
        for (var i = 0; i < 6; i++)
            basket.Ball(new Vector3(MathF.Sin(i * 1.05f) * 0.26f, 0.52f, MathF.Cos(i * 1.05f) * 0.26f), 0.16f, palette.Cloth);
        orchard.Place("Basket", basket.Ball(new Vector3(0f, 0.66f, 0f), 0.17f, palette.Cloth), at + new Vector3(-1.2f, 0f, -0.9f));
        orchard.Light.Shade(at + new Vector3(-1.2f, 0f, -0.9f), 0.9f);
    }

    /// <summary>Adds branches with apples in the upper corners of the screen.</summary>
    public static void AppleBranches(this Scenery orchard)
    {
        var palette = orchard.Palette;
        Color dark = Color.Lerp(palette.Leaves, new Color(0.05f, 0.16f, 0.22f), 0.62f), light = Color.Lerp(palette.Leaves, dark, 0.3f);
        orchard.Corners((card, side, chance) =>
        {
            card.Twig(chance, new Vector2(side, 0.1f), new Vector2(-side * 3.6f, -0.2f), 0.8f, dark, light);
            card.Twig(chance, new Vector2(side * 0.2f, 0.4f), new Vector2(-side * 0.5f, -2f), 0.75f, dark, light);
            card.Twig(chance, new Vector2(side * 0.2f, 0.2f), new Vector2(-side * 1.7f, -0.9f), 0.8f, dark, light);
            foreach (var (x, y) in ((float, float)[])[(1.5f, -1.25f), (0.55f, -2.1f)])
                card.Ball(new Vector3(-side * x, y, -0.5f), 0.3f, Color.Lerp(palette.Cloth, dark, 0.25f),
                    Color.Lerp(palette.Cloth, dark, 0.7f));
        });
    }

    /// <summary>Adds the giant tree, whose crown fills the top of the screen and moves with each bar of the music.</summary>
    /// <returns>The order that makes the tree's crown spring up, to be sent when the spiders' nest falls.</returns>
    public static Order BigTree(this Scenery orchard)
    {
        var palette = orchard.Palette;
        var trunk = new Card { Fineness = 0.7f }.Paint(palette.Wood).Cone(10, 1.5f, 1f, 0f, 6f, 0f, 0.08f);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.26f + 2.2f);
            trunk.Beam(new Vector3(0f, 0.7f, 0f), new Vector3(sin * 2.3f, 0f, cos * 2.3f), 0.5f);
        }

        var tree = orchard.Place("Big tree", trunk, new Vector3(46.5f, 0f, 11.2f));
        orchard.Solid(tree, new Vector3(-1.4f, 0f, -1.2f), new Vector3(1.4f, 5f, 1.2f));
        orchard.Light.Shade(new Vector3(45.5f, 0f, 9f), 5.2f, 0.55f);
        // Scraps of tissue paper that have fallen from the tree.
        var shed = new Card();
        var chance = Scenery.ChanceOf("Shed", tree.Transform.Position);
        for (var i = 0; i < 90; i++)
        {
            var at = chance.InsideUnitCircle * 5.4f;
            var size = chance.Range(0.07f, 0.16f);
            shed.At(at.x, 0.12f, at.y * 0.7f, chance.Range(0f, 180f)).Paint(Color.Lerp(palette.Cloth, palette.Gold, chance.Value * 0.5f))
                .Side(new(-size, 0f, 0f), new(0f, 0.03f, size * 0.6f), new(size, 0f, 0f), new(0f, 0.03f, -size * 0.6f));
        }

        orchard.Place("Shed tissue", shed.At(0f, 0f, 0f), new Vector3(45.2f, 0f, 5.8f));
        var crown = new Card { Fineness = 1.2f }.Ball(default, 4.5f, palette.Cloth,
            Color.Lerp(palette.Cloth, new Color(0.5f, 0.1f, 0.2f), 0.5f), 0.8f);
        var branch = new SceneObject("Branch") { Transform = { Position = new Vector3(45.5f, 5.7f, 11.6f) } };
        var turning = orchard.Place("Crown", crown, default, 0f, branch.Transform);
        turning.Add<Nodding>().depth = 0.32f;
        // The crown of the giant tree rotates a little to one side and back with each bar of the music.
        MusicBars.Add();
        var aside = Machine.Part<Aside>(branch.Transform, "Aside").Transform;
        aside.LocalRotation = Quaternion.Euler(0f, 7f, 2.5f);
        turning.Add<RotateFromStaticVec4>().rotateTarget = aside;
        return new Moving(branch, Vector3.Up * 0.9f, there: 1.4f).Ease(Interpolation.BackEaseOut).Open;
    }

    /// <summary>
    /// Adds the spiders' nest and the web that blocks the path. They hang on opposite ends of a thread over a branch, so each hit lowers
    /// the nest and raises the web. The last hit opens the path.
    /// </summary>
    /// <param name="springsUp">The order that makes the tree spring up when the nest falls.</param>
    /// <param name="blows">The numbers of the hits after which the nest tears further, counted from the first hit. After the last of these
    /// hits, the nest falls.</param>
    public static Nest Nest(this Scenery orchard, Order springsUp, params int[] blows)
    {
        var paper = new Color(0.93f, 0.90f, 0.84f);
        var bag = new Card { Fineness = 0.7f }.Ball(default, 0.8f, paper, Color.Lerp(paper, new Color(0.5f, 0.4f, 0.6f), 0.5f), 1.25f)
            .String(new Vector3(0f, 0.9f, 0f));
        bag.Paint(new Color(0.98f, 0.6f, 0.2f)).Block(0f, -0.1f, -0.8f, 0.28f, 0.28f, 0.05f);
        var hanging = new SceneObject("Nest") { Transform = { Position = new Vector3(44.5f, 1.9f, 9.5f) } };
        var thread = new SceneObject("Nest's thread");
        hanging.Transform.SetParent(thread.Transform);
        // A hit makes the nest swing away from the hero on its thread.
        var swung = hanging.Below("Swung", new Vector3(0f, 0.9f, 0f));
        var swings = new Moving(swung, default, new Vector3(-8f, 0f, 20f), there: 0.1f, back: 0.35f)
            .Ease(Interpolation.QuadraticEaseOut, Interpolation.BackEaseOut);
        var shaken = swung.Below("Shaken", new Vector3(0f, -0.9f, 0f));
        var shake = shaken.Add<ObjectShakePingable>();
        (shake.target, shake.power) = (shaken.Add<QuenbyCore.Identifiable.ControlledTransform>(), 0.16f);
        var hung = orchard.Place("Bag", bag, default, 0f, shaken.Transform);
        var breathes = hung.Add<Swaying>();
        breathes.degrees = new Vector3(3f, 0f, 5f);
        breathes.way = new Vector3(0f, 0.05f, 0f);
        breathes.seconds = 2.88f;
        var (middle, size) = (new Vector3(0f, -0.9f, -0.1f), new Vector3(1.8f, 2.8f, 1.1f));
        var target = orchard.Strikeable(hanging, middle, size, StrikeEffect2.ParticleLilacDrops, StrikeEffect2.SoundHitWeb,
            DamageType.PlayerSword);
        var held = orchard.Strikeable(hanging.Below("Held blow"), middle, size, StrikeEffect2.ParticleLilacDrops, StrikeEffect2.SoundHitWeb,
            DamageType.PlayerWindupSword);
        var sinks = new Moving(hanging, Vector3.Down * 1.1f, there: 1.5f).Ease(Interpolation.Linear);

        var web = new SceneObject("Web gate") { Transform = { Position = new Vector3(51.3f, 0f, 5.5f) } };
        var rail = new SceneObject("Web") { Transform = { Position = new Vector3(51.3f, 0f, 5.5f) } };
        Barriers.Shut(rail, new Vector3(0f, 1f, 0f), new Vector3(0.3f, 2f, 4f));
        var rises = new Moving(web, Vector3.Up * 2.4f, there: 1.5f).Ease(Interpolation.Linear).Unbars(rail);
        // When the path opens, the web flies out of view, because a web above the path would still seem to block it.
        var threads = web.Below("Threads");
        var strung = threads.Below("Strung");
        orchard.Place("Knots", Web(paper), default, 0f, strung.Transform);
        var flies = new Moving(threads, Vector3.Up * 9f, there: 1.2f);
        // The web can't be cut. A hit shakes it, the nest and the thread between them, to show that they are connected.
        var trembles = strung.Add<ObjectShakePingable>();
        (trembles.target, trembles.power) = (strung.Add<QuenbyCore.Identifiable.ControlledTransform>(), 0.12f);
        var pulled = orchard.Strikeable(web.Below("Pulled"), new Vector3(-0.4f, 0.9f, 0f), new Vector3(0.9f, 1.8f, 3.8f),
            StrikeEffect2.ParticleWebSplinters, StrikeEffect2.SoundHitWeb);
        pulled.Struck.Then(Order.Amount(trembles, 0.35f), Order.Amount(shake, 0.9f));
        Between(paper, threads.Below("Upper edge", new Vector3(-0.35f, 1.8f, 0.6f)),
            new SceneObject("Below the branch") { Transform = { Position = new Vector3(44.7f, 3.2f, 9.2f) } },
            hanging.Below("Upper end", new Vector3(0f, 0.9f, 0f)));

        var blow = Machine.Part<PingableRelay>(null, "A blow at the nest");
        target.Struck.Then(Order.To(blow), Order.Amount(shake, 0.35f), Order.Amount(trembles, 0.35f));
        // A charged attack counts as three hits, the same as against enemies.
        held.Struck.Then(Order.To(blow), Order.To(blow), Order.To(blow), Order.Amount(shake, 0.35f), Order.Amount(trembles, 0.35f));
        var struck = new Signal(blow.targets);
        var torn = orchard.Count("Blows at the nest", struck, out var counter, blows);
        NestTears.Add(orchard, hung, counter);
        // Seconds for which each hit moves the nest and the web. The movement is visible, but so short that even at low frame rates, they
        // don't reach the end of their paths before the last hit.
        const float notch = 0.05f;
        struck.Then(swings.Open, swings.Close.After(0.1f), sinks.Open, rises.Open, sinks.Stop.After(notch), rises.Stop.After(notch));
        foreach (var part in torn[..^1]) part.Then(hanging.Voice("ThreadCut").Play);
        // After the last hit, the nest and the web move to the ends of their paths.
        var falls = torn[^1].Then(sinks.Open.After(0.2f), rises.Open.After(0.2f), target.Rest, held.Rest, pulled.Rest,
            flies.Open.After(0.6f), hanging.Voice("ThreadCut").Play, springsUp.After(0.6f),
            orchard.Spill("Raining apples", new Vector3(45.5f, 1f, 6f), 8, hearts: true));
        var draws = new Moving(thread, Vector3.Up * 2.6f, there: 0.5f, back: 0.8f).Ease(Interpolation.QuadraticEaseOut,
            Interpolation.QuadraticEaseInOut);
        return new Nest(torn[..^1], falls, Order.To(blow), draws, [swings.Open, swings.Close.After(0.1f), Order.Amount(shake, 0.6f)]);
    }

    /// <summary>Draws the thread that connects the nest with the web.</summary>
    private static void Between(Color paper, params SceneObject[] points)
    {
        var line = new SceneObject("Thread from nest to web").Add<LineRenderer>();
        line.StartWidth = 0.04f;
        line.EndWidth = 0.04f;
        line.StartColor = paper;
        line.EndColor = paper;
        line.Object.Add<HookStringRenderer>().stringPoints = Array.ConvertAll(points, static point => point.Transform);
    }

    /// <summary>Adds a ring of white flowers that restore health.</summary>
    public static void HealingRing(this Scenery orchard)
    {
        orchard.Light.Lamp(new Vector3(55.5f, 2f, 7f), 3.4f, new Color(1f, 0.95f, 0.75f), 0.7f);
        Span<Vector2> ring = stackalloc Vector2[7];
        for (var i = 0; i < ring.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 7f);
            ring[i] = new Vector2(55.5f + 1.5f * sine, 7.6f + 0.9f * cosine);
            orchard.HealthFlower($"Flower {i + 1}", new Vector3(ring[i].x, 0f, ring[i].y), blossoms: 1);
        }

        // Otherwise, hearts could land between the flowers, where the hero can't reach them.
        orchard.Walkable.Block("Inside the ring", -0.1f, 1.5f, ring);
    }

    /// <summary>Returns the mesh of the web. It bulges towards the lawn, so that the camera sees its surface.</summary>
    private static Card Web(Color paper)
    {
        var threads = new Card { Fineness = 0.8f }.Paint(paper);
        Vector3 Knot(int column, int row) =>
            new(-0.75f * MathF.Cos((column - 3) * 0.5f) * (1f - row * 0.12f), row * 0.45f, (column - 3) * (0.62f - row * 0.05f));
        for (var column = 0; column <= 6; column++)
            for (var row = 0; row <= 4; row++)
            {
                if (row < 4) threads.Beam(Knot(column, row), Knot(column, row + 1), 0.05f);
                if (column < 6) threads.Beam(Knot(column, row), Knot(column + 1, row), 0.05f);
            }

        return threads;
    }

    /// <summary>Marks an object with the rotation to which the crown of the giant tree sways in each bar of the music.</summary>
    private sealed class Aside : Component;
}

/// <summary>A nest that hangs on a thread.</summary>
/// <param name="Torn">One signal for each time that the nest tears further. The last time, <c>Falls</c> is sent instead.</param>
/// <param name="Falls">Sent when the last hit makes the nest fall.</param>
/// <param name="Tears">The order that tears the nest as if it had been hit.</param>
/// <param name="Thread">The movement that pulls the nest up, out of reach.</param>
/// <param name="Stirs">The orders that shake the nest, as when a spider leaves it.</param>
internal sealed record Nest(Signal[] Torn, Signal Falls, Order Tears, Moving Thread, Order[] Stirs);
