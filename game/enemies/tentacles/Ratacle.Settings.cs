using System;
using Engine;
using QuenbyCore.Identifiable;

public sealed partial class Ratacle
{
    /// <summary>What it is made of.</summary>
    [Serializable]
    public sealed class Settings
    {
        public ControlledAnimator animator = null!;
        public ControlledTransform controlledTransform = null!;
        public Renderer renderer = null!;

        /// <summary>What the sword has to hit.</summary>
        public Collider headCollider = null!;

        /// <summary>How much room it needs.</summary>
        public SphereCollider baseCollider = null!;

        /// <summary>Keeps the hero off its foot.</summary>
        public PushSphere? pusher;

        /// <summary>Shoves him aside after a strike.</summary>
        public PushField? hitPusher;

        public TargetMatcherCreator? healthBarCreator;

        /// <summary>Where a strike hurts.</summary>
        public Collider[] damageColliders = [];

        public DeathOrbSpawner? deathOrbSpawner;

        /// <summary>Lies at the root again wherever it comes up.</summary>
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

        /// <summary>The ground is broken as long as it is up, and for a moment where it strikes.</summary>
        public RatacleGroundEffect? groundEffect;
        public RatacleGroundEffect? groundHitEffect;
        public Transform? groundEffectPoint;
        public Transform? groundHitEffectPoint;

        /// <summary>The shadow of the leaning head.</summary>
        public MaterialFloatInterpolatee? longShadow;

        /// <summary>Marks where it will strike.</summary>
        public TInterpolator? attackTarget;
    }
}
