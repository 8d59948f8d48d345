using System;
using Engine;
using QuenbyCore.Utility;

public sealed partial class SpiderMovement
{
    /// <summary>Moves the spider to a position without any checks.</summary>
    public void Move(Vector3 position) => controlledTransform.Position = position;

    public bool SafeMove(Vector3 position) => SafeMove(position, collider.Mask);

    /// <summary>
    /// Moves the spider to a position if it fits there and stands on permitted ground. Otherwise, tries to change only its height. Returns
    /// false if neither is possible.
    /// </summary>
    public bool SafeMove(Vector3 position, int mask)
    {
        if (CanStandAt(position, mask))
        {
            Move(position);
            return true;
        }

        var here = Position;
        if (position.y == here.y) return false;
        here.y = position.y;
        if (!CanStandAt(here, mask)) return false;
        Move(here);
        return true;
    }

    public bool SafeMoveGrounded(Vector3 position, int mask)
    {
        if (!GetStep(position, mask, out var grounded)) return false;
        Move(grounded);
        return true;
    }

    /// <summary>Finds the ground on which the spider would stand at a position, including steps. Returns false if there is none.</summary>
    public bool GetStep(Vector3 position, int mask, out Vector3 grounded) =>
        GetNavMeshGroundedPosition(position.AddY(stepHeight), mask, out grounded);

    public bool GetNavMeshGroundedPosition(Vector3 position, int mask, out Vector3 grounded) =>
        GetNavMeshGroundedPosition(position, mask, RestrictToColliders, out grounded);

    /// <summary>Finds the ground below a position. Returns false if there is no ground or no navmesh.</summary>
    public bool GetNavMeshGroundedPosition(Vector3 position, int mask, Collider[]? restrictToColliders, out Vector3 grounded)
    {
        grounded = position;
        return NavMeshManager.RayCast(new Ray(position, Vector3.Down), out _, float.PositiveInfinity)
            && collider.GroundPosition(position, mask & ~SpiderCollider.AgentMask, out grounded)
            && GetColliderGroundedPosition(grounded, mask, restrictToColliders, out grounded);
    }

    public bool GetColliderGroundedPosition(Vector3 position, int mask, out Vector3 grounded) =>
        GetColliderGroundedPosition(position, mask, RestrictToColliders, out grounded);

    /// <summary>Finds the ground below a position. Returns false if it isn't among the permitted colliders.</summary>
    public bool GetColliderGroundedPosition(Vector3 position, int mask, Collider[]? restrictToColliders, out Vector3 grounded)
    {
        grounded = position;
        if (restrictToColliders is null or []) return true;
        return collider.GroundSpherePosition(position, mask & ~(SpiderCollider.AgentMask | SpiderCollider.PlayerMask), out grounded,
            out var ground)
            && Array.IndexOf(restrictToColliders, ground) >= 0;
    }

    private bool CanStandAt(Vector3 position, int mask) =>
        collider.CanFitAtPosition(position, mask) && GetColliderGroundedPosition(position, mask, out _);
}
