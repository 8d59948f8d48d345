using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>
/// Creates the toad, a boss that moves in time with the music. The level's code controls when and where it drops, and counts its landings.
/// </summary>
public static class Toads
{
    private static CreepProjectile button = null!;

    /// <summary>Adds a toad. It hides above the stage until it receives an action; see <see cref="Tell"/>.</summary>
    /// <param name="stand">Position at which the toad talks and sings.</param>
    public static Creep Toad(this Scenery scenery, string name, Vector3 stand)
    {
        var toad = Make(name);
        // The toad faces the audience, so that its soles are visible when it lies on its back.
        toad.Transform.SetPlacement(stand, Quaternion.Euler(0f, 180f, 0f));
        // Makes the toad hop from side to side while it sings.
        var moves = toad.Object.Add<CreepMovement>();
        (moves.animator, moves.model) = (toad.animator, toad.animator.animator!.Object.AddManaged<ControlledTransform>());
        toad.landingTransform = new SceneObject($"{name}: stand").Transform;
        toad.landingTransform.SetPlacement(stand, toad.Transform.Rotation);
        return toad;
    }

    /// <summary>Creates an order that appends an action to the toad's queue.</summary>
    public static CreepActionPingable Tell(this Creep toad, CreepAction what)
    {
        var order = toad.Object.Below(what.ToString()).Add<CreepActionPingable>();
        (order.creep, order.action) = (toad, what);
        return order;
    }

    /// <summary>Creates an order that makes the toad drop onto a position.</summary>
    public static CreepCrushPositionPingable TellToCrush(this Creep toad, Vector3 place)
    {
        var order = new SceneObject($"{toad.Name}: crush") { Transform = { Position = place } }.Add<CreepCrushPositionPingable>();
        order.creep = toad;
        return order;
    }

    /// <summary>Creates a switch for whether the toad's buttons fly off as projectiles when it lands on its feet.</summary>
    public static CreepProjectilesPingable Buttons(this Creep toad)
    {
        var buttons = toad.Object.Below("Buttons").Add<CreepProjectilesPingable>();
        buttons.creep = toad;
        return buttons;
    }

    internal static void Add(BundlePlan bundle)
    {
        var dot = bundle.AddTemplate("Characters/ToadButtonShadow", static () =>
        {
            var shadow = new SceneObject("ToadButtonShadow") { Layer = GameLayers.Agent };
            Cast.Shade(shadow, 0.45f).Far = 5f;
            return shadow.Add<BlobShadow>();
        });
        button = bundle.AddTemplate("Characters/ToadButton", () => MakeButton(dot));
        bundle.AddTemplate("Characters/Toad", static () => Make("Toad"));
    }

    private static Creep Make(string name)
    {
        var thing = new SceneObject(name) { Layer = GameLayers.Agent };
        var figure = Foes.Boss();
        figure.Object.Transform.SetParent(thing.Transform, keepWorldPlacement: false);
        figure.Object.Layer = figure.Skin.Object.Layer = GameLayers.Agent;
        var toad = thing.Add<Creep>();
        toad.animator = thing.AddManaged<ControlledAnimator>();
        toad.animator.animator = figure.Animator;
        toad.shadowInterpolator = Shade(thing);
        Warn(toad);

        Shake(figure.Object);

        var body = thing.Add<SphereCollider>();
        (body.Center, body.Radius) = (new Vector3(0f, 1f, 0f), 1.1f);
        toad.harmableCollider = body;
        toad.loomDuration = 2.2f;
        toad.crushAttackRadius = 2.5f;
        toad.vulnerableDuration = 3.7f;
        // In its first drop, the toad always slips and lands on its back. Players may not expect this attack yet, so it costs only 1 heart
        // if the toad slips.
        (toad.crushDamage, toad.slipDamage) = (3, 1);
        toad.knockbackMaxDistance = 4f;
        toad.knockbackJumpHeight = 1.2f;
        toad.knockbackJumpSpeed = 1.6f;
        toad.attackMask = 1 << GameLayers.Agent;
        (toad.projectileTemplate, toad.projectileSpawnOffset) = (button, new Vector3(0f, 0.8f, 1.2f));
        toad.vulnerableStrikeEffect2 = FoeKit.Strike(StrikeEffect2.ParticleGreySplinters, StrikeEffect2.SoundHitPlastic);
        toad.invulnerableStrikeEffect2 = FoeKit.Repel();

        // Sounds of a whole attack, from the growl above the stage until the toad jumps back up.
        Say(toad.loomTargets, thing, Sounds.Of("BossLoom"));
        Say(toad.crushStartTargets, thing, Sounds.Of("BossFall"));
        Say(toad.flipToBackTargets, thing, Sounds.Of("BossFlip"));
        Say(toad.crushHitTargets, thing, Sounds.BossCrush);
        new Signal(toad.crushHitTargets).Then(thing.AddManaged<ControllerVibrationPingable>().Thud());
        Say(toad.shootTargets, thing, Sounds.Of("BossShot"));
        Say(toad.hurtTargets, thing, Sounds.BossTalk);
        Say(toad.hidingTargets, thing, Sounds.Of("BossFlee"));
        return toad;
    }

    private static void Say(BehaviourTriggerCollection when, SceneObject thing, AudioClip[] takes)
    {
        var speaker = thing.Voice(takes).audioSource!;
        var player = speaker.Object.AddManaged<AudioSourcePingable>();
        player.controlledAudioSource = speaker;
        new Signal(when).Then(Order.Switch(player, true));
    }

    /// <summary>Adds a ring of dust for each landing. Its radius is the range of the damage.</summary>
    private static void Shake(SceneObject figure)
    {
        const int pieces = 36;
        const float inner = 0.7f, outer = 2.7f;
        var (corners, places, triangles) = (new Vector3[2 * pieces + 2], new Vector2[2 * pieces + 2], new int[6 * pieces]);
        for (var i = 0; i <= pieces; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / pieces);
            (corners[2 * i], corners[2 * i + 1]) =
                (new Vector3(sin * inner, 0.06f, cos * inner), new Vector3(sin * outer, 0.06f, cos * outer));
            (places[2 * i], places[2 * i + 1]) = (new Vector2(1f, 0f), new Vector2(1f, 1f));
            if (i < pieces) ((int[])[2 * i, 2 * i + 1, 2 * i + 3, 2 * i, 2 * i + 3, 2 * i + 2]).CopyTo(triangles, 6 * i);
        }

        var ring = figure.Below("Dust ring").Add<MeshRenderer>();
        ring.Object.Add<MeshFilter>().SharedMesh = new Mesh("Dust ring") { Vertices = corners, Uvs = places, Triangles = triangles };
        var dust = new Material("Level/Slash") { Name = "Dust ring", Color = new Color(0.94f, 0.86f, 0.78f, 0f), MainTexture = Ring() };
        ring.SharedMaterial = dust;
        var slash = ring.Object.Add<SlashEffect>();
        slash.speed = 2.4f;
        slash.scrollCurve = Curve.Linear(0f, 0.5f, 1f, -0.5f);
        slash.alphaCurve = new Curve(new CurveKey(0f, 0.9f), new CurveKey(0.6f, 0.7f), new CurveKey(1f, 0f));
        var landings = figure.Add<PlayerWeaponTrail>();
        (landings.slash01, landings.slash01Transform) = (slash, ring.Transform);
    }

    /// <summary>Creates the texture of the dust ring, which fades out towards its inner and outer edge.</summary>
    private static Texture2D Ring()
    {
        const int size = 64;
        var ring = new Texture2D(1, size) { Name = "Dust ring", Wrap = TextureWrap.Clamp };
        for (var y = 0; y < size; y++)
            ring.SetPixel(0, y, new Color(1f, 1f, 1f, Math.Clamp((0.16f - MathF.Abs((y + 0.5f) / size - 0.5f)) * 14f, 0f, 1f)));
        return ring;
    }

    private static TInterpolator Shade(SceneObject thing)
    {
        var shadow = Cast.Shade(thing, 2.4f);
        var size = shadow.Object.Add<ProjectorSizeInterpolatee>();
        size.projector = shadow;
        var grows = shadow.Object.Add<TInterpolator>();
        grows.durationIn = 2f;
        grows.durationOut = 0.4f;
        grows.interpolateeBehaviours = [size];
        return grows;
    }

    /// <summary>
    /// Shows a rim around the landing position until the toad lands, as large as the range of the damage. It is also visible on dark
    /// floors.
    /// </summary>
    private static void Warn(Creep toad)
    {
        var rim = Cast.Shade(toad.Object, 2.8f);
        (rim.Object.Name, rim.IgnoredLayers) = ("Rim", 1 << GameLayers.Agent | 1 << GameLayers.Player);
        rim.Material = Teeth.Decal("ToadRim", Teeth.Rim with { a = 0.8f }, static (away, way) =>
            0.04f - MathF.Abs(away - 0.9f - 0.03f * MathF.Sin(9f * way) - 0.02f * MathF.Sin(23f * way)));
        var grows = rim.Object.Add<ProjectorPingable>();
        grows.projector = rim;
        grows.lerpInDuration = 0.2f;
        grows.lerpOutDuration = 2f;
        new Signal(toad.loomTargets).Then(Order.Switch(grows, true));
        new Signal(toad.crushHitTargets).Then(Order.Switch(grows, false));
    }

    private static CreepProjectile MakeButton(BlobShadow dot)
    {
        var thing = new SceneObject("ToadButton") { Layer = GameLayers.Agent };
        var card = new Card { Fineness = 1f }.Paint(new Color(0.96f, 0.76f, 0.30f)).Cone(10, 0.30f, 0.30f, -0.06f, 0.06f)
            .Paint(new Color(0.62f, 0.40f, 0.16f)).Cone(10, 0.16f, 0.12f, 0.06f, 0.10f);
        thing.Add<MeshFilter>().SharedMesh = card.Fold("ToadButton");
        thing.Add<MeshRenderer>().SharedMaterial = new Material("Level/Paper") { Name = "ToadButton" };
        thing.Add<RigidBody>();
        var body = thing.Add<SphereCollider>();
        (body.Radius, body.IsTrigger) = (0.3f, true);
        var button = thing.Add<CreepProjectile>();
        button.curveHeight = 1.6f;
        button.moveDistance = 3.5f;
        button.moveDuration = 0.8f;
        button.explosionDamage = 1;
        button.explosionRadius = 1f;
        button.explosionCollisionMask = Layers.Usual & ~(1 << GameLayers.Agent);
        (button.useCameraShake, button.cameraShake) = (true, Shakes.Small);
        var burst = Effects.Scraps();
        burst.Transform.SetParent(thing.Transform);
        // The shadow shows where a button that flies off the toad will land.
        thing.Add<BlobShadowCreator>().blobShadowTemplate = dot;
        button.explosionParticles = thing.Add<ParticleSystemCollection>();
        var systems = burst.Get<ParticleSystem>()!;
        systems.PlayOnCreation = false;
        button.explosionParticles.particleSystems = [systems];
        return button;
    }
}
