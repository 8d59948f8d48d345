/*
 * Records the object's world positions as it moves and draws a band through them that faces the
 * camera. Advance maintains the samples, which the base class stores oldest first, and Collect
 * turns them into edges for Ribbons. Age alone decides the width and colour of each edge, so the
 * samples hold only positions.
 */
using System;

namespace Engine;

/// <summary>Draws a band behind its moving object. The band fades over game time.</summary>
public sealed class TrailRenderer() : Trail<Vector3>(seconds: 1f)
{
    [field: Serialized] public float StartWidth { get; set; } = 0.3f;
    [field: Serialized] public float EndWidth { get; set; }
    [field: Serialized] public Color StartColor { get; set; } = Color.White;
    [field: Serialized] public Color EndColor { get; set; } = Color.White.WithAlpha(0f);

    /// <summary>The distance that the object moves before it adds another point.</summary>
    [field: Serialized] public float PointDistance { get; set; } = 0.1f;

    /// <summary>Whether new points are added.</summary>
    [field: Serialized] public bool Emits { get; set; } = true;

    public override Bounds Bounds
    {
        get
        {
            Vector3 min = Transform.DrawnLocalToWorld.Position, max = min;
            foreach (var (place, _) in Samples)
            {
                min = Vector3.Min(min, place);
                max = Vector3.Max(max, place);
            }

            var bounds = Bounds.FromCorners(min, max);
            // The samples lie on the band's middle line, so the box has to grow to cover its
            // width.
            bounds.Expand(Math.Max(StartWidth, EndWidth));
            return bounds;
        }
    }

    /// <summary>Removes the trail, for example after the object has been teleported.</summary>
    public void Clear() => Forget();

    private protected override void Advance(float delta)
    {
        // Ageing comes first, so a point added below starts at age 0. If the last point expires
        // here, a new one is added even if the object stands still.
        var hasChanged = GrowOlder(delta);
        var place = Transform.DrawnLocalToWorld.Position;
        if (Emits && (Samples.IsEmpty || (place - Samples[^1].Place).SqrLength >= PointDistance * PointDistance)) Remember(place);
        if (hasChanged || !Samples.IsEmpty) Visibility.MarkStale(this);
    }

    internal override void Collect(DrawList list)
    {
        var points = Samples;
        if (points.IsEmpty) return;
        // An extra edge at the object's current position closes the gap to the newest point, which
        // can be almost PointDistance long.
        var hasHead = Emits && (Transform.DrawnLocalToWorld.Position - points[^1].Place).SqrLength > 0f;
        var edges = Edges(hasHead ? points.Length + 1 : points.Length);
        for (var i = 0; i < edges.Length; i++)
        {
            var (place, age) = i < points.Length ? points[i] : (Transform.DrawnLocalToWorld.Position, 0f);
            var next = i + 1 < points.Length ? points[i + 1].Place : Transform.DrawnLocalToWorld.Position;
            // Inner points use the direction between their two neighbours, which smooths bends.
            var way = next - (i > 0 ? points[i - 1].Place : place);
            // At age 0.25 of 1 second, the share is 0.25 and the default width is 0.3 - 0.3 * 0.25
            // = 0.225.
            var share = Seconds > 0f ? Math.Clamp(age / Seconds, 0f, 1f) : 1f;
            var across = Ribbons.Across(way, list.ToEye(place), StartWidth + (EndWidth - StartWidth) * share);
            edges[i] = new RibbonEdge(place - across, place + across, Color.LerpUnclamped(StartColor, EndColor, share), share);
        }

        Ribbons.Add(list, this, edges);
    }
}
