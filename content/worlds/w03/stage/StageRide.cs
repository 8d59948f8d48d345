using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W03;

/// <summary>
/// Builds the ride to the last stage. Five bars of a xylophone carry the hero past scenes from earlier levels, and each scene adds an
/// instrument to the music.
/// </summary>
internal static class StageRide
{
    /// <summary>Positions of the xylophone bars at the start and at the end of the ride, on the x axis.</summary>
    public const float Begins = -57f, Docks = -11f;

    private const float Long = 4f;

    private static readonly Color[] Bars =
        [new(0.28f, 0.46f, 0.82f), new(0.86f, 0.26f, 0.24f), new(0.93f, 0.70f, 0.28f), new(0.30f, 0.68f, 0.46f), new(0.94f, 0.92f, 0.90f)];

    public static void Ride(this Scenery stage, Band band)
    {
        Ground(stage);
        var bars = stage.Ferry("Riding bars", new Vector3(Begins, 0f, 0f), new Vector3(Docks, 0f, 0f), 27f, Long, Wagon(stage.Palette),
            returns: false);
        AppleTree(stage, new Vector3(-45f, -0.6f, 4.6f));
        var friend = Station(stage, new Vector3(-33.5f, -0.6f, 4.8f));
        Stair(stage, new Vector3(-21.5f, -0.6f, 4.4f));

        foreach (var (place, x, stem, note) in ((string, float, Stem, string)[])
            [("apple tree", -46f, Stem.Strings, "ToyA4"), ("station", -35f, Stem.Drums, "ToyF4"), ("stair", -23f, Stem.Colour, "ToyG4")])
        {
            var passes = stage.Area($"Past the {place}", new Vector3(x - 1.5f, -1f, -2f), new Vector3(x + 1.5f, 2f, 2f));
            passes.Begins.Then(Plays(band, stem, true), bars.Object.Voice(note).Play);
            if (stem == Stem.Drums) passes.Begins.Then(friend);
        }

        // The moon moves along with the xylophone bars at almost the same speed, so that it seems far away.
        var moon = new SceneObject("Sky of the ride").Below("Paper moon", new Vector3(Begins + 4f, 1.1f, 8.2f));
        stage.Place("Paper moon itself", new Card { Fineness = 0.6f }.At(default, Views.Rotation).Shine(new Color(1f, 0.94f, 0.76f))
            .Cutout(0.04f, RoundCards.Disc(30, 0.95f))
            .Paint(stage.Palette.Wood).Cutout(0f, new(-0.015f, 1.1f), new(-0.015f, 6f), new(0.015f, 6f), new(0.015f, 1.1f)), default, 0f,
                moon.Transform);
        var follows = moon.Add<PositionCopy>();
        follows.positionToCopy = bars.Transform;
        follows.useVectorInfluence = true;
        follows.vectorInfluence = new Vector3(0.86f, 0f, 0f);
        DrawsTheEye(stage, "Apple tree", new Vector3(-45f, 0f, 2.4f));
        DrawsTheEye(stage, "Friend", new Vector3(-33.5f, 0f, 2.4f));

        // When the hero arrives at the stage, only the melody continues to play.
        var arrives = stage.Area("Arrived at the stage", new Vector3(Docks + 0.4f, -1f, -2.4f), new Vector3(Docks + 2.4f, 2f, 2.4f));
        // The stay event is used, too, because the enter event isn't triggered when the xylophone bars carry the hero into this area.
        arrives.Object.GetInChildren<TriggerEnter>()!.Object.Add<TriggerStay>().minActivationInterval = 0.5f;
        // The xylophone bars that have carried the hero stay at the stage, so he must not step back onto them.
        var wall = Machine.Part<ActivatableCollider>(null, "No way back onto the bars", new Vector3(Docks - 0.4f, 0f, 0f));
        Barriers.Shut(wall.Object, Vector3.Up, new Vector3(0.2f, 2f, 6f));
        // Keeps the way back blocked after the hero has left the area that triggers this relay.
        var stays = Machine.Part<PingableRelay>(null, "He has arrived");
        new Signal(stays.targets).Then(Order.Follow(wall));
        arrives.Begins.Then(Order.To(stays), Plays(band, Stem.Strings, false), Plays(band, Stem.Drums, false),
            Plays(band, Stem.Colour, false), arrives.Rest);
    }

    /// <summary>Adds the musicians in front of the stage, seen from behind, each in the colour of one bar of the xylophone.</summary>
    public static void Pit(this Scenery stage)
    {
        const float floor = BelowTheBed.Floor;
        var p = stage.Palette;
        for (var i = 0; i < Bars.Length; i++)
        {
            var at = new Vector3(-6.4f + i * 3.2f, floor + 0.25f, i == 2 ? -7.2f : -5.9f + 0.35f * (i % 2));
            var man = new Person(new Clothes($"Bandsman {i + 1}", Color.Lerp(Bars[i], p.Sky[^1], 0.2f),
                Color.Lerp(Bars[i], p.Sky[^1], 0.35f), p.Gold)
            {
                Brim = 0.22f, Crown = 0.2f, Top = 0.18f,
                Bearing = static pose => pose with { LeftArm = new(10f, 84f, 0.62f), RightArm = new(12f, 96f, 0.66f),
                    Blade = new(-30f, 100f, 0f) },
            }, $"Bandsman {i + 1}", at, i * 8f - 16f);
            man.Holds(stage.Place($"Instrument {i + 1}", new Card { Fineness = 0.4f }.Paint(i % 2 == 0 ? p.Gold : p.Wood)
                .Cone(8, 0.03f, 0.05f, -0.2f, 0.3f).Cone(8, 0.05f, 0.2f, 0.3f, 0.5f), default));
            stage.Place($"Music stand {i + 1}", new Card { Fineness = 0.4f }.Paint(p.Wood).Block(0f, 0f, 0f, 0.06f, 1f, 0.06f)
                .Shine(HollowParts.Warm)
                .At(new Vector3(0f, 1.1f, 0f), Quaternion.Euler(-24f, 0f, 0f)).Block(0f, -0.2f, 0f, 0.6f, 0.4f, 0.02f)
                    .At(0f, 0f, 0f), at + new Vector3(0.1f, -0.25f, 0.75f));
            stage.Light.Lamp(at + new Vector3(0f, 0.8f, 0.6f), 2.2f, HollowParts.Warm, 0.9f);
        }

        Audience(stage, floor);
    }

    /// <summary>Adds an audience of toys, whose heads are visible against the footlights.</summary>
    private static void Audience(Scenery stage, float floor)
    {
        var p = stage.Palette;
        Color dark = Color.Lerp(p.Sky[^1], Color.Black, 0.55f), rim = Color.Lerp(p.Sky[^1], HollowParts.Warm, 0.3f);
        var card = new Card { Fineness = 0.5f };
        for (var i = 0; i < 13; i++)
        {
            var (size, lean) = (0.62f + i * 7 % 4 * 0.07f, (i * 5 % 3 - 1) * 5f);
            var at = new Vector3(-13.2f + i * 2.2f, floor + 0.62f + i % 2 * 0.2f, -8.1f - i % 2 * 0.35f);
            foreach (var (color, more, back) in ((Color, float, float)[])[(rim, 0.055f, 0.03f), (dark, 0f, 0f)])
            {
                card.Paint(color);
                void Put(float x, float y, Vector2[] shape) => card.At(at + Views.Rotation * Quaternion.Euler(0f, 0f, lean)
                    * new Vector3(x * size, y * size, back), Views.Rotation * Quaternion.Euler(0f, 0f, lean)).Cutout(0f, shape);
                Put(0f, 0f, RoundCards.Disc(20, size + more));
                Put(0f, -1.3f, [new(-size * 0.8f - more, -size), new(-size * 0.6f - more, size), new(size * 0.6f + more, size),
                    new(size * 0.8f + more, -size)]);
                foreach (var side in (float[])[-1f, 1f])
                    switch (i * 3 % 5)
                    {
                        case 0: Put(side * 0.72f, 0.78f, RoundCards.Disc(12, size * 0.36f + more)); break;
                        case 1: Put(side * 0.4f, 0.8f, [new(-0.12f * size - more, 0f), new(-0.16f * size - more, 0.9f * size),
                            new(0f, 1.25f * size + more), new(0.16f * size + more, 0.9f * size), new(0.12f * size + more, 0f)]); break;
                        case 2: Put(side * 0.6f, 0.5f, [new(-0.3f * size - more, 0f), new(side * 0.1f * size, 0.75f * size + more),
                            new(0.3f * size + more, 0f)]); break;
                        case 3: Put(0f, 0.7f, [new(-0.5f * size - more, 0f), new(-0.5f * size - more, 0.8f * size + more),
                            new(0.5f * size + more, 0.8f * size + more), new(0.5f * size + more, 0f)]); break;
                    }
            }
        }

        stage.Place("Toys who listen", card.At(0f, 0f, 0f), Vector3.Zero);
    }

    private static Order Plays(Band band, Stem stem, bool isOn)
    {
        var part = Machine.Part<StemPingable>(band.Transform, $"{stem} {(isOn ? "joins on the ride" : "waits for the toad")}");
        (part.band, part.stem) = (band, stem);
        return Order.Switch(part, isOn);
    }

    /// <summary>Makes the camera turn a little towards an object while the hero is near.</summary>
    private static void DrawsTheEye(Scenery stage, string name, Vector3 at)
    {
        var looks = Machine.Part<CameraInterpolateTriggerPingable>(null, $"{name} draws the eye", at with { z = 0f });
        (looks.nearDistance, looks.farDistance) = (2f, 7f);
        looks.target = new CameraTarget
        {
            targets = [looks.Object.Below("Middle", Vector3.Forward * at.z).Transform], targetOffsetHasValue = true,
                targetOffset = Views.PlaceFor(Vector3.Zero),
            orthoGraphicSizeHasValue = true, orthographicSize = 5.2f,
        };
    }

    private static void Ground(Scenery stage)
    {
        var p = stage.Palette;
        var pale = Color.Lerp(p.Path, p.Stone, 0.35f);
        stage.Floor("Landing", new Vector3(Begins - 9f, -3f, -2.6f), new Vector3(Begins, 0f, 2.6f), pale, walk: false);
        stage.Walk("Landing", Begins - 8.4f, -2.2f, Begins - 0.2f, 2.2f, 0f);
        // The walkable strip at the edge is only as wide as the barrier that closes it while the xylophone bars are away.
        stage.Walk("Edge of the landing", Begins - 0.2f, -1.7f, Begins + 0.2f, 1.7f, 0f);
        stage.Paving(new Vector3(Begins - 8.8f, 0f, -2.4f), new Vector3(Begins - 0.2f, 0f, 2.4f), 0.8f,
            Color.Lerp(pale, Color.White, 0.12f),
            p.PathAccent, 0.2f);
        stage.NightLantern("Lantern on the landing", new Vector3(Begins - 1.2f, 0f, 2f), 3.4f);
        stage.Underworld(Begins - 16f, 26f);
        stage.Books(Begins - 9f, Begins, -2.6f);

        var rails = new Card { Fineness = 1f };
        for (var x = Begins + 0.4f; x < Docks; x += 0.9f)
            rails.Paint(Color.Lerp(p.Wood, p.Path, 0.2f)).Box(new Vector3(x, -0.62f, -1.7f), new Vector3(x + 0.26f, -0.54f, 1.7f));
        foreach (var z in (float[])[-1.2f, 1.2f])
            rails.Paint(p.Gold).Box(new Vector3(Begins, -0.54f, z - 0.05f), new Vector3(Docks, -0.44f, z + 0.05f));
        stage.Place("Rails of the ride", rails, Vector3.Zero);
    }

    /// <summary>
    /// Returns the mesh of the vehicle that carries the hero: five xylophone bars on wheels, with the low notes at the back.
    /// </summary>
    private static Card Wagon(Palette p)
    {
        var card = new Card { Fineness = 0.5f }.Paint(p.Wood).Box(new Vector3(-1.8f, -0.34f, -Long / 2f),
            new Vector3(-1.5f, -0.06f, Long / 2f))
            .Box(new Vector3(1.5f, -0.34f, -Long / 2f), new Vector3(1.8f, -0.06f, Long / 2f));
        for (var i = 0; i < Bars.Length; i++)
        {
            float near = -Long / 2f + i * Long / Bars.Length, half = 2f - i * 0.12f;
            card.Paint(Bars[i]).Box(new Vector3(-half, -0.06f, near + 0.05f), new Vector3(half, 0.03f,
                near + Long / Bars.Length - 0.05f)).Paint(p.Stone);
            foreach (var x in (float[])[-half + 0.22f, half - 0.22f])
                card.At(x, 0.03f, near + Long / Bars.Length / 2f).Cone(8, 0.08f, 0.08f, 0f, 0.04f).At(0f, 0f, 0f);
        }

        foreach (var x in (float[])[-1.2f, 1.2f])
            foreach (var z in (float[])[-1.4f, 1.4f])
                card.Paint(p.Gold).At(new Vector3(x, -0.34f, z), Quaternion.Euler(0f, 0f, 90f)).Cone(10, 0.2f, 0.2f, -0.08f, 0.08f)
                    .At(0f, 0f, 0f);
        return card;
    }

    private static void AppleTree(Scenery stage, Vector3 at)
    {
        var meadow = Palette.Meadow;
        var tree = new Card { Fineness = 0.7f }.Paint(meadow.Ground).Ring(0f, 3.4f, 30).Paint(meadow.Wood).Cone(8, 0.5f, 0.32f, 0f, 2.4f)
            .Beam(new Vector3(0f, 1.7f, 0f), new Vector3(-1.9f, 2.3f, -0.2f), 0.22f);
        foreach (var (x, y, z, radius) in ((float, float, float, float)[])[(0f, 3.3f, 0f, 1.5f), (1.1f, 2.9f, 0.2f, 1.05f),
            (-0.9f, 3.5f, 0.3f, 1.1f)])
            tree.Ball(new Vector3(x, y, z), radius, Color.Lerp(meadow.Leaves, meadow.Blossom, 0.12f * radius), meadow.Leaves);
        foreach (var (x, y) in ((float, float)[])[(-0.5f, 2.6f), (0.8f, 3.6f), (0.2f, 3.1f), (1.5f, 2.5f), (-1.2f, 3.7f)])
            tree.Ball(new Vector3(x, y, -1.25f), 0.17f, meadow.Cloth);
        stage.Place("Apple tree of the past", tree, at);
        stage.Light.Lamp(at + new Vector3(0f, 2.4f, -2f), 5.5f, new Color(1f, 0.90f, 0.62f), 1f);

        // Adds a musician who sits on a branch of the apple tree.
        var man = new Person(new Clothes("Bandsman in the tree", meadow.Cloth, meadow.Cloth, meadow.Gold)
        {
            Brim = 0.22f, Crown = 0.2f, Top = 0.18f,
            Bearing = static pose => pose with
            {
                Hips = new(0f, 0f, -0.2f), HipsTurn = default, LeftFoot = new(-0.1f, 0.26f, 0.08f), RightFoot = new(0.1f, 0.28f, 0.12f),
                    LeftSole = default,
                RightSole = default, LeftArm = new(-6f, 106f, 0.6f), RightArm = new(-6f, 112f, 0.62f), Blade = new(0f, 100f, 0f),
            },
        }, "Bandsman in the tree", at + new Vector3(-1.5f, 1.72f, -0.3f), 190f);
        man.Holds(stage.Place("His horn", new Card { Fineness = 0.4f }.Paint(meadow.Gold).Cone(8, 0.03f, 0.05f, -0.2f, 0.2f)
            .Cone(8, 0.05f, 0.2f, 0.2f, 0.42f), default));
    }

    /// <returns>The order that makes the wind-up man stand up and lift his hat.</returns>
    private static Order Station(Scenery stage, Vector3 at)
    {
        var town = Palette.Clockwork;
        var front = new Card { Fineness = 0.7f }.Paint(town.Ground).Ring(0f, 3.6f, 24).Paint(town.Walls[0])
            .Box(new Vector3(-2.8f, 0f, 1.2f), new Vector3(2.8f, 2.2f, 1.6f))
            .Paint(town.Walls[1]).Box(new Vector3(-2.9f, 2.2f, 1.1f), new Vector3(2.9f, 2.4f, 1.7f));
        for (var i = 0; i < 4; i++)
            front.Shine(town.Window).Side(new(-2.3f + i * 1.3f, 0.8f, 1.18f), new(-2.3f + i * 1.3f, 1.6f, 1.18f),
                new(-1.6f + i * 1.3f, 1.6f, 1.18f),
                new(-1.6f + i * 1.3f, 0.8f, 1.18f));
        for (var i = 0; i < 4; i++)
            front.Paint(town.Roofs[0]).Side(new(-2.9f + i * 1.45f, 2.4f, 1.3f), new(-2.9f + i * 1.45f, 3.1f, 1.3f),
                new(-1.45f + i * 1.45f, 2.4f, 1.3f));
        front.Clock(new Vector3(0f, 2.6f, 0.9f), 0.7f, 6f, town.Gold);
        stage.Place("Station of the past", front, at);
        stage.Light.Lamp(at + new Vector3(0f, 1.6f, -1.6f), 5f, town.Lamp, 1f);

        var man = Friends.TrainMan();
        man.Object.Name = "Friend of the past";
        man.Object.Transform.SetPlacement(at + new Vector3(0.2f, 0f, -0.5f), Quaternion.Euler(0f, 180f, 0f));
        man.Object.Transform.LocalScale = Vector3.One * 0.8f;
        var animator = man.Object.Add<ControlledAnimator>();
        animator.animator = man.Animator;
        var greets = Machine.Part<AnimatorStatePingable>(man.Object.Transform, "He greets");
        (greets.controlledAnimator, greets.state) = (animator, "StandUp");
        return Order.To(greets);
    }

    private static void Stair(Scenery stage, Vector3 at)
    {
        var p = stage.Palette;
        var steps = new Card { Fineness = 0.7f };
        for (var i = 0; i < 5; i++)
            steps.Paint(Color.Lerp(p.Path, p.Stone, 0.2f + 0.1f * i)).Box(new Vector3(-2.4f, 0f, i * 0.55f),
                new Vector3(2.4f, 0.24f * (i + 1), 3.2f));
        stage.Place("Stair of the past", steps, at);
        stage.Umbrella("Umbrella of the past", at + new Vector3(1.2f, 0.7f, 1.2f), HollowParts.Yellow);
        var (way, lady) = stage.Lady(at + new Vector3(-0.9f, 0f, -0.9f));
        lady.Transform.Rotation = Quaternion.Euler(0f, 130f, 0f);
        var (other, man) = stage.Lamplighter(at + new Vector3(0.4f, 0f, -0.9f));
        man.Transform.Rotation = Quaternion.Euler(0f, 230f, 0f);
        foreach (var person in (SceneObject[])[way, other]) person.Name += " of the past";
        stage.Light.Lamp(at + new Vector3(-0.3f, 1.5f, -1.6f), 4.5f, HollowParts.Warm, 1f);
    }
}
