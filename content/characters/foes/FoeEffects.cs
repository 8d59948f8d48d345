using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

namespace Vimbrel.Content;

/// <summary>Templates of the effects that enemies leave on the ground: slime, cracks, dirt and paper scraps.</summary>
internal static class FoeEffects
{
    private static readonly Color Earth = new(0.52f, 0.38f, 0.30f), Sand = new(0.80f, 0.66f, 0.48f),
        Slime = new(0.56f, 0.78f, 0.28f, 0.92f);

    static FoeEffects() => CleanStart.Register(static () =>
    {
        Shadow = null;
        Cracks = null;
        Dirt = null;
        Scraps = null;
        Sneeze = null;
        Gust = null;
        Puddle = null;
        Ashes = null;
        Smudge = null;
        Breath = null;
    });

    public static BlobShadow? Shadow { get; private set; }

    /// <summary>Cracks that open in the ground and close again.</summary>
    public static RatacleGroundEffect? Cracks { get; private set; }

    /// <summary>Dirt that is thrown up while an enemy digs.</summary>
    public static ParticleLoop? Dirt { get; private set; }

    /// <summary>Paper scraps of a destroyed enemy, which fly away from the attacker.</summary>
    public static DirectedParticleBurst? Scraps { get; private set; }

    /// <summary>A strip of slime in front of an enemy that has sneezed.</summary>
    public static Splat? Sneeze { get; private set; }

    /// <summary>A strip of slime that also pushes the hero to the end of the strip.</summary>
    public static Splat? Gust { get; private set; }

    /// <summary>A small cloud above a sleeping character.</summary>
    public static SceneObject? Breath { get; private set; }

    /// <summary>A round puddle of slime where an object has burst.</summary>
    public static Splat? Puddle { get; private set; }

    /// <summary>
    /// The puddle that a bomb leaves. After the first damage there is a long pause, so that the hero can leave the puddle.
    /// </summary>
    public static Splat? Ashes { get; private set; }

    /// <summary>The stain left by the sneeze of a toy mouse.</summary>
    public static RatSmudge? Smudge { get; private set; }

    public static void Add(BundlePlan bundle)
    {
        Smudge = bundle.AddTemplate("Characters/Smudge", static () => MakeSmudge());
        Shadow = bundle.AddTemplate("Characters/Shadow", static () => MakeShadow());
        Cracks = bundle.AddTemplate("Characters/Cracks", static () => MakeCracks());
        Dirt = bundle.AddTemplate("Characters/Dirt", static () => MakeDirt());
        Scraps = bundle.AddTemplate("Characters/Scraps", static () => MakeScraps());
        Sneeze = bundle.AddTemplate("Characters/Sneeze", static () => MakeStrip("Sneeze"));
        Gust = bundle.AddTemplate("Characters/Gust", static () =>
        {
            var gust = MakeStrip("Gust");
            gust.doKnockback = true;
            return gust;
        });
        Breath = bundle.AddTemplate("Characters/Breath", static () => Gases.MakeBreath());
        Puddle = bundle.AddTemplate("Characters/Puddle", static () => MakeSplat("Puddle", 2.8f, 2.8f, ahead: 0f, Round));
        Ashes = bundle.AddTemplate("Characters/Ashes", static () =>
        {
            var ashes = MakeSplat("Puddle of ashes", 2.8f, 2.8f, ahead: 0f, Round);
            ashes.damageDelay = 2.6f;
            return ashes;
        });
    }

    private static RatSmudge MakeSmudge()
    {
        var smudge = new SceneObject("Smudge").Add<RatSmudge>();
        var drops = new Card { Fineness = 1f }.Paint(Slime with { a = 1f });
        foreach (var (x, z, size) in ((float, float, float)[])[(0f, 0f, 0.22f), (0.24f, 0.16f, 0.1f), (-0.2f, 0.24f, 0.08f),
            (0.05f, 0.38f, 0.06f)])
            drops.At(x, 0f, z).Cone(9, size, size * 0.9f, 0f, 0.012f, pleat: 0.2f);
        smudge.Object.Add<MeshFilter>().SharedMesh = drops.Fold("Smudge");
        smudge.Object.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Name = "Smudge" };
        return smudge;
    }

    private static BlobShadow MakeShadow()
    {
        var thing = new SceneObject("FoeShadow") { Layer = GameLayers.Agent };
        Cast.Shade(thing, 0.85f);
        return thing.Add<BlobShadow>();
    }

    private static RatacleGroundEffect MakeCracks()
    {
        var thing = Effects.Cracks();
        var effect = thing.Add<RatacleGroundEffect>();
        effect.cracks = [.. thing.Transform.Children];
        var size = thing.Add<LocalScaleInterpolatee>();
        size.target = thing.AddManaged<ControlledTransform>();
        size.min = 0.05f;
        size.max = 1.25f;
        var grows = thing.Add<TInterpolator>();
        grows.durationIn = 0.2f;
        grows.durationOut = 0.6f;
        grows.interpolateeBehaviours = [size];
        effect.interpolator = grows;
        var dust = Crumbs("Dust", 10, 0.7f, 2.4f);
        dust.Loop = false;
        dust.Duration = 0.4f;
        dust.EmissionRate = 0f;
        dust.PlayOnCreation = false;
        dust.Bursts = [new ParticleBurst(0f, 10)];
        dust.Transform.SetParent(thing.Transform);
        effect.particles = dust;
        return effect;
    }

    private static ParticleLoop MakeDirt()
    {
        var loop = new SceneObject("Dirt").Add<ParticleLoop>();
        var crumbs = Crumbs("Crumbs", 40, 0.6f, 3.2f);
        // The dirt effect isn't looped, so it ends by itself when an enemy has come up.
        crumbs.Loop = false;
        crumbs.Duration = 0.9f;
        crumbs.EmissionRate = 34f;
        crumbs.PlayOnCreation = false;
        crumbs.Transform.SetParent(loop.Transform);
        return loop;
    }

    private static DirectedParticleBurst MakeScraps()
    {
        var burst = new SceneObject("FoeScraps").Add<DirectedParticleBurst>();
        var scraps = Effects.Scraps().Get<ParticleSystem>()!;
        scraps.PlayOnCreation = false;
        scraps.Transform.SetParent(burst.Transform);
        scraps.Transform.LocalPosition = new Vector3(0f, 0.6f, 0f);
        burst.startVelocity = 3.4f;
        burst.endVelocity = 0.6f;
        burst.minimumRandomFactor = 0.2f;
        burst.maximumRandomFactor = 1f;
        return burst;
    }

    private static ParticleSystem Crumbs(string name, int count, float seconds, float speed)
    {
        var crumbs = new SceneObject(name).Add<ParticleSystem>();
        crumbs.Transform.Rotation = Quaternion.Euler(-90f, 0f, 0f);
        crumbs.MaxParticles = count;
        crumbs.Shape = ParticleShape.Cone(38f, 0.3f);
        crumbs.StartLifetime = new ParticleNumber(seconds * 0.6f, seconds);
        crumbs.StartSpeed = new ParticleNumber(speed * 0.5f, speed);
        crumbs.StartSize = new ParticleNumber(0.08f, 0.2f);
        crumbs.Gravity = 1.1f;
        (crumbs.StartRotation, crumbs.AngularVelocity) = (new ParticleNumber(0f, 360f), new ParticleNumber(-400f, 400f));
        crumbs.StartColor = new ParticleColor(Earth, Sand);
        crumbs.Renderer.SharedMaterial = CutPaper.Material("Crumb",
            static (x, y) => Math.Min(0.6f - MathF.Abs(x + 0.3f * y), 0.5f - MathF.Abs(y - 0.2f * x)));
        return crumbs;
    }

    private static Splat MakeStrip(string name)
    {
        var strip = MakeSplat(name, 4f, 1.4f, ahead: 2.4f, Strip);
        // After the first damage, the hero has enough time to walk to the other end of the strip. If he stays, he is hurt only once more.
        (strip.damageDelay, strip.duration) = (1.7f, 3f);
        return strip;
    }

    /// <param name="length">Length of the slime in metres.</param>
    /// <param name="width">Width of the slime in metres.</param>
    /// <param name="ahead">Distance from the enemy to the centre of the slime, in metres.</param>
    /// <param name="look">Returns for a position (x and y from -1 to 1) when the slime reaches it, from 0 to 1, and how thick the slime is
    /// there.</param>
    private static Splat MakeSplat(string name, float length, float width, float ahead, Func<float, float, (float When, float Thick)> look)
    {
        var thing = new SceneObject(name) { Layer = GameLayers.Agent };
        var eye = thing.Below("Slime", new Vector3(0f, 1f, ahead)).Add<Projector>();
        eye.Transform.LocalRotation = Quaternion.LookRotation(Vector3.Down, Vector3.Forward);
        eye.OrthographicSize = length / 2f;
        eye.AspectRatio = width / length;
        eye.Near = 0.1f;
        // Slime doesn't lie on rivers, whose waves reach up to a quarter of a metre below the banks.
        eye.Far = 1.2f;
        eye.IgnoredLayers = 1 << GameLayers.Agent | 1 << GameLayers.Player;
        eye.Material = new Material("Level/Splat") { Name = name, MainTexture = Map(name, length, width, look), Color = Slime };

        var splat = thing.Add<Splat>();
        splat.duration = 5f;
        splat.fadeInDuration = 0.35f;
        splat.fadeOutDuration = 0.8f;
        // The slime stays clearly visible almost until it disappears, because it causes damage until then.
        splat.fadeOutInterpolation = Interpolation.CubicEaseOut;
        splat.firstDamageDelay = 0.35f;
        splat.damageDelay = 1f;
        splat.damagePerTick = 1;
        splat.slowFactor = 0.5f;
        splat.slowTime = 0.5f;
        splat.knockbackMinimumStunTime = 0.4f;
        splat.hitMask = 1 << GameLayers.Agent;
        thing.SoundsAtOnce("SlimeSpread");
        return splat;
    }

    /// <summary>
    /// Creates the texture that stores where and when slime covers the floor. Characters are also damaged up to 32 texels beside the slime,
    /// because the hero's feet are that wide.
    /// </summary>
    private static Texture2D Map(string name, float length, float width, Func<float, float, (float When, float Thick)> look)
    {
        const float texels = 150f;
        var map = new Texture2D((int)(width * texels), (int)(length * texels)) { Name = name, Wrap = TextureWrap.Clamp, IsReadable = true };
        for (var y = 0; y < map.Height; y++)
            for (var x = 0; x < map.Width; x++)
            {
                var (when, thick) = look((x + 0.5f) / map.Width * 2f - 1f, (y + 0.5f) / map.Height * 2f - 1f);
                map.SetPixel(x, y, new Color(0f, Math.Clamp(thick, 0f, 1f), Math.Clamp(when, 0f, 1f), 1f));
            }

        return map;
    }

    /// <summary>Returns the shape of a sneeze: a jet that ends in blots.</summary>
    private static (float When, float Thick) Strip(float x, float y)
    {
        var far = (y + 1f) / 2f;
        var half = 0.30f + 0.52f * MathF.Sin(MathF.Min(far * 1.5f, 1f) * MathF.PI / 2f) + 0.09f * MathF.Sin(far * 23f) +
            0.06f * MathF.Sin(far * 47f + 2f);
        var end = 0.93f + 0.03f * MathF.Sin(x * 4f + 1f);
        return (far * 0.92f, MathF.Min((half - MathF.Abs(x)) * 4.5f, MathF.Min((end - far) * 14f, far * 16f)));
    }

    private static (float When, float Thick) Round(float x, float y)
    {
        var (away, angle) = (MathF.Sqrt(x * x + y * y), MathF.Atan2(y, x));
        var rim = 0.74f + 0.12f * MathF.Sin(angle * 5f + 1f) + 0.07f * MathF.Sin(angle * 9f);
        return (away * 0.9f, (rim - away) * 5f);
    }
}
