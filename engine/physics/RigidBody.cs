using System.Collections.Generic;

namespace Engine;

/// <summary>Makes one thing of all colliders on its object and below, and moves it: by request, or by falling and being pushed.</summary>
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

    /// <summary>Kinematic bodies go only where code puts them.</summary>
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

    /// <summary>Holds for requested moves and for falling, not for placing the body directly.</summary>
    public BodyConstraints Constraints
    {
        get => constraints;
        set => constraints = value;
    }

    /// <summary>Setting it places the object at once and drops a requested move.</summary>
    public Vector3 Position
    {
        get => Transform.Position;
        set => Transform.Position = value;
    }

    /// <summary>Setting it turns the object at once and drops a requested turn.</summary>
    public Quaternion Rotation
    {
        get => Transform.Rotation;
        set => Transform.Rotation = value;
    }

    /// <summary>The place that was last asked for, until the body has taken it; whoever adds to a movement begins here.</summary>
    public Vector3 RequestedPosition => request.PositionOf(this);

    public Quaternion RequestedRotation => request.RotationOf(this);

    /// <summary>The speed of a falling body; 0 for a kinematic one.</summary>
    public Vector3 Velocity
    {
        get => isKinematic ? default : velocity;
        set => velocity = IsNumber(value) ? value : velocity;
    }

    /// <summary>Turns about the world's axes in degrees a second; 0 for a kinematic body.</summary>
    public Vector3 AngularVelocity
    {
        get => isKinematic ? default : angularVelocity;
        set => angularVelocity = IsNumber(value) ? value : angularVelocity;
    }

    /// <summary>True while the simulation moves the body.</summary>
    internal bool IsFalling { get; private set; }

    /// <summary>Asks for a place that the body takes in the next simulation; the last request of a step wins.</summary>
    public void MoveTo(Vector3 position)
    {
        if (CanRequest(position.IsFinite)) request.Move(this, position);
    }

    /// <summary>Asks for a rotation that the body takes in the next simulation; the last request of a step wins.</summary>
    public void TurnTo(Quaternion rotation)
    {
        if (CanRequest(float.IsFinite(Quaternion.Dot(rotation, rotation)))) request.Turn(this, rotation);
    }

    /// <summary>Pushes a falling body for the length of one step. It weighs one kilogram.</summary>
    public void AddForce(Vector3 force) => AddImpulse(force * Time.PhysicsStep);

    /// <summary>Changes a falling body's speed at once.</summary>
    public void AddImpulse(Vector3 impulse)
    {
        if (!isKinematic && IsNumber(impulse)) velocity += impulse;
    }

    /// <summary>Twists a falling body about the world's axes for the length of one step.</summary>
    public void AddTorque(Vector3 twist)
    {
        if (!isKinematic && IsNumber(twist)) torque += twist;
    }

    /// <summary>Twists a falling body about its own axes for the length of one step.</summary>
    public void AddRelativeTorque(Vector3 twist) => AddTorque(Rotation * twist);

    /// <summary>The nearest solid that any collider of the body would meet on a straight way from where it stands now.</summary>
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

    /// <summary>Goes where the simulation has brought the body.</summary>
    internal void TakeMotion(Vector3 position, Quaternion rotation, Vector3 speed, Vector3 turning)
    {
        Transform.SetPlacement(position, rotation);
        (velocity, angularVelocity) = (speed, turning);
    }

    // What lies below belongs to this body from now on, or no longer.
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
        if (!push.IsFinite) EngineLog.Error("A push or speed that is no number was refused.", this);
        return push.IsFinite;
    }

    private bool CanRequest(bool isNumber)
    {
        if (!isNumber) EngineLog.Error("A body cannot go to a place that is no number.", this);
        return isNumber && Object.ActiveInHierarchy && !IsDestroyed;
    }
}
