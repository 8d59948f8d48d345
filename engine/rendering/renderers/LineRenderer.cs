using System;

namespace Engine;

/// <summary>Draws a line through several points, as a band that faces the camera.</summary>
public sealed class LineRenderer : Renderer
{
    [Serialized] private Vector3[] points = [];
    [Serialized] private int count;
    private RibbonEdge[] edges = [];

    /// <summary>Whether the points are in world space instead of the object's own.</summary>
    [field: Serialized] public bool UseWorldSpace { get; set; } = true;

    [field: Serialized] public Color StartColor { get; set; } = Color.White;
    [field: Serialized] public Color EndColor { get; set; } = Color.White;
    [field: Serialized] public float StartWidth { get; set; } = 0.1f;
    [field: Serialized] public float EndWidth { get; set; } = 0.1f;

    /// <summary>The number of points. New points are at the origin. If the number is reduced, the first points are kept.</summary>
    public int PointCount
    {
        get => count;
        set
        {
            ArgumentOutOfRangeException.ThrowIfNegative(value);
            if (value > points.Length) Array.Resize(ref points, value);
            if (value > count) Array.Clear(points, count, value - count);
            count = value;
            Visibility.MarkStale(this);
        }
    }

    public ReadOnlySpan<Vector3> Points => points.AsSpan(0, count);

    public override Bounds Bounds
    {
        get
        {
            if (count == 0) return new Bounds(Transform.Position, default);
            Vector3 min = points[0], max = min;
            foreach (var point in Points)
            {
                min = Vector3.Min(min, point);
                max = Vector3.Max(max, point);
            }

            var bounds = Bounds.FromCorners(min, max);
            if (!UseWorldSpace) bounds = bounds.Transformed(Transform.DrawnLocalToWorld);
            bounds.Expand(Math.Max(StartWidth, EndWidth));
            return bounds;
        }
    }

    public Vector3 GetPoint(int index) => Points[index];

    public void SetPoint(int index, Vector3 point)
    {
        points.AsSpan(0, count)[index] = point;
        Visibility.MarkStale(this);
    }

    /// <summary>Copies points, but not more than <see cref="PointCount"/>.</summary>
    public void SetPoints(ReadOnlySpan<Vector3> values)
    {
        values[..Math.Min(values.Length, count)].CopyTo(points);
        Visibility.MarkStale(this);
    }

    protected internal override void OnCreated()
    {
        if (SharedMaterials.Length == 0) SharedMaterial = PlainMaterials.Line;
    }

    internal override void Collect(DrawList list)
    {
        if (count < 2) return;
        if (edges.Length < count) edges = new RibbonEdge[points.Length];
        var toWorld = UseWorldSpace ? Matrix4x4.Identity : Transform.DrawnLocalToWorld;
        for (var i = 0; i < count; i++)
        {
            var point = toWorld.MultiplyPoint(points[i]);
            var way = toWorld.MultiplyVector(points[Math.Min(i + 1, count - 1)] - points[Math.Max(i - 1, 0)]);
            var along = i / (count - 1f);
            var across = Ribbons.Across(way, list.ToEye(point), StartWidth + (EndWidth - StartWidth) * along);
            edges[i] = new RibbonEdge(point - across, point + across, Color.LerpUnclamped(StartColor, EndColor, along), along);
        }

        Ribbons.Add(list, this, edges.AsSpan(0, count));
    }
}
