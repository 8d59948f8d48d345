using System;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Creates bombs that enemies throw in a high arc. They tick, explode and leave slime; the hero can hit them back to their thrower.
/// </summary>
public static class Bombs
{
    private const float Radius = 0.34f, Wound = 0.72f;

    public static GenericBombProjectile Bomb { get; private set; } = null!;

    /// <summary>A bomb that spawns a weak tentacle where it explodes.</summary>
    public static ObjectSpawnerProjectile Seed { get; private set; } = null!;

    /// <summary>A harmless bomb that leaves only smoke. Some enemies throw it first.</summary>
    public static GenericBombProjectile Smoker { get; private set; } = null!;

    /// <summary>
    /// A bomb that looks like a ball of wool, with a long fuse and little damage. It teaches players that bombs can be sent back.
    /// </summary>
    public static GenericBombProjectile Wool { get; private set; } = null!;

    /// <summary>A drop of slime that falls from above and bursts when it lands.</summary>
    public static GenericBombProjectile Drop { get; private set; } = null!;

    /// <summary>
    /// Adds an invisible thrower that throws one bomb for each signal. Its visible body is added separately, to fit the room.
    /// </summary>
    /// <param name="bombs">Templates of the bombs, thrown in turn.</param>
    public static ThrowBombsPingable Thrower(this Scenery scenery, string name, Vector3 at, params GenericBombProjectile[] bombs)
    {
        var thing = new SceneObject(name) { Layer = GameLayers.Agent, Transform = { Position = at } };
        // Lets bombs that the hero sends back hit the thrower.
        var body = thing.Add<SphereCollider>();
        (body.Radius, body.IsTrigger) = (0.6f, true);
        var thrower = thing.Add<ThrowBombsPingable>();
        thrower.active = true;
        thrower.projectileTemplates = bombs;
        thrower.groundLayer = Layers.Usual & ~(1 << GameLayers.Agent | 1 << GameLayers.Player);
        thrower.projectionDuration = 3.2f;
        return thrower;
    }

    internal static void Add(BundlePlan bundle, Ratacle tentacle)
    {
        var mark = bundle.AddTemplate("Characters/BombMark", static () => MakeMark());
        var burst = bundle.AddTemplate("Characters/BombBurst", static () => Effects.OneShot(Effects.Scraps()));
        Bomb = bundle.AddTemplate("Characters/Bomb", () =>
        {
            var coal = Make<BombProjectile>(mark, burst);
            coal.bombSplat = FoeEffects.Ashes;
            coal.cachedAnimator = coal.Object.Add<Animator>();
            coal.cachedAnimator.Controller = Rolling();
            coal.Object.Add<GoneAfterLoading>();
            return coal;
        });
        Smoker = bundle.AddTemplate("Characters/Smoker", () =>
        {
            var coal = Make<GenericBombProjectile>(mark, burst);
            (coal.explosionHitDamage, coal.bombSplat) = (0, null);
            return coal;
        });
        Wool = bundle.AddTemplate("Characters/Wool", () =>
        {
            var wool = Make<GenericBombProjectile>(mark, burst);
            wool.explosionHitDamage = 1;
            wool.explosionDelay = 3f;
            wool.maximumReturnAngle = 60f;
            wool.bombSplat = null;
            var ball = wool.cachedMeshRenderer!;
            ball.Get<MeshFilter>()!.SharedMesh = Wind();
            // The ball of wool is as large as the hero, so its centre is one radius above the ground.
            ball.Transform.LocalPosition = Vector3.Up * Wound;
            (wool.cachedCollider!.Radius, wool.cachedCollider.Height) = (Wound * 0.8f, Wound * 1.6f);
            Yarn.Tie(wool);
            return wool;
        });
        Drop = bundle.AddTemplate("Characters/Drop", () =>
        {
            var drop = Make<GenericBombProjectile>(mark, burst);
            drop.explosionHitDamage = 1;
            drop.explosionDelay = 0f;
            drop.canReturnToSender = false;
            drop.renderer!.SharedMaterial = new Material("Level/Paper") { Name = "Drop", Color = new Color(1.3f, 2f, 0.6f) };
            return drop;
        });
        Seed = bundle.AddTemplate("Characters/Seed", () =>
        {
            var seed = Make<ObjectSpawnerProjectile>(mark, burst);
            (seed.toSpawn, seed.bombSplat) = (tentacle.Object, null);
            return seed;
        });
    }

    private static T Make<T>(ProjectorPoolable mark, OneShotParticles burst) where T : GenericBombProjectile
    {
        var thing = new SceneObject("Bomb") { Layer = GameLayers.Agent };
        var bomb = thing.Add<T>();
        var ball = thing.Below("Ball", new Vector3(0f, Radius + 0.12f, 0f));
        ball.Layer = GameLayers.Agent;
        ball.Add<MeshFilter>().SharedMesh = Fold();
        var card = new Material("Level/Paper") { Name = "Bomb" };
        card.SetColor("_Color2", new Color(3f, 0.5f, 0.3f));
        var skin = ball.Add<MeshRenderer>();
        skin.SharedMaterial = card;
        (bomb.renderer, bomb.cachedMeshRenderer) = (skin, skin);
        bomb.cachedCollider = ball.Add<CapsuleCollider>();
        bomb.cachedCollider.Radius = Radius;
        bomb.cachedCollider.Height = Radius * 2f;
        bomb.cachedCollider.IsTrigger = true;
        bomb.cachedRigidbody = thing.Add<RigidBody>();
        bomb.cachedRigidbody.IsKinematic = true;
        bomb.shadow = Cast.Shade(thing, 0.5f);
        bomb.shadow.Far = 9f;

        bomb.moveDuration = 1.6f;
        bomb.moveHeight = 8f;
        bomb.explosionDelay = 2.88f;
        bomb.explosionHitDamage = 1;
        bomb.canReturnToSender = true;
        bomb.strikeDistance = 5f;
        bomb.maximumReturnAngle = 70f;
        bomb.groundLayer = Layers.Usual & ~(1 << GameLayers.Agent | 1 << GameLayers.Player);
        bomb.bombSplat = FoeEffects.Puddle;
        bomb.projectorTemplate = mark;
        bomb.burstTemplate = burst;
        bomb.strikeEffects2 = FoeKit.Strike(StrikeEffect2.ParticleGreySplinters, StrikeEffect2.SoundHitCardboard);
        bomb.fireClip = thing.Cry("BombThrow");
        bomb.landClip = thing.Cry("BombLand");
        bomb.explodeClip = thing.Cry("BombBurst");
        (bomb.tickClip, bomb.fuseClip) = (thing.Cry("TimeTick"), thing.Cry("BombFuse"));
        return bomb;
    }

    /// <summary>
    /// Creates the bomb's animations: it spins in the air, is flattened when it lands, and swells on each beat of the music until it
    /// explodes.
    /// </summary>
    private static AnimatorController Rolling()
    {
        var controller = new AnimatorController("Coal").Integer("State");
        var layer = controller.Layer("Body");
        layer.State("Idle");
        var tumbles = Clip("Traveling", 0.8f, loops: true);
        for (var i = 0; i <= 4; i++)
            tumbles.tracks[0].rotations = [.. tumbles.tracks[0].rotations, new RotationKey(i * 0.2f, Quaternion.Euler(i * 90f, 0f, 0f))];
        var lands = Clip("Landing", 0.2f, loops: false, (0f, 1.25f, 0.7f), (0.2f, 1f, 1f));
        var swells = Clip("Ticking", 0.72f, loops: true, (0f, 1.14f, 1.14f), (0.3f, 1f, 1f), (0.72f, 1.14f, 1.14f));
        foreach (var (clip, state) in ((AnimationClip, GenericBombProjectile.BombState)[])[
            (tumbles, GenericBombProjectile.BombState.Traveling), (lands, GenericBombProjectile.BombState.Landing),
            (swells, GenericBombProjectile.BombState.Ticking)])
            layer.FromAny(layer.State(clip.Name, clip)).WhenEqual("State", (int)state).Over(0.03f);
        return controller;

        static AnimationClip Clip(string name, float length, bool loops, params (float At, float Wide, float Tall)[] sizes)
        {
            var clip = new AnimationClip(name, length, loops);
            clip.tracks.Add(new TransformTrack
            {
                path = "Ball", blend = KeyBlend.Linear,
                scales = Array.ConvertAll(sizes, static size => new VectorKey(size.At, new Vector3(size.Wide, size.Tall, size.Wide)))
            });
            return clip;
        }
    }

    /// <summary>Creates the bomb's mesh: a ball of eight strips with a gold cap and a fuse.</summary>
    private static Mesh Fold()
    {
        var card = new Card { Fineness = 1f }.Paint(new Color(0.27f, 0.20f, 0.38f));
        const int rings = 5;
        for (var i = 0; i < rings; i++)
        {
            float low = -MathF.Cos(i * MathF.PI / rings), high = -MathF.Cos((i + 1) * MathF.PI / rings);
            card.Cone(8, Radius * MathF.Max(MathF.Sqrt(1f - low * low), 0.02f), Radius * MathF.Max(MathF.Sqrt(1f - high * high), 0.02f),
                low * Radius, high * Radius);
        }

        card.Paint(new Color(0.96f, 0.76f, 0.30f)).Cone(8, 0.12f, 0.10f, Radius * 0.92f, Radius * 1.15f);
        card.Paint(new Color(0.96f, 0.92f, 0.82f)).Cone(5, 0.03f, 0.02f, Radius * 1.15f, Radius * 1.7f);
        return card.Fold("Bomb");
    }

    /// <summary>Creates the mesh of a ball of orange wool.</summary>
    private static Mesh Wind()
    {
        const float radius = Wound;
        const int parts = 12;
        var card = new Card { Fineness = 1f }.Ball(default, radius * 0.96f, Yarn.Orange, Color.Lerp(Yarn.Orange, Color.Black, 0.3f));
        foreach (var (turn, tone) in ((Quaternion, float)[])[(Quaternion.Euler(20f, 0f, 0f), 0.45f), (Quaternion.Euler(75f, 40f, 0f), 0.2f),
            (Quaternion.Euler(60f, -50f, 30f), 0.6f), (Quaternion.Euler(-35f, 15f, 60f), 0.3f)])
            for (var i = 0; i < parts; i++)
                card.Paint(Color.Lerp(Yarn.Orange, Color.White, tone)).Beam(turn * On(i), turn * On(i + 1), 0.05f);
        return card.Fold("Wool");

        static Vector3 On(int i)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / parts);
            return new Vector3(cos, 0f, sin) * radius;
        }
    }

    /// <summary>Creates the rotating red ring that marks on the ground where a bomb will land.</summary>
    private static ProjectorPoolable MakeMark()
    {
        var thing = new SceneObject("BombMark");
        var eye = thing.Below("Ring", new Vector3(0f, 1f, 0f)).Add<Projector>();
        eye.Transform.LocalRotation = Quaternion.Euler(90f, 0f, 0f);
        eye.OrthographicSize = 1.1f;
        eye.Far = 2f;
        eye.IgnoredLayers = 1 << GameLayers.Agent | 1 << GameLayers.Player;
        var ring = Ring();
        eye.Material = new Material("Level/Decal") { Name = "BombMark", Color = new Color(0.92f, 0.18f, 0.14f, 0.85f) };
        eye.Material.SetTexture("_ShadowTex", ring);
        var size = thing.Add<ProjectorSizeInterpolatee>();
        size.projector = eye;
        var grows = thing.Add<TInterpolator>();
        grows.durationIn = 0.35f;
        grows.durationOut = 0.25f;
        grows.interpolateeBehaviours = [size];
        var mark = thing.Add<ProjectorPoolable>();
        mark.projector = eye;
        mark.texture = ring;
        mark.interpolators = [grows];
        mark.rotationSpeed = 60f;
        return mark;
    }

    private static Texture2D Ring()
    {
        const int size = 128;
        var ring = new Texture2D(size, size) { Name = "BombRing", Wrap = TextureWrap.Clamp };
        for (var y = 0; y < size; y++)
        {
            for (var x = 0; x < size; x++)
            {
                var at = new Vector2((x + 0.5f) / size * 2f - 1f, (y + 0.5f) / size * 2f - 1f);
                var gap = MathF.Sin(MathF.Atan2(at.y, at.x) * 8f);
                var line = MathF.Min(0.09f - MathF.Abs(at.Length - 0.78f), gap * 0.2f + 0.08f);
                var dot = 0.12f - at.Length;
                ring.SetPixel(x, y, new Color(1f, 1f, 1f, Math.Clamp(MathF.Max(line, dot) * 30f, 0f, 1f)));
            }
        }

        return ring;
    }
}
