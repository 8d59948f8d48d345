using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Keeps the hero inside the navmesh's border, and moves him back if something has moved him across it.</summary>
public sealed partial class PlayerMovement
{
    /// <summary>Height above the ground from which on an obstacle blocks the hero's return to the navmesh. Lower edges are steps.</summary>
    private const float WayBackHeight = STEP_HEIGHT + 0.1f;

    /// <summary>Whether the position is off the navmesh, where every move would be refused.</summary>
    private static bool IsOffNavMesh(Vector3 position) => Navigation.Trace(position, position, out _);

    /// <summary>
    /// Undoes the part of a move that crosses the navmesh's border. This happens when an obstacle has deflected the hero.
    /// </summary>
    private void StopAtBorder(Vector3 from)
    {
        // Scripted walks are allowed to cross the navmesh's border.
        if (!lockToNavigationMesh || !PlayerManager.CanUseControls) return;
        var to = PlayerManager.Position;
        if (Navigation.Trace(GetAdjustedOrigin(from, to - from), to, out var border) && !IsReachable(from, to))
            PlayerManager.Position = border.Position.ReplaceY(to.y);
    }

    /// <summary>
    /// Returns the nearest point on the navmesh that the hero can reach without passing a wall. Points on other floors are only considered
    /// if there is none on his own floor, for example when he is in a pit.
    /// </summary>
    private static Vector3 FindWayBack(Vector3 position)
    {
        foreach (var rise in (ReadOnlySpan<float>)[STEP_HEIGHT, float.PositiveInfinity])
            for (var radius = 0f; radius < 8f; radius = MathF.Max(radius * 1.5f, 0.05f))
                if (FindWayBack(position, radius, rise) is { } place)
                    return AddSkinHeight(position, GroundSpherePosition(place, out var ground) ? ground : place);
        return ClampPositionToNavMesh(position);
    }

    /// <summary>
    /// Searches the navmesh from points on a circle around a position. Returns the nearest reachable point within the given height
    /// difference, or null.
    /// </summary>
    private static Vector3? FindWayBack(Vector3 position, float radius, float rise)
    {
        Vector3? nearest = null;
        for (var degrees = 0f; degrees < 360f; degrees += 22.5f)
        {
            var around = position + Quaternion.Euler(0f, degrees, 0f) * Vector3.Forward * radius;
            if (!Navigation.FindNearest(around, radius + STEP_HEIGHT, out var hit)) continue;
            var way = hit.Position - position;
            if (MathF.Abs(way.y) <= rise && !(way.SqrLength >= (nearest - position)?.SqrLength) && IsWayFree(position, hit.Position))
                nearest = hit.Position;
        }

        return nearest;
    }

    /// <summary>
    /// Whether there is no obstacle on the way up from the first position, horizontally above both, and down to the second one.
    /// </summary>
    private static bool IsWayFree(Vector3 from, Vector3 to)
    {
        var height = MathF.Max(from.y, to.y) + WayBackHeight;
        var (start, corner, end) = (from.AddY(WayBackHeight), from.ReplaceY(height), to.ReplaceY(height));
        return IsFree(start, corner) && IsFree(corner, end) && IsFree(end, to.AddY(WayBackHeight));

        static bool IsFree(Vector3 from, Vector3 to) =>
            !Physics.RayCast(from, to - from, out _, Vector3.Distance(from, to), GroundMask, TriggerRule.Ignore);
    }
}
