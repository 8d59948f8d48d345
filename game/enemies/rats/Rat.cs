/*
 * Runs the rat's state machine and keeps what its attack, damage and saving code share. A dig area
 * calls UpdateTriggered, which takes the rat into or out of combat and tells the animator.
 * OnPhysicsStep then advances the timed states, while animation events set others, such as Digging
 * and Idle. Whether the rat can be hit, casts a shadow or shows its health bar follows from the
 * state and the health, so shadow and bar must be refreshed when these change. OnCreated sets up
 * the collider that OnStart registers.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// A rat that lives underground. While one of its areas is active, it surfaces near the hero, turns towards him, sneezes slime and burrows
/// again. Only the sword can hurt it, and only above the ground.
/// </summary>
public sealed partial class Rat : ErrorLessStateBehaviour, IHarmable, ICombatant, IActivationNode
{
    private static readonly int DigCutoffHeight = ShaderProperty.Of("_DigCutoffHeight");

    public ControlledAnimator animator = null!;
    /// <summary>
    /// Empty slots and destroyed areas are skipped. If no usable area is left at the start,
    /// EnsureRatArea replaces the array.
    /// </summary>
    public RatDigAreaPingable?[] areas = [];
    public int maxHealth;

    /// <summary>Whether the rat is knocked out instead of killed. It recovers after <see cref="respawnTime"/> seconds.</summary>
    public bool indestructible;
    public float respawnTime;
    public SceneObject? respawnGasTemplate;

    public BitStringEnumMask strikeEffects2 = new(typeof(StrikeEffect2));
    public AudioSource? ratAimAudioSource;
    public AudioSource? ratFXAudioSource;
    public AudioSource? ratScreamAudioSource;
    public AudioClip[] appearSounds = [];
    public AudioClip[] hitSounds = [];
    public AudioClip[] screamSounds = [];
    public AudioClip[] dieSounds = [];
    public AudioClip[] disappearSounds = [];
    public AudioClip[] sneezeSounds = [];
    public AudioClip? aimingSound;

    public BlobShadow? blobshadowTemplate;
    public Splat? splatTemplate;
    public DirectedParticleBurst? ratDieTemplate;
    public ParticleLoop? digDownTemplate;
    public ParticleLoop? digUpTemplate;
    public RatacleGroundEffect? groundEffect;

    /// <summary>Time scale when the rat dies; <see cref="lengthOfTimeScale"/> is the duration in real seconds.</summary>
    public float timeScaleWhenDying = 0.5f;
    public float lengthOfTimeScale = 0.5f;
    public CameraShake? onDyingShake;

    public DeathOrbSpawner? deathOrbSpawner;
    public BehaviourTriggerCollection onDyingTargets = new("On Dying");

    private AnimatorParameterWrapper<RatAnimatorParameter> parameters = null!;
    private Transform modelTransform = null!;
    private SphereCollider cachedSphereCollider = null!;
    private Renderer? cachedRenderer;
    private HealthBar? healthBar;
    private BlobShadow? blobShadow;
    private ParticleLoop? digDownParticles;
    private RatacleGroundEffect? groundEffectInstance;
    private SceneObject? respawnGasObject;
    private RatState state;
    private int ratLayerMask;
    private int health;
    /// <summary>
    /// Health at the end of the last fight. A rat that leaves with 3 of 5 keeps its bar hidden in
    /// the next fight until a hit takes it to 2.
    /// </summary>
    private int lastEncounterHealth;
    /// <summary>
    /// Windup keeps the value from Targeting, so the limits of both states count from the start of
    /// aiming.
    /// </summary>
    private double stateStartTime;
    /// <summary>
    /// Starts at infinity, with which the recovery check in OnPhysicsStep can't succeed.
    /// </summary>
    private double timeOfDefeat = double.PositiveInfinity;
    private Vector3 lastStruckDirection;
    private bool inCombat;

    /// <summary>
    /// The order of the values matters: code compares them to check whether the rat is above the ground. Saves contain them, too.
    /// </summary>
    public enum RatState
    {
        Idle = 0,
        Surfacing = 1,
        Surfaced = 2,
        Targeting = 3,
        Windup = 4,
        Sneezing = 5,
        Digging = 6,
        Pacified = 7,
    }

    public RatState State
    {
        get => state;
        set
        {
            // Setting the same state again does nothing. A real change updates the health bar,
            // whose visibility depends on the state.
            if (state == value) return;
            state = value;
            UpdateHealthBar();
        }
    }

    public int Health => health;
    public bool IsAlive => health > 0;
    public bool IsHarmable => IsAbove && IsAlive;
    public BitStringEnumMask StrikeEffects => strikeEffects2;
    public Bounds Bounds => cachedSphereCollider.Bounds;
    public CombatantType CombatantType => CombatantType.Rat;
    public Vector3 Position => Transform.Position;
    public IEnumerable<IActivationNode> Receivers => onDyingTargets.Receivers;
    /// <summary>
    /// Leaves out Pacified, so a rat that is knocked out can't be hit again until it has recovered
    /// and surfaced.
    /// </summary>
    private bool IsAbove => state is >= RatState.Surfaced and <= RatState.Digging;

    /// <summary>Updates whether the rat is in combat. Called when one of its areas is switched on or off.</summary>
    public void UpdateTriggered()
    {
        // Switching an area must not bring a defeated rat back into combat. Respawn restores the
        // health first and then calls this method itself.
        if (!IsAlive) return;
        inCombat = Array.Exists(areas, static area => area is { IsDestroyed: false, Triggered: true });
        if (inCombat) AddToCombat();
        else RemoveFromCombat(CombatExitType.Escape);
        parameters.SetBool(RatAnimatorParameter.InCombat, inCombat);
        // Called directly if the rat is already underground, because the animator doesn't report this state again.
        if (inCombat && state == RatState.Idle && animator.IsCurrentState("Burrowed", 0)) BurrowedEnterHandler();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The state is Idle from the beginning, so the setter returns early here. In Respawn, the
        // same call really changes the state.
        ResetVariables();
        parameters = new AnimatorParameterWrapper<RatAnimatorParameter>(animator);
        modelTransform = animator.animator!.Transform;
        cachedSphereCollider = Get<SphereCollider>() ?? Object.Add<SphereCollider>();
        // The rat starts underground, where it can't be hit.
        cachedSphereCollider.Enabled = false;
        cachedRenderer = GetInChildren<Renderer>(includeInactive: true);
        cachedRenderer.OrNull()?.Material?.SetFloat(DigCutoffHeight, Position.y);
        ratLayerMask = LayerUtility.LayerToMask(Object.Layer);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (!deathOrbSpawner.Exists()) deathOrbSpawner = Get<DeathOrbSpawner>();
        // Stays null if there is no such bar. The rat works without one, because the later calls
        // check for it.
        healthBar = GetInChildren<TargetMatcherCreator>(includeInactive: true)?.TargetMatcher as HealthBar;
        healthBar?.SetChunks(maxHealth);
        // Must precede the loop below, so that the rat also registers with an area that was found
        // as a substitute. Without registration, the area couldn't notify the rat.
        EnsureRatArea();
        HarmableManager.Add(this, [cachedSphereCollider]);
        ActivatableManager.RegisterSender(this);
        foreach (var area in areas)
            if (area.Exists()) area.AddRat(this);
        ListenToAnimator();
        PoolManager.PreAllocate(ratDieTemplate, 1);
        PoolManager.PreAllocate(digUpTemplate, 1);
        PoolManager.PreAllocate(splatTemplate, 1);
        PoolManager.PreAllocate(digDownTemplate, 1);
        PoolManager.PreAllocate(groundEffect, 1);
        PoolManager.PreAllocate(respawnGasTemplate, 1);
    }

    protected override void OnPhysicsStep()
    {
        // Applies the rotation from the animation to the model. TurnToPlayer only controls how
        // fast and in which direction that animation turns.
        modelTransform.Rotation *= animator.DeltaRotation;
        switch (state)
        {
            case RatState.Surfacing:
                HandleSurfacing();
                break;
            case RatState.Targeting:
                HandleTargeting();
                TurnToPlayer();
                break;
            case RatState.Windup:
                HandleWindup();
                TurnToPlayer();
                break;
            // A rat defeated at 20 s with a respawnTime of 5 s recovers in the first step after 25
            // s.
            case RatState.Pacified when Time.Now - timeOfDefeat > respawnTime:
                Respawn();
                break;
        }

        // Independent of the state, so the rat can aim and run aside at the same time. It comes
        // after the switch because Respawn clears isCovering, and the rat must not be moved after
        // that.
        if (isCovering) HandleCover();
    }

    /// <summary>
    /// Sends the signal from Die again according to the current health: true for a dead rat, false
    /// for a living one.
    /// </summary>
    public void Propagate() => onDyingTargets.Propagate(this, !IsAlive, 0f);

    private void ResetVariables()
    {
        State = RatState.Idle;
        inCombat = isCovering = false;
        surfaceTime = double.PositiveInfinity;
        health = lastEncounterHealth = maxHealth;
    }

    private void AddToCombat()
    {
        // UpdateTriggered can get here repeatedly during a fight, so an existing shadow is kept
        // and not added twice.
        if (!blobShadow.Exists() && blobshadowTemplate.Exists()) blobShadow = BlobShadow.AddBlobShadow(blobshadowTemplate, Object, false);
        ShowShadow(IsHarmable);
        UpdateHealthBar();
        CombatManager.Instance?.AddCombatant(this);
    }

    /// <summary>
    /// Ends the fight for the rat alone. The combat manager must be told separately, which
    /// RemoveFromCombat does with an exit type and Respawn without one.
    /// </summary>
    private void LeaveCombat()
    {
        inCombat = false;
        ShowShadow(false);
        if (blobShadow.Exists()) PoolManager.Free(blobShadow);
        blobShadow = null;
        UpdateHealthBar();
        lastEncounterHealth = health;
    }

    private void RemoveFromCombat(CombatExitType exitType)
    {
        LeaveCombat();
        CombatManager.Instance?.RemoveCombatant(this, exitType);
    }

    /// <summary>Shows or hides the health bar. If the rat was hurt in an earlier fight, the bar stays hidden until the next hit.</summary>
    private void UpdateHealthBar() => healthBar.OrNull()?.SetVisible(
        state is >= RatState.Targeting and <= RatState.Digging && health >= 1 && health < maxHealth && health != lastEncounterHealth);

    private void ShowShadow(bool isShown)
    {
        if (blobShadow.Exists()) blobShadow.Visible = isShown;
    }

    /// <summary>
    /// Gives a rat without a usable area the nearest one in the scene. If there is none at all, the
    /// array stays as it is, and the rat never enters combat, because UpdateTriggered finds no
    /// active area.
    /// </summary>
    private void EnsureRatArea()
    {
        if (Array.Exists(areas, static area => area.Exists())) return;
        var all = new List<RatDigAreaPingable>();
        SceneObject.FindAll(all);
        if (all.Count == 0)
        {
            this.Error("Missing rat area.");
            return;
        }

        this.Warning("No rat area assigned.");
        // Starts with the first area and moves on only to a strictly nearer one, so the first wins
        // a tie. Height is ignored, and squared distances are enough for a comparison.
        var nearest = all[0];
        foreach (var area in all)
            if (VectorUtility.SquareDistanceXZ(area.DigCenter, Position) < VectorUtility.SquareDistanceXZ(nearest.DigCenter, Position))
                nearest = area;
        areas = [nearest];
    }

    /// <summary>
    /// Picks one clip at random. An empty array means silence and must not reach GetRandom.
    /// </summary>
    private static void PlayAny(AudioSource? source, AudioClip[] clips)
    {
        if (clips.Length > 0) Play(source, RandomUtility.GetRandom(clips));
    }

    /// <summary>
    /// Replaces whatever the source is playing, so each source plays one sound at a time. Without a
    /// source or clip, the current sound goes on.
    /// </summary>
    private static void Play(AudioSource? source, AudioClip? clip)
    {
        if (!source.Exists() || !clip.Exists()) return;
        source.Stop();
        source.Clip = clip;
        source.Play();
    }
}
