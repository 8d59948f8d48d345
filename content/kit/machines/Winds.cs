using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>Adds winds that push the hero. Torn paper in the air shows their direction.</summary>
public static class Winds
{
    /// <summary>Adds a wind that blows through a box. It is strongest at the side of the box where it starts.</summary>
    /// <param name="at">Centre of the box's base.</param>
    /// <param name="degrees">Direction of the wind in degrees; 0 is away from the camera.</param>
    /// <param name="metresPerSecond">Speed in metres per second with which the wind pushes the hero where it starts.</param>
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
        // With a power of 2, the wind blows at full strength in the first part of the box and gets weaker towards its end.
        field.trigger = box;
        field.power = 2f;
        field.powerMultiplier = metresPerSecond / size.z;
        field.gravityMode = PushZone.GravityMode.Push;

        var streaks = new SceneObject(name + " streaks").Add<ParticleSystem>();
        streaks.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        streaks.Transform.LocalPosition = new Vector3(0f, -size.y * 0.2f, -size.z * 0.5f);
        (streaks.Shape, streaks.StartSpeed) = (ParticleShape.Box(new Vector3(size.x * 0.9f, size.y * 0.5f, 0.2f)), metresPerSecond * 1.8f);
        streaks.StartLifetime = size.z / (metresPerSecond * 1.8f);
        streaks.EmissionRate = MathF.Max(8f, size.x * 8f);
        streaks.MaxParticles = 200;
        streaks.StartSize = new ParticleNumber(0.16f, 0.32f);
        streaks.StartRotation = new ParticleNumber(0f, 360f);
        streaks.AngularVelocity = new ParticleNumber(-300f, 300f);
        streaks.StartColor = new ParticleColor(Color.White.WithAlpha(0.9f), scenery.Palette.Foam.WithAlpha(0.8f));
        streaks.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.15f, 1f), new CurveKey(0.8f, 1f), new CurveKey(1f, 0f));
        streaks.Renderer.SharedMaterial = CutPaper.Material("Torn paper",
            static (x, y) => Math.Min(0.5f - MathF.Abs(x + 0.3f * y), 0.85f - MathF.Abs(y)));
        var shown = streaks.Object.Add<ParticleSystemPingable>();
        return new Wind(field, shown);
    }
}
