using System;
using Engine;

namespace Vimbrel.Content.W00;

/// <summary>Builds old toys that have rolled out of their tin and still move.</summary>
internal static class FirstTries
{
    private static readonly Color Wire = new(0.80f, 0.82f, 0.88f), Tin = new(0.62f, 0.70f, 0.78f), Ink = new(0.16f, 0.13f, 0.2f);

    /// <returns>The toy that moves most. The toy camera in the attic follows it.</returns>
    public static Transform AddFirstTries(this Scenery attic, Vector3 tin)
    {
        var hops = WireWorms(attic, tin + new Vector3(-1.7f, 0f, -0.2f));
        Leaper(attic, tin + new Vector3(-5f, 0f, -0.4f));
        Lift(attic, tin + new Vector3(-1.8f, 0f, 1.9f));
        Pinwheel(attic, tin + new Vector3(1.5f, 0f, -0.9f));
        Puff(attic, tin + new Vector3(-0.1f, 0.5f, -1f));
        Mouse(attic, tin + new Vector3(-3.2f, 0f, 0.6f));
        Top(attic, tin + new Vector3(0.9f, 0f, -1.6f));
        return hops;
    }

    /// <summary>Adds a spinning top. It was meant to distract enemies, but no enemy reacts to it.</summary>
    private static void Top(Scenery attic, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f }.Paint(attic.Palette.Gold).Cone(8, 0.02f, 0.05f, 0f, 0.12f).Paint(attic.Palette.Cloth)
            .Cone(12, 0.05f, 0.26f, 0.12f, 0.3f, pleat: 0.1f).Paint(attic.Palette.Foam).Cone(12, 0.26f, 0.06f, 0.3f, 0.4f, pleat: 0.1f)
            .Paint(attic.Palette.Wood).Cone(6, 0.03f, 0.03f, 0.4f, 0.56f);
        var top = attic.Place("Spinning top", card, at, 0f);
        top.Transform.LocalRotation = Quaternion.Euler(0f, 0f, 7f);
        top.Add<Distraction>().distractionRange = 3f;
    }

    /// <summary>Adds springs of wire that hop around on the spot.</summary>
    private static Transform WireWorms(Scenery attic, Vector3 at)
    {
        Transform? first = null;
        var ground = new SceneObject("Ground of the wire worms") { Transform = { Position = at } }.Add<RandomWanderBounds>();
        (ground.size, ground.randomSeed) = (new Vector2(1.8f, 1.2f), 7);
        for (var i = 0; i < 3; i++)
        {
            var card = new Card { Fineness = 0.4f }.Paint(i == 1 ? attic.Palette.Cloth : Color.Lerp(Wire, attic.Palette.Gold, 0.5f * i));
            for (var turn = 0; turn < 16; turn++)
            {
                Vector3 On(int k)
                {
                    var (sin, cos) = MathF.SinCos(k * MathF.Tau / 5f);
                    return new Vector3(sin * 0.17f, 0.04f + k * 0.034f, cos * 0.17f);
                }

                card.Beam(On(turn), On(turn + 1), 0.05f);
            }

            var worm = attic.Place($"Wire worm {i + 1}", card, at + new Vector3((i - 1) * 0.6f, 0f, 0.2f * i)).Add<Hopping>();
            (worm.ground, worm.rest) = (ground, 1.3f + i * 0.9f);
            first ??= worm.Transform;
        }

        return first!;
    }

    /// <summary>Adds a toy worm that jumps out of the ground once, when the hero comes near.</summary>
    private static void Leaper(Scenery attic, Vector3 at)
    {
        var card = new Card { Fineness = 0.4f };
        for (var i = 0; i < 5; i++) card.Ball(new Vector3(0f, 0.1f, (2 - i) * 0.17f), 0.12f, Worms.Skin, i % 2 == 0 ? Worms.Skin
            : Worms.Pale);
        var leaps = attic.Place("Leaping worm", card, at).Add<JumpingWorms>();
        leaps.burrowDepth = Vector3.Down * 0.4f;
        leaps.jumpHeight = 2.6f;
        leaps.jumpSpeed = 0.9f;
        leaps.jumpDistance = 3.5f;
        leaps.targets = Array.ConvertAll((float[])[0f, 1.3f, 2.4f, 1.1f, -0.2f],
            x => Machine.Part<Landing>(null, $"Landing {x:0.0}", at + new Vector3(x, 0f, 0.3f * x)).Transform);
    }

    /// <summary>Adds a toy lift made of matches, with a bean as its passenger.</summary>
    private static void Lift(Scenery attic, Vector3 at)
    {
        var frame = new Card { Fineness = 0.4f }.Paint(attic.Palette.Path);
        foreach (var x in (float[])[-0.34f, 0.34f]) frame.Block(x, 0f, 0f, 0.06f, 1.5f, 0.06f).Paint(attic.Palette.Cloth)
            .Block(x, 1.5f, 0f, 0.09f, 0.1f, 0.09f).Paint(attic.Palette.Path);
        frame.Block(0f, 1.42f, 0f, 0.7f, 0.05f, 0.05f);
        attic.Solid(attic.Place("Lift of matches", frame, at), new Vector3(-0.4f, 0f, -0.3f), new Vector3(0.4f, 1.4f, 0.3f));
        var card = new Card { Fineness = 0.4f }.Paint(attic.Palette.Gold).Block(0f, 0f, 0f, 0.56f, 0.08f, 0.4f)
            .Ball(new Vector3(0f, 0.2f, 0f), 0.13f, attic.Palette.Leaves, Ink, 1.2f);
        var cabin = attic.Place("Cabin", card, at + Vector3.Up * 0.05f).Add<MockupElevator>();
        cabin.travelHeight = 0.95f;
        cabin.waitTime = 1.6f;
        cabin.speed = 0.6f;
        cabin.activated = true;
    }

    private static void Pinwheel(Scenery attic, Vector3 at)
    {
        attic.Place("Stick", new Card { Fineness = 0.4f }.Paint(attic.Palette.Wood).Block(0f, 0f, 0f, 0.05f, 1.1f, 0.05f), at);
        var sails = new Card { Fineness = 0.4f };
        for (var i = 0; i < 4; i++)
            sails.At(default, Quaternion.AngleAxis(i * 90f, Vector3.Forward)).Paint(i % 2 == 0 ? attic.Palette.Cloth : attic.Palette.Foam)
                .Cutout(0.02f, default, new(0f, 0.42f), new(0.3f, 0.3f));
        var turns = attic.Place("First pinwheel", sails, at + new Vector3(0f, 1.1f, -0.06f)).Add<RandomRotationOverTime>();
        turns._space = Space.Self;
        turns.axis = Axis.ZAxis;
        turns.minRotationSpeed = 40f;
        turns.maxRotationSpeed = 110f;
    }

    /// <summary>Adds a ball of lilac tissue paper that grows and shrinks like a gas cloud.</summary>
    private static void Puff(Scenery attic, Vector3 at)
    {
        Color lilac = new(0.78f, 0.58f, 0.90f);
        var puff = attic.Place("First gas", new Card { Fineness = 0.4f }.Ball(default, 0.5f, lilac, Color.Lerp(lilac, Ink, 0.3f)), at)
            .Add<GasCloud>();
        puff.size = 0.8f;
        puff.speed = 0.6f;
        puff.activated = true;
    }

    /// <summary>Adds a tin mouse that follows the hero, sneezes and apologizes.</summary>
    private static void Mouse(Scenery attic, Vector3 at)
    {
        var thing = new SceneObject("Tin mouse") { Transform = { Position = at } };
        // The colour of the nose shows the mouse's state: red before a sneeze, green afterwards.
        attic.Place("Nose", new Card { Fineness = 0.4f }.Ball(new Vector3(0f, 0.22f, 0.42f), 0.055f, Color.White), default, 0f,
            thing.Transform);
        var card = new Card { Fineness = 0.4f }.Ball(new Vector3(0f, 0.24f, 0f), 0.27f, Tin, Color.Lerp(Tin, Ink, 0.3f), 0.8f)
            .Ball(new Vector3(0f, 0.22f, 0.26f), 0.15f, Tin, Tin);
        foreach (var side in (float[])[-1f, 1f])
            card.Ball(new Vector3(side * 0.15f, 0.46f, 0.1f), 0.1f, attic.Palette.Cloth, Tin, 0.9f).Paint(Ink)
                .Block(side * 0.08f, 0.27f, 0.36f, 0.04f, 0.05f, 0.03f).Block(side * 0.22f, 0.02f, -0.05f, 0.05f, 0.16f, 0.16f);
        // The mouse's wind-up key, and its tail of string.
        card.Paint(attic.Palette.Gold).Block(0f, 0.44f, -0.08f, 0.04f, 0.16f, 0.04f).Block(0f, 0.56f, -0.08f, 0.2f, 0.1f, 0.04f)
            .Paint(attic.Palette.Path).Beam(new Vector3(0f, 0.16f, -0.24f), new Vector3(0.14f, 0.06f, -0.62f), 0.03f);
        attic.Place("Body", card, default, 0f, thing.Transform);
        thing.Add<RigidBody>().IsKinematic = true;
        thing.Add<NavigationAgent>().Radius = 0.25f;
        var mouse = thing.Add<RatMockup>();
        mouse.chaseSpeed = 1.3f;
        mouse.returnSpeed = 1f;
        mouse.digSpeed = 1.5f;
        mouse.dodgeSpeed = 4f;
        mouse.rotationSpeed = 260f;
        mouse.aggroRange = 4f;
        mouse.calmRange = 6f;
        mouse.attackRange = 1.7f;
        (mouse.sneezePrepareTime, mouse.sneezeDazeTime) = (0.6f, 2.4f);
        (mouse.minimumRandomSneezeCooldown, mouse.maximumRandomSneezeCooldown) = (4, 9);
        mouse.ratSmudgeTemplate = FoeEffects.Smudge;
        var near = attic.Area("Near the tin mouse", at + new Vector3(-2f, 0f, -1.6f), at + new Vector3(2f, 2f, 1.6f));
        near.Begins.Then(thing.Voice("RatAim").Play.After(0.2f), OldToys.Sneeze(thing).After(2.2f),
            thing.Says("SPEAK_MOUSE_01").After(3.2f), near.Rest);
    }

    /// <summary>Marks a position where the jumping worm lands.</summary>
    private sealed class Landing : Component;
}
