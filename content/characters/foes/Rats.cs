using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content;

/// <summary>Creates rats, which dig below the floor. Unlike other enemies, they don't attack in time with the music.</summary>
public static class Rats
{
    /// <summary>Adds the ground in which one or more rats dig. They come up while the hero is within the given box.</summary>
    /// <param name="canFlee">Whether the rats stop fighting when the hero leaves the box.</param>
    public static RatDigAreaPingable Burrow(this Scenery scenery, string name, Vector3 at, float radius, Vector3 low, Vector3 high,
        bool canFlee = true)
    {
        var ground = scenery.Area(name, low, high);
        var area = new SceneObject($"{name}: dig area") { Transform = { Position = at } }.Add<RatDigAreaPingable>();
        area.Transform.SetParent(ground.Transform);
        area.digRadius = radius;
        ground.Begins.Then(Order.Switch(area, true));
        if (canFlee) ground.Ends.Then(Order.Switch(area, false));
        return area;
    }

    /// <param name="sneezes">Number of sneezes before the rat goes back into the ground.</param>
    public static Rat Rat(this Scenery scenery, string name, int sneezes, params RatDigAreaPingable[] areas)
    {
        var rat = Make(name);
        rat.Transform.Position = areas[0].Transform.Position;
        (rat.areas, rat.sneezeCount) = (areas, sneezes);
        return rat;
    }

    internal static Rat Make(string name)
    {
        var thing = new SceneObject(name) { Layer = GameLayers.Agent };
        var figure = Foes.Rat();
        figure.Object.Transform.SetParent(thing.Transform);
        figure.Object.Layer = figure.Skin.Object.Layer = GameLayers.Agent;
        figure.Object.Add<AnimationEventHandler>();
        // The rat rotates in physics steps, so its animator has to run in them, too.
        figure.Animator.UpdateMode = AnimatorUpdateMode.Physics;
        var body = thing.Add<SphereCollider>();
        (body.Center, body.Radius) = (new Vector3(0f, 0.62f, 0f), 0.5f);

        var rat = thing.Add<Rat>();
        rat.animator = figure.Object.AddManaged<ControlledAnimator>();
        rat.animator.animator = figure.Animator;
        rat.maxHealth = 7;
        rat.minPlayerSurfacingDistance = 2.2f;
        rat.maxPlayerSurfacingDistance = 4f;
        rat.minBurrowedDelay = 1f;
        rat.maxBurrowedDelay = 2.5f;
        rat.targetingDuration = 2f;
        (rat.rotationAccelleration, rat.rotationDecelleration) = (6f, 10f);
        // After a hit, the rat must still be within reach of the next one.
        rat.coverDistance = 0.8f;
        rat.coverDuration = 0.35f;
        rat.respawnTime = 25f;
        rat.strikeEffects2 = FoeKit.Strike(StrikeEffect2.ParticleGreySplinters, StrikeEffect2.SoundHitCardboard);

        rat.ratAimAudioSource = Throat("Aim");
        rat.ratFXAudioSource = Throat("Effects");
        rat.ratScreamAudioSource = Throat("Scream");
        // The sound of the four breaths before a sneeze, each deeper than the previous one.
        rat.aimingSound = Sounds.Of("RatAim")[0];
        rat.appearSounds = Sounds.Of("RatRise");
        rat.disappearSounds = Sounds.RatDig;
        rat.sneezeSounds = Sounds.RatSneeze;
        rat.hitSounds = Sounds.RatSqueak;
        rat.screamSounds = Sounds.Of("RatScream");
        rat.dieSounds = Sounds.Of("RatDie");

        rat.blobshadowTemplate = FoeEffects.Shadow;
        rat.splatTemplate = FoeEffects.Sneeze;
        rat.ratDieTemplate = FoeEffects.Scraps;
        rat.digDownTemplate = FoeEffects.Dirt;
        rat.digUpTemplate = FoeEffects.Dirt;
        rat.groundEffect = FoeEffects.Cracks;
        rat.onDyingShake = Shakes.Hit;
        rat.deathOrbSpawner = thing.Spill(3);
        thing.Wear(FoeKit.Bar, new Vector3(0f, 1.75f, 0f));
        return rat;

        AudioSource Throat(string use)
        {
            var source = thing.Below(use).Add<AudioSource>();
            source.Group = Mixing.Foes;
            source.SpatialBlend = 0.8f;
            source.MinDistance = 6f;
            source.MaxDistance = 30f;
            return source;
        }
    }
}
