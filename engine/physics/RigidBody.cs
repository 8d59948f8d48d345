using System.Collections.Generic;

namespace Engine;

/// <summary>
/// Combines all colliders on its object and its children into one body. The body moves on request or, if it isn't kinematic, by gravity and
/// forces.
/// </summary>
public sealed class RigidBody : Component
{
    private static readonly List<Collider> own = [];

    [Serialized] private bool isKinematic = true;
    [Serialized] private bool useGravity = true;
    [Serialized] private BodyConstraints constraints;

    private MoveRequest request;
    private Vector3 velocity;
    private Vector3 angularVelocity;
    private Vector3 torque;

    /// <summary>Whether only code moves the body, not gravity and forces.</summary>
    public bool IsKinematic
    {
        get => isKinematic;
        set
        {
            isKinematic = value;
            RefreshFalling();
        }
    }

    public bool UseGravity
    {
        get => useGravity;
        set => useGravity = value;
    }

    /// <summary>
    /// The axes along or around which the body can't move. Applies to requested moves and to falling, but not when the position or rotation
    /// is set directly.
    /// </summary>
    public BodyConstraints Constraints
    {
        get => constraints;
        set => constraints = value;
    }

    /// <summary>The current position. Setting it moves the object immediately and cancels a requested move.</summary>
    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    /// <summary>The current rotation. Setting it rotates the object immediately and cancels a requested rotation.</summary>
    public Quaternion Rotation
    {
        get => Transform.Rotation;
        set => Transform.Rotation = value;
    }

    /// <summary>
    /// The position requested with <see cref="MoveTo"/>, or otherwise the current one. Code that adds to a movement must start from here.
    /// </summary>
    public Vector3 RequestedPosition => request.PositionOf(this);

    public Quaternion RequestedRotation => request.RotationOf(this);

    /// <summary>The speed of a falling body; zero for a kinematic body.</summary>
    public Vector3 Velocity
    {
        get => isKinematic ? default : velocity;
        set => velocity = IsNumber(value) ? value : velocity;
    }

    /// <summary>The rotation around the world axes in degrees per second; zero for a kinematic body.</summary>
    public Vector3 AngularVelocity
    {
        get => isKinematic ? default : angularVelocity;
        set => angularVelocity = IsNumber(value) ? value : angularVelocity;
    }

    /// <summary>Whether the simulation moves the body.</summary>
    internal bool IsFalling { get; private set; }

    /// <summary>Requests a position for the next physics step. The last request counts.</summary>
    public void MoveTo(Vector3 position)
    {
        if (CanRequest(position.IsFinite)) request.Move(this, position);
    }

    /// <summary>Requests a rotation for the next physics step. The last request counts.</summary>
    public void TurnTo(Quaternion rotation)
    {
        if (CanRequest(float.IsFinite(Quaternion.Dot(rotation, rotation)))) request.Turn(this, rotation);
    }

    /// <summary>Applies a force to a falling body for one physics step. Every body weighs one kilogram.</summary>
    public void AddForce(Vector3 force) => AddImpulse(force * Time.PhysicsStep);

    /// <summary>Changes the speed of a falling body immediately.</summary>
    public void AddImpulse(Vector3 impulse)
    {
        if (!isKinematic && IsNumber(impulse)) velocity += impulse;
    }

    /// <summary>Applies a torque around the world axes to a falling body for one physics step.</summary>
    public void AddTorque(Vector3 twist)
    {
        if (!isKinematic && IsNumber(twist)) torque += twist;
    }

    /// <summary>Applies a torque around the body's own axes to a falling body for one physics step.</summary>
    public void AddRelativeTorque(Vector3 twist) => AddTorque(Rotation * twist);

    /// <summary>Finds the nearest solid collider that the body would hit when moving in a straight line.</summary>
    public bool Sweep(Vector3 direction, out RayHit hit, float maxDistance = float.PositiveInfinity)
    {
        hit = default;
        direction = direction.Normalized;
        if (direction.SqrLength == 0f || !(maxDistance > 0f)) return false;
        own.Clear();
        Object.GetAllInChildren(own);
        foreach (var collider in own)
        {
            if (collider.IsTrigger || !ReferenceEquals(collider.Owner, this) || !collider.CanBeFound) continue;
            for (var i = 0; i < collider.PartCount; i++)
            {
                collider.GetPart(i, out var part, out var from);
                if (!Obstruction.Find(collider, part, from, direction, maxDistance, false, out var found)) continue;
                hit = found;
                maxDistance = found.Distance;
            }
        }

        own.Clear();
        return hit.Collider is not null;
    }

    internal void CarryOutRequest() => request.CarryOut(this);

    internal Vector3 TakeTorque()
    {
        var taken = torque;
        torque = default;
        return taken;
    }

    /// <summary>Applies the result of the simulation.</summary>
    internal void TakeMotion(Vector3 position, Quaternion rotation, Vector3 speed, Vector3 turning)
    {
        Transform.SetPlacement(position, rotation);
        (velocity, angularVelocity) = (speed, turning);
    }

    // The colliders on this object and its children may now belong to another rigid body, so this is determined again.
    protected internal override void OnCreated() => ColliderStore.CompanyChanged(Object);
    protected internal override void OnDestroyed() => ColliderStore.CompanyChanged(Object);

    protected internal override void OnEnabled() => RefreshFalling();
    protected internal override void OnDisabled() => RefreshFalling();

    private void RefreshFalling()
    {
        var falls = !isKinematic && life.Running;
        if (falls == IsFalling) return;
        IsFalling = falls;
        if (falls) FallingBodies.Add(this);
        else FallingBodies.Remove(this);
    }

    private bool IsNumber(Vector3 push)
    {
        if (!push.IsFinite) EngineLog.Error("A force or velocity contains NaN or infinity and is ignored.", this);
        return push.IsFinite;
    }

    private bool CanRequest(bool isNumber)
    {
        if (!isNumber) EngineLog.Error("The target position contains NaN or infinity and is ignored.", this);
        return isNumber && Object.ActiveInHierarchy && !IsDestroyed;
    }
}
