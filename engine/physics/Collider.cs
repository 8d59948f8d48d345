namespace Engine;

/// <summary>Base class of all shapes that can be hit, touched or entered.</summary>
public abstract class Collider : Component
{
    /// <summary>
    /// Distance up to which a position counts as unchanged, because a change of parent can move an object by a rounding error.
    /// </summary>
    private const float SamePlace = 1e-4f;

    /// <summary>Index in the <see cref="ColliderStore"/>, or -1.</summary>
    internal int slot = -1;

    /// <summary>Whether the collider has changed since its shape in the world was last calculated.</summary>
    internal bool stale;

    // The shape and its position in the world, as last calculated.
    private protected Solid solid;
    private protected Vector3 at;
    private protected Bounds bounds;
    private Component? owner;
    private Callbacks heard;

    // The object's position when the collider was disabled.
    private Vector3 leftAt;
    private int leftAfterWrites = -1;

    [Serialized] private bool isTrigger;

    /// <summary>
    /// Whether the collider is a trigger. Triggers block nothing, but raise events when other colliders enter, stay or leave.
    /// </summary>
    public bool IsTrigger
    {
        get => isTrigger;
        set
        {
            if (isTrigger == value) return;
            isTrigger = value;
            Changed();
        }
    }

    /// <summary>The axis-aligned box around the shape in world space. Also valid while the collider is disabled.</summary>
    public Bounds Bounds
    {
        get
        {
            Refresh();
            return bounds;
        }
    }

    /// <summary>The collider's rigid body: the nearest one on its object or a parent.</summary>
    public RigidBody? Body => Owner as RigidBody;

    /// <summary>
    /// The nearest rigid body or character controller on this object or a parent. Colliders with the same owner never collide.
    /// </summary>
    internal Component? Owner
    {
        get
        {
            Refresh();
            return owner;
        }
    }

    /// <summary>Whether the shape is empty, so that nothing can touch it. A size of 0 is allowed and has this effect.</summary>
    internal bool IsHollow { get; private protected set; }

    internal bool CanBeFound => !IsHollow && IsActiveAndEnabled;

    /// <summary>Whether the collider has moved or changed and the next physics step must check again what it touches.</summary>
    internal bool IsRestless { get; set; }

    /// <summary>
    /// How often the collider was disabled at one position and enabled again at another one. Each time, its overlaps with other colliders
    /// count as newly entered.
    /// </summary>
    internal int Placings { get; private set; }

    /// <summary>The number of convex parts of the shape. For a mesh, each triangle is a part.</summary>
    internal virtual int PartCount => 1;

    /// <summary>Returns the point of <see cref="Bounds"/> that is closest to a position.</summary>
    public Vector3 ClosestPointOnBounds(Vector3 position) => Bounds.ClosestPoint(position);

    /// <summary>Casts a ray against this collider only, regardless of its layer and trigger flag. Disabled colliders aren't hit.</summary>
    public bool RayCast(Ray ray, out RayHit hit, float maxDistance = float.PositiveInfinity)
    {
        Refresh();
        hit = default;
        return CanBeFound && MeetRay(ray.Origin, ray.Direction, maxDistance, out hit);
    }

    /// <summary>
    /// Recalculates the shape in the world if necessary. Always recalculates it for templates, because they don't report changes.
    /// </summary>
    internal void Refresh()
    {
        if (!stale && slot >= 0) return;
        stale = false;
        owner = FindOwner();
        heard = CallbacksOf(Object);
        if (owner is not null && !ReferenceEquals(owner.Object, Object)) heard |= CallbacksOf(owner.Object);
        Place(Transform.LocalToWorld);
    }

    /// <summary>Calculates the shape, position and bounds in the world.</summary>
    private protected abstract void Place(in Matrix4x4 placement);

    private protected void Place(Vector3 center, in Solid shape)
    {
        var isPlace = center.IsFinite && shape.Extents.IsFinite;
        if (!isPlace) EngineLog.Error("The collider's position contains NaN or infinity. It keeps the previous position.", this);
        if (center.IsFinite) at = center;
        if (shape.Extents.IsFinite) solid = shape;
        IsHollow = solid.IsEmpty;
        bounds = new Bounds { center = at, extents = solid.Extents };
    }

    /// <summary>Marks the collider as changed, so that its shape is recalculated.</summary>
    internal void Changed()
    {
        if (stale || slot < 0) return;
        stale = true;
        ColliderStore.NoteStale(this);
    }

    /// <summary>Sets a size. If the value isn't finite, logs an error and keeps the old one.</summary>
    private protected void Set(ref float field, float value)
    {
        if (!float.IsFinite(value)) EngineLog.Error("The collider's size contains NaN or infinity. It keeps the previous size.", this);
        else if (field != value)
        {
            field = value;
            Changed();
        }
    }

    private protected void Set(ref Vector3 field, Vector3 value)
    {
        if (!value.IsFinite) EngineLog.Error("The collider's size or centre contains NaN or infinity. It keeps the previous values.", this);
        else if (!field.Equals(value))
        {
            field = value;
            Changed();
        }
    }

    internal virtual void GetPart(int index, out Solid part, out Vector3 position)
    {
        part = solid;
        position = at;
    }

    internal virtual bool MeetRay(Vector3 origin, Vector3 direction, float limit, out RayHit hit)
    {
        hit = default;
        if (!solid.RayCast(origin - at, direction, limit, out var distance, out var normal)) return false;
        hit = new RayHit { Collider = this, Distance = distance, Normal = normal, Point = origin + direction * distance };
        return true;
    }

    /// <summary>Checks how a moving shape meets the collider. For <paramref name="pressing"/>, see <see cref="Solid.Sweep"/>.</summary>
    internal virtual Meeting MeetShape(in Solid shape, Vector3 from, Vector3 direction, float limit, bool pressing, out RayHit hit)
    {
        var meeting = solid.Sweep(shape, from - at, direction, limit, pressing, out var distance, out var point, out var normal);
        hit = new RayHit { Collider = this, Distance = distance, Normal = normal, Point = at + point };
        return meeting;
    }

    internal virtual bool Overlaps(in Solid shape, Vector3 position) => solid.Overlaps(shape, position - at);

    /// <summary>Calls the visitor for each part of the collider that is near a static shape.</summary>
    internal virtual void VisitParts<T>(in Solid shape, Vector3 position, ref T visitor) where T : struct, IBoxVisitor =>
        visitor.Visit(0, 0f);

    /// <summary>
    /// Whether any component has callbacks for this collider's contacts or, if <paramref name="contacts"/> is false, for its trigger
    /// events.
    /// </summary>
    internal bool Hears(bool contacts)
    {
        Refresh();
        return (heard & (contacts ? Callbacks.Collision : Callbacks.Trigger)) != 0;
    }

    private protected bool HearsControllerHits => (heard & Callbacks.ControllerHit) != 0;

    internal bool HearsStays(bool contacts) => (heard & (contacts ? Callbacks.CollisionStay : Callbacks.TriggerStay)) != 0;

    /// <summary>Whether two colliders overlap, regardless of layers, trigger flags and whether they are enabled.</summary>
    public bool Touches(Collider other)
    {
        if (!Bounds.Intersects(other.Bounds) || IsHollow || other.IsHollow) return false;
        // Loops over the parts of the collider that has fewer of them, because the collider with more parts can quickly find those near a
        // given shape.
        var (simple, rich) = PartCount <= other.PartCount ? (this, other) : (other, this);
        for (var i = 0; i < simple.PartCount; i++)
        {
            simple.GetPart(i, out var part, out var position);
            if (rich.Overlaps(part, position)) return true;
        }

        return false;
    }

    protected internal override void OnCreated()
    {
        ColliderStore.Add(this);
        Transform.Moved += Changed;
    }

    protected internal override void OnDestroyed()
    {
        Transform.Moved -= Changed;
        ColliderStore.Remove(this);
    }

    protected internal override void OnEnabled()
    {
        if (leftAfterWrites >= 0
            && (leftAfterWrites != Transform.PositionWrites || Vector3.Distance(leftAt, Transform.Position) > SamePlace))
            Placings++;
        leftAfterWrites = -1;
        Encounters.Note(this);
    }

    protected internal override void OnDisabled()
    {
        if (IsDestroyed || !Object.ActiveInHierarchy) return;
        leftAt = Transform.Position;
        leftAfterWrites = Transform.PositionWrites;
    }

    private static Callbacks CallbacksOf(SceneObject listener)
    {
        var callbacks = Callbacks.None;
        foreach (var component in listener.ComponentList)
            if (!component.IsDestroyed) callbacks |= CallbackMap.Of(component.GetType());
        return callbacks;
    }

    private Component? FindOwner()
    {
        for (var above = Object; above is not null; above = above.Transform.Parent?.Object)
        {
            Component? controller = null;
            foreach (var component in above.ComponentList)
            {
                if (component.IsDestroyed) continue;
                if (component is RigidBody) return component;
                controller ??= component as CharacterController;
            }

            if (controller is not null) return controller;
        }

        return null;
    }
}
