using Engine;
using QuenbyCore.State;

/// <summary>
/// Switches between the spider's colliders for walking and for flying, and finds positions where the spider fits and can stand.
/// </summary>
public sealed class SpiderCollider : Component, IState
{
    /// <summary>Height in metres by which a tested collider is raised, so that it doesn't touch the ground on which it stands.</summary>
    private const float Gap = 0.01f;

    private static readonly RayHit[] Overlaps = new RayHit[16];

    public RigidBody rigidbody = null!;
    public CapsuleCollider agentCollider = null!;
    public SphereCollider projectileCollider = null!;

    /// <summary>Keeps the hero away from the spider.</summary>
    public PushSphere? pushBack;

    private int agentColliderMask;
    private int projectileColliderMask;
    private SpiderColliderMode currentColliderMode = SpiderColliderMode.Agent;
    private SpiderColliderMode nextColliderMode = SpiderColliderMode.Agent;
    private Capsule agentCapsule;
    private bool initialized;

    public static int AgentMask => 1 << GameLayers.Agent;
    public static int PlayerMask => 1 << GameLayers.Player;

    public int AgentColliderMask => agentColliderMask;
    public Capsule AgentCapsule => agentCapsule;

    /// <summary>The layers with which the current collider collides.</summary>
    public int Mask => currentColliderMode switch
    {
        SpiderColliderMode.Agent => agentColliderMask,
        SpiderColliderMode.Projectile => projectileColliderMask,
        SpiderColliderMode.ProjectileTrigger => projectileColliderMask & ~PlayerMask,
        _ => 0,
    };

    /// <summary>The current collider. A change may be delayed until there is room.</summary>
    public SpiderColliderMode ColliderMode
    {
        get => currentColliderMode;
        set
        {
            nextColliderMode = value;
            SafeUpdateColliderMode();
        }
    }

    public Collider ActiveCollider =>
        currentColliderMode is SpiderColliderMode.Projectile or SpiderColliderMode.ProjectileTrigger ? projectileCollider : agentCollider;
    public Bounds Bounds => ActiveCollider.Bounds;
    public float Radius => ActiveCollider == projectileCollider ? projectileCollider.Radius : agentCollider.Radius;

    /// <summary>
    /// Reads the collider's size and layers. Must also be called for templates, because a spider's size is needed before it is spawned.
    /// </summary>
    public void Initialize(bool force = false)
    {
        if (initialized && !force) return;
        initialized = true;
        agentColliderMask = LayerUtility.LayerToMask(agentCollider.Object.Layer);
        projectileColliderMask = LayerUtility.LayerToMask(projectileCollider.Object.Layer);
        agentCapsule = new Capsule(agentCollider.Center, agentCollider.Height, agentCollider.Radius);
    }

    public bool CanFitAtPosition(Vector3 position) => CanFitAtPosition(position, Mask);

    /// <summary>Whether there is room for the walking spider at this position. The spider itself is no obstacle.</summary>
    public bool CanFitAtPosition(Vector3 position, int mask)
    {
        var place = position + Vector3.Up * Gap + (agentCollider.Transform.Position - Transform.Position);
        var count = Physics.CapsuleCastAll(place + agentCapsule.Point1, place + agentCapsule.Point2, agentCapsule.Radius, Vector3.Up,
            Overlaps, 0f, mask);
        for (var i = 0; i < count; i++)
            if (!ReferenceEquals(Overlaps[i].Collider.Body, rigidbody)) return false;
        return true;
    }

    public bool IsGroundBeneath(Vector3 position) =>
        Physics.RayCast(position + Vector3.Up * Gap, Vector3.Down, out _, layers: Mask, triggers: TriggerRule.Ignore);

    /// <summary>
    /// Finds the position where a sphere with the spider's width would rest, and the ground below it. Returns false if there is no ground.
    /// </summary>
    public bool GroundSpherePosition(Vector3 position, int mask, out Vector3 grounded, out Collider? ground)
    {
        var origin = position + Vector3.Up * (Gap + agentCapsule.Height / 2f);
        var isGround = Physics.SphereCast(origin, agentCapsule.Radius, Vector3.Down, out var hit, layers: mask,
            triggers: TriggerRule.Ignore);
        grounded = origin + Vector3.Down * (hit.Distance + agentCapsule.Radius);
        ground = hit.Collider;
        return isGround;
    }

    public bool GroundPosition(Vector3 position, int mask, out Vector3 grounded)
    {
        var isGround = Physics.RayCast(position + Vector3.Up * Gap + agentCapsule.Point2, Vector3.Down, out var hit,
            layers: mask & ~AgentMask, triggers: TriggerRule.Ignore);
        grounded = hit.Point;
        return isGround;
    }

    protected override void OnCreated()
    {
        Initialize(force: agentCapsule.Radius == 0f);
        SetColliderMode(SpiderColliderMode.NoCollision);
        nextColliderMode = SpiderColliderMode.NoCollision;
    }

    protected override void OnPhysicsStep() => SafeUpdateColliderMode();

    private void SafeUpdateColliderMode()
    {
        if (nextColliderMode == currentColliderMode) return;
        // A spider that is thrown at other objects passes through them. It becomes solid again only when it no longer overlaps any object.
        if (nextColliderMode != SpiderColliderMode.NoCollision && currentColliderMode == SpiderColliderMode.ProjectileTrigger
            && !CanFitAtPosition(rigidbody.Position))
            return;
        SetColliderMode(nextColliderMode);
    }

    private void SetColliderMode(SpiderColliderMode mode)
    {
        currentColliderMode = mode;
        agentCollider.Enabled = mode == SpiderColliderMode.Agent;
        projectileCollider.IsTrigger = mode == SpiderColliderMode.ProjectileTrigger;
        projectileCollider.Enabled = mode is SpiderColliderMode.Projectile or SpiderColliderMode.ProjectileTrigger;
        if (pushBack.Exists()) pushBack.Active = mode != SpiderColliderMode.NoCollision;
    }

    public void SetState(IReader reader)
    {
        ColliderMode = (SpiderColliderMode)reader.ReadByte();
        if (pushBack.Exists()) pushBack.SetState(reader);
    }

    public void GetState(IWriter writer)
    {
        writer.WriteByte((int)currentColliderMode);
        if (pushBack.Exists()) pushBack.GetState(writer);
    }
}
