using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Applies the steps of the animation to the character.</summary>
public partial class NpcAnimationWalk
{
    private void OnAnimatorMoved(SceneObject _)
    {
        if (!IsActiveAndEnabled || animator is null) return;
        if (Target is { } target) StepTowards(target);
        else if (firstReachedTime is { } reached) Coast(reached);
        animatorMove.Invoke(animator);
    }

    private void StepTowards(Vector3 target)
    {
        var from = rootTransform.Position;
        var facing = rootTransform.Rotation;
        Rotate(target);
        // Rotates the step from the character's previous rotation to the new one.
        MoveForwardByAnimatorDelta(target, rootTransform.Rotation * Quaternion.Inverse(facing) * animator!.DeltaPosition);
        // In a long frame, the character may have passed the target point.
        if (HasPassed(target, from, rootTransform.Position)) UpdateTarget();
    }

    private void Coast(float reached)
    {
        if (Time.Now < reached + onReachedMomentumSustainDuration)
            MoveForwardByAnimatorDelta(rootTransform.Position + rootTransform.Forward, animator!.DeltaPosition);
        else firstReachedTime = null;
    }

    private void Rotate(Vector3 target)
    {
        var way = (target - rootTransform.Position).x0z();
        if (way.SqrLength < 1e-10f) return;
        var near = rotationAccumulationMinRadius * rotationAccumulationMinRadius;
        var extra = way.SqrLength < near ? (near - way.SqrLength) / near * rotationAccumulationMax : 0f;
        // With each step, the direction from the character to the target point also changes. The character turns by this angle in addition,
        // so that it doesn't circle around a near point for ever.
        var wandering = Angles.ToDegrees(animator!.DeltaPosition.Length * moveSpeedFactor / way.Length);
        var turn = MathF.Min(rotationSpeed + extra, float.MaxValue) * Time.Delta + wandering;
        Rotation = Quaternion.RotateTowards(rootTransform.Rotation, Quaternion.LookRotation(way), turn);
    }

    /// <summary>Moves the character by one animation step. Movement away from the target is removed, sideways movement is kept.</summary>
    private void MoveForwardByAnimatorDelta(Vector3 target, Vector3 step)
    {
        step *= moveSpeedFactor;
        var direction = (target - rootTransform.Position).Normalized;
        var ahead = Vector3.Dot(step, direction);
        if (ahead <= 0f) step -= direction * (ahead * 1.01f);
        GroundedMove(rootTransform.Position + step);
    }

    /// <summary>Places the character on the ground. Without ground he keeps his height.</summary>
    private void RayCastMove(Vector3 position)
    {
        var isGrounded = Physics.RayCast(position + rayCastOffset, Vector3.Down, out var ground, layers: npcCollisionMask);
        Position = (isGrounded ? ground.Point : position with { y = rootTransform.Position.y }) + Offset;
    }

    private bool HasPassed(Vector3 target, Vector3 from, Vector3 to)
    {
        Vector2 start = from.xz(), end = to.xz(), place = target.xz();
        var closest = start == end ? end : VectorUtility.GetClosestPointOnLineSegment(place, start, end);
        return VectorUtility.SquareDistance(place, closest) <= targetReachedMaxDistance;
    }

    /// <summary>Selects the next point, or the next route, which starts where the current one ends.</summary>
    private void UpdateTarget()
    {
        currentTarget++;
        while (currentTarget >= currentPath!.Length)
        {
            if (!routeQueue.TryDequeue(out var next))
            {
                Arrive();
                return;
            }

            (currentPath, currentTarget) = (next, 1);
        }
    }

    private void Arrive()
    {
        (currentPath, currentTarget) = (null, -1);
        firstReachedTime = Time.Now;
        hasReachedEndpoint = true;
        var callback = onEndpointReachedCallback;
        onEndpointReached.Invoke(this, true, 0f);
        callback.Invoke();
    }
}
