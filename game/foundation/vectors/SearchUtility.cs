using System;
using Engine;

public static class SearchUtility
{
    /// <summary>
    /// Tests offsets until the selector accepts one: first zero, then points on rings of increasing radius. If none is accepted, returns
    /// false and the last offset tested.
    /// </summary>
    public static bool PositionCircleSearch(Predicate<Vector3> selector, float radius, int angleSegmentCount, int radiusSegmentCount,
        out Vector3 position)
    {
        position = Vector3.Zero;
        if (selector(position)) return true;
        for (var ring = 1; ring <= radiusSegmentCount; ring++)
        {
            var ahead = Vector3.Forward * (radius * ring / radiusSegmentCount);
            for (var segment = 0; segment < angleSegmentCount; segment++)
            {
                position = Quaternion.AngleAxis(segment * 360f / angleSegmentCount, Vector3.Up) * ahead;
                if (selector(position)) return true;
            }
        }

        return false;
    }
}
