using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>
/// A bomb that flies in an arc, lands, ticks and explodes. While it lies on the ground, the hero can hit it back to its thrower or away.
/// Bombs are pooled and never saved.
/// </summary>
public partial class GenericBombProjectile : Component, IHarmable, IPoolable
{
    private const float LandingTimeOut = 0.1f;

    public LayerMask groundLayer;

    /// <summary>
    /// Duration of a flight in seconds; <see cref="moveHeight"/> is the height of the arc's control point above the destination.
    /// </summary>
    public float moveDuration;
    public float moveHeight;
    public bool flyStraightUp;

    public bool canReturnToSender;

    /// <summary>Distance that the bomb flies when the hero hits it, except back to its thrower.</summary>
    public float strikeDistance;

    /// <summary>
    /// Maximum angle in degrees between the direction of a hit and the direction to the bomb's thrower. Up to this angle, the bomb flies
    /// back to the thrower.
    /// </summary>
    public float maximumReturnAngle;

    public Splat? bombSplat;

    /// <summary>Seconds for which the bomb ticks. With 0, it explodes on landing.</summary>
    public float explosionDelay = 2f;

    /// <summary>Damage to the hero if the bomb hits him in the air.</summary>
    public int explosionHitDamage;

    public BehaviourTriggerCollection onFired = new("Fired");
    public BehaviourTriggerCollection onLanding = new("Landing");
    public BehaviourTriggerCollection onTicking = new("Ticking");
    public BehaviourTriggerCollection onExploding = new("Exploding");
    public BitStringEnumMask strikeEffects2 = new(typeof(StrikeEffect2));
    public bool despawnOnLoad = true;

    public ParticleSystem? trailParticles;
    public ParticleSystem? landParticles;
    public MeshRenderer? cachedMeshRenderer;
    public CapsuleCollider cachedCollider = null!;
    public RigidBody? cachedRigidbody;
    public Projector? shadow;
    public Renderer? renderer;
    public string COLOR_FADE_PROPERTY = "_ColorLerp";

    /// <summary>Mark that shows where the bomb will land.</summary>
    public Texture? projectorTexture;
    public ProjectorPoolable? projectorTemplate;

    public OneShotParticles? burstTemplate;
    public ControlledAudioSourceClip? fireClip;
    public ControlledAudioSourceClip? landClip;
    public ControlledAudioSourceClip? tickClip;

    public ControlledAudioSourceClip? fuseClip;
    public ControlledAudioSourceClip? explodeClip;

    protected BombState state;
    protected Material? material;

    private readonly SafeAction<Vector3> onExplode = new();
    private IProjectileSender? sender;
    private ProjectileTravel travel;
    private Vector3 origin;
    private Vector3 destination;
    private Vector3 startingSize = Vector3.One;
    private float explosionTimeout;
    private float nextTick;
    private float landingTimer;
    private float throwDelay;
    private float? throwInitiationTime;
    private int fadeProperty;
    private bool launched;
    private bool isReturning;
    private bool isReturningToSender;
    private bool isAllocated;

    public enum BombState
    {
        Idle = 0,
        Traveling = 1,
        Landing = 2,
        Ticking = 3,
    }

    /// <summary>Raised once for each throw, with the position of the explosion.</summary>
    public event Action<Vector3> OnExplode
    {
        add => onExplode.Subscribe(value);
        remove => onExplode.Unsubscribe(value);
    }

    public BombState State => state;

    /// <summary>Whether the hero has hit the bomb back and it is flying to its thrower.</summary>
    public bool IsReturningToSender => state == BombState.Traveling && isReturningToSender;

    public virtual bool IsHarmable => canReturnToSender;
    public virtual BitStringEnumMask StrikeEffects => strikeEffects2;
    public virtual Bounds Bounds => cachedCollider.Bounds;

    public ErrorLessStateBehaviour? Sender
    {
        get
        {
            if (sender is ErrorLessStateBehaviour known) return known;
            this.Error("Sender {0} of BombProjectile is not a StateBehaviour", sender);
            return null;
        }
    }

    /// <summary>Prepares a throw. The mark at the destination appears at once, the bomb after the delay.</summary>
    public void Initialize(Vector3 origin, Vector3 destination, IProjectileSender sender, float throwDelay = 0f,
        float projectionDuration = 0f)
    {
        (this.origin, this.destination, this.sender, this.throwDelay) = (origin, destination, sender, throwDelay);
        Transform.Position = origin;
        isReturning = isReturningToSender = false;
        throwInitiationTime = Time.Now;
        EnsureBody();
        if (!projectorTemplate.Exists() || PoolManager.Allocate(projectorTemplate, destination) is not { } mark) return;
        mark.freeSelfOnComplete = true;
        if (projectorTexture.Exists()) mark.SetTexture(projectorTexture);
        mark.Activate(projectionDuration);
    }

    public virtual bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        if (!canReturnToSender || sender is null || !Liveness.IsAlive(sender) || state is not (BombState.Landing or BombState.Ticking))
            return false;
        if (!source.Exists() || !PlayerManager.IsPlayer(source.Object)) return false;
        var blow = source.Transform.Forward;
        var home = (sender.Position - Transform.Position).x0z().Normalized;
        isReturning = true;
        isReturningToSender = Vector3.Angle(blow, home) <= maximumReturnAngle;
        if (isReturningToSender) sender.InvokeReturningToSender();
        var end = isReturningToSender ? sender.Position : Transform.Position + blow * strikeDistance;
        Launch(new ProjectileTravel(moveDuration, moveHeight, Transform.Position, end));
        return true;
    }

    public void Allocate()
    {
        isAllocated = true;
        OnAllocate();
    }

    public void Free()
    {
        if (!isAllocated) return;
        isAllocated = false;
        OnFree();
    }

    protected override void OnCreated()
    {
        startingSize = Transform.LocalScale;
        fadeProperty = ShaderProperty.Of(COLOR_FADE_PROPERTY);
        if (renderer.Exists()) material = renderer.Material;
    }

    protected override void OnStart()
    {
        var events = cachedCollider.Get<ColliderEvents>() ?? cachedCollider.Object.Add<ColliderEvents>();
        events.TriggerEnter += HandleTriggerEnter;
        // The bomb's events may only send pings. They can't keep other objects activated, because the bomb exists only for a moment.
        if (onFired.SetActivatableTargetsToPingable() || onLanding.SetActivatableTargetsToPingable()
            || onTicking.SetActivatableTargetsToPingable() || onExploding.SetActivatableTargetsToPingable())
            this.Error("Activatable targets are not allowed on {0}!", nameof(GenericBombProjectile));
        PoolManager.PreAllocate(projectorTemplate, 1);
        PoolManager.PreAllocate(bombSplat, 1);
        PoolManager.PreAllocate(burstTemplate, 1);
    }

    protected override void OnFrame()
    {
        var share = 0f;
        if (state == BombState.Ticking && explosionDelay > 0f) share = 1f - (explosionTimeout - Time.Now) / explosionDelay;
        else if (state == BombState.Traveling && explosionDelay <= 0f) share = (Time.Now - travel.StartTime) / moveDuration;
        share = Math.Clamp(share, 0f, 1f);
        if (material.Exists()) material.SetFloat(fadeProperty, share);
        if (state != BombState.Ticking || Time.Now < nextTick) return;
        // The ticking becomes faster and faster.
        nextTick = Time.Now + 0.42f - 0.34f * share;
        tickClip.SafePlay();
    }

    protected override void OnPhysicsStep()
    {
        if (throwInitiationTime is { } begin && Time.Now > begin + throwDelay)
        {
            throwInitiationTime = null;
            launched = true;
            Launch(new ProjectileTravel(moveDuration, moveHeight, origin, destination, flyStraightUp));
        }

        if (launched) HandleState();
    }

    protected virtual void OnAllocate()
    {
        Transform.LocalScale = startingSize;
        state = BombState.Idle;
        HarmableManager.Add(this, [cachedCollider]);
        if (despawnOnLoad) SaveManager.OnPostLoad += HandlePostLoad;
        DoReset();
    }

    protected virtual void OnFree()
    {
        onExplode.Clear();
        SaveManager.OnPostLoad -= HandlePostLoad;
        HarmableManager.Remove(this);
        DoReset();
    }

    protected virtual void DoReset()
    {
        launched = false;
        throwInitiationTime = null;
        Clear(trailParticles);
        Clear(landParticles);
        fuseClip.SafeStop();
        cachedCollider.IsTrigger = true;
        SetBombState(BombState.Idle);
        SetVisible(false);
    }

    protected virtual void SetBombState(BombState next)
    {
        state = next;
        switch (next)
        {
            case BombState.Traveling:
                onFired.Invoke(Sender, true, 0f);
                break;
            case BombState.Landing:
                onLanding.Invoke(Sender, true, 0f);
                break;
            case BombState.Ticking:
                onTicking.Invoke(Sender, true, 0f);
                break;
        }
    }

    /// <summary>Called after the landing. The bomb starts to tick.</summary>
    protected void HandleLanded()
    {
        if (!travel.IsComplete || state != BombState.Landing) return;
        explosionTimeout = Time.Now + explosionDelay;
        nextTick = Time.Now;
        fuseClip.SafePlay();
        SetBombState(BombState.Ticking);
    }

    protected virtual void Explode()
    {
        onExploding.Invoke(Sender, true, 0f);
        var place = Transform.Position;
        if (Physics.RayCast(place + Vector3.Up, Vector3.Down, out var ground, float.PositiveInfinity, groundLayer))
        {
            place = ground.Point;
            if (bombSplat.Exists() && PoolManager.Allocate(bombSplat, place) is { } splat)
            {
                splat.Transform.Rotation = Transform.Rotation;
                splat.Activate();
            }
        }

        if (burstTemplate.Exists() && PoolManager.Allocate(burstTemplate, Transform.Position) is { } burst) burst.Play();
        explodeClip?.PlayDetached();
        onExplode.Invoke(place);
        PoolManager.Free(this);
    }

    private void EnsureBody()
    {
        if (cachedRigidbody.Exists()) return;
        cachedRigidbody = Get<RigidBody>();
        if (cachedRigidbody.Exists()) return;
        cachedRigidbody = Object.Add<RigidBody>();
        cachedRigidbody.IsKinematic = true;
    }

    private void Launch(ProjectileTravel flight)
    {
        landingTimer = 0f;
        SetVisible(true);
        travel = flight;
        trailParticles.OrNull()?.PlayNonAlloc(withChildren: true);
        fireClip.SafePlay();
        SetBombState(BombState.Traveling);
    }

    private void HandleState()
    {
        switch (state)
        {
            case BombState.Traveling:
                travel.Advance(Time.PhysicsStep);
                cachedRigidbody!.MoveTo(travel.Position);
                if (travel.IsComplete) Arrive();
                break;
            case BombState.Landing:
                landingTimer += Time.PhysicsStep;
                if (landingTimer <= LandingTimeOut) break;
                landingTimer = 0f;
                HandleLanded();
                break;
            case BombState.Ticking when Time.Now > explosionTimeout:
                Explode();
                break;
        }
    }

    private void Arrive()
    {
        trailParticles.OrNull()?.StopNonAlloc(withChildren: true, ParticleStop.StopEmitting);
        if (isReturning || MeetsSomething())
        {
            if (isReturningToSender) sender?.InvokeReturnedToSender();
            Explode();
        }
        else if (explosionDelay > 0f)
        {
            landParticles.OrNull()?.PlayNonAlloc(withChildren: true);
            landClip.SafePlay();
            SetBombState(BombState.Landing);
        }
        else
        {
            Explode();
        }
    }

    /// <summary>Whether the bomb comes down on a character or an object.</summary>
    private bool MeetsSomething()
    {
        var place = cachedCollider.Transform.Position + (travel.Position - Transform.Position);
        var half = cachedCollider.Transform.Up * (MathF.Max(0f, cachedCollider.Height - 2f * cachedCollider.Radius) / 2f);
        return PhysicsReplacement.CheckCapsule(place - half, place + half, cachedCollider.Radius, LayerUtility.LayerToMask(Object.Layer),
            TriggerRule.Ignore);
    }

    private void HandleTriggerEnter(ColliderEvents source, Collider other)
    {
        if (!isAllocated || state is not (BombState.Traveling or BombState.Landing)) return;
        if (isReturning)
        {
            if (!ReferenceEquals(other.Get<IProjectileSender>(), sender)) return;
            if (isReturningToSender) sender!.InvokeReturnedToSender();
            Explode();
        }
        else if (PlayerManager.IsPlayer(other))
        {
            Explode();
            if (explosionHitDamage != 0) PlayerManager.Health?.Hit(explosionHitDamage);
        }
    }

    private void SetVisible(bool isVisible)
    {
        if (cachedMeshRenderer.Exists()) cachedMeshRenderer.Enabled = isVisible;
        cachedCollider.Enabled = isVisible;
        if (shadow.Exists()) shadow.Enabled = isVisible;
    }

    private static void Clear(ParticleSystem? particles)
    {
        if (!particles.Exists()) return;
        particles.StopNonAlloc(withChildren: true, ParticleStop.StopEmitting);
        particles.ClearNonAlloc(withChildren: true);
    }

    private void HandlePostLoad() => PoolManager.Free(this);
}
