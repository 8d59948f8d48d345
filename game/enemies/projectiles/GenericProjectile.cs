using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>A projectile that flies straight ahead until it hits something, its lifetime ends or it is out of view.</summary>
public sealed class GenericProjectile : ErrorLessStateBehaviour, IPoolable
{
    private static readonly List<Renderer> Renderers = [];

    public ParticleSystemCollection? particles;
    public ColliderEvents collider = null!;
    public int damage;

    /// <summary>Layers that stop the projectile.</summary>
    public LayerMask hitMask;

    public OneShotParticles? collisionParticles;
    public float speed;
    public float lifeTime;
    public ControlledAudioSourceClip? onHitClip;
    public ControlledAudioSourceClip? onSpawnClip;
    public ControlledAudioSourceClip? onFlyClip;
    public float onFlyDelay = 0.5f;

    private Collider[] parentColliders = [];
    private readonly Collider[] singleParent = new Collider[1];
    private RigidBody? body;
    private Renderer? biggestRenderer;
    private Vector3 direction;
    private float endOfLifeTime = float.PositiveInfinity;
    private float flyClipStartTime = float.PositiveInfinity;
    private int firedInFrame;
    private bool initialized;
    private bool isAllocated;
    private bool isFlying;

    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.Managed;

    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    /// <summary>
    /// Whether the projectile is still on the flight that the given character has started. Projectiles are pooled, so another character may
    /// have fired it since.
    /// </summary>
    public bool IsFiredBy(Collider parent) => isFlying && Array.IndexOf(parentColliders, parent) >= 0;

    public void Allocate()
    {
        if (!initialized) Initialize();
        flyClipStartTime = float.PositiveInfinity;
        isAllocated = true;
    }

    public void Free()
    {
        if (!isAllocated) return;
        isFlying = isAllocated = false;
        endOfLifeTime = flyClipStartTime = float.PositiveInfinity;
        particles.OrNull()?.Stop();
    }

    /// <param name="direction">The horizontal direction (x and z), normalized.</param>
    /// <param name="parent">The collider of the character who fires. The projectile passes through it.</param>
    public bool Fire(Vector2 direction, Collider parent)
    {
        singleParent[0] = parent;
        return Fire(direction, singleParent);
    }

    public bool Fire(Vector2 direction, Collider[] parents)
    {
        parentColliders = parents;
        this.direction = new Vector3(direction.x, 0f, direction.y);
        isFlying = true;
        firedInFrame = Time.FrameCount;
        particles.OrNull()?.Play();
        onSpawnClip.SafePlay();
        endOfLifeTime = Time.Now + lifeTime;
        flyClipStartTime = Time.Now + onFlyDelay;
        return true;
    }

    protected override void OnStart()
    {
        base.OnStart();
        collider.TriggerEnter += HandleTriggerEnter;
        PoolManager.PreAllocate(collisionParticles, 1);
    }

    protected override void OnPhysicsStep()
    {
        if (isFlying && body.Exists()) body.MoveTo(body.Position + direction * (speed * Time.PhysicsStep));
    }

    protected override void OnFrame()
    {
        if (!isFlying) return;
        // A projectile out of view returns to the pool. In its first frames it counts as visible, because it hasn't been rendered yet.
        var isSeen = !biggestRenderer.Exists() || biggestRenderer.IsVisible || Time.FrameCount <= firedInFrame + 1;
        if (Time.Now > endOfLifeTime || !isSeen)
        {
            PoolManager.Free(this);
        }
        else if (Time.Now > flyClipStartTime)
        {
            flyClipStartTime = float.PositiveInfinity;
            onFlyClip.SafePlay();
        }
    }

    private void HandleTriggerEnter(ColliderEvents source, Collider other)
    {
        if (!isAllocated || other.IsTrigger || Array.IndexOf(parentColliders, other) >= 0
            || !LayerUtility.Test(other.Object.Layer, hitMask))
            return;
        if (PlayerManager.IsPlayer(other))
        {
            if (PlayerManager.Health is not { CanBeHit: true } health || PlayerManager.InState(PlayerState.Dodging)) return;
            health.Hit(damage, DamageType.Slime);
        }

        onHitClip?.PlayDetached();
        if (collisionParticles.Exists() && PoolManager.Allocate(collisionParticles, Position) is { } burst)
        {
            burst.Forward = (other.Transform.Position - Position).Normalized;
            burst.Play();
        }

        PoolManager.Free(this);
    }

    private void Initialize()
    {
        initialized = true;
        body = Get<RigidBody>();
        GetAllInChildren(Renderers, includeInactive: true);
        var biggest = float.NegativeInfinity;
        foreach (var renderer in Renderers)
        {
            var size = renderer.Bounds.extents.SqrLength;
            if (size <= biggest) continue;
            (biggest, biggestRenderer) = (size, renderer);
        }

        Renderers.Clear();
    }

    public override void SetState(IReader reader)
    {
        var pack = reader.ReadByte();
        parentColliders = [];
        isAllocated = true;
        if (BooleanPacker.Get(pack, 0))
        {
            Position = reader.ReadVector3();
            var way = reader.ReadVector3();
            var rest = reader.ReadSingle();
            Fire(new Vector2(way.x, way.z), parentColliders);
            endOfLifeTime = Time.Now + rest;
        }

        if (BooleanPacker.Get(pack, 1)) flyClipStartTime = Time.Now + reader.ReadSingle();
    }

    public override void GetState(IWriter writer)
    {
        var isSilent = float.IsPositiveInfinity(flyClipStartTime);
        writer.Write(BooleanPacker.Set(BooleanPacker.Set(0, 0, isFlying), 1, isSilent));
        if (isFlying)
        {
            writer.Write(Position);
            writer.Write(direction);
            writer.Write(endOfLifeTime - Time.Now);
        }

        if (isSilent) writer.Write(flyClipStartTime - Time.Now);
    }
}
