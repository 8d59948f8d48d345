using System;

namespace Engine;

/// <summary>An object's place, turn and size, and its place in the hierarchy.</summary>
public partial class Transform : Component
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Matrix4x4 localToWorld = Matrix4x4.Identity;
    private Quaternion worldRotation = Quaternion.Identity;
    private bool stale;

    /// <summary>
    /// Raised when the world placement may have changed, once until someone reads it again. Listeners only take a note
    /// and read the placement later; they also read it once when they begin to listen.
    /// </summary>
    internal event Action? Moved;

    /// <summary>The same for whoever draws: also raised when only <see cref="DrawnLocalToWorld"/> has changed.</summary>
    internal event Action? DrawnMoved;

    /// <summary>Counts how often the own position was set: to physics, being put where one stands
    /// already is not the same as staying.</summary>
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

    /// <summary>The size along the object's own axes in the world; exact unless turned objects lie under unevenly scaled ones.</summary>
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
    /// Where the picture shows the object. What moved in a physics step is drawn between its last two placements when
    /// frames and steps do not coincide; the game itself never sees this.
    /// </summary>
    internal Matrix4x4 DrawnLocalToWorld => Drawn is { } drawn && drawn.Frame == Time.FrameCount ? drawn.LocalToWorld : LocalToWorld;

    /// <summary>Kept by <see cref="DrawnPlacements"/>; nothing for what never moved in a physics step.</summary>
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

    /// <summary>Gives a sleeping object its first parent; no one hears of it.</summary>
    internal void Adopt(Transform parent)
    {
        Parent = parent;
        parent.children.Add(this);
    }

    /// <summary>Gives a sleeping object its first placement; rectangles keep theirs.</summary>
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

    /// <summary>The position was set from outside; rectangles work out how they now hang from their anchors.</summary>
    private protected virtual void OnPlaced()
    {
    }

    /// <summary>Another parent counts from now on, before the placement in the world is restored.</summary>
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

    /// <summary>Works out anew how the object hangs from its parent. It stays where it is, so nobody has placed it:
    /// requested moves still hold.</summary>
    private void StayAt(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        localPosition = Parent is null ? position : Parent.InverseTransformPoint(position);
        localRotation = (Parent is null ? rotation : Quaternion.Inverse(Parent.Rotation) * rotation).Normalized;
        localScale = Parent is null ? scale : Divide(scale, Parent.WorldScale);
        OnPlaced();
    }

    internal void RaiseDrawnMoved() => DrawnMoved?.Invoke();

    /// <summary>The same as setting <see cref="LocalRotation"/>, for animators, whose rotations have length 1 already.</summary>
    internal void SetUnitRotation(Quaternion rotation)
    {
        if (Time.InPhysicsStep) DrawnPlacements.NoteStep(this);
        else if (Drawn is not null) Drawn.HasRotation = false;
        localRotation = rotation;
        MarkMoved();
    }

    private protected void MarkMoved()
    {
        // What lies below a stale transform is stale already. The test stands alone, so that it is inlined everywhere.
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
        if (IsGone) throw new ObjectDisposedException(nameof(Transform), "The object has been destroyed and stands nowhere.");
        stale = false;
        localToWorld = Matrix4x4.Placement(localPosition, localRotation, localScale);
        worldRotation = localRotation;
        if (Parent is null) return;
        Parent.Refresh();
        localToWorld = Parent.localToWorld * localToWorld;
        // Both have length 1, and so has the product: nothing adds up, for it is never taken from its own last value.
        worldRotation = Parent.worldRotation * localRotation;
    }

    private static Vector3 Divide(Vector3 a, Vector3 b) => new(
        b.x == 0f ? 0f : a.x / b.x,
        b.y == 0f ? 0f : a.y / b.y,
        b.z == 0f ? 0f : a.z / b.z);
}
