using System;

namespace Engine;

/// <summary>Leaves a band behind its object, which fades over game time.</summary>
public sealed class TrailRenderer : Renderer, IFrameEffect
{
    private (Vector3 Place, float Age)[] points = new (Vector3, float)[32];
    private RibbonEdge[] edges = new RibbonEdge[33];
    private int count;

    /// <summary>How long a piece of the trail lasts, in seconds of game time.</summary>
    [field: Serialized] public float Seconds { get; set; } = 1f;

    [field: Serialized] public float StartWidth { get; set; } = 0.3f;
    [field: Serialized] public float EndWidth { get; set; }
    [field: Serialized] public Color StartColor { get; set; } = Color.White;
    [field: Serialized] public Color EndColor { get; set; } = Color.White.WithAlpha(0f);

    /// <summary>The object leaves a new point after so much way.</summary>
    [field: Serialized] public float PointDistance { get; set; } = 0.1f;

    /// <summary>Whether new points are left.</summary>
    [field: Serialized] public bool Emits { get; set; } = true;

    public override Bounds Bounds
    {
        get
        {
            Vector3 min = Transform.DrawnLocalToWorld.Position, max = min;
            for (var i = 0; i < count; i++)
            {
                min = Vector3.Min(min, points[i].Place);
                max = Vector3.Max(max, points[i].Place);
            }

            var bounds = Bounds.FromCorners(min, max);
            bounds.Expand(Math.Max(StartWidth, EndWidth));
            return bounds;
        }
    }

    /// <summary>Forgets the trail, as after a jump to another place.</summary>
    public void Clear()
    {
        count = 0;
        Visibility.MarkStale(this);
    }

    protected internal override void OnCreated()
    {
        if (SharedMaterials.Length == 0) SharedMaterial = PlainMaterials.Line;
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        FrameEffects.Add(this);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        FrameEffects.Remove(this);
        Clear();
    }

    void IFrameEffect.Advance(float delta)
    {
        // The oldest points come first.
        var gone = 0;
        for (var i = 0; i < count; i++)
        {
            points[i].Age += delta;
            if (points[i].Age >= Seconds) gone = i + 1;
        }

        if (gone > 0) points.AsSpan(gone, count - gone).CopyTo(points);
        count -= gone;
        var place = Transform.DrawnLocalToWorld.Position;
        if (Emits && (count == 0 || (place - points[count - 1].Place).SqrLength >= PointDistance * PointDistance))
        {
            if (count == points.Length)
            {
                Array.Resize(ref points, count * 2);
                edges = new RibbonEdge[count * 2 + 1];
            }

            points[count++] = (place, 0f);
        }

        if (count > 0 || gone > 0) Visibility.MarkStale(this);
    }

    internal override void Collect(DrawList list)
    {
        if (count == 0) return;
        var length = count;
        var hasHead = Emits && (Transform.DrawnLocalToWorld.Position - points[count - 1].Place).SqrLength > 0f;
        if (hasHead) length++;
        for (var i = 0; i < length; i++)
        {
            var (place, age) = i < count ? points[i] : (Transform.DrawnLocalToWorld.Position, 0f);
            var next = i + 1 < count ? points[i + 1].Place : Transform.DrawnLocalToWorld.Position;
            var way = next - (i > 0 ? points[i - 1].Place : place);
            var share = Seconds > 0f ? Math.Clamp(age / Seconds, 0f, 1f) : 1f;
            var across = Ribbons.Across(way, list.ToEye(place), StartWidth + (EndWidth - StartWidth) * share);
            edges[i] = new RibbonEdge(place - across, place + across, Color.LerpUnclamped(StartColor, EndColor, share), share);
        }

        Ribbons.Add(list, this, edges.AsSpan(0, length));
    }
}
