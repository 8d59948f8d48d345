using System;
using Engine;
using QuenbyCore.Identifiable;

public sealed partial class Ratacle
{
    [Serializable]
    public sealed class Settings
    {
        public ControlledAnimator animator = null!;
        public ControlledTransform controlledTransform = null!;
        public Renderer renderer = null!;

        /// <summary>The collider that the sword has to hit.</summary>
        public Collider headCollider = null!;

        /// <summary>The space that the tentacle's base needs.</summary>
        public SphereCollider baseCollider = null!;

        /// <summary>Keeps the hero away from the tentacle's base.</summary>
        public PushSphere? pusher;

        /// <summary>Pushes the hero aside when an attack has hit him.</summary>
        public PushField? hitPusher;

        public TargetMatcherCreator? healthBarCreator;

        /// <summary>The colliders that hurt the hero during an attack.</summary>
        public Collider[] damageColliders = [];

        public DeathOrbSpawner? deathOrbSpawner;

        /// <summary>The root of the model. Its local position is reset whenever the tentacle appears at a new position.</summary>
        public Transform? modelRoot;

        public ControlledAudioSourceClip? appearAudio;
        public ControlledAudioSourceClip? hideAudio;
        public ControlledAudioSourceClip? targettingAudio;
        public ControlledAudioSourceClip? swingAudio;
        public ControlledAudioSourceClip? hitGroundAudio;
        public ControlledAudioSourceClip? hitPlayerAudio;
        public ControlledAudioSourceClip? stuckAudio;
        public ControlledAudioSourceClip? hitMusicAudio;
        public ControlledAudioSourceClip? dieAudio;
        public ControlledAudioSourceClip? idleAudio;
        public ControlledAudioSourceClip? hurtAudio;

        public OneShotParticles? deathParticles;
        public ParticleSystem[] appearParticles = [];
        public ParticleSystem[] hitParticles = [];

        /// <summary>
        /// Shows broken ground around the tentacle while it is above the ground. <see cref="groundHitEffect"/> shows broken ground for a
        /// moment where an attack hits.
        /// </summary>
        public RatacleGroundEffect? groundEffect;
        public RatacleGroundEffect? groundHitEffect;
        public Transform? groundEffectPoint;
        public Transform? groundHitEffectPoint;

        /// <summary>The shadow of the tentacle's head when it leans forward.</summary>
        public MaterialFloatInterpolatee? longShadow;

        /// <summary>The mark at the position that the tentacle will hit.</summary>
        public TInterpolator? attackTarget;
    }
}
