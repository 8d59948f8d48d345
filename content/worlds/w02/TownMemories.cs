using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W02;

/// <summary>Adds curious objects to the town. Hitting one of them reveals a picture.</summary>
public static class TownMemories
{
    private static readonly Color White = new(0.96f, 0.93f, 0.86f);

    /// <summary>Adds a hat stand with square graduation hats.</summary>
    public static void HatStand(this Scenery town, Vector3 at, Vector3 picture)
    {
        var card = new Card { Fineness = 0.4f }.Paint(town.Palette.Wood).Cone(8, 0.3f, 0.2f, 0f, 0.1f).Cone(6, 0.05f, 0.04f, 0.1f, 1.8f)
            .Beam(new Vector3(-0.4f, 1.3f, 0f), new Vector3(0.4f, 1.3f, 0f), 0.05f).Beam(new Vector3(0f, 1f, -0.34f),
                new Vector3(0f, 1f, 0.1f), 0.05f);
        var (stand, struck) = town.Memory("Hat stand", card, at);
        // One hit throws all hats into the air. Only the last hat lands, where the picture appears.
        Color[] felt = [TownPaint.Verdigris, town.Palette.Blossom, town.Palette.Gold, TownPaint.Signal];
        for (var i = 0; i < 4; i++)
        {
            var hat = new Card { Fineness = 0.4f }.Paint(felt[i]).Block(0f, 0f, 0f, 0.26f, 0.12f, 0.26f)
                .Block(0f, 0.12f, 0f, 0.46f, 0.03f, 0.46f)
                .Paint(TownPaint.Cream).Block(0.2f, -0.02f, -0.2f, 0.03f, 0.16f, 0.03f);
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

    /// <summary>Adds a horse folded from an invoice, on a small roundabout.</summary>
    public static void PaperHorse(this Scenery town, Vector3 at, Vector3 picture)
    {
        var card = new Card { Fineness = 0.4f }.Paint(White).Block(0f, 0.45f, 0f, 0.9f, 0.4f, 0.3f);
        foreach (var x in (float[])[-0.36f, 0.36f])
            foreach (var z in (float[])[-0.1f, 0.1f]) card.Block(x, 0f, z, 0.09f, 0.46f, 0.09f);
        card.Block(0.48f, 0.75f, 0f, 0.2f, 0.45f, 0.16f).Block(0.62f, 1.05f, 0f, 0.4f, 0.18f, 0.16f).Paint(TownPaint.Ink);
        for (var line = 0; line < 3; line++) card.Block(-0.05f, 0.54f + line * 0.09f, -0.152f, 0.6f - line * 0.12f, 0.025f, 0.01f);
        // A hit makes the horse gallop once around its pole.
        var pole = town.Place("Pole", new Card { Fineness = 0.4f }.Paint(town.Palette.Gold).Cone(8, 0.06f, 0.05f, 0f, 2f)
            .Paint(TownPaint.Signal)
            .Cone(8, 0.16f, 0f, 2f, 2.3f).Paint(town.Palette.Wood).Cone(12, 0.3f, 0.26f, 0f, 0.08f).Paint(town.Palette.Gold)
            .Beam(new Vector3(0f, 1.75f, 0f), new Vector3(0f, 1.75f, -1f), 0.05f).Beam(new Vector3(0f, 1.75f, -1f),
                new Vector3(0f, 0.8f, -1f), 0.03f), at);
        var (horse, struck) = town.Memory("Paper horse", card, at + Vector3.Back, pole.Transform);
        horse.Add<Nodding>().depth = 0.1f;
        var gallop = pole.Add<RotationCurvePingable>();
        gallop.target = pole.Transform;
        gallop.rotationAxis = Axis.YAxis;
        gallop.rotationDegrees = -360f;
        gallop.rotationTime = 2.2f;
        gallop.rotationCurve = new ExtendedCurve(Interpolation.QuadraticEaseInOut);
        struck.Then(Order.Control(gallop, PlayControls.Play));
        town.Photograph(CollectibleType.Job, picture, struck);
    }

    /// <summary>Adds a full letter box. A hit makes one letter fall to each of the given positions.</summary>
    public static Signal LetterBox(this Scenery town, Vector3 at, params ReadOnlySpan<Vector3> fallTo)
    {
        var (box, struck) = town.Memory("Letter box", new Card { Fineness = 0.4f }.Paint(town.Palette.Wood).Cone(6, 0.06f, 0.06f, 0f, 0.7f)
            .Paint(TownPaint.Signal).Block(0f, 0.7f, 0f, 0.6f, 0.7f, 0.4f).Paint(TownPaint.Ink)
                .Block(0f, 1.15f, -0.2f, 0.44f, 0.07f, 0.02f), at);
        for (var i = 0; i < fallTo.Length; i++)
        {
            var place = new Vector3(-0.15f + i * 0.1f, 1.12f, -0.28f);
            var letter = town.Place($"Letter {i + 1}", new Card { Fineness = 0.4f }.Paint(Color.Lerp(White, town.Palette.Path, i * 0.15f))
                .Block(0f, 0f, 0f, 0.2f, 0.16f, 0.14f).Paint(TownPaint.Signal).Block(0f, 0.06f, -0.075f, 0.05f, 0.05f, 0.01f), place, 0f,
                    box.Transform);
            struck.Opens(new Moving(letter, fallTo[i] - at - place, new Vector3(0f, 0f, 340f + i * 30f), 1.1f + i * 0.12f)
                .Ease(Interpolation.QuadraticEaseIn), i * 0.1f);
        }

        return struck;
    }

    /// <summary>
    /// Adds a toy train that looks out of its shed. When the signal is sent, it drives along the given path, and a picture appears at its
    /// destination.
    /// </summary>
    public static void ToyTrain(this Scenery town, Signal dares, Vector3 shed, params ReadOnlySpan<Vector3> way)
    {
        var palette = town.Palette;
        town.Solid(town.Place("Toy shed", new Card { Fineness = 0.4f }.Paint(palette.Walls[1]).Block(-0.5f, 0f, 0f, 0.1f, 0.8f, 1.1f)
            .Block(0.5f, 0f, 0f, 0.1f, 0.8f, 1.1f).Paint(TownPaint.Soot).Block(0f, 0f, 0.5f, 0.9f, 0.8f, 0.1f).Paint(palette.Roofs[1])
            .Side(new(-0.7f, 0.75f, -0.6f), new(-0.7f, 0.75f, 0.6f), new(0f, 1.2f, 0.6f), new(0f, 1.2f, -0.6f))
            .Side(new(0f, 1.2f, -0.6f), new(0f, 1.2f, 0.6f), new(0.7f, 0.75f, 0.6f), new(0.7f, 0.75f, -0.6f)), shed),
                new Vector3(-0.55f, 0f, -0.5f),
                new Vector3(0.55f, 1f, 0.55f));
        var line = new SceneObject("Way of the toy train").Add<BezierLine>();
        for (var i = 0; i < way.Length; i++)
        {
            var point = new SceneObject($"{i}").Add<BezierPoint>();
            point.Transform.SetParent(line.Transform, keepWorldPlacement: false);
            (point.Transform.LocalPosition, point.LocalControlPoint1) =
                (way[i], (way[Math.Max(i - 1, 0)] - way[Math.Min(i + 1, way.Length - 1)]) / 6f);
        }

        line.Initialize();
        var train = new SceneObject("Toy train") { Transform = { Position = way[0], Rotation = Quaternion.Euler(0f, 180f, 0f) } };
        var card = new Card { Fineness = 0.4f };
        for (var wagon = 0; wagon < 2; wagon++)
        {
            var z = 0.32f - wagon * 0.64f;
            card.Paint(wagon == 0 ? TownPaint.Signal : TownPaint.Verdigris).Block(0f, 0.1f, z, 0.34f, 0.36f, 0.54f).Paint(TownPaint.Ink)
                .Block(0f, 0f, z, 0.3f, 0.1f, 0.4f).Paint(palette.Window).Block(0f, 0.26f, z, 0.36f, 0.14f, 0.26f);
        }

        card.Paint(palette.Gold).At(0f, 0.46f, 0.5f).Cone(8, 0.05f, 0.08f, 0f, 0.22f).At(0f, 0f, 0f);
        var looks = town.Place("Toy train itself", card, default, 0f, train.Transform).Add<Swaying>();
        (looks.way, looks.seconds) = (new Vector3(0f, 0f, 0.35f), 5f);
        var goes = train.Add<BezierTravelPingable>();
        goes.transformToMove = train.Add<ControlledTransform>();
        goes.bezierLine = line;
        goes.duration = way.Length * 1.1f;
        goes.facePath = true;
        Greets(town, train, way[way.Length / 2]);
        var arrives = new BezierLineActivationPoint { targetT = 1f, activationMode = BezierLineActivationMode.Forward };
        goes.activationPoints = [arrives];
        dares.Then(Order.Play(goes, PlayDirection.Forward).After(0.8f), train.Voice("ManWhistle").Play.After(0.4f));
        town.Photograph(CollectibleType.ByeRuzi, way[^1] + new Vector3(0.9f, 0f, -0.2f), new Signal(arrives.triggers));
    }

    /// <summary>Adds a toy signal that lowers its arm when the train passes.</summary>
    private static void Greets(Scenery town, SceneObject train, Vector3 at)
    {
        var engine = train.Below("Buffers").Add<BoxCollider>();
        (engine.Size, engine.IsTrigger) = (new Vector3(0.3f, 0.3f, 0.6f), true);
        var body = train.Get<ControlledTransform>()!.rigidbody = train.Add<RigidBody>();
        body.IsKinematic = true;
        var post = town.Place("Toy signal", new Card { Fineness = 0.4f }.Paint(TownPaint.Cream).Cone(6, 0.05f, 0.04f, 0f, 0.9f)
            .Paint(TownPaint.Ink).Cone(6, 0.12f, 0.1f, 0f, 0.06f), at + new Vector3(0.6f, 0f, 0.3f));
        var arm = town.Place("Toy signal's arm", new Card { Fineness = 0.4f }.Paint(TownPaint.Signal)
            .Box(new Vector3(-0.42f, -0.05f, -0.02f),
            new Vector3(0.04f, 0.05f, 0.02f)).Paint(TownPaint.Cream).Box(new Vector3(-0.34f, -0.05f, -0.025f),
                new Vector3(-0.28f, 0.05f, 0.025f)),
            new Vector3(0f, 0.8f, -0.06f), 0f, post.Transform);
        var drops = new Moving(arm, default, new Vector3(0f, 0f, 46f), 0.3f);
        var passes = Machine.Part<ColliderTriggerPingableRelay>(null, "The toy train comes by", at);
        passes.colliderTargets = [engine];
        Zone<TriggerEnter>("in");
        Zone<TriggerExit>("out");
        new Signal(passes.targets).Then(drops.Open, drops.Close.After(2.4f), post.Voice("Lever").Play);

        void Zone<T>(string name) where T : Component, new()
        {
            var zone = passes.Object.Below(name, Vector3.Up * 0.3f);
            zone.Add<T>();
            var ball = zone.Add<SphereCollider>();
            (ball.Radius, ball.IsTrigger) = (0.7f, true);
        }
    }

    private static (SceneObject Thing, Signal Struck) Memory(this Scenery town, string name, Card card, Vector3 at, Transform? under = null)
    {
        var thing = town.Place(name, card, under is null ? at : at - under.Position, 0f, under);
        if (under is null) town.Solid(thing.Below("Foot"), new Vector3(-0.35f, 0f, -0.2f), new Vector3(0.35f, 1f, 0.2f));
        return (thing, town.Strikeable(thing, Vector3.Up * 0.7f, new Vector3(1.3f, 1.4f, 1.1f), StrikeEffect2.ParticleDust,
            StrikeEffect2.SoundHitWood).Once().Struck);
    }
}
