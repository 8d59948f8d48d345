using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Moving air that carries the hero, and shows by torn paper which way it blows.</summary>
public static class Winds
{
    /// <summary>Blows along its depth, strongest where it begins.</summary>
    /// <param name="scenery">The level.</param>
    /// <param name="name">Its name.</param>
    /// <param name="at">The middle of the ground over which it blows.</param>
    /// <param name="size">Width, height and depth.</param>
    /// <param name="degrees">Where it blows to: 0 is away from the viewer.</param>
    /// <param name="metresPerSecond">How fast it carries him where it begins.</param>
    public static Wind Wind(this Scenery scenery, string name, Vector3 at, Vector3 size, float degrees = 0f, float metresPerSecond = 3f)
    {
        var thing = new SceneObject(name)
        {
            Layer = GameLayers.PlayerCollidable,
            Transform = { Position = at + Vector3.Up * (size.y * 0.5f - 0.2f), Rotation = Quaternion.Euler(0f, degrees, 0f) }
        };
        var box = thing.Add<BoxCollider>();
        (box.Size, box.IsTrigger) = (size, true);
        var field = thing.Add<PushField>();
        // Full strength over the first half of the way, and then less and less.
        (field.trigger, field.power, field.powerMultiplier, field.gravityMode) =
            (box, 2f, metresPerSecond / size.z, PushZone.GravityMode.Push);

        var streaks = new SceneObject(name + " streaks").Add<ParticleSystem>();
        streaks.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        streaks.Transform.LocalPosition = new Vector3(0f, -size.y * 0.2f, -size.z * 0.5f);
        (streaks.Shape, streaks.StartSpeed) = (ParticleShape.Box(new Vector3(size.x * 0.9f, size.y * 0.5f, 0.2f)), metresPerSecond * 1.8f);
        (streaks.StartLifetime, streaks.EmissionRate, streaks.MaxParticles) =
            (size.z / (metresPerSecond * 1.8f), MathF.Max(8f, size.x * 8f), 200);
        (streaks.StartSize, streaks.StartRotation, streaks.AngularVelocity) =
            (new ParticleNumber(0.16f, 0.32f), new ParticleNumber(0f, 360f), new ParticleNumber(-300f, 300f));
        streaks.StartColor = new ParticleColor(Color.White.WithAlpha(0.9f), scenery.Palette.Foam.WithAlpha(0.8f));
        streaks.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.15f, 1f), new CurveKey(0.8f, 1f), new CurveKey(1f, 0f));
        streaks.Renderer.SharedMaterial = CutPaper.Material("Torn paper",
            static (x, y) => Math.Min(0.5f - MathF.Abs(x + 0.3f * y), 0.85f - MathF.Abs(y)));
        var shown = streaks.Object.Add<ParticleSystemPingable>();
        return new Wind(field, shown);
    }
}
