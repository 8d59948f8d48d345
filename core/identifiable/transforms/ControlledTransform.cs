using System;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>
/// Moves, rotates and scales an object, through its rigid body if it has one, and saves the result. With a rigid body, setting the position
/// can take until the next physics step; warping always takes effect immediately.
/// </summary>
public partial class ControlledTransform : StateBehaviour, IControlledTransform, IController
{
    public RigidBody? rigidbody;

    /// <summary>The animator whose root motion moves the object.</summary>
    public ControlledAnimator? controlledAnimator;

    public AnimatorTransformType animatorInfluence;

    /// <summary>
    /// Whether a rigid body takes a new position or rotation during the next physics step, so that it pushes obstacles. If false, the body
    /// is placed there immediately.
    /// </summary>
    public bool allowRigidbodyInterpolation;

    private ForwarderSlot<TransformChildrenChangedForwarder> childrenChanged;
    private ForwarderSlot<TransformParentChangedForwarder> parentChanged;

    public event Action<Transform> OnTransformChildrenChanged
    {
        add => childrenChanged.Ensure(Object).TransformChildrenChanged += value;
        remove
        {
            if (childrenChanged.Current is { } forwarder) forwarder.TransformChildrenChanged -= value;
            childrenChanged.Release();
        }
    }

    public event Action<Transform> OnTransformParentChanged
    {
        add => parentChanged.Ensure(Object).TransformParentChanged += value;
        remove
        {
            if (parentChanged.Current is { } forwarder) forwarder.TransformParentChanged -= value;
            parentChanged.Release();
        }
    }

    public RigidBody? Rigidbody => rigidbody.OrNull();

    public RectTransform? RectTransform => Transform as RectTransform;

    public object? ControlledObject
    {
        get => Rigidbody;
        set => SetControlledObject(value);
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Position",
        "Position of the transform in world space. Use this for moving the transform. " +
        "If this object has rigidbody and collider, setting this value will respect collisions. " +
        "To \"teleport\" the position through colliders, use \"Warp Position\"")]
    public Vector3 Position
    {
        get => Rigidbody?.Position ?? Transform.Position;
        set
        {
            if (Rigidbody is not { } body) Transform.Position = value;
            else if (allowRigidbodyInterpolation) body.MoveTo(value);
            else body.Position = value;
        }
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Rotation",
        "Rotation of the transform in world space. Use this for rotating the transform. " +
        "If this object has rigidbody and collider, setting this value will respect collisions. " +
        "To \"teleport\" the rotation through colliders, use \"Warp Rotation\"")]
    public Quaternion Rotation
    {
        get => Rigidbody?.Rotation ?? Transform.Rotation;
        set
        {
            if (Rigidbody is not { } body) Transform.Rotation = value;
            else if (allowRigidbodyInterpolation) body.TurnTo(value);
            else body.Rotation = value;
        }
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Local Position",
        "Position of the transform relative to the parent transform. " +
        "If this object has rigidbody and collider, setting this value will respect collisions. " +
        "To \"teleport\" the position through colliders, use \"Warp Position Local\"")]
    public Vector3 LocalPosition
    {
        get => Transform.LocalPosition;
        set => Position = Transform.ParentTransformPoint(value);
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Local Rotation",
        "Rotation of the transform relative to the parent transform. " +
        "If this object has rigidbody and collider, setting this value will respect collisions. " +
        "To \"teleport\" the rotation through colliders, use \"Warp Rotation Local\"")]
    public Quaternion LocalRotation
    {
        get => Transform.LocalRotation;
        set => Rotation = Transform.ParentTransformRotation(value);
    }

    [InvokableVariable(VariableAccess.Read, "Local Scale", "The scale of this transform relative to the parent")]
    public Vector3 LocalScale
    {
        get => Transform.LocalScale;
        set => Transform.LocalScale = value;
    }

    [InvokableVariable(VariableAccess.ReadWrite, "Forward Vector",
        "The forward (facing) direction of the transform. " +
        "If this object has rigidbody and collider, setting this value will respect collisions. " +
        "To \"teleport\" the rotation through colliders, use \"Warp Rotation\"")]
    public Vector3 Forward
    {
        get => Transform.Forward;
        set => Rotation = Quaternion.LookRotation(value);
    }

    /// <summary>The axes along and about which the rigid body can't move. Requires a rigid body.</summary>
    public BodyConstraints Constraints
    {
        get => rigidbody!.Constraints;
        set => rigidbody!.Constraints = value;
    }

    public void WarpPosition(Vector3 position)
    {
        if (Rigidbody is { } body) body.Position = position;
        else Transform.Position = position;
    }

    public void WarpRotation(Quaternion rotation)
    {
        if (Rigidbody is { } body) body.Rotation = rotation;
        else Transform.Rotation = rotation;
    }

    public void WarpPositionLocal(Vector3 position) => WarpPosition(Transform.ParentTransformPoint(position));
    public void WarpRotationLocal(Quaternion rotation) => WarpRotation(Transform.ParentTransformRotation(rotation));
    public void WarpForward(Vector3 forward) => WarpForward(forward, Vector3.Up);
    public void WarpForward(Vector3 forward, Vector3 upwards) => WarpRotation(Quaternion.LookRotation(forward, upwards));

    public void RotateAroundAxis(Axis axis, float deltaDegrees) =>
        Rotation = Quaternion.AngleAxis(deltaDegrees, GetVector3Axis(axis)) * Rotation;

    /// <summary>
    /// Returns the axis in world space. Local axes are those of the parent, because the local rotation is relative to it.
    /// </summary>
    public Vector3 GetVector3Axis(Axis axis) => axis.IsWorldSpace() ? axis.GetVector() : Transform.ParentRotation() * axis.GetVector();

    public Quaternion GetRotation(Space space) => space switch
    {
        Space.Self => LocalRotation,
        Space.World => Rotation,
        _ => Quaternion.Identity,
    };

    public bool SetControlledObject(object? controlledObject) => ControlledField.TrySet(ref rigidbody, controlledObject);

    protected override void OnReset() => rigidbody = Get<RigidBody>();
    protected override void OnEdited() => animatorInfluence = EnumUtility.GetNearestValid(animatorInfluence);

    protected override void OnStart()
    {
        base.OnStart();
        if (controlledAnimator.Exists()) controlledAnimator.OnAnimatorMove += HandleAnimatorMove;
    }

    // Root motion is added to the position to which the body is moving, not to its current one. Otherwise one of two animator updates
    // between physics steps would be lost.
    private void HandleAnimatorMove(SceneObject sender)
    {
        if (!controlledAnimator.Exists()) return;
        if ((animatorInfluence & AnimatorTransformType.Position) != 0)
            Position = (Rigidbody?.RequestedPosition ?? Transform.Position) + controlledAnimator.DeltaPosition;
        if ((animatorInfluence & AnimatorTransformType.Rotation) != 0)
            Rotation = (Rigidbody?.RequestedRotation ?? Transform.Rotation) * controlledAnimator.DeltaRotation;
    }
}
