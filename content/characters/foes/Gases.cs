using System;
using Engine;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Lilac clouds in which nobody can breathe. A wind blows them away.</summary>
public static class Gases
{
    private const float Heard = 12f;
    private static readonly Color Lilac = new(0.72f, 0.50f, 0.86f, 0.55f), Violet = new(0.50f, 0.32f, 0.66f, 0.5f);

    /// <summary>A cloud that lies there until a signal switches it off, and comes back with the next one.</summary>
    public static PoisonGasCloud Gas(this Scenery scenery, string name, Vector3 at, float radius)
    {
        var thing = new SceneObject(name) { Transform = { Position = at } };
        var cloud = thing.Add<PoisonGasCloud>();
        cloud.enabledByDefault = true;

        var poison = Zone("Poison", new Vector3(0f, 0.5f, 0f), radius * 0.85f);
        poison.Object.Add<PoisonGasCoughZone>();
        cloud.audioTrigger = Zone("Hearing", default, Heard);
        cloud.audioTriggerEvents = cloud.audioTrigger.Object.Add<ColliderEvents>();

        var puffs = thing.Below("Puffs", new Vector3(0f, 0.3f, 0f));
        Fill(puffs, radius);
        puffs.Add<ParticleSystemWind>().acceleration = 3f;

        var stain = thing.Below("Stain", Vector3.Up);
        var eye = stain.Add<Projector>();
        eye.Transform.LocalRotation = Quaternion.Euler(90f, 0f, 0f);
        (eye.OrthographicSize, eye.Far, eye.IgnoredLayers) = (radius, 2f, 1 << GameLayers.Agent | 1 << GameLayers.Player);
        eye.Material = new Material("Level/Shadow") { Name = "GasStain", Color = new Color(0.62f, 0.40f, 0.74f) };
        var aside = stain.Add<TransformOffsetter>();
        (aside.offset, aside.moveDuration, aside.moveInterpolation) = (new Vector3(0f, 5f, 0f), 1f, Interpolation.SineEaseInOut);
        return cloud;

        SphereCollider Zone(string use, Vector3 place, float reach)
        {
            var zone = thing.Below(use, place);
            zone.Layer = GameLayers.PlayerCollidable;
            var ball = zone.Add<SphereCollider>();
            (ball.Radius, ball.IsTrigger) = (reach, true);
            return ball;
        }
    }

    /// <summary>The one hiss of all clouds.</summary>
    internal static GasCloudManager MakeManager()
    {
        var manager = new SceneObject(nameof(GasCloudManager)).Add<GasCloudManager>();
        var hiss = manager.Object.Below("Hiss").Add<AudioSource>();
        (hiss.Clip, hiss.Loop, hiss.PlayOnCreation, hiss.Group) = (Sounds.Of("GasHiss")[0], true, true, Mixing.SFX);
        (hiss.SpatialBlend, hiss.MinDistance, hiss.MaxDistance) = (1f, 2f, Heard);
        manager.audioSourceTemplate = hiss.Object;
        return manager;
    }

    private static void Fill(SceneObject thing, float radius)
    {
        var gas = thing.Add<ParticleSystem>();
        thing.Transform.LocalRotation = Quaternion.Euler(-90f, 0f, 0f);
        (gas.Shape, gas.StartSpeed, gas.StartLifetime) = (ParticleShape.Cone(20f, radius * 0.75f), new ParticleNumber(0.05f, 0.25f),
            new ParticleNumber(2.5f, 4f));
        (gas.MaxParticles, gas.EmissionRate, gas.StartSize) =
            ((int)(20f * radius * radius), 5f * radius * radius, new ParticleNumber(0.5f, 1.1f));
        (gas.StartRotation, gas.AngularVelocity, gas.StartColor) =
            (new ParticleNumber(0f, 360f), new ParticleNumber(-30f, 30f), new ParticleColor(Lilac, Violet));
        gas.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.3f, 1f), new CurveKey(0.7f, 1f), new CurveKey(1f, 0f));
        gas.Renderer.SharedMaterial = CutPaper.Material("GasPuff",
            static (x, y) => 0.98f - MathF.Sqrt(x * x + y * y) - 0.17f * (1f - MathF.Abs(MathF.Sin(3f * MathF.Atan2(y, x)))));
    }
}
