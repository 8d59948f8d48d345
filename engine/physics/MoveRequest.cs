namespace Engine;

/// <summary>
/// A position and rotation that a rigid body takes in the next physics step. The request is dropped if the object is moved directly or
/// deactivated before that step.
/// </summary>
internal struct MoveRequest
{
    private bool isListed;
    private bool moves;
    private bool turns;
    private Vector3 position;
    private Quaternion rotation;
    private int positionWrites;
    private int rotationWrites;
    private int switchings;

    public void Move(RigidBody body, Vector3 target)
    {
        List(body);
        moves = true;
        position = target;
        positionWrites = body.Transform.PositionWrites;
    }

    public void Turn(RigidBody body, Quaternion target)
    {
        List(body);
        turns = true;
        rotation = target;
        rotationWrites = body.Transform.RotationWrites;
    }

    /// <summary>Returns the requested position, or the current position if there is no valid request.</summary>
    public readonly Vector3 PositionOf(RigidBody body) =>
        moves && Counts(body) && body.Transform.PositionWrites == positionWrites ? position : body.Transform.Position;

    public readonly Quaternion RotationOf(RigidBody body) =>
        turns && Counts(body) && body.Transform.RotationWrites == rotationWrites ? rotation : body.Transform.Rotation;

    public void CarryOut(RigidBody body)
    {
        var (doesMove, doesTurn) = (moves, turns);
        isListed = moves = turns = false;
        if (body.IsDestroyed || !Counts(body)) return;
        var transform = body.Transform;
        var constraints = body.Constraints;
        if (doesTurn && transform.RotationWrites == rotationWrites) transform.Rotation = constraints.Hold(transform.Rotation, rotation);
        if (doesMove && transform.PositionWrites == positionWrites) transform.Position = constraints.Hold(transform.Position, position);
    }

    private readonly bool Counts(RigidBody body) => body.Object.Switchings == switchings;

    private void List(RigidBody body)
    {
        // The object was deactivated after the previous request, so that request no longer applies.
        if (switchings != body.Object.Switchings) moves = turns = false;
        switchings = body.Object.Switchings;
        if (isListed) return;
        isListed = true;
        PhysicsWorld.Request(body);
    }
}
