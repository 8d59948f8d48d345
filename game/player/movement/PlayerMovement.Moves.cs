using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Moves the hero, and keeps him on permitted ground.</summary>
public sealed partial class PlayerMovement
{
    /// <summary>Speed at which the hero is pulled back to permitted ground.</summary>
    private const float SNAP_SPEED = 45f;

    /// <summary>Number of moves for which the hero follows the navmesh's border after he got stuck in a corner.</summary>
    private const int CornerMoves = 4;

    /// <summary>
    /// Squared length that a requested move must exceed to make the hero slide along the navmesh's border. Shorter moves end there.
    /// </summary>
    private const float SqrRealMove = 0.0001f;

    private static readonly Collider[] ColliderBuffer = new Collider[8];

    private Vector3 vertexDirection;
    private int vertexDirectionFrames;
    private Vector3? snapTargetPosition;

    /// <summary>Moves the hero as far as the ground, the navmesh, characters and walls allow.</summary>
    public void MoveByDelta(Vector3 controlVector)
    {
        if (!PlayerManager.PlayerExists || MoveTowardsSnapTarget()) return;
        CarryAlong();

        var origin = PlayerManager.Position;
        var isGrounded = GroundSpherePositionAddSkinHeight(origin + controlVector, out var grounded);
        var offset = isGrounded ? grounded - origin : controlVector;
        if (!lockToNavigationMesh)
        {
            if (SnapToColliders()) ControllerMove(AlongEdge(offset));
        }
        else if (!isGrounded)
        {
            ClampPlayerToNavMesh();
        }
        else
        {
            MoveOnMesh(origin, grounded, controlVector);
        }

        MoveTowardsSnapTarget();
    }

    private void MoveOnMesh(Vector3 origin, Vector3 grounded, Vector3 controlVector)
    {
        var offset = grounded - origin;
        var isRealMove = controlVector.SqrLength > SqrRealMove;
        // The hero is led back to the navmesh only while the player controls him, because scripted movement may have placed him outside it
        // on purpose.
        if (controlVector != Vector3.Zero && PlayerManager.CanUseControls && IsOffNavMesh(origin))
        {
            snapTargetPosition = FindWayBack(origin);
            return;
        }

        if (isRealMove && vertexDirectionFrames > 0)
        {
            vertexDirectionFrames--;
            ControllerMoveLocked(vertexDirection * controlVector.Length);
            return;
        }

        vertexDirectionFrames = 0;
        if (!Navigation.Trace(GetAdjustedOrigin(origin, offset), grounded, out var border) || IsReachable(origin, grounded))
        {
            ControllerMove(offset);
            return;
        }

        if (!isRealMove) return;
        var slide = GetSlideOffset(border, offset);
        // A hero who walks straight against the border can't slide along it, so he stands still.
        if (slide.SqrLength < SqrRealMove * 0.01f) return;
        if (GroundSpherePositionAddSkinHeight(PlayerManager.Position + slide, out var beside))
            ControllerMove(ClampMoveDeltaToNavMesh(beside - PlayerManager.Position));
        if (VectorUtility.SquareDistanceXZ(PlayerManager.Position, origin) < MathF.Min(slide.SqrLength * 0.25f, 0.0004f))
            LeaveCorner(controlVector);
    }

    /// <summary>Moves the hero along the border for a while, because he would stay stuck in the corner.</summary>
    private void LeaveCorner(Vector3 controlVector)
    {
        var vertex = NavMeshManager.FindNearestVertex(PlayerManager.Position, float.PositiveInfinity, float.PositiveInfinity);
        if (vertex is null || !vertex.GetClosestNeighborDirection(controlVector, out var direction)) return;
        vertexDirection = direction;
        ControllerMoveLocked(direction * controlVector.Length);
        vertexDirectionFrames = CornerMoves;
    }

    /// <summary>
    /// Returns the hero's move along the navmesh's border. If he faces the border almost directly, he hardly moves, so that attacks don't
    /// carry him sideways. Near a corner, he always moves around it at full speed.
    /// </summary>
    private static Vector3 GetSlideOffset(in NavigationHit border, Vector3 offset)
    {
        var way = offset.Normalized;
        var along = new Vector3(border.Normal.z, 0f, -border.Normal.x);
        var side = Vector3.Dot(along, way);
        if (side < 0f) (along, side) = (-along, -side);
        if (side < 0.5f && !IsCornerNear(border, along, way))
            along *= IsCornerNear(border, -along, way) ? -1f : side * 2f;
        return along * offset.Length;
    }

    /// <summary>
    /// Returns whether the navmesh's border has a corner within one step in the given direction, so that the hero could walk around it.
    /// </summary>
    private static bool IsCornerNear(in NavigationHit border, Vector3 along, Vector3 way)
    {
        const float step = 0.3f;
        var from = border.Position - way * 0.02f;
        var beside = from + along * step;
        return !Navigation.Trace(from, beside, out _) && !Navigation.Trace(beside, beside + way * step, out _);
    }

    /// <summary>
    /// Moves the start of a navmesh trace back a little, because a trace that starts exactly on the navmesh's border would be blocked at
    /// once.
    /// </summary>
    private static Vector3 GetAdjustedOrigin(Vector3 origin, Vector3 offset) => origin - offset.Normalized * 0.01f;

    private void ControllerMove(Vector3 offset)
    {
        if (PlayerManager.Controller is not { Enabled: true } body || !CanMakeMove(offset)) return;
        var from = PlayerManager.Position;
        body.Move(offset * Math.Clamp(MathF.Cos(Angles.ToRadians(GetGroundAngle() * slopeCoefficient)), 0.5f, 1f));
        StopAtBorder(from);
    }

    private void ControllerMoveLocked(Vector3 offset) => ControllerMove(ClampMoveDeltaToNavMesh(offset));

    /// <summary>Returns the slope of the ground in degrees, positive if the hero faces uphill.</summary>
    private static float GetGroundAngle()
    {
        // Height in metres by which the start of the ray is raised, because a ray uphill would otherwise start inside the ground.
        const float raised = 0.1f;
        var (from, ahead) = (PlayerManager.Position.AddY(raised), PlayerManager.Forward * 0.05f);
        if (!Physics.RayCast(from + ahead, Vector3.Down, out var front, 0.5f + raised)
            || !Physics.RayCast(from - ahead, Vector3.Down, out var behind, 0.5f + raised)) return 0f;
        return 90f - Vector3.Angle(Vector3.Up, front.Point - behind.Point);
    }

    private bool CanMakeMove(Vector3 offset)
    {
        if (offset.SqrLength < 1e-10f) return true;
        var from = PlayerManager.Position;
        var radius = PlayerManager.Capsule.Radius;
        var count = Physics.OverlapSphere(from.AddY(radius) + offset, radius, ColliderBuffer, PlayerManager.PlayerMask, TriggerRule.Ignore);
        foreach (var collider in ColliderBuffer.AsSpan(0, count))
        {
            if (collider.Object.Layer != GameLayers.Agent || PlayerManager.IsPlayer(collider)) continue;
            // The hero can only move away from a character that he touches.
            var agent = collider.Transform.Position;
            if (VectorUtility.SquareDistanceXZ(agent, from) >= VectorUtility.SquareDistanceXZ(agent, from + offset)) return false;
        }

        return StaysOnColliders(offset);
    }

    private bool StaysOnColliders(Vector3 offset)
    {
        if (lockToNavigationMesh || restrictToColliders is not { colliders: { } allowed }) return true;
        var from = PlayerManager.Position;
        return !GroundRay(from, out var ground) || Array.IndexOf(allowed, ground.Collider) < 0
            || (GroundRay(from + offset, out var next) && Array.IndexOf(allowed, next.Collider) >= 0);
    }

    /// <summary>Rotates a move that would leave the permitted ground, so that the hero slides along its edge.</summary>
    private Vector3 AlongEdge(Vector3 offset)
    {
        for (var degrees = 0f; degrees <= 60f; degrees += 10f)
            foreach (var side in (ReadOnlySpan<float>)[-1f, 1f])
            {
                var aside = Quaternion.AngleAxis(side * degrees, Vector3.Up) * offset * MathF.Cos(Angles.ToRadians(degrees));
                if (StaysOnColliders(aside)) return aside;
            }

        return offset;
    }

    /// <summary>
    /// Returns false if the hero has left the permitted colliders and must return to them. If there is no point to which he could return,
    /// returns true.
    /// </summary>
    private bool SnapToColliders()
    {
        if (restrictToColliders is not { colliders: { } allowed }) return true;
        if (GroundRay(PlayerManager.Position, out var ground) && Array.IndexOf(allowed, ground.Collider) >= 0) return true;
        snapTargetPosition = allowed.GetClosePointOnSurface(PlayerManager.Position, 20, 0.01f);
        return snapTargetPosition is null;
    }

    /// <summary>Pulls the hero towards permitted ground. Returns true until he has arrived.</summary>
    private bool MoveTowardsSnapTarget()
    {
        if (snapTargetPosition is not { } target) return false;
        PlayerManager.Position = restrictToColliders is { colliders.Length: > 0 }
            ? target
            : Vector3.MoveTowards(PlayerManager.Position, target, SNAP_SPEED * Time.Delta);
        if (VectorUtility.SquareDistanceXZ(PlayerManager.Position, target) >= 1e-6f) return true;
        PlayerManager.Position = target;
        snapTargetPosition = null;
        return false;
    }

    /// <summary>
    /// Moves a hero without ground below him back onto the navmesh, to a point up to one metre inside the navmesh's border.
    /// </summary>
    private void ClampPlayerToNavMesh()
    {
        var place = FindWayBack(PlayerManager.Position);
        Navigation.Trace(place, place + (place - PlayerManager.Position).x0z().Normalized, out var inside);
        snapTargetPosition = ClampPositionToNavMesh(inside.Position);
    }
}
