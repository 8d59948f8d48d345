namespace Engine;

/// <summary>A shape that can be hit, touched or entered.</summary>
public abstract class Collider : Component
{
    /// <summary>Another parent may move an object by its rounding.</summary>
    private const float SamePlace = 1e-4f;

    /// <summary>Where the collider stands in the <see cref="ColliderStore"/>.</summary>
    internal int slot = -1;

    /// <summary>True from a change until the store or a reader has taken it in.</summary>
    internal bool stale;

    // The shape in the world, as last placed.
    private protected Solid solid;
    private protected Vector3 at;
    private protected Bounds bounds;
    private Component? owner;
    private Callbacks heard;

    // Where the collider stood when it was switched off.
    private Vector3 leftAt;
    private int leftAfterWrites = -1;

    [Serialized] private bool isTrigger;

    /// <summary>Triggers stop nothing; they tell who enters, stays and leaves.</summary>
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

    /// <summary>The world's box around the shape, right also while nothing can find the collider.</summary>
    public Bounds Bounds
    {
        get
        {
            Refresh();
            return bounds;
        }
    }

    /// <summary>The rigid body that makes one thing of this collider and others: the nearest on its object or above.</summary>
    public RigidBody? Body => Owner as RigidBody;

    /// <summary>The nearest rigid body or character controller on this object or above; what has the same one never meets.</summary>
    internal Component? Owner
    {
        get
        {
            Refresh();
            return owner;
        }
    }

    /// <summary>Whether the shape has an inside or a surface at all; a size of 0 is legal and hides the collider.</summary>
    internal bool IsHollow { get; private protected set; }

    internal bool CanBeFound => !IsHollow && IsActiveAndEnabled;

    /// <summary>True from a move or change until the next step has looked at what the collider touches.</summary>
    internal bool IsRestless { get; set; }

    /// <summary>Counts how often the collider was put somewhere while it was switched off; it then enters whatever it stands in.</summary>
    internal int Placings { get; private set; }

    /// <summary>How many convex parts the shape has; the triangles of a mesh are its parts.</summary>
    internal virtual int PartCount => 1;

    /// <summary>The point of <see cref="Bounds"/> that is closest to another.</summary>
    public Vector3 ClosestPointOnBounds(Vector3 position) => Bounds.ClosestPoint(position);

    /// <summary>A ray against this collider alone, whatever its layer and trigger flag; a switched-off collider is missed.</summary>
    public bool RayCast(Ray ray, out RayHit hit, float maxDistance = float.PositiveInfinity)
    {
        Refresh();
        hit = default;
        return CanBeFound && MeetRay(ray.Origin, ray.Direction, maxDistance, out hit);
    }

    /// <summary>Brings the shape in the world up to date. Templates tell nobody that they changed, so they are always read anew.</summary>
    internal void Refresh()
    {
        if (!stale && slot >= 0) return;
        stale = false;
        owner = FindOwner();
        heard = CallbacksOf(Object);
        if (owner is not null && !ReferenceEquals(owner.Object, Object)) heard |= CallbacksOf(owner.Object);
        Place(Transform.LocalToWorld);
    }

    /// <summary>Works out solid, place and bounds.</summary>
    private protected abstract void Place(in Matrix4x4 placement);

    private protected void Place(Vector3 center, in Solid shape)
    {
        var isPlace = center.IsFinite && shape.Extents.IsFinite;
        if (!isPlace) EngineLog.Error("The collider's place is not a number; it stays where it was.", this);
        if (center.IsFinite) at = center;
        if (shape.Extents.IsFinite) solid = shape;
        IsHollow = solid.IsEmpty;
        bounds = new Bounds { center = at, extents = solid.Extents };
    }

    /// <summary>The shape or its place has changed.</summary>
    internal void Changed()
    {
        if (stale || slot < 0) return;
        stale = true;
        ColliderStore.NoteStale(this);
    }

    /// <summary>Takes a new size, or logs and keeps the old one when it is not a number.</summary>
    private protected void Set(ref float field, float value)
    {
        if (!float.IsFinite(value)) EngineLog.Error("The collider's size is not a number; it keeps the old one.", this);
        else if (field != value)
        {
            field = value;
            Changed();
        }
    }

    private protected void Set(ref Vector3 field, Vector3 value)
    {
        if (!value.IsFinite) EngineLog.Error("The collider's size or centre is not a number; it keeps the old one.", this);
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

    /// <summary>How a moved shape meets the collider; pressing as in <see cref="Solid.Sweep"/>.</summary>
    internal virtual Meeting MeetShape(in Solid shape, Vector3 from, Vector3 direction, float limit, bool pressing, out RayHit hit)
    {
        var meeting = solid.Sweep(shape, from - at, direction, limit, pressing, out var distance, out var point, out var normal);
        hit = new RayHit { Collider = this, Distance = distance, Normal = normal, Point = at + point };
        return meeting;
    }

    internal virtual bool Overlaps(in Solid shape, Vector3 position) => solid.Overlaps(shape, position - at);

    /// <summary>Shows the visitor the parts near a resting shape.</summary>
    internal virtual void VisitParts<T>(in Solid shape, Vector3 position, ref T visitor) where T : struct, IBoxVisitor =>
        visitor.Visit(0, 0f);

    /// <summary>Whether anyone wants to know what touches this collider.</summary>
    internal bool Hears(bool contacts)
    {
        Refresh();
        return (heard & (contacts ? Callbacks.Collision : Callbacks.Trigger)) != 0;
    }

    private protected bool HearsControllerHits => (heard & Callbacks.ControllerHit) != 0;

    internal bool HearsStays(bool contacts) => (heard & (contacts ? Callbacks.CollisionStay : Callbacks.TriggerStay)) != 0;

    /// <summary>Whether two colliders touch where they stand, whatever their layers, flags and switches say.</summary>
    public bool Touches(Collider other)
    {
        if (!Bounds.Intersects(other.Bounds) || IsHollow || other.IsHollow) return false;
        // Part by part of the simpler one.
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
