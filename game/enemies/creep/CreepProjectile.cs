/*
 * Carries a pooled projectile from launch to explosion and back to the pool. Allocate leaves it
 * hidden and frozen, Fire sets its path, and OnPhysicsStep moves it until it arrives or
 * OnTriggerEnter reports a hit. Explode then deals the damage and launches the split projectiles,
 * which are of the same class and tracked in a list. The exploded parent stays allocated until
 * they and its particles are done, so that GetState can save the children through it.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>
/// A projectile that flies in an arc, explodes on the ground or on contact, and can split into smaller ones. It is saved by the object that
/// has fired it.
/// </summary>
public sealed class CreepProjectile : Component, IPoolable, IState
{
    private const int COLLIDER_BUFFER_COUNT = 8;
    /// <summary>
    /// Shared by all projectiles, and filled and emptied within one Explode. Its length limits an
    /// explosion to 8 colliders.
    /// </summary>
    private static readonly Collider[] COLLIDER_BUFFER = new Collider[COLLIDER_BUFFER_COUNT];

    public float curveHeight;
    public float moveDistance;
    public float moveDuration;
    public bool useCameraShake;
    public CameraShake? cameraShake;
    public int explosionDamage;
    public float explosionRadius;
    public LayerMask explosionCollisionMask;
    public ParticleSystemCollection? explosionParticles;
    public CreepProjectile? splitProjectileTemplate;
    public int splitProjectileCount;

    private readonly SafeAction<CreepProjectile> onFree = new();
    private readonly List<CreepProjectile> splitProjectiles = [];
    private readonly List<MeshRenderer> renderers = [];
    private Action<CreepProjectile> onSplitFree = null!;
    private RigidBody body = null!;
    private BlobShadowCreator? shadow;
    private ProjectileState state;
    private float moveT;
    private Vector3 moveOrigin;
    private Vector3 moveDestination;

    public enum ProjectileState
    {
        Frozen = 0,
        Moving = 1,
        Exploded = 2,
    }

    /// <summary>Raised once, when the projectile returns to the pool.</summary>
    public event Action<CreepProjectile> OnFree
    {
        add => onFree.Subscribe(value);
        remove => onFree.Unsubscribe(value);
    }

    public ProjectileState State => state;
    /// <summary>
    /// Share of the path covered per second. A moveDuration of 2 gives 0.5, which is 0.01 per
    /// physics step of 0.02 s.
    /// </summary>
    public float Speed => 1f / moveDuration;
    public bool HasActiveSplitProjectile => splitProjectiles.Count > 0;

    /// <param name="moveDirection">The horizontal direction, or zero to fly straight up and down.</param>
    public void Fire(Vector3 moveDirection)
    {
        Show(true);
        moveOrigin = Transform.Position;
        moveDestination = moveOrigin + moveDirection * moveDistance;
        // The ray starts at launch height above the destination. If it finds no ground, the path
        // ends level with its start.
        if (Physics.RayCast(moveDestination, Vector3.Down, out var ground, layers: explosionCollisionMask))
            moveDestination.y = ground.Point.y;
        // moveT is not reset here. Allocate has set it to 0, so each flight needs a newly
        // allocated projectile.
        state = ProjectileState.Moving;
    }

    public void Allocate()
    {
        Show(false);
        (state, moveT) = (ProjectileState.Frozen, 0f);
    }

    public void Free()
    {
        state = ProjectileState.Frozen;
        // The smaller projectiles continue to fly, but no longer notify the projectile from which they split off.
        foreach (var child in splitProjectiles) child.OnFree -= onSplitFree;
        splitProjectiles.Clear();
        // Subscribers are told first and dropped afterwards, so that the next user of this pooled
        // object does not inherit them.
        onFree.Invoke(this);
        onFree.Clear();
    }

    protected override void OnCreated()
    {
        Object.GetAllInChildren(renderers);
        body = Get<RigidBody>()!;
        shadow = GetInChildren<BlobShadowCreator>(includeInactive: true);
        onSplitFree = HandleSplitFree;
    }

    protected override void OnStart() => PoolManager.PreAllocate(splitProjectileTemplate, splitProjectileCount);

    protected override void OnPhysicsStep()
    {
        if (state == ProjectileState.Moving)
        {
            moveT = MathUtility.MoveTowards(moveT, 1f, Speed * Time.PhysicsStep);
            body.MoveTo(Jump.JumpLerp(moveOrigin, moveDestination, curveHeight, moveT));
            // Arriving is enough to explode, even if no collider was touched.
            if (moveT >= 1f) Explode();
        }
        else if (state == ProjectileState.Exploded && !HasActiveSplitProjectile
            && explosionParticles is not { IsDestroyed: false, IsPlaying: true })
        {
            // Missing or destroyed particles count as finished, so such a projectile waits only
            // for its split projectiles.
            PoolManager.Free(this);
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        // Only certain layers cause an explosion, because the projectile starts inside the object that fires it.
        if (state == ProjectileState.Moving && !other.IsTrigger && LayerUtility.Test(other.Object.Layer, explosionCollisionMask)) Explode();
    }

    private void Explode()
    {
        // Set first, so that neither a further trigger contact nor the end of the path can explode
        // it again.
        state = ProjectileState.Exploded;
        if (useCameraShake && cameraShake is not null) CameraManager.CameraController?.SetCameraShake(cameraShake, this);
        Show(false);
        var count = Physics.OverlapSphere(body.Position, explosionRadius, COLLIDER_BUFFER, explosionCollisionMask);
        for (var i = 0; i < count; i++) Hurt(COLLIDER_BUFFER[i]);
        // The static buffer would otherwise keep references to these colliders until a later
        // explosion.
        Array.Clear(COLLIDER_BUFFER, 0, count);
        explosionParticles.OrNull()?.Play();
        Split();
    }

    private void Hurt(Collider met)
    {
        // The player is tested first and takes damage through Health only. Other colliders may
        // belong to several harmables, and each is hurt.
        if (PlayerManager.IsPlayer(met)) PlayerManager.Health?.Hit(explosionDamage, DamageType.Environment);
        else if (HarmableManager.GetHarmables(met) is { } harmables)
            foreach (var harmable in harmables) harmable.ReceiveDamage(explosionDamage, this, DamageType.Environment);
    }

    private void Split()
    {
        for (var i = 0; i < splitProjectileCount; i++)
        {
            if (TakeChild(body.Position) is not { } child) return;
            // The half step centres each child in its sector: 4 children fly at 45, 135, 225 and
            // 315 degrees. The rotation must come before Fire, which gets its direction from
            // Forward.
            child.Transform.Rotation = Quaternion.AngleAxis(360f / splitProjectileCount * (i + 0.5f), Vector3.Up);
            child.Fire(child.Transform.Forward);
        }
    }

    private CreepProjectile? TakeChild(Vector3 place)
    {
        // Returns null without a template or when the pool supplies nothing; Split and SetState
        // then stop taking children.
        if (!splitProjectileTemplate.Exists() || PoolManager.Allocate(splitProjectileTemplate, place) is not { } child) return null;
        child.OnFree += onSplitFree;
        splitProjectiles.Add(child);
        return child;
    }

    private void HandleSplitFree(CreepProjectile child) => splitProjectiles.Remove(child);

    private void Show(bool isShown)
    {
        foreach (var renderer in renderers) renderer.Enabled = isShown;
        if (!shadow.Exists()) return;
        // The shadow is initialized before CurrentBlobShadow is read, and may still be missing
        // afterwards.
        shadow.Initialize();
        if (shadow.CurrentBlobShadow.Exists()) shadow.CurrentBlobShadow.Visible = isShown;
    }

    public void SetState(IReader reader)
    {
        // Freeing a child removes it from this list through HandleSplitFree, so the loop runs
        // backwards.
        for (var i = splitProjectiles.Count - 1; i >= 0; i--) PoolManager.Free(splitProjectiles[i]);
        state = (ProjectileState)reader.ReadByte();
        Show(state == ProjectileState.Moving);
        if (state == ProjectileState.Moving)
        {
            // The values must be read in the order in which GetState writes them. With moveT
            // restored, the flight goes on without another call of Fire.
            Transform.Position = reader.ReadVector3();
            moveOrigin = reader.ReadVector3();
            moveDestination = reader.ReadVector3();
            moveT = reader.ReadSingle();
        }
        else if (state == ProjectileState.Exploded && splitProjectileCount > 0)
        {
            // Each child reads its own state in turn, including any children of its own.
            for (int left = reader.ReadByte(); left > 0 && TakeChild(Transform.Position) is { } child; left--) child.SetState(reader);
        }
    }

    public void GetState(IWriter writer)
    {
        writer.WriteByte((int)state);
        if (state == ProjectileState.Moving)
        {
            writer.Write(Transform.Position);
            writer.Write(moveOrigin);
            writer.Write(moveDestination);
            writer.Write(moveT);
        }
        else if (state == ProjectileState.Exploded && splitProjectileCount > 0)
        {
            // The count is written under the same condition under which SetState reads it. A
            // frozen projectile saves only its state.
            writer.WriteByte(splitProjectiles.Count);
            foreach (var child in splitProjectiles) child.GetState(writer);
        }
    }
}
