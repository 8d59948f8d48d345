/*
 * Moves a spider along an arc computed once at the start, and ends the flight at the arc's end or
 * on the first contact with something other than the player. Fly, or SetState for a saved flight,
 * sets the arc and calls Begin, and each physics step then advances jumpT. Both endings go through
 * Explode, which hides the spider and raises OnDone. The layer mask is read in OnCreated, so Fly
 * must come after it.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Throws a defeated spider away in an arc, until it explodes.</summary>
public sealed class SpiderFlyToDeath : Component, IState
{
    /// <summary>Height by which the spider falls where there is no ground.</summary>
    private const float FallDepth = 10f;

    private const int ArcChords = 10;

    public ControlledTransform controlledTransform = null!;
    public SphereCollider projectileCollider = null!;

    /// <summary>
    /// Speed along the arc; <see cref="jumpHeight"/> is its height, and <see cref="jumpFlatDistance"/> its horizontal length.
    /// </summary>
    public float jumpMoveSpeed;
    public float jumpHeight;
    public float jumpFlatDistance;

    public ParticleSystem? movementParticles;
    public OneShotParticles? explosionParticlesTemplate;
    public ControlledAudioSource? explosionSound;

    private readonly SafeAction onDone = new();
    private Spider? spider;
    private FlyToDeathState state;
    private int layerMask;
    /// <summary>
    /// Progress along the arc, from 0 at jumpOrigin to 1 at jumpDestination.
    /// </summary>
    private float jumpT;
    private float normalizedJumpMoveSpeed;
    private Vector3 jumpOrigin;
    private Vector3 jumpDestination;

    private enum FlyToDeathState
    {
        None = 0,
        Flying = 1,
    }

    public event Action OnDone
    {
        add => onDone.Subscribe(value);
        remove => onDone.Unsubscribe(value);
    }

    public bool IsFlying => state == FlyToDeathState.Flying;

    /// <param name="direction">The horizontal direction: x and z.</param>
    public void Fly(Vector2 direction)
    {
        var way = new Vector3(direction.x, 0f, direction.y).Normalized * jumpFlatDistance;
        jumpOrigin = controlledTransform.Position;
        jumpDestination = jumpOrigin + way;
        jumpT = 0f;
        var radius = projectileCollider.Radius;
        // The sphere starts 0.01 above the height at which it would rest on the destination, so
        // that ground at that height lies below it and not inside it.
        var hasGround = Physics.SphereCast(jumpDestination.AddY(radius + 0.01f), radius, Vector3.Down, out _, layers: layerMask,
            triggers: TriggerRule.Ignore);
        if (!hasGround) jumpDestination.y -= FallDepth;
        Begin();
    }

    /// <summary>Cancels the flight without an explosion.</summary>
    public void DoReset()
    {
        state = FlyToDeathState.None;
        movementParticles.SafeStop();
    }

    protected override void OnCreated()
    {
        spider = GetInChildren<Spider>(includeInactive: true);
        layerMask = LayerUtility.LayerToMask(projectileCollider.Object.Layer);
    }

    protected override void OnStart() => PoolManager.PreAllocate(explosionParticlesTemplate, 1);

    protected override void OnPhysicsStep()
    {
        if (!IsFlying) return;
        var before = Jump.JumpLerp(jumpOrigin, jumpDestination, jumpHeight, jumpT);
        jumpT = MathUtility.MoveTowards(jumpT, 1f, normalizedJumpMoveSpeed, Time.PhysicsStep);
        // Adds only this step's share of the arc, so a displacement from elsewhere is kept and not
        // undone by the next step.
        controlledTransform.Position += Jump.JumpLerp(jumpOrigin, jumpDestination, jumpHeight, jumpT) - before;
        if (jumpT >= 1f) Explode();
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        // Explode clears the state, so further contacts after the first are ignored here.
        if (!IsFlying || PlayerManager.IsPlayer(collision.Collider)) return;
        if (explosionParticlesTemplate.Exists() && PoolManager.Allocate(explosionParticlesTemplate, collision.GetPosition()) is { } burst)
        {
            // The pieces fly away from the surface that was hit.
            burst.Rotation = Quaternion.LookRotation(collision.GetNormal()) * Quaternion.Euler(90f, 0f, 0f);
            burst.Play();
        }

        Explode();
    }

    private void Begin()
    {
        state = FlyToDeathState.Flying;
        // Converts speed into the share of the arc covered per second: 6 along an arc of length 12
        // gives 0.5, a flight of two seconds. The minimum length prevents a division by zero when
        // the arc has no length.
        normalizedJumpMoveSpeed = jumpMoveSpeed / MathF.Max(ArcLength(), 0.01f);
        projectileCollider.Enabled = true;
        movementParticles.SafePlay();
    }

    /// <summary>
    /// Approximates the curve by the sum of ten straight chords. Needs the arc's end points, so
    /// they must be set before Begin.
    /// </summary>
    private float ArcLength()
    {
        var length = 0f;
        var from = jumpOrigin;
        for (var i = 1; i <= ArcChords; i++)
        {
            var to = Jump.JumpLerp(jumpOrigin, jumpDestination, jumpHeight, (float)i / ArcChords);
            length += Vector3.Distance(from, to);
            from = to;
        }

        return length;
    }

    private void Explode()
    {
        projectileCollider.Enabled = false;
        spider.OrNull()?.SetOpacity(0f, force: true);
        movementParticles.SafeStop();
        // Cleared before the event, so that a handler which calls Fly again doesn't have its new
        // flight cancelled.
        state = FlyToDeathState.None;
        onDone.Invoke();
    }

    public void SetState(IReader reader)
    {
        state = (FlyToDeathState)reader.ReadByte();
        if (IsFlying)
        {
            jumpT = reader.ReadSingle();
            jumpOrigin = reader.ReadVector3();
            jumpDestination = reader.ReadVector3();
            // Begin keeps the jumpT just read, so the flight continues where it was saved. The
            // normalized speed isn't stored but derived again from the arc.
            Begin();
        }
        else
        {
            projectileCollider.Enabled = false;
            movementParticles.SafeStop();
        }

        if (explosionSound.Exists()) explosionSound.SetState(reader);
    }

    public void GetState(IWriter writer)
    {
        // The state comes first because it tells SetState whether the three arc values follow.
        // Both methods must keep the same order.
        writer.WriteByte((int)state);
        if (IsFlying)
        {
            writer.Write(jumpT);
            writer.Write(jumpOrigin);
            writer.Write(jumpDestination);
        }

        if (explosionSound.Exists()) explosionSound.GetState(writer);
    }
}
