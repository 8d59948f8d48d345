using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// A small collectible that waits on the ground until the hero touches it, and then flies to him along a curved path. Orbs are pooled, and
/// saved by their spawner.
/// </summary>
public abstract class Orb : ErrorLessStateBehaviour, IPoolable, IActivationNode
{
    /// <summary>Seconds until the orb disappears if it isn't collected.</summary>
    public float durationBeforeDespawn = float.PositiveInfinity;

    /// <summary>Amount of health or experience that the orb gives.</summary>
    public int valuePoints = 1;

    /// <summary>Easing curve of the flight to the hero, which takes <see cref="duration"/> seconds.</summary>
    public ExtendedCurve pathInterpolation = new();
    public float duration = 0.1f;

    /// <summary>Played only by the last of several orbs that are spawned together.</summary>
    public AudioSource? spillSound;

    /// <summary>Changes the orb's colour by moving to 1 when the hero touches it.</summary>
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

    /// <summary>Raised when the orb returns to the pool, for whatever reason.</summary>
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

    /// <summary>Whether the orb lies on the ground and can be collected.</summary>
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

    /// <summary>Whether the hero has received the orb's full value, so that only its animation remains.</summary>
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

    /// <summary>Moves the orb along a path from its current position. Without a path, it flies straight to the hero.</summary>
    /// <param name="endPoint">If the path ends higher than this point, the orb flies to this point instead.</param>
    public void Move(BezierLine? path, Action<Orb>? destinationReachedCallback, Transform? endPoint = null)
    {
        CanBeCollected = false;
        this.path = path;
        pathStart = GetPosition();
        endPathPoint = endPoint;
        (t, targetT) = (0f, 1f);
        if (destinationReachedCallback is not null) WhenArrived(destinationReachedCallback);
    }

    /// <summary>Registers a callback for the end of the flight.</summary>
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

    /// <summary>Starts the flight to the hero if the orb can be collected.</summary>
    public void FlyToHero()
    {
        if (CanBeCollected) OnPickup();
    }

    /// <summary>Called while a collider touches the orb, even if the orb can't be collected.</summary>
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

    /// <summary>Gives the hero the orb's value when it has reached him.</summary>
    protected abstract void OnOrbCollected();

    /// <summary>Resets the orb when it is taken from the pool and when it returns.</summary>
    protected virtual void DoReset()
    {
        // The orb's value may have been changed when the orb was last used, so the template's value is restored.
        valuePoints = templateValuePoints ??= valuePoints;
        if (colorInterpolator.Exists()) colorInterpolator.SetT(0f);
        CanBeCollected = pickedUp = collected = false;
        despawnTime = float.PositiveInfinity;
        path = null;
        t = targetT = 0f;
        onDespawned.Clear();
        onReachedDestination.Clear();
    }

    /// <summary>Returns the position on the path for a progress from 0 to 1, in the coordinate system of the path.</summary>
    protected virtual Vector3 GetPosition(float t)
    {
        var eased = MoveInterpolation.Get(t);
        if (!path.Exists()) return Vector3.LerpUnclamped(pathStart, PlayerManager.Position, eased);
        Vector3? end = endPathPoint.Exists() && path.BezierPoints is [.., var last] && last.Position.y > endPathPoint.Position.y
            ? endPathPoint.Position : null;
        // Several orbs can use the same path at once. Only the end points differ, so the path itself isn't changed.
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
        // The saved value is skipped. The orb uses the value of its template, which may have changed since the save was made.
        if (hasValue) reader.ReadInt32();
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(CanBeCollected, templateValuePoints is not null);
        if (templateValuePoints is { } value) writer.Write(value);
    }
}
