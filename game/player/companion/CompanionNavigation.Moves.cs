using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Moves the companion around obstacles.</summary>
public sealed partial class CompanionNavigation
{
    private const float STUCK_CIRCLE_SQUARE_RADIUS = 0.2f * 0.2f;
    private const float MAX_ACCUMULATED_SQUARE_DISTANCE_BEFORE_STUCK = 1f;
    private const int MostSlides = 4;
    private const float FacingDot = 0.99f;

    /// <summary>Maximum distance to the navmesh at which a point still counts as on it.</summary>
    private const float OnMesh = 0.02f;

    /// <summary>Direction in which the companion last slid along an obstacle; null after a few free moves.</summary>
    private Vector3? lastSlide;
    private int freeMovesToResetLastSlide;

    // Centre of a small circle that serves to detect whether the companion is stuck: it has tried to move far, but is still inside the
    // circle.
    private Vector3 lastCirclePosition;
    private Vector3 accumulatedCircleOffset;

    /// <summary>
    /// Returns the point at the given distance in front of the target, or a nearer one if there is an obstacle between them.
    /// </summary>
    public Vector3 GetDestination(Vector3 origin, Vector3 target, float maxDistance)
    {
        var way = target - origin;
        var direction = way.Normalized;
        if (direction == Vector3.Zero) return target;
        var place = target - direction * MathF.Min(maxDistance, way.Length);
        return IsReachable(target, place, collisionMask, out var hit) ? place : target - direction * hit.Distance;
    }

    public bool IsReachable(Vector3 origin, Vector3 destination, LayerMask mask, out RayHit hit)
    {
        hit = default;
        var way = destination - origin;
        return way.SqrLength == 0f
            || !Physics.SphereCast(origin + collisionOffset, collisionRadius, way.Normalized, out hit, way.Length, mask);
    }

    public bool IsReachableDirectly(Vector3 point) => IsReachableDirectly(point, collisionMask);
    public bool IsReachableDirectly(Vector3 point, LayerMask mask) => IsReachable(Position, point, mask, out _);

    public bool IsReachableByPath(Vector3 point) =>
        cachedAgent is { IsOnMesh: true } && Navigation.FindNearest(point, 1f, out var ground)
            && VectorUtility.SquareDistanceXZ(ground.Position, point) <= OnMesh * OnMesh;

    public bool IsNavMeshReachable(Vector3 origin, Vector3 destination) => !Navigation.Trace(origin, destination, out _);

    /// <summary>Returns false if there is no path.</summary>
    public bool StartPath()
    {
        if (cachedAgent is not { } agent) return false;
        agent.Stop();
        agent.NextPosition = Position;
        return IsReachableByPath(destination) && agent.RequestPath(destination);
    }

    /// <summary>
    /// Moves the companion by the current method. If it is blocked although it faces its target, it tries the next method.
    /// </summary>
    private void Move()
    {
        switch (state)
        {
            case CompanionState.MovingDirectly:
                if (!IsReachableDirectly(destination) && StartPath()) state = CompanionState.MovingByPath;
                else if (IsBlocked(collisionMask)) state = StartPath() ? CompanionState.MovingByPath : CompanionState.MovingByBumping;
                break;
            case CompanionState.MovingByPath:
                cachedAgent!.NextPosition = Position;
                if (IsReachableDirectly(destination)) state = CompanionState.MovingDirectly;
                else if (IsBlocked(collisionMask)) state = CompanionState.MovingByBumping;
                break;
            case CompanionState.MovingByBumping:
                if (!FindBetterWay() && IsBlocked(collisionMask)) state = CompanionState.MovingByClipping;
                break;
            case CompanionState.MovingByClipping:
                if (!FindBetterWay() && IsBlocked(collisionClippingMask)) state = CompanionState.MovingByIgnoringCollision;
                break;
            case CompanionState.MovingByIgnoringCollision:
                if (!FindBetterWay() && IsBlocked(default)) WarpOnly();
                break;
        }
    }

    private bool FindBetterWay()
    {
        if (IsReachableDirectly(destination)) state = CompanionState.MovingDirectly;
        else if (StartPath()) state = CompanionState.MovingByPath;
        else return false;
        return true;
    }

    /// <summary>
    /// Rotates the companion towards its target and moves it forward. Returns true if the companion already faces the target, but an
    /// obstacle stops it.
    /// </summary>
    private bool IsBlocked(LayerMask mask)
    {
        var isFacing = Turn();
        return !MoveForward(mask) && isFacing;
    }

    private bool Turn()
    {
        if (TargetDirection == Vector3.Zero) return true;
        var target = TargetRotation;
        rotationTransform.Rotation = QuaternionUtility.RotateTowards(Rotation, target, rotationSpeed, Time.Delta);
        return MathF.Abs(Quaternion.Dot(target, Rotation)) > FacingDot;
    }

    private bool MoveForward(LayerMask mask)
    {
        if (accumulatedCircleOffset.SqrLength > MAX_ACCUMULATED_SQUARE_DISTANCE_BEFORE_STUCK)
        {
            accumulatedCircleOffset = Vector3.Zero;
            return false;
        }

        var step = currentMoveSpeed * Time.Delta;
        accumulatedCircleOffset += rotationTransform.Forward * step;
        var way = TargetDirection.Normalized;
        if (!TryMove(rotationTransform.Forward * step, mask, out _) && !TryMove(way * step, mask, out var hit))
            return Slide(lastSlide ?? way, step, mask, hit);
        freeMovesToResetLastSlide = Math.Max(freeMovesToResetLastSlide - 1, 0);
        if (freeMovesToResetLastSlide == 0) lastSlide = null;
        return true;
    }

    /// <summary>
    /// Moves the companion along the surface of the obstacle that it has hit, and of any further obstacles. Returns false if the companion
    /// is still blocked.
    /// </summary>
    private bool Slide(Vector3 way, float step, LayerMask mask, RayHit hit)
    {
        for (var i = 0; i < MostSlides; i++)
        {
            way -= hit.Normal * Vector3.Dot(way, hit.Normal);
            if (way.SqrLength < 0.0001f) return false;
            way = NormalizeCoarsely(way);
            if (!TryMove(way * step, mask, out hit)) continue;
            (lastSlide, freeMovesToResetLastSlide) = (way, MostSlides);
            return true;
        }

        return false;
    }

    private bool TryMove(Vector3 way, LayerMask mask, out RayHit hit)
    {
        if (!IsReachable(Position, Position + way, mask, out hit)) return false;
        Transform.Position += way;
        if ((Position - lastCirclePosition).SqrLength > STUCK_CIRCLE_SQUARE_RADIUS)
            (lastCirclePosition, accumulatedCircleOffset) = (Position, Vector3.Zero);
        if (state == CompanionState.MovingByPath) cachedAgent!.NextPosition = Position;
        return true;
    }

    /// <summary>Removes tiny components, because the companion would otherwise drift off along slopes.</summary>
    private static Vector3 NormalizeCoarsely(Vector3 way)
    {
        way = way.Normalized;
        return new Vector3(Coarse(way.x), Coarse(way.y), Coarse(way.z)).Normalized;

        static float Coarse(float part) => MathF.Abs(part) < 0.01f ? 0f : part;
    }
}
