namespace Engine;

/// <summary>Makes one thing of all colliders on its object and below, and moves it: by request, or by falling and being pushed.</summary>
public sealed class RigidBody : Component
{
    [Serialized] private bool isKinematic = true;
    [Serialized] private bool useGravity = true;
    [Serialized] private BodyConstraints constraints;

    /// <summary>Kinematic bodies go only where code puts them.</summary>
    public bool IsKinematic
    {
        get => isKinematic;
        set => isKinematic = value;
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

    /// <summary>The speed of a falling body; 0 for a kinematic one.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Turns about the world's axes in degrees a second; 0 for a kinematic body.</summary>
    public Vector3 AngularVelocity { get; set; }

    /// <summary>Asks for a place that the body takes in the next simulation; the last request of a step wins.</summary>
    public void MoveTo(Vector3 position)
    {
    }

    /// <summary>Asks for a rotation that the body takes in the next simulation; the last request of a step wins.</summary>
    public void TurnTo(Quaternion rotation)
    {
    }

    /// <summary>Pushes a falling body for the length of one step.</summary>
    public void AddForce(Vector3 force)
    {
    }

    /// <summary>Changes a falling body's speed at once.</summary>
    public void AddImpulse(Vector3 impulse)
    {
    }

    /// <summary>Twists a falling body about the world's axes for the length of one step.</summary>
    public void AddTorque(Vector3 torque)
    {
    }

    /// <summary>Twists a falling body about its own axes for the length of one step.</summary>
    public void AddRelativeTorque(Vector3 torque)
    {
    }

    /// <summary>The nearest solid that any collider of the body would meet on a straight way from where it stands now.</summary>
    public bool Sweep(Vector3 direction, out RayHit hit, float maxDistance = float.PositiveInfinity)
    {
        hit = default;
        return false;
    }
}
