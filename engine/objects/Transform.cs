using System;

namespace Engine;

/// <summary>The position, rotation and scale of an object, and its position in the hierarchy.</summary>
public partial class Transform : Component
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Matrix4x4 localToWorld = Matrix4x4.Identity;
    private Quaternion worldRotation = Quaternion.Identity;
    private bool stale;

    /// <summary>
    /// Raised when the position in the world may have changed, but then not again until the transform has been read. Handlers should only
    /// set a flag and read the new values later. After subscribing, the transform must be read once, because the event may otherwise not be
    /// raised.
    /// </summary>
    internal event Action? Moved;

    /// <summary>Like <see cref="Moved"/>, but also raised when only <see cref="DrawnLocalToWorld"/> has changed.</summary>
    internal event Action? DrawnMoved;

    /// <summary>
    /// Number of times that the position was set. A change shows physics that the object was placed again, even if at the same position.
    /// </summary>
    internal int PositionWrites { get; private set; }

    internal int RotationWrites { get; private set; }

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            PlaceAt(value);
            OnPlaced();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (Time.InPhysicsStep) DrawnPlacements.NoteStep(this);
            else if (Drawn is not null) Drawn.HasRotation = false;
            localRotation = value.Normalized;
            RotationWrites++;
            MarkMoved();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            MarkMoved();
        }
    }

    public Vector3 LocalEulerAngles
    {
        get => localRotation.EulerAngles;
        set => LocalRotation = Quaternion.Euler(value);
    }

    public Vector3 Position
    {
        get
        {
            Refresh();
            return localToWorld.Position;
        }
        set => LocalPosition = Parent is null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return worldRotation;
        }
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Vector3 EulerAngles
    {
        get => Rotation.EulerAngles;
        set => Rotation = Quaternion.Euler(value);
    }

    /// <summary>
    /// The scale in the world, along the object's own axes. Only approximate if a parent is scaled non-uniformly and the object is rotated
    /// relative to it.
    /// </summary>
    public Vector3 WorldScale
    {
        get
        {
            if (Parent is null) return localScale;
            var matrix = LocalToWorld;
            var back = Quaternion.Inverse(worldRotation);
            return new Vector3(
                (back * matrix.MultiplyVector(Vector3.Right)).x,
                (back * matrix.MultiplyVector(Vector3.Up)).y,
                (back * matrix.MultiplyVector(Vector3.Forward)).z);
        }
    }

    public Vector3 Right => Rotation * Vector3.Right;
    public Vector3 Forward => Rotation * Vector3.Forward;

    public Vector3 Up
    {
        get => Rotation * Vector3.Up;
        set => Rotation = Quaternion.FromTo(Vector3.Up, value);
    }

    public Matrix4x4 LocalToWorld
    {
        get
        {
            Refresh();
            return localToWorld;
        }
    }

    /// <summary>
    /// The matrix from local to world space that is used for drawing. For objects moved by physics, it is interpolated between the last two
    /// physics steps. Game code uses <see cref="LocalToWorld"/> instead.
    /// </summary>
    internal Matrix4x4 DrawnLocalToWorld => Drawn is { } drawn && drawn.Frame == Time.FrameCount ? drawn.LocalToWorld : LocalToWorld;

    /// <summary>Interpolation data, managed by <see cref="DrawnPlacements"/>; null if no physics step has ever moved the object.</summary>
    internal DrawnPlacement? Drawn { get; set; }

    public Matrix4x4 WorldToLocal => LocalToWorld.Inverse;

    public void SetPlacement(Vector3 position, Quaternion rotation)
    {
        Rotation = rotation;
        Position = position;
    }

    public Vector3 TransformPoint(Vector3 point) => LocalToWorld.MultiplyPoint(point);
    public Vector3 TransformVector(Vector3 vector) => LocalToWorld.MultiplyVector(vector);
    public Vector3 TransformDirection(Vector3 direction) => Rotation * direction;
    public Vector3 InverseTransformPoint(Vector3 point) => WorldToLocal.MultiplyPoint(point);
    public Vector3 InverseTransformVector(Vector3 vector) => WorldToLocal.MultiplyVector(vector);
    public Vector3 InverseTransformDirection(Vector3 direction) => Quaternion.Inverse(Rotation) * direction;

    /// <summary>Sets the parent of a new object that isn't active yet, without notifications.</summary>
    internal void Adopt(Transform parent)
    {
        Parent = parent;
        parent.children.Add(this);
    }

    /// <summary>Sets the placement of a new object that isn't active yet, without changing a rectangle's anchors.</summary>
    internal void SetUp(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        localPosition = position;
        localRotation = rotation;
        localScale = scale;
        stale = true;
    }

    internal override void Leave()
    {
        base.Leave();
        children.Clear();
        Parent = null;
        Moved = DrawnMoved = null;
        stale = true;
    }

    /// <summary>Called after the position was set. Rectangles then recalculate their offset from the anchors.</summary>
    private protected virtual void OnPlaced()
    {
    }

    /// <summary>Called when the parent has changed, before the position in the world is restored.</summary>
    private protected virtual void OnParentAssigned()
    {
    }

    private protected void PlaceAt(Vector3 position)
    {
        if (Time.InPhysicsStep) DrawnPlacements.NoteStep(this);
        else if (Drawn is not null) Drawn.HasPosition = false;
        localPosition = position;
        PositionWrites++;
        MarkMoved();
    }

    /// <summary>
    /// Recalculates the local values after a change of the parent, so that the object stays where it is. This doesn't count as setting the
    /// position, so moves requested from physics remain valid.
    /// </summary>
    private void StayAt(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        localPosition = Parent is null ? position : Parent.InverseTransformPoint(position);
        localRotation = (Parent is null ? rotation : Quaternion.Inverse(Parent.Rotation) * rotation).Normalized;
        localScale = Parent is null ? scale : Divide(scale, Parent.WorldScale);
        OnPlaced();
    }

    internal void RaiseDrawnMoved() => DrawnMoved?.Invoke();

    /// <summary>Sets the local rotation without normalizing it. Used by animators, whose rotations are already normalized.</summary>
    internal void SetUnitRotation(Quaternion rotation)
    {
        if (Time.InPhysicsStep) DrawnPlacements.NoteStep(this);
        else if (Drawn is not null) Drawn.HasRotation = false;
        localRotation = rotation;
        MarkMoved();
    }

    private protected void MarkMoved()
    {
        // If this transform is already marked as outdated, all its children are, too. The marking itself is in a separate method, so that
        // this short check can be inlined.
        if (!stale) SpreadMoved();
    }

    private void SpreadMoved()
    {
        stale = true;
        Moved?.Invoke();
        DrawnMoved?.Invoke();
        foreach (var child in children) child.MarkMoved();
    }

    private void Refresh()
    {
        if (!stale) return;
        if (IsGone) throw new ObjectDisposedException(nameof(Transform), "The object has been destroyed and has no transform.");
        stale = false;
        localToWorld = Matrix4x4.Placement(localPosition, localRotation, localScale);
        worldRotation = localRotation;
        if (Parent is null) return;
        Parent.Refresh();
        localToWorld = Parent.localToWorld * localToWorld;
        // The product of two normalized rotations needs no normalization. Errors can't accumulate, because the result is never calculated
        // from its own previous value.
        worldRotation = Parent.worldRotation * localRotation;
    }

    private static Vector3 Divide(Vector3 a, Vector3 b) => new(
        b.x == 0f ? 0f : a.x / b.x,
        b.y == 0f ? 0f : a.y / b.y,
        b.z == 0f ? 0f : a.z / b.z);
}
