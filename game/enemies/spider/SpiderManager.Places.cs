using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

public sealed partial class SpiderManager
{
    /// <summary>Number of points per degree on a spider's path around the hero. The value gives one point for every 22.5 degrees.</summary>
    public const float PATH_POINTS_PER_ANGLE = 0.044444446f;

    /// <summary>
    /// Radii of the circles around the hero on which the spiders stand. No spider stands on the last circle: it only determines the
    /// distance from which spiders use the previous one.
    /// </summary>
    public static readonly float[] CIRCLE_RADIUSES = [4.5f, 5.5f, 7f, 10f, 100f];

    private readonly List<Vector2> directions = [];
    private readonly List<Spider> waiting = [];

    /// <summary>
    /// Adds the points of a spider's path to a new position, relative to the hero. The path leads around the innermost circle, never
    /// through it.
    /// </summary>
    public static void AddPathPositions(List<Vector3> path, Vector3 origin, Vector3 destination)
    {
        var close = CIRCLE_RADIUSES[0];
        Vector2 from = origin.xz(), to = destination.xz();
        if (from.Length < close) from = from.Normalized * close;
        if (RayCircleCollision(from, to, Vector2.Zero, close, out var entry, out var exit))
        {
            var angle = Angles.ToDegrees(VectorUtility.SignedAngle(entry, exit));
            var count = (int)MathF.Floor(MathF.Abs(angle) * PATH_POINTS_PER_ANGLE) + 2;
            for (var i = 0; i < count; i++)
            {
                var point = entry.Rotate(angle * i / count);
                path.Add(new Vector3(point.x, 0f, point.y));
            }
        }

        path.Add(new Vector3(to.x, 0f, to.y));
    }

    /// <summary>
    /// Finds the points where a line enters and leaves a circle. Returns false if it doesn't enter. If the line ends inside the circle,
    /// both points are the same.
    /// </summary>
    public static bool RayCircleCollision(Vector2 origin, Vector2 destination, Vector2 circleCenter, float radius, out Vector2 entry,
        out Vector2 exit)
    {
        entry = exit = Vector2.Zero;
        Vector2 way = destination - origin, toOrigin = origin - circleCenter;
        float a = Vector2.Dot(way, way), b = 2f * Vector2.Dot(toOrigin, way), c = Vector2.Dot(toOrigin, toOrigin) - radius * radius;
        var rest = b * b - 4f * a * c;
        if (rest < 0f) return false;
        var root = MathF.Sqrt(rest);
        // If the line has no length, the calculated position is NaN and counts as outside the line, so no intersection is reported.
        if (!IsOnWay((-b - root) / (2f * a))) return false;
        entry = origin + way * ((-b - root) / (2f * a));
        exit = IsOnWay((-b + root) / (2f * a)) ? origin + way * ((-b + root) / (2f * a)) : entry;
        return true;

        static bool IsOnWay(float t) => t is >= -0.001f and <= 1.001f;
    }

    /// <summary>
    /// Returns the radius of the circle around the hero on which a spider at this distance should stand: one circle closer to him than the
    /// circle nearest to the spider.
    /// </summary>
    private static float GetNearestCircle(float distance)
    {
        for (var i = 0; i < CIRCLE_RADIUSES.Length - 2; i++)
            if (distance < (CIRCLE_RADIUSES[i + 1] + CIRCLE_RADIUSES[i + 2]) / 2f) return CIRCLE_RADIUSES[i];
        return CIRCLE_RADIUSES[^2];
    }

    /// <summary>Assigns a direction around the hero to each spider. The spider with the longest way chooses first.</summary>
    private void SetTargets()
    {
        var count = activeSpiders.Count;
        var goal = PlayerManager.Position.xz() +
            new Vector2(SharedRandom.Range(-goalRandomRange, goalRandomRange), SharedRandom.Range(-goalRandomRange, goalRandomRange));
        int start = SharedRandom.Range(0, 360), step = 360 / count, jitter = 360 / (count + 1);
        for (var i = 0; i < count; i++) directions.Add(Vector2.Up.Rotate(start + i * step + SharedRandom.Range((float)-jitter, jitter)));
        waiting.AddRange(activeSpiders);
        while (waiting.Count > 0)
        {
            int worst = 0, chosen = 0;
            var farthest = float.NegativeInfinity;
            for (var i = 0; i < waiting.Count; i++)
            {
                var sqrDistance = FindNearest(waiting[i], goal, out var nearest);
                if (sqrDistance <= farthest) continue;
                (farthest, worst, chosen) = (sqrDistance, i, nearest);
            }

            var spider = waiting[worst];
            var offset = directions[chosen] * GetNearestCircle((spider.Position.xz() - goal).Length);
            spider.PlayerOffset = new Vector3(offset.x, 0f, offset.y);
            waiting.RemoveAt(worst);
            directions.RemoveAt(chosen);
        }
    }

    /// <summary>
    /// Finds the free position around the hero that is nearest to the spider. Returns the squared distance between both, and the index of
    /// the position's direction.
    /// </summary>
    private float FindNearest(Spider spider, Vector2 goal, out int index)
    {
        var place = spider.Position.xz();
        var radius = GetNearestCircle((place - goal).Length);
        var best = float.PositiveInfinity;
        index = 0;
        for (var i = 0; i < directions.Count; i++)
        {
            var sqrDistance = (goal + directions[i] * radius - place).SqrLength;
            if (sqrDistance >= best) continue;
            (best, index) = (sqrDistance, i);
        }

        return best;
    }
}
