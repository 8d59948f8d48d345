using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content.W01;

/// <summary>
/// A paper windmill on a stick, taller than the hero. It blows in the direction it faces. A crank rotates it clockwise by a quarter turn.
/// </summary>
public sealed class Pinwheel : Machine
{
    private readonly BehaviourTriggerCollection[] sides = [new("1"), new("2"), new("3"), new("4")];
    private readonly int first;

    /// <param name="quarters">Initial direction, in quarter turns to the right. With 0, the pinwheel faces away from the camera.</param>
    /// <param name="reach">Distance up to which the wind is visible, in metres.</param>
    internal Pinwheel(Scenery scenery, string name, Vector3 at, Color color, int quarters, float reach, Starter crank)
        : base(new SceneObject(name) { Transform = { Position = at } })
    {
        first = quarters;
        var head = Below("Mill", Transform);
        head.LocalRotation = Quaternion.Euler(0f, quarters * 90f, 0f);
        var model = Below("Model", head);
        var holder = Below("Windmill", model);
        var stick = new Card { Fineness = 0.5f }.Paint(scenery.Palette.Wood).Block(0f, 0f, 0f, 0.14f, 1.75f, 0.14f)
            .Paint(scenery.Palette.Gold).Beam(new Vector3(0f, 1.7f, -0.1f), new Vector3(0f, 1.7f, 0.3f), 0.12f);
        scenery.Place("Stick", stick, default, 0f, model);
        scenery.Place("Wings", Wings(color), new Vector3(0f, 1.7f, 0.3f), 0f, holder);
        Breeze(model, reach);

        var mill = head.Object.Add<Windmill>();
        mill.wingSpeed = 260f;
        mill.wingAccelerationTime = 0.3f;
        mill.rotationSpeed = 90f;
        mill.enabledByDefault = true;
        mill.affectedObjects = sides;
        // Streaks of tissue paper above the ground show the wind while the wheel blows.
        var streaks = new Card { Fineness = 1f }.Paint(Color.White);
        for (var i = -3; i <= 3; i++)
        {
            float x = i * 0.3f, from = 0.9f + 0.5f * MathF.Abs(i % 2), to = reach - 0.6f * MathF.Abs(i % 3);
            streaks.Side(new(x - 0.015f, 0.06f, from), new(x * 1.25f - 0.05f, 0.06f, to), new(x * 1.25f + 0.05f, 0.06f, to),
                new(x + 0.015f, 0.06f, from));
        }

        // The streaks that show the wind rotate with the wheel. The component that makes them visible must be a direct child of the wheel's
        // head.
        var air = scenery.Place("Air", streaks, default, 0f, model);
        scenery.Keep(air, new Material("Level/SeeThrough") { Name = "Air", Color = Color.White.WithAlpha(0.2f) });
        Below("Shows the air", head).Object.Add<WindTunnel>().tunnel = air.Get<MeshRenderer>()!;
        crank.Begins.Then(Order.Follow(Part<WindmillRotation>(Transform, $"{name} turns")));
        Object.Hums("MillWind");
        var (creaks, rests) = Object.Voice("MillTurn");
        crank.Begins.Then(creaks);
        // When the hero lets go, the wheel continues to the next quarter turn.
        foreach (var side in sides) new Signal(side).Then(rests);
        scenery.Light.Shade(at, 0.7f);
    }

    /// <summary>Signal that is active while the wheel blows away from the camera.</summary>
    public Signal BlowsAway => Side(0);
    public Signal BlowsRight => Side(1);
    public Signal BlowsNear => Side(2);
    public Signal BlowsLeft => Side(3);

    private Signal Side(int quarters) => new(sides[(quarters - first + 4) % 4]);

    private static Transform Below(string name, Transform holder)
    {
        var part = new SceneObject(name).Transform;
        part.SetParent(holder, keepWorldPlacement: false);
        return part;
    }

    private static Card Wings(Color color)
    {
        var card = new Card { Fineness = 0.5f };
        for (var wing = 0; wing < 4; wing++)
        {
            card.At(default, Quaternion.AngleAxis(wing * 90f, Vector3.Forward));
            Vector3 tip = new(0f, 1.05f, 0f), corner = new(0.74f, 0.74f, 0.02f), fold = new(0.06f, 0.1f, 0.26f);
            card.Paint(color).Side(default, tip, corner).Side(default, corner, tip);
            card.Paint(Color.Lerp(color, Color.White, 0.5f)).Side(tip, corner, fold).Side(tip, fold, corner);
        }

        return card.At(default, Quaternion.Identity).Paint(Color.White).Block(0f, -0.07f, 0.24f, 0.14f, 0.14f, 0.1f);
    }

    private static void Breeze(Transform model, float reach)
    {
        const float speed = 6f;
        var seeds = Below("Breeze", model).Object.Add<ParticleSystem>();
        seeds.Transform.LocalPosition = new Vector3(0f, 0.9f, 0.8f);
        seeds.Shape = ParticleShape.Box(new Vector3(1.9f, 1.2f, 0.2f));
        seeds.StartSpeed = speed;
        seeds.StartLifetime = reach / speed;
        seeds.EmissionRate = 16f;
        seeds.MaxParticles = 80;
        seeds.StartSize = new ParticleNumber(0.12f, 0.24f);
        (seeds.StartRotation, seeds.AngularVelocity) = (new ParticleNumber(0f, 360f), new ParticleNumber(-240f, 240f));
        seeds.StartColor = new ParticleColor(new Color(1f, 1f, 0.94f, 0.9f), new Color(1f, 0.92f, 0.66f, 0.8f));
        seeds.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.15f, 1f), new CurveKey(0.8f, 1f), new CurveKey(1f, 0f));
        seeds.Renderer.SharedMaterial = CutPaper.Material("Seed", static (x, y) => 0.8f - MathF.Abs(x) * 1.8f - MathF.Abs(y));
    }
}
