using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// An enemy that comes down from the ceiling, circles the hero together with others, hops to the music, and attacks by jumping or spitting.
/// Without health it lies on its back, and one more hit kills it. Spiders are pooled, and saved by the object that has spawned them.
/// </summary>
public sealed partial class Spider : Component, ICombatant, IHarmable, IPoolable
{
    /// <summary>Minimum time between two requested changes of state, in seconds.</summary>
    private const float STATE_CHANGE_DELAY = 1.2f;

    private static readonly int Cutout = ShaderProperty.Of("_Cutout");

    public SpiderCollider collider = null!;
    public SpiderJump spiderJump = null!;
    public SpiderFlyToDeath flyToDeath = null!;
    public SpiderMovement spiderMovement = null!;
    public ControlledAnimator controlledAnimator = null!;
    public ControlledTransform controlledTransform = null!;
    public TargetMatcherCreator? healthbarCreator;

    public bool canBlock;
    public bool canBeKnockedBack;
    public bool canAttack;

    /// <summary>Whether the spider aims at the hero's predicted position.</summary>
    public bool canPredict;

    /// <summary>Controls the spider's shadow: 1 for visible, 0 for hidden.</summary>
    public TInterpolator? shadowInterpolator;

    public AttackMode attackMode;
    public float aggroRange;
    public int maxHealth;
    public DeathOrbSpawner? deathOrbSpawner;
    public float opacityFadeDuration;

    /// <summary>Effects of a sword hit while the spider can't be hurt; <see cref="strikeEffectsVulnerable2"/> apply while it can.</summary>
    public BitStringEnumMask strikeEffectsInvulnerable2 = new(typeof(StrikeEffect2));
    public BitStringEnumMask strikeEffectsVulnerable2 = new(typeof(StrikeEffect2));

    public ControlledAudioSourceClip? attackAudioClip;
    public ControlledAudioSourceClip? descendAudioClip;
    public ControlledAudioSourceClip? explodeAudioClip;
    public ControlledAudioSourceClip? getHitAudioClip;
    public ControlledAudioSourceClip? getHitInAirAudioClip;
    public ControlledAudioSourceClip? hitPlayerAudioClip;
    public ControlledAudioSourceClip? attackJumpLandAudioClip;
    public ControlledAudioSourceClip? smallJumpAudioClip;
    public ControlledAudioSourceClip? flyToDeathAudioClip;

    private readonly SafeAction<Spider, SpiderState> onStateChanged = new();
    private AnimatorParameterWrapper<SpiderAnimatorParameter> animatorParameter = null!;
    private HealthBar? healthbar;
    private Renderer? cachedRenderer;
    private Material? material;
    private SpiderState state;
    private SpiderState nextState;
    private float nextStateChange;
    private float opacityTarget;
    private int health;
    private bool isVulnerable;
    private bool touchingPlayer;

    public enum AttackMode
    {
        Jump = 0,
        Spit = 1,
    }

    /// <summary>Raised at each change of state, before the new state takes effect.</summary>
    public event Action<Spider, SpiderState> OnStateChanged
    {
        add => onStateChanged.Subscribe(value);
        remove => onStateChanged.Unsubscribe(value);
    }

    /// <summary>The current state. The setter only changes the value; use <see cref="SetStateImmediate"/> to enter a state.</summary>
    public SpiderState State
    {
        get => state;
        set => state = value;
    }

    public SpiderState NextState
    {
        get => nextState;
        set => nextState = value;
    }

    public SpiderState AttackState => SpiderState.Jumping;
    public int Health => health;
    public Vector3 Position => controlledTransform.Position;
    public CombatantType CombatantType => CombatantType.Spider;
    public Vector3 PlayerVelocity => PlayerManager.Controller?.Velocity ?? default;

    public Vector3 PlayerOffset
    {
        get => spiderMovement.PlayerOffset;
        set => spiderMovement.PlayerOffset = value;
    }

    /// <summary>Whether the spider is dying or disappearing, and no longer takes part in combat.</summary>
    public bool IsLeaving => state is SpiderState.FlyingToDeath or SpiderState.Escaping or SpiderState.Despawned
        || animatorParameter.GetBool(SpiderAnimatorParameter.Escape);

    public bool CanAttack => canAttack && state is SpiderState.Flanking or SpiderState.Blocking && !spiderMovement.IsExpanding;

    /// <summary>Makes the spider come down. Called by its spawner.</summary>
    public void Activate()
    {
        SpiderManager.Instance.ActivateSpider(this);
        SetStateImmediate(SpiderState.PreSpawning);
    }

    /// <summary>Makes the spider attack. Called by the <see cref="SpiderManager"/>.</summary>
    public void Attack()
    {
        if (state != SpiderState.Escaping) nextState = AttackState;
    }

    /// <summary>Makes the spider climb up its thread and disappear.</summary>
    public void Escape()
    {
        smallJumpIndex = 0;
        StopVolley();
        animatorParameter.SetBool(SpiderAnimatorParameter.Escape, true);
        animatorParameter.ResetTrigger(SpiderAnimatorParameter.AttackJump);
        animatorParameter.ResetTrigger(SpiderAnimatorParameter.SmallJump);
        animatorParameter.ResetTrigger(SpiderAnimatorParameter.WebAttackDone);
        animatorParameter.SetBool(SpiderAnimatorParameter.Weak, false);
    }

    public void Allocate()
    {
        DoReset();
        controlledAnimator.DoReset();
        healthbar = healthbarCreator.OrNull()?.TargetMatcher as HealthBar;
        if (deathOrbSpawner.Exists()) deathOrbSpawner.OnOrbsCleared += HandleOrbsCleared;
        // Both colliders are registered, because the hero can also hit the spider while it jumps.
        HarmableManager.Add(this, [collider.agentCollider, collider.projectileCollider]);
        health = maxHealth;
    }

    public void Free()
    {
        DoReset();
        healthbarCreator.OrNull()?.Free();
        healthbar = null;
        HarmableManager.Remove(this);
        SpiderManager.Instance.DeactivateSpider(this);
        health = 0;
    }

    /// <summary>Fades the spider's body to an opacity from 0 to 1.</summary>
    public void SetOpacity(float target, bool force = false)
    {
        opacityTarget = target;
        if (cachedRenderer.Exists()) cachedRenderer.Enabled = true;
        if (force) material.OrNull()?.SetFloat(Cutout, target);
    }

    protected override void OnCreated()
    {
        if (!deathOrbSpawner.Exists()) deathOrbSpawner = Get<DeathOrbSpawner>();
        animatorParameter = new AnimatorParameterWrapper<SpiderAnimatorParameter>(controlledAnimator);
        cachedRenderer = GetInChildren<Renderer>(includeInactive: true);
        material = cachedRenderer.OrNull()?.Material;
        SubscribeEventHandlers();
        SetStateImmediate(SpiderState.Frozen);
        SetOpacity(0f);
    }

    protected override void OnStart()
    {
        if (attackMode == AttackMode.Spit) PoolManager.PreAllocate(projectileTemplate, projectileAmount);
    }

    protected override void OnPhysicsStep()
    {
        if (state != nextState && Time.Now > nextStateChange)
        {
            SetStateImmediate(nextState);
            nextStateChange = Time.Now + STATE_CHANGE_DELAY;
        }

        HandleState();

        // A spider that touches the hero while it hops can't move sideways. Otherwise it would climb onto him.
        const BodyConstraints sideways = BodyConstraints.FreezePositionX | BodyConstraints.FreezePositionZ;
        var others = controlledTransform.Constraints & ~sideways;
        controlledTransform.Constraints = state == SpiderState.Jumping && touchingPlayer ? others | sideways : others;

        if (Time.Now >= nextJumpDamage) Bite();
    }

    protected override void OnFrame()
    {
        if (material.Exists())
        {
            var opacity = material.GetFloat(Cutout);
            if (opacity != opacityTarget)
                material.SetFloat(Cutout,
                    MathUtility.MoveTowards(opacity, opacityTarget, Time.Delta / MathF.Max(opacityFadeDuration, 1e-5f)));
        }

        if (isShooting) ContinueVolley();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (state == SpiderState.Jumping && PlayerManager.IsPlayer(other)) touchingPlayer = true;
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (PlayerManager.IsPlayer(other)) touchingPlayer = false;
    }

    private void DoReset()
    {
        onStateChanged.Clear();
        deathOrbSpawner.OrNull()?.Reset();
        spiderJump.Cancel();
        flyToDeath.DoReset();
        FreeProjectiles();
        state = nextState = SpiderState.Frozen;
        nextStateChange = 0f;
        nextJumpDamage = float.PositiveInfinity;
        knockbackTarget = smallJumpDestination = default;
        smallJumpIndex = 0;
        (dspWaitUntil, waitUntil) = (null, null);
        isShooting = isVulnerable = touchingPlayer = false;
        collider.ColliderMode = SpiderColliderMode.NoCollision;
        if (shadowInterpolator.Exists()) shadowInterpolator.SetT(0f);
        SetOpacity(0f, force: true);
        if (cachedRenderer.Exists()) cachedRenderer.Enabled = false;
        spiderMovement.DoReset();
    }
}
