using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// Something small that spills out and waits for the hero. Touched, it flies into him on a curved path. It comes from the pool
/// and goes back there; whoever has spawned it saves it.
/// </summary>
public abstract class Orb : ErrorLessStateBehaviour, IPoolable, IActivationNode
{
    /// <summary>How long it waits for him.</summary>
    public float durationBeforeDespawn = float.PositiveInfinity;

    /// <summary>What it is worth, in health or experience.</summary>
    public int valuePoints = 1;

    /// <summary>The flight to the hero.</summary>
    public ExtendedCurve pathInterpolation = new();
    public float duration = 0.1f;

    /// <summary>Played once for all orbs that spill together, by the last of them.</summary>
    public AudioSource? spillSound;

    /// <summary>Goes to 1 when he touches it.</summary>
    public TInterpolator? colorInterpolator;

    public BehaviourTriggerCollection onCollectableBehaviour = new("On collectable");
    public BehaviourTriggerCollection onPickupBehaviour = new("On picked up");
    public BehaviourTriggerCollection onCollectedBehaviour = new("On collected / reached player ");

    private readonly SafeAction onDespawned = new();
    private readonly SafeAction<Orb> onReachedDestination = new();
    private Action<Orb>? handlePlayerReached;
    private ControlledTransform? controlledTransform;

    private BezierLine? path;
    private Vector3 pathStart;
    private Transform? endPathPoint;
    private float t;
    private float targetT;

    private int? templateValuePoints;
    private float despawnTime = float.PositiveInfinity;
    private bool canBeCollected;
    private bool pickedUp;
    private bool collected;

    /// <summary>It goes back to the pool, for whatever reason.</summary>
    public event Action OnDespawned
    {
        add => onDespawned.Subscribe(value);
        remove => onDespawned.Unsubscribe(value);
    }

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;
    public IEnumerable<IActivationNode> Receivers =>
        onPickupBehaviour.Receivers.Concat(onCollectableBehaviour.Receivers).Concat(onCollectedBehaviour.Receivers);

    public bool IsMoving => t != targetT;

    public Vector3 Position
    {
        get => controlledTransform.OrNull()?.Position ?? Transform.Position;
        set
        {
            if (controlledTransform.Exists()) controlledTransform.Position = value;
            else Transform.Position = value;
        }
    }

    /// <summary>It lies there for him to take.</summary>
    public virtual bool CanBeCollected
    {
        get => canBeCollected;
        set
        {
            canBeCollected = value;
            if (!value) return;
            despawnTime = Time.Now + durationBeforeDespawn;
            onCollectableBehaviour.Invoke(this, true, 0f);
        }
    }

    /// <summary>He has had all that it is worth; the rest is show.</summary>
    internal virtual bool IsSpent => collected;

    protected virtual ExtendedCurve MoveInterpolation => pathInterpolation;
    protected virtual float FlightDuration => duration;

    public void Despawn() => PoolManager.Free(this);

    public virtual void Allocate() => DoReset();

    public virtual void Free()
    {
        onDespawned.Invoke();
        DoReset();
    }

    /// <summary>Sends it along a path, which begins wherever the orb is now.</summary>
    /// <param name="endPoint">The path ends no higher than this.</param>
    public void Move(BezierLine? path, Action<Orb>? destinationReachedCallback, Transform? endPoint = null)
    {
        CanBeCollected = false;
        this.path = path;
        pathStart = GetPosition();
        endPathPoint = endPoint;
        (t, targetT) = (0f, 1f);
        if (destinationReachedCallback is not null) WhenArrived(destinationReachedCallback);
    }

    /// <summary>Called once, at the end of the flight.</summary>
    protected void WhenArrived(Action<Orb> callback)
    {
        onReachedDestination.Unsubscribe(callback);
        onReachedDestination.Subscribe(callback);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        controlledTransform = Get<ControlledTransform>();
    }

    protected override void OnStart()
    {
        base.OnStart();
        ActivatableManager.RegisterSender(this);
    }

    protected override void OnFrame()
    {
        if (Time.Now > despawnTime) Despawn();
        else Travel();
    }

    protected override void OnTriggerStay(Collider other)
    {
        OnTouch(other);
        if (PlayerManager.IsPlayer(other)) FlyToHero();
    }

    /// <summary>If it lies there for him, it sets out by itself.</summary>
    public void FlyToHero()
    {
        if (CanBeCollected) OnPickup();
    }

    /// <summary>Somebody touches it, whether he can take it or not.</summary>
    protected virtual void OnTouch(Collider other) => IngameUIManager.BarUIs?.fading.OrNull()?.ShowUI();

    protected virtual void OnPickup()
    {
        pickedUp = true;
        Move(PlayerManager.PlayerAppearance?.orbPickupPaths.OrNull()?.GetPath(), handlePlayerReached ??= HandlePlayerReached);
        if (colorInterpolator.Exists()) colorInterpolator.SetTarget(1f);
        onPickupBehaviour.Invoke(this, true, 0f);
    }

    protected virtual void HandlePlayerReached(Orb orb)
    {
        collected = true;
        OnOrbCollected();
        onCollectedBehaviour.Invoke(this, true, 0f);
    }

    /// <summary>It has reached the hero: gives him what it is worth.</summary>
    protected abstract void OnOrbCollected();

    /// <summary>A new life, or none for now.</summary>
    protected virtual void DoReset()
    {
        // One that was worth something else in its last life is itself again.
        valuePoints = templateValuePoints ??= valuePoints;
        if (colorInterpolator.Exists()) colorInterpolator.SetT(0f);
        CanBeCollected = pickedUp = collected = false;
        despawnTime = float.PositiveInfinity;
        path = null;
        t = targetT = 0f;
        onDespawned.Clear();
        onReachedDestination.Clear();
    }

    /// <summary>Where it is on its path, in the path's own measure.</summary>
    protected virtual Vector3 GetPosition(float t)
    {
        var eased = MoveInterpolation.Get(t);
        // Where no path leads to the hero, the straight way does.
        if (!path.Exists()) return Vector3.LerpUnclamped(pathStart, PlayerManager.Position, eased);
        Vector3? end = endPathPoint.Exists() && path.BezierPoints is [.., var last] && last.Position.y > endPathPoint.Position.y
            ? endPathPoint.Position : null;
        // Others may fly on the same path: it stays as it is, and only begins elsewhere for each.
        return path.GetDistanceNormalizedPosition(eased, pathStart, end);
    }

    protected virtual Vector3 GetPosition() => Transform.Position;

    private void Travel()
    {
        if (!IsMoving) return;
        t = MathUtility.MoveTowards(t, targetT, FlightDuration > 0f ? Time.Delta / FlightDuration : 1f);
        Transform.Position = GetPosition(t);
        if (IsMoving) return;
        onReachedDestination.Invoke(this);
        onReachedDestination.Clear();
    }

    public void Propagate()
    {
        onPickupBehaviour.Propagate(this, pickedUp, 0f);
        onCollectableBehaviour.Propagate(this, CanBeCollected, 0f);
        onCollectedBehaviour.Propagate(this, collected, 0f);
    }

    public override void SetState(IReader reader)
    {
        (CanBeCollected, var hasValue) = reader.ReadFlags();
        // What it is worth is the template's business, also after a change.
        if (hasValue) reader.ReadInt32();
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(CanBeCollected, templateValuePoints is not null);
        if (templateValuePoints is { } value) writer.Write(value);
    }
}
