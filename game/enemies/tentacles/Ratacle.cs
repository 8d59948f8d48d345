using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// A tentacle that comes out of the ground on a beat, turns towards the hero, and slams down on another beat. Its head then sticks in the
/// ground for a while, the only time when it can be hurt. Several tentacles can share their health, and then die together.
/// </summary>
public sealed partial class Ratacle : PingableStateBehaviour, IHarmable, ICombatant, ITriggerable, IOnDestroyedFeedback, IPoolable
{
    private const float MODEL_HEIGHT = 4f;
    private static readonly ShaderProperty DigCutoffHeight = ShaderProperty.Of("_DigCutoffHeight");

    public Settings setup = new();
    public BehaviourTriggerCollection onDeathTargets = new("On Death");
    public BehaviourTriggerCollection onAttack = new("On Attack");
    public BehaviourTriggerCollection onAttackComplete = new("On Attack Complete");

    /// <summary>
    /// Turning speed in degrees per second. The tentacle turns towards the position that the hero is predicted to reach after
    /// <see cref="predictionTime"/> seconds.
    /// </summary>
    public float rotationSpeed = 600f;
    public float predictionTime = 1.25f;
    public bool canPredict = true;

    /// <summary>The tentacle's own part of the health that it shares with the tentacles in <see cref="sharedHP"/>.</summary>
    public int maxHealth = 3;
    public Ratacle?[] sharedHP = [];

    public BitStringEnumMask strikeEffects2 = new(typeof(StrikeEffect2));

    private readonly SafeAction<Ratacle> onDeath = new();
    private readonly SafeAction onDestroyed = new();
    private AnimatorParameterWrapper<AnimationParameter> parameters = null!;
    private Material? material;
    private HealthBar? healthBar;
    private RatacleGroundEffect? groundEffectInstance;
    private State state = State.HiddenWaiting;
    private int health;
    private float headHeightMax;
    private bool initialized;
    private bool inCombat;
    private bool canRotate;
    private bool shadowActive;
    private bool isDying;
    private bool hasDied;
    private bool hasAttacked;
    private bool hasCompletedAttack;

    public enum State
    {
        Idle = 0,
        HiddenWaiting = 1,
        Angry = 2,
        Targeting = 3,
        Attacking = 4,
        HasAttacked = 5,
        Hiding = 6,
        Hidden = 7,
        Dead = 8,
        Wounded = 9,
        Appearing = 10,
        WillAppear = 11,
    }

    public enum AnimationParameter
    {
        Spawn = 0,
        Attack = 1,
        Hide = 2,
        Show = 3,
        Dead = 4,
        Idle = 5,
    }

    public event Action<Ratacle> OnDeath
    {
        add => onDeath.Subscribe(value);
        remove => onDeath.Unsubscribe(value);
    }

    event Action IOnDestroyedFeedback.OnDestroyed
    {
        add => onDestroyed.Subscribe(value);
        remove => onDestroyed.Unsubscribe(value);
    }

    public State CurrentState
    {
        get => state;
        private set
        {
            // When the tentacle leaves one of these two states, it no longer waits for a beat, so that another tentacle can do so.
            if (state != value && state is State.Targeting or State.WillAppear) ForgetBeat();
            state = value;
        }
    }

    public int Health
    {
        get => health;
        set
        {
            health = Math.Clamp(value, 0, MaxHealth);
            if (!healthBar.Exists()) return;
            healthBar.SetChunks(maxHealth);
            healthBar.SetHealth((float)health / MaxHealth);
            healthBar.SetVisible(IsVisible && health < MaxHealth);
        }
    }

    public int MaxHealth
    {
        get => maxHealth * (sharedHP.Length + 1);
        set => maxHealth = value;
    }

    public bool InCombat => inCombat;
    public bool IsHarmable => vulnerable && !isDying;
    public BitStringEnumMask StrikeEffects => strikeEffects2;
    public Bounds Bounds => setup.headCollider.Bounds;
    public CombatantType CombatantType => CombatantType.Tentacle;
    Transform ICombatant.Transform => setup.headCollider.Transform;
    public Vector3 TargetPoint => Transform.Position + Transform.Forward * MODEL_HEIGHT;
    public override IEnumerable<IActivationNode> Receivers =>
        [.. onDeathTargets.Receivers, .. onAttack.Receivers, .. onAttackComplete.Receivers];
    private bool IsVisible => setup.renderer.Enabled;

    protected override void OnCreated()
    {
        base.OnCreated();
        orgSpawnRadius = spawnRadius;
        parameters = new AnimatorParameterWrapper<AnimationParameter>(setup.animator);
        material = setup.renderer.Material;
        ListenToAnimator();
    }

    protected override void OnStart()
    {
        base.OnStart();
        Initialize();
        PoolManager.PreAllocate(setup.deathParticles, 1);
        PoolManager.PreAllocate(setup.groundHitEffect, 1);
        PoolManager.PreAllocate(setup.groundEffect, 1);
        ActivatableManager.RegisterSender(this);
    }

    /// <summary>Resets the tentacle when it is taken from the pool. A saved state may be loaded immediately afterwards.</summary>
    public void Allocate()
    {
        DoReset();
        Initialize();
    }

    public void Free()
    {
        DeactivateCombat(CombatExitType.Victory);
        HarmableManager.Remove(this);
        DoReset();
        SetVisible(false);
        setup.healthBarCreator.OrNull()?.Free();
        healthBar = null;
    }

    protected override void OnPhysicsStep()
    {
        HandleState();
        if (canRotate) Turn();
    }

    protected override void OnFrame()
    {
        if (setup.longShadow.Exists())
        {
            var foot = Transform.Position.y;
            float low = headHeightMax - 2f, head = setup.headCollider.Transform.Position.y;
            var wanted = shadowActive ? (head - low) / (foot - low) : 0f;
            setup.longShadow.T = float.Lerp(setup.longShadow.T, wanted, Math.Clamp(15f * Time.Delta, 0f, 1f));
        }

        if (state is State.Idle or State.Angry or State.Targeting or State.Attacking or State.HasAttacked or State.Wounded
            or State.Appearing)
            material?.SetFloat(DigCutoffHeight, Transform.Position.y);
    }

    public override void Propagate()
    {
        onDeathTargets.Propagate(this, hasDied, 0f);
        onAttack.Propagate(this, hasAttacked, 0f);
        onAttackComplete.Propagate(this, hasCompletedAttack, 0f);
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    /// <summary>Makes the tentacle hide in the ground, or allows it to come out again.</summary>
    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        forceHidden = parameter.boolParameter;
        if (forceHidden && state is not (State.HiddenWaiting or State.Hidden)) parameters.SetTrigger(AnimationParameter.Hide);
    }

    /// <summary>Runs once each time the tentacle is taken from the pool.</summary>
    private void Initialize()
    {
        if (initialized) return;
        initialized = true;
        if (useStartPositionAsArea) areas.Add(Transform);
        TakeAreaPositions();
        HarmableManager.Add(this, [setup.headCollider]);
        healthBar = setup.healthBarCreator.OrNull()?.TargetMatcher as HealthBar;
        if (!setup.deathOrbSpawner.Exists()) setup.deathOrbSpawner = Get<DeathOrbSpawner>();
        headHeightMax = setup.headCollider.Transform.Position.y;
        setup.animator.DoReset();
        CurrentState = State.HiddenWaiting;
        SetVisible(false);
        Health = MaxHealth;
    }

    private void DoReset()
    {
        CurrentState = State.HiddenWaiting;
        areas.Clear();
        onDeath.Clear();
        onDestroyed.Clear();
        externalSpaceCheck = null;
        spawnRadius = orgSpawnRadius;
        initialized = hasAppeared = canRotate = shadowActive = isDying = hasDied = hasAttacked = hasCompletedAttack = false;
        canDamage = vulnerable = playerWasHit = forceHidden = false;
        attackWaitTimer = weakTimer = hideTimer = stuckAnimationTimer = 0f;
        if (setup.hitPusher.Exists()) setup.hitPusher.Active = false;
        SetDamaging(false);
        SetTargetPointerActive(false);
        CloseGround();
        setup.deathOrbSpawner.OrNull()?.Reset();
    }

    private void Turn()
    {
        if (setup.attackTarget.Exists())
        {
            var marker = setup.attackTarget.Transform;
            marker.Position = Vector3.Lerp(marker.Position, TargetPoint, Math.Clamp(10f * Time.PhysicsStep, 0f, 1f));
        }

        if (!PlayerManager.PlayerExists) return;
        var aim = canPredict ? PlayerManager.Movement?.PredictPosition(predictionTime) ?? PlayerManager.Position : PlayerManager.Position;
        var way = (aim - Transform.Position).x0z();
        if (way.SqrLength < 1e-6f) return;
        var body = setup.controlledTransform;
        var angles = body.Rotation.EulerAngles;
        var wanted = Quaternion.Euler(angles.x, Quaternion.LookRotation(way).EulerAngles.y, angles.z);
        body.Rotation = Quaternion.RotateTowards(body.Rotation, wanted, rotationSpeed * Time.PhysicsStep);
    }

    private void SetVisible(bool isVisible)
    {
        setup.renderer.Enabled = isVisible;
        if (setup.pusher.Exists())
        {
            setup.pusher.Active = isVisible;
            setup.pusher.Object.SetActive(isVisible);
        }

        setup.baseCollider.Enabled = isVisible;
        if (!isVisible) setup.headCollider.Enabled = false;
        healthBar.OrNull()?.SetVisible(isVisible && health < MaxHealth, true);
    }

    private void ActivateCombat()
    {
        if (inCombat) return;
        inCombat = true;
        CombatManager.Instance?.AddCombatant(this);
    }

    private void DeactivateCombat(CombatExitType exitType)
    {
        if (!inCombat) return;
        inCombat = false;
        CombatManager.Instance?.RemoveCombatant(this, exitType);
    }

    /// <summary>
    /// Plays a sound. If several tentacles share their health, each of them plays it more quietly, so that together they are as loud as
    /// one.
    /// </summary>
    private void PlayAudioByRatacleAmount(ControlledAudioSourceClip? clip)
    {
        if (sharedHP.Length > 0) clip.SafeSetVolumeAndPlay(1f / sharedHP.Length);
        else clip.SafePlay();
    }

    private void SetTargetPointerActive(bool isActive)
    {
        if (setup.attackTarget.Exists()) setup.attackTarget.SetTarget(isActive ? 1f : 0f);
    }

    private void OpenGround() => groundEffectInstance = TakeGround(setup.groundEffect, setup.groundEffectPoint);

    private void CloseGround()
    {
        groundEffectInstance.OrNull()?.Hide();
        groundEffectInstance = null;
    }

    private RatacleGroundEffect? TakeGround(RatacleGroundEffect? template, Transform? place) =>
        template.Exists() ? PoolManager.Allocate(template, (place.OrNull() ?? Transform).Position) : null;
}
