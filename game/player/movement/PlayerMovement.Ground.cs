using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Finds the ground and the navmesh.</summary>
public sealed partial class PlayerMovement
{
    private const float STEP_HEIGHT = 0.5f;

    /// <summary>The layers that count as ground, without enemies, because the hero would climb onto them.</summary>
    private static int GroundMask => PlayerManager.PlayerMask & ~(1 << GameLayers.Agent);

    /// <summary>Returns false if there is no ground below the position.</summary>
    public static bool GroundSpherePosition(Vector3 position, out Vector3 groundedPosition)
    {
        var isGround = GroundSphere(position, out var hit);
        groundedPosition = isGround ? position.AddY(STEP_HEIGHT - hit.Distance - PlayerManager.Capsule.Radius) : position;
        return isGround;
    }

    public static bool GroundSpherePositionAddSkinHeight(Vector3 position, out Vector3 groundedPosition)
    {
        var isGround = GroundSpherePosition(position, out var ground);
        groundedPosition = isGround ? AddSkinHeight(position, ground) : position;
        return isGround;
    }

    /// <summary>
    /// Returns a ground position raised by the hero's skin width. If his current height is already within this distance above the ground,
    /// it is kept, because every bump would lift him otherwise.
    /// </summary>
    public static Vector3 AddSkinHeight(Vector3 origin, Vector3 destination)
    {
        var skin = PlayerManager.SkinWidth;
        return destination.y > origin.y || destination.y < origin.y - skin ? destination.AddY(skin) : destination.ReplaceY(origin.y);
    }

    public static bool GroundRay(Vector3 position, out RayHit hit) =>
        Physics.RayCast(position.AddY(STEP_HEIGHT), Vector3.Down, out hit, layers: GroundMask);

    public static bool GroundSphere(Vector3 position, out RayHit hit) =>
        Physics.SphereCast(position.AddY(STEP_HEIGHT), PlayerManager.Capsule.Radius, Vector3.Down, out hit, layers: GroundMask);

    /// <summary>Returns all ground colliders below a position; the array is reused.</summary>
    public static ReadOnlyArray<RayHit> GroundSphere(Vector3 position) => PhysicsUtility.SpherecastVolatile(
        position.AddY(STEP_HEIGHT), PlayerManager.Capsule.Radius, Vector3.Down, float.PositiveInfinity, GroundMask);

    public static bool NavMeshGroundRay(Vector3 position, out RayHit hit) =>
        NavMeshManager.RayCast(new Ray(position, Vector3.Down), out hit, float.PositiveInfinity);

    public bool IsOnNavMesh(Vector3 position)
    {
        var reach = PlayerManager.SkinWidth + PlayerManager.Capsule.Radius + 0.01f;
        return NavMeshManager.RayCast(new Ray(position.AddY(0.01f), Vector3.Down), out var hit, reach + 0.01f)
            && MathF.Abs(hit.Point.y - position.y) <= reach;
    }

    /// <summary>
    /// Returns whether the hero can walk along the whole line. Each point of the line is checked, because <c>Navigation.Trace</c> would
    /// stop at gaps that he can step over.
    /// </summary>
    public bool IsReachable(Vector3 origin, Vector3 destination)
    {
        if (!IsOnNavMesh(destination)) return false;
        var steps = Math.Max(2, (int)MathF.Ceiling(Vector3.Distance(origin, destination) / 0.01f));
        for (var i = 1; i < steps; i++)
            if (!IsOnNavMesh(Vector3.Lerp(origin, destination, (float)i / steps))) return false;
        return true;
    }

    public static Vector3 ClampMoveDeltaToNavMesh(Vector3 offset) =>
        ClampPositionToNavMesh(PlayerManager.Position + offset) - PlayerManager.Position;
    public static Vector3 ClampPositionToNavMesh(Vector3 position) =>
        AddSkinHeight(PlayerManager.Position, NearestNavMeshPosition(position));

    public static Vector3 NearestNavMeshPosition(Vector3 origin)
    {
        var hasMeshBelow = NavMeshGroundRay(origin, out var below);
        if (hasMeshBelow && MathF.Abs(below.Point.y - origin.y) < STEP_HEIGHT) return Grounded(below.Point);
        for (var radius = 1f; radius <= 64f; radius *= 2f)
            if (Navigation.FindNearest(origin, radius, out var nearest)) return Grounded(nearest.Position);
        PlayerManager.Movement?.Warning("Could not get Player onto NavMesh [Position: {0}]", PlayerManager.Position);
        return hasMeshBelow ? below.Point : origin;

        // Moves a position on the navmesh down to the ground, because the navmesh lies slightly higher.
        static Vector3 Grounded(Vector3 place) => GroundSpherePosition(place, out var ground) ? ground : place;
    }
}
