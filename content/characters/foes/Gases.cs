using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Creates lilac clouds of poisonous gas, which wind can blow away.</summary>
public static class Gases
{
    private const float Heard = 12f;
    private static readonly Color Lilac = new(0.72f, 0.50f, 0.86f, 0.55f), Violet = new(0.50f, 0.32f, 0.66f, 0.5f);

    /// <summary>A place out of earshot for sounds that play all the time, also before there is a gas cloud.</summary>
    private static readonly Vector3 Unheard = new(0f, -1000f, 0f);

    private static SceneObject bubbling = null!;

    /// <summary>Adds a gas cloud. Each signal switches it off or on again.</summary>
    public static PoisonGasCloud Gas(this Scenery scenery, string name, Vector3 at, float radius)
    {
        var thing = new SceneObject(name) { Transform = { Position = at } };
        var poison = Zone("Poison", new Vector3(0f, 0.5f, 0f), radius * 0.85f);
        poison.Object.Add<PoisonGasCoughZone>();
        var hearing = Zone("Hearing", default, Heard);

        var puffs = thing.Below("Puffs", new Vector3(0f, 0.3f, 0f));
        Fill(puffs, radius);
        puffs.Add<ParticleSystemWind>().acceleration = 3f;

        var stain = thing.Below("Stain", Vector3.Up);
        var eye = stain.Add<Projector>();
        eye.Transform.LocalRotation = Quaternion.Euler(90f, 0f, 0f);
        eye.OrthographicSize = radius;
        eye.Far = 2f;
        eye.IgnoredLayers = 1 << GameLayers.Agent | 1 << GameLayers.Player;
        eye.Material = new Material("Level/Shadow") { Name = "GasStain", Color = new Color(0.62f, 0.40f, 0.74f) };
        var aside = stain.Add<TransformOffsetter>();
        aside.offset = new Vector3(0f, 5f, 0f);
        aside.moveDuration = 1f;
        aside.moveInterpolation = Interpolation.SineEaseInOut;

        // The cloud component searches for its child objects when it is created, so it is added after them.
        var cloud = thing.Add<PoisonGasCloud>();
        cloud.enabledByDefault = true;
        cloud.audioTrigger = hearing;
        cloud.audioTriggerEvents = hearing.Object.Add<ColliderEvents>();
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

    /// <summary>Adds pale flakes that swirl around a character who is safe from gas.</summary>
    /// <returns>The orders that show and hide the flakes.</returns>
    public static (Order Begin, Order End) GasShield(this Scenery scenery, string name, Transform whom)
    {
        var shield = MakeShield(name);
        shield.target = whom;
        var whirls = shield.Object.Add<ControlledAnimator>();
        whirls.animator = shield.animator;
        var active = shield.Object.Add<AnimatorBoolPingable>();
        (active.controlledAnimator, active.parameter) = (whirls, shield.activeAnimatorParameter);
        return (Order.Switch(active, true), Order.Switch(active, false));
    }

    /// <summary>Plays a bubbling sound at the gas cloud that is nearest to the audio listener.</summary>
    public static void GasBubbles(this Scenery scenery) =>
        new SceneObject("Gas bubbles").Add<GasSFXHandler>().gasAudioSourceTemplate = bubbling;

    /// <summary>Creates a small, harmless, pale cloud.</summary>
    internal static SceneObject MakeBreath()
    {
        var breath = new SceneObject("Breath");
        var puffs = breath.Below("Puffs", new Vector3(0f, 0.4f, 0f));
        Fill(puffs, 0.6f);
        var gas = puffs.Get<ParticleSystem>()!;
        gas.StartSize = new ParticleNumber(0.5f, 0.9f);
        gas.StartColor = new ParticleColor(new Color(0.92f, 0.90f, 0.96f, 0.5f), new Color(0.80f, 0.78f, 0.90f, 0.4f));
        return breath;
    }

    internal static void Add(BundlePlan bundle)
    {
        bundle.AddTemplate("Characters/GasShield", static () => MakeShield("GasShield"));
        bubbling = bundle.AddTemplate("Characters/GasBubbles", static () => MakeBubbling());
    }

    private static SceneObject MakeBubbling()
    {
        var thing = new SceneObject("Bubbling") { Transform = { Position = Unheard } };
        var source = thing.Add<AudioSource>();
        source.Clip = Sounds.Of("KettleBoil")[0];
        source.Loop = true;
        source.PlayOnCreation = true;
        source.Group = Mixing.Foes;
        source.Volume = 0.5f;
        source.SpatialBlend = 1f;
        source.MinDistance = 2f;
        source.MaxDistance = Heard;
        return thing;
    }

    private static GasShield MakeShield(string name)
    {
        var thing = new SceneObject(name);
        var ring = thing.Below("Ring", new Vector3(0f, 1f, 0f));
        ring.Add<Rotater>().rotate = new Vector3(0f, 4f, 0f);
        foreach (var (side, x) in ((string, float)[])[("Left", -0.8f), ("Right", 0.8f)])
            Whirl(ring.Below($"{side} flakes", new Vector3(x, 0f, 0f)));

        var shield = thing.Add<GasShield>();
        var controller = new AnimatorController("GasShield").Bool(shield.activeAnimatorParameter);
        var layer = controller.Layer("Fade");
        ControllerState away = layer.State("FadedOut"), there = layer.State("FadedIn");
        away.To(there).When(shield.activeAnimatorParameter).Over(0.1f);
        there.To(away).When(shield.activeAnimatorParameter, false).Over(0.1f);
        shield.animator = thing.Add<Animator>();
        shield.animator.Controller = controller;
        shield.particleSystems = [ring.Add<ParticleSystemWind>()];
        shield.particleSystems[0].acceleration = 2f;
        return shield;
    }

    private static void Whirl(SceneObject thing)
    {
        var flakes = thing.Add<ParticleSystem>();
        flakes.Shape = ParticleShape.Box(new Vector3(0.1f, 1.4f, 0.1f));
        flakes.Space = ParticleSpace.World;
        flakes.MaxParticles = 60;
        flakes.EmissionRate = 40f;
        flakes.PlayOnCreation = false;
        flakes.StartLifetime = new ParticleNumber(0.8f, 1.4f);
        flakes.StartSpeed = new ParticleNumber(0f, 0.15f);
        flakes.StartSize = new ParticleNumber(0.1f, 0.24f);
        flakes.StartRotation = new ParticleNumber(0f, 360f);
        flakes.StartColor = new ParticleColor(new Color(0.98f, 0.96f, 0.88f), new Color(0.80f, 0.94f, 0.92f));
        flakes.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.2f, 1f), new CurveKey(1f, 0f));
        flakes.Renderer.SharedMaterial = CutPaper.Material("GasShieldFlake", static (x, y) => 0.8f - MathF.Abs(x) - MathF.Abs(y));
    }

    /// <summary>Creates the manager with the hissing sound that all gas clouds share.</summary>
    internal static GasCloudManager MakeManager()
    {
        var manager = new SceneObject(nameof(GasCloudManager)).Add<GasCloudManager>();
        var hiss = manager.Object.Below("Hiss", Unheard).Add<AudioSource>();
        hiss.Clip = Sounds.Of("GasHiss")[0];
        hiss.Loop = true;
        hiss.PlayOnCreation = true;
        hiss.Group = Mixing.Foes;
        hiss.SpatialBlend = 1f;
        hiss.MinDistance = 2f;
        hiss.MaxDistance = Heard;
        manager.audioSourceTemplate = hiss.Object;
        return manager;
    }

    private static void Fill(SceneObject thing, float radius)
    {
        var gas = thing.Add<ParticleSystem>();
        thing.Transform.LocalRotation = Quaternion.Euler(-90f, 0f, 0f);
        gas.Shape = ParticleShape.Cone(20f, radius * 0.75f);
        gas.StartSpeed = new ParticleNumber(0.05f, 0.25f);
        gas.StartLifetime = new ParticleNumber(2.5f, 4f);
        gas.MaxParticles = (int)(20f * radius * radius);
        gas.EmissionRate = 5f * radius * radius;
        gas.StartSize = new ParticleNumber(0.8f, 1.6f);
        gas.StartRotation = new ParticleNumber(-25f, 25f);
        gas.AngularVelocity = new ParticleNumber(-9f, 9f);
        gas.StartColor = new ParticleColor(Lilac, Violet);
        gas.SizeOverLifetime = new Curve(new CurveKey(0f, 0f), new CurveKey(0.3f, 1f), new CurveKey(0.7f, 1f), new CurveKey(1f, 0f));
        gas.Renderer.SharedMaterial = new Material("Level/Particle") { Name = "GasPuff", MainTexture = Billow() };
    }

    /// <summary>
    /// Creates the texture of a soft puff with four bulges. It is lit from the upper left and thinner at the bottom, so that many puffs
    /// look like one cloud.
    /// </summary>
    private static Texture2D Billow()
    {
        const int size = 64;
        var picture = new Texture2D(size, size, mips: true) { Name = "Billow", Wrap = TextureWrap.Clamp };
        picture.Filter = TextureFilter.SmoothMips;
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                float u = (x + 0.5f) / size * 2f - 1f, v = (y + 0.5f) / size * 2f - 1f;
                var inside = 0.98f - MathF.Sqrt(u * u + v * v) - 0.07f * (1f - MathF.Abs(MathF.Sin(2f * MathF.Atan2(v, u) + 0.7f)));
                var tone = Math.Clamp(0.80f + 0.30f * (v - u * 0.6f), 0.55f, 1f);
                var cover = Math.Clamp(inside * 2f, 0f, 1f) * Math.Clamp(0.75f + 0.45f * v, 0.2f, 1f);
                picture.SetPixel(x, y, new Color(tone, tone, tone, cover));
            }
        }

        return picture;
    }
}
