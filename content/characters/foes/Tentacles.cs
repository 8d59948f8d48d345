using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Creates tentacles: buds on long stems. They attack by falling over, and then lie on the ground for a while.</summary>
public static class Tentacles
{
    private const float Reach = TentacleRig.Height;

    public static Ratacle Striker { get; private set; } = null!;

    /// <summary>A stronger tentacle, which guards a narrow path.</summary>
    public static Ratacle Guard { get; private set; } = null!;

    /// <summary>A weak tentacle, which always comes up where it was spawned.</summary>
    public static Ratacle Sprout { get; private set; } = null!;

    internal static void Add(BundlePlan bundle)
    {
        Striker = bundle.AddTemplate("Characters/Striker", static () => Make("Tentacle"));
        Guard = bundle.AddTemplate("Characters/Guard", static () =>
        {
            var guard = Make("Guard");
            guard.maxHealth = 3;
            guard.attackDamage = 1;
            guard.relocateOnAppear = false;
            // The tentacle reacts to the hero from far away and comes up early, so that the player sees in time what blocks the path.
            guard.attackRadius = 10f;
            // Guards come up in pairs.
            RiseQuietly(guard);
            return guard;
        });
        Sprout = bundle.AddTemplate("Characters/Sprout", static () =>
        {
            var sprout = Make("Sprout");
            sprout.maxHealth = 1;
            sprout.useStartPositionAsArea = true;
            sprout.relocateOnAppear = false;
            sprout.Object.Add<GoneAfterLoading>();
            return sprout;
        });
    }

    /// <summary>Adds a tentacle that guards a circle of ground. It comes up as near to the hero as the circle allows.</summary>
    /// <param name="at">Centre of the circle.</param>
    /// <param name="radius">Radius of the circle in metres. With 0, the tentacle always comes up at the same position.</param>
    public static Ratacle Tentacle(this Scenery scenery, string name, Vector3 at, float radius)
    {
        var tentacle = Make(name);
        tentacle.Transform.Position = at;
        tentacle.useStartPositionAsArea = true;
        tentacle.spawnRadius = radius;
        tentacle.relocateOnAppear = radius > 0f;
        return tentacle;
    }

    /// <summary>Adds an area in which a signal spawns tentacles, one at each position. They drop no orbs.</summary>
    /// <param name="kind">Template of the spawned tentacles.</param>
    /// <param name="radius">Maximum distance between a tentacle and its given position, in metres.</param>
    public static RatacleSpawnerPingable Bed(this Scenery scenery, string name, Ratacle kind, float radius, params Vector3[] places)
    {
        var bed = new SceneObject(name) { Transform = { Position = places[0] } }.Add<RatacleSpawnerPingable>();
        bed.ratacleTemplate = kind;
        bed.amount = places.Length;
        bed.overrideRadius = true;
        bed.radius = radius;
        foreach (var place in places) bed.areas.Add(bed.Object.Below($"Place {bed.areas.Count + 1}", place - places[0]).Transform);
        return bed;
    }

    /// <summary>Makes tentacles share their health and die together.</summary>
    public static void Join(params Ratacle[] tentacles)
    {
        foreach (var tentacle in tentacles) tentacle.sharedHP = Array.FindAll(tentacles, other => other != tentacle);
    }

    /// <summary>Makes tentacles quieter when they come up. Several at the same time would otherwise be startlingly loud.</summary>
    public static void RiseQuietly(params ReadOnlySpan<Ratacle> tentacles)
    {
        foreach (var tentacle in tentacles)
        {
            var rises = tentacle.setup.appearAudio!.audioSource!;
            // Tentacles that share their health set their own volume. It then counts relative to this one.
            (rises.CachedAudioSource.Volume, rises.currentVolumeIsMaxVolume) = (0.6f, true);
        }
    }

    private static Ratacle Make(string name)
    {
        var thing = new SceneObject(name) { Layer = GameLayers.Agent };
        var figure = Foes.Tentacle();
        figure.Object.Transform.SetParent(thing.Transform);
        figure.Object.Layer = figure.Skin.Object.Layer = GameLayers.Agent;
        var head = figure.Point("Head").Object;
        head.Layer = GameLayers.Agent;

        var tentacle = thing.Add<Ratacle>();
        var setup = tentacle.setup;
        setup.animator = thing.AddManaged<ControlledAnimator>();
        setup.animator.animator = figure.Animator;
        var body = thing.Add<RigidBody>();
        body.IsKinematic = true;
        setup.controlledTransform = thing.AddManaged<ControlledTransform>();
        setup.controlledTransform.rigidbody = body;
        (setup.renderer, setup.modelRoot) = (figure.Skin, figure.Object.Transform);
        var bud = head.Add<SphereCollider>();
        bud.Radius = 0.45f;
        setup.headCollider = bud;
        setup.baseCollider = thing.Add<SphereCollider>();
        setup.baseCollider.Radius = 0.5f;
        Shove(thing, setup);
        Answer(setup);
        setup.attackTarget = Mark(thing);
        setup.damageColliders = [Strike(thing)];
        if (Bursts.Swish is { } swish)
        {
            var trail = thing.Add<AnimationTrailCreator>();
            trail.animationTrailTemplate = swish;
            trail.animator = figure.Animator;
            trail.animatorState = "Attack";
            trail.fadeOutDuration = 0.2f;
            (trail.pivot, trail.end) = (figure.Point("Stem9"), head.Transform);
        }

        setup.healthBarCreator = thing.Wear(FoeKit.Bar, new Vector3(0f, 1.1f, 0f));
        setup.deathOrbSpawner = thing.Spill(4);
        (setup.groundEffect, setup.groundHitEffect) = (FoeEffects.Cracks, FoeEffects.Cracks);
        (setup.groundEffectPoint, setup.groundHitEffectPoint) =
            (thing.Transform, thing.Below("Slam", new Vector3(0f, 0f, Reach)).Transform);
        Speak(thing, setup);

        tentacle.maxHealth = 2;
        tentacle.attackDamage = 1;
        tentacle.spawnRadius = 8f;
        tentacle.attackRadius = 6f;
        (tentacle.minAttackWaitDuration, tentacle.maxAttackWaitDuration) = (0.2f, 0.6f);
        (tentacle.minHideWaitDuration, tentacle.maxHideWaitDuration) = (0.2f, 0.6f);
        tentacle.rotationSpeed = 240f;
        tentacle.predictionTime = 0.9f;
        tentacle.weakDuration = 2f;
        tentacle.cannotSpawnOn = 1 << GameLayers.Agent;
        tentacle.strikeEffects2 = FoeKit.Strike(StrikeEffect2.ParticleGreySplinters, StrikeEffect2.SoundHitOrganic);
        return tentacle;
    }

    /// <summary>Keeps the hero away from the tentacle's base, and pushes him further away after an attack has hit him.</summary>
    private static void Shove(SceneObject thing, Ratacle.Settings setup)
    {
        var foot = thing.Below("Foot");
        foot.Layer = GameLayers.PlayerCollidable;
        Cast.Shade(foot, 0.9f).IgnoredLayers = 1 << GameLayers.Agent;
        setup.pusher = foot.AddManaged<PushSphere>();
        setup.pusher.radius = 0.9f;
        setup.pusher.power = 2f;
        setup.pusher.gravityMode = PushZone.GravityMode.Push;

        var gust = thing.Below("Shove", new Vector3(0f, 0.5f, Reach * 0.55f));
        gust.Layer = GameLayers.PlayerCollidable;
        var box = gust.Add<BoxCollider>();
        (box.Size, box.IsTrigger) = (new Vector3(1.6f, 1f, 2f), true);
        setup.hitPusher = gust.AddManaged<PushField>();
        setup.hitPusher.trigger = box;
        setup.hitPusher.power = 2f;
        setup.hitPusher.gravityMode = PushZone.GravityMode.Push;
        setup.hitPusher.active = false;
    }

    /// <summary>Adds effects for hits on the stem, to show that they cause no damage.</summary>
    private static void Answer(Ratacle.Settings setup)
    {
        var stem = setup.pusher!.Object.Below("Stem").Add<TentacleStem>();
        var body = stem.Object.Add<CapsuleCollider>();
        body.Center = new Vector3(0f, 1f, 0f);
        body.Height = 2f;
        body.Radius = 0.45f;
        body.IsTrigger = true;
        stem.body = body;
        stem.bud = setup.headCollider.Transform;
        stem.figure = setup.modelRoot!;
        stem.sparks = Bursts.Clash;
        stem.effects = FoeKit.Repel();
    }

    /// <summary>Adds the shadow that shows where the tentacle's head will hit the ground.</summary>
    private static TInterpolator Mark(SceneObject thing)
    {
        var mark = thing.Below("Mark", new Vector3(0f, 0f, Reach));
        var shadow = Cast.Shade(mark, 0.8f);
        shadow.IgnoredLayers = 1 << GameLayers.Agent;
        var size = mark.Add<ProjectorSizeInterpolatee>();
        size.projector = shadow;
        var grows = mark.Add<TInterpolator>();
        grows.durationIn = 1f;
        grows.durationOut = 0.2f;
        grows.interpolateeBehaviours = [size];
        return grows;
    }

    private static BoxCollider Strike(SceneObject thing)
    {
        var zone = thing.Below("Strike");
        zone.Layer = GameLayers.PlayerCollidable;
        var box = zone.Add<BoxCollider>();
        box.Center = new Vector3(0f, 0.5f, Reach * 0.55f);
        box.Size = new Vector3(0.9f, 1f, Reach);
        box.IsTrigger = true;
        box.Enabled = false;
        zone.Add<TriggerEnter>();
        return box;
    }

    private static void Speak(SceneObject thing, Ratacle.Settings setup)
    {
        setup.appearAudio = thing.Voice(Sounds.TentacleRise);
        setup.hideAudio = thing.Cry("TentacleHide");
        setup.idleAudio = thing.Cry("TentacleIdle");
        setup.targettingAudio = thing.Cry("TentacleAim");
        setup.swingAudio = thing.Voice(Sounds.TentacleSwing);
        setup.stuckAudio = thing.Cry("TentacleStuck");
        setup.hitGroundAudio = setup.hitPlayerAudio = thing.Voice(Sounds.TentacleSlam);
        setup.hurtAudio = thing.Voice(Sounds.TentacleHurt);
        setup.dieAudio = thing.Cry("TentacleDie");
        setup.hitMusicAudio = thing.Cry("TentacleNote");
    }
}
