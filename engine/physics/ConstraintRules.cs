namespace Engine;

/// <summary>Removes the frozen axes of a rigid body from its movement or rotation.</summary>
internal static class ConstraintRules
{
    public static Vector3 Hold(this BodyConstraints constraints, Vector3 from, Vector3 to) => new(
        (constraints & BodyConstraints.FreezePositionX) != 0 ? from.x : to.x,
        (constraints & BodyConstraints.FreezePositionY) != 0 ? from.y : to.y,
        (constraints & BodyConstraints.FreezePositionZ) != 0 ? from.z : to.z);

    public static Quaternion Hold(this BodyConstraints constraints, Quaternion from, Quaternion to)
    {
        if ((constraints & BodyConstraints.FreezeRotation) == 0) return to;
        // The rotation as a vector (axis × angle), from which the frozen axes are removed.
        (to * Quaternion.Inverse(from)).ToAngleAxis(out var degrees, out var axis);
        if (degrees > 180f) degrees -= 360f;
        var turn = constraints.HoldTurn(axis * degrees);
        return Quaternion.AngleAxis(turn.Length, turn) * from;
    }

    /// <summary>Removes the frozen axes from a rotation given as a vector around the world axes.</summary>
    public static Vector3 HoldTurn(this BodyConstraints constraints, Vector3 turn) => new(
        (constraints & BodyConstraints.FreezeRotationX) != 0 ? 0f : turn.x,
        (constraints & BodyConstraints.FreezeRotationY) != 0 ? 0f : turn.y,
        (constraints & BodyConstraints.FreezeRotationZ) != 0 ? 0f : turn.z);
}
