using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Keeps the hero within the border of the navmesh, and leads him back if something has carried him over it.</summary>
public sealed partial class PlayerMovement
{
    /// <summary>Height above the ground at which a wall blocks the way back. Lower edges are steps.</summary>
    private const float WayBackHeight = STEP_HEIGHT + 0.1f;

    /// <summary>True when no path can begin at the position, so that every step from there would be refused.</summary>
    private static bool IsOffNavMesh(Vector3 position) => Navigation.Trace(position, position, out _);

    /// <summary>Undoes the part of a move that leads over the border, since sliding along a solid can deflect it.</summary>
    private void StopAtBorder(Vector3 from)
    {
        // Scripted walks may lead over the border.
        if (!lockToNavigationMesh || !PlayerManager.CanUseControls) return;
        var to = PlayerManager.Position;
        if (Navigation.Trace(GetAdjustedOrigin(from, to - from), to, out var border) && !IsReachable(from, to))
            PlayerManager.Position = border.Position.ReplaceY(to.y);
    }

    /// <summary>
    /// The nearest point on the navmesh from which the hero can have come without passing a wall. Other floors count only where his own
    /// has none, as in a pit.
    /// </summary>
    private static Vector3 FindWayBack(Vector3 position)
    {
        foreach (var rise in (ReadOnlySpan<float>)[STEP_HEIGHT, float.PositiveInfinity])
            for (var radius = 0f; radius < 8f; radius = MathF.Max(radius * 1.5f, 0.05f))
                if (FindWayBack(position, radius, rise) is { } place)
                    return AddSkinHeight(position, GroundSpherePosition(place, out var ground) ? ground : place);
        return ClampPositionToNavMesh(position);
    }

    /// <summary>The nearest such point as seen from a circle around a position, at most so far above or below it.</summary>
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

    /// <summary>Whether nothing solid lies between two positions: straight up or down from the first, then level to the second.</summary>
    private static bool IsWayFree(Vector3 from, Vector3 to)
    {
        var height = MathF.Max(from.y, to.y) + WayBackHeight;
        var (start, corner, end) = (from.AddY(WayBackHeight), from.ReplaceY(height), to.ReplaceY(height));
        return IsFree(start, corner) && IsFree(corner, end) && IsFree(end, to.AddY(WayBackHeight));

        static bool IsFree(Vector3 from, Vector3 to) =>
            !Physics.RayCast(from, to - from, out _, Vector3.Distance(from, to), GroundMask, TriggerRule.Ignore);
    }
}
