/*
 * Computes where a movement should end from a type, a vector and an optional target object.
 * PositionVector is an offset from the target, a world position or a position local to the moving
 * object, depending on type, so set the type before calling SetWorldPositionVector.
 */
using System;
using System.Text;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>The destination of a movement: relative to another object, to the world, or to the moving object.</summary>
[Serializable]
public abstract class MoveTarget
{
    /// <summary>Whether the moving object keeps its height.</summary>
    public bool ignoreY;

    public Transform? transformTarget;
    public MoveTargetType type;

    public enum MoveTargetType
    {
        Transform = 0,
        WorldPosition = 1,
        LocalPosition = 2,
    }

    public abstract Vector3 PositionVector { get; set; }

    /// <summary>
    /// Without a target this is the world origin, so PositionVector then acts as a world position.
    /// </summary>
    public Vector3 TransformPosition => transformTarget.OrNull()?.Position ?? Vector3.Zero;

    public Vector3 GetDestination(Transform? source) => type switch
    {
        MoveTargetType.LocalPosition => UpdateY(source.LocalToWorld(PositionVector), source),
        MoveTargetType.Transform => UpdateY(TransformPosition, source) + PositionVector,
        _ => UpdateY(PositionVector, source),
    };

    /// <summary>Returns the destination in world space, including its height even if <see cref="ignoreY"/> is set.</summary>
    public Vector3 GetWorldPositionVector(Transform? source) => type switch
    {
        MoveTargetType.LocalPosition => source.LocalToWorld(PositionVector),
        MoveTargetType.Transform => TransformPosition + PositionVector,
        _ => PositionVector,
    };

    /// <summary>
    /// Reverses GetWorldPositionVector: with a target at (3, 0, 0), the world position (5, 0, 0) is
    /// stored as (2, 0, 0).
    /// </summary>
    public void SetWorldPositionVector(Vector3 world, Transform? source) => PositionVector = type switch
    {
        MoveTargetType.LocalPosition => source.WorldToLocal(world),
        MoveTargetType.Transform => world - TransformPosition,
        _ => world,
    };

    public Vector3 UpdateY(Vector3 value, Transform? source) => source.Exists() ? UpdateY(value, source.Position.y) : value;
    /// <summary>
    /// With ignoreY and a source height of 2, (5, 9, 5) becomes (5, 2, 5).
    /// </summary>
    public Vector3 UpdateY(Vector3 value, float sourceY) => ignoreY ? new Vector3(value.x, sourceY, value.z) : value;

    public void Clear()
    {
        transformTarget = null;
        // A local position of zero is the moving object's own position, so a cleared target leads
        // nowhere else.
        type = MoveTargetType.LocalPosition;
        PositionVector = Vector3.Zero;
    }

    public StringBuilder? ErrorCheck(StringBuilder? builder, Transform? source) =>
        type == MoveTargetType.Transform && TargetProblem.Of(transformTarget, source) is { } problem
            ? builder.AddToBuilderFormat("{0}", problem) : builder;
}
