using System;
using Engine;

/// <summary>Looks for a place that will do.</summary>
public static class SearchUtility
{
    /// <summary>
    /// The first offset from the middle that the selector accepts: none at all, then ring by ring outwards. True when one was
    /// accepted; else the position is the last one tried.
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
