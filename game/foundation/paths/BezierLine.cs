using System;
using System.Collections.Generic;
using Engine;

/// <summary>
/// A path through the <see cref="BezierPoint"/> children of its object, sorted by name. Positions are specified by the curve's parameter or
/// by a fraction of the path's length.
/// </summary>
public sealed class BezierLine : Component
{
    private const int SamplesPerEntry = 8;
    private static readonly float[] DEFAULT_DISTANCET_TO_T = [0f, 1f];

    public int bakePointCount = 80;
    public Color lineColor = new(1f, 0f, 1f);

    // The following fields are calculated and stored when the level is built.
    [Serialized] private BezierPoint[] bezierPoints = [];
    [Serialized] private float[] distanceTToT = [];
    [Serialized] private float bakedDistance;

    public BezierPoint[] BezierPoints => bezierPoints;
    public int SegmentCount => Math.Max(bezierPoints.Length - 1, 0);

    /// <summary>Length of the path, measured when the level was built.</summary>
    public float BakedDistance => bakedDistance;

    /// <summary>The curve parameters (0 to 1) of evenly spaced points.</summary>
    public float[] DistanceTToT => distanceTToT.Length > 1 ? distanceTToT : DEFAULT_DISTANCET_TO_T;

    /// <summary>Updates the list of points after some have been added or removed.</summary>
    public void Initialize() => bezierPoints = GetBezierPoints();

    public BezierPoint[] GetBezierPoints()
    {
        var points = new List<BezierPoint>();
        GetAllInChildren(points);
        points.Sort(static (a, b) => string.Compare(a.Name, b.Name, StringComparison.InvariantCulture));
        return [.. points];
    }

    /// <summary>
    /// Returns the position at a curve parameter from 0 to 1. <paramref name="start"/> and <paramref name="end"/> can replace the path's
    /// end points.
    /// </summary>
    public Vector3 GetPosition(float t, Vector3? start = null, Vector3? end = null)
    {
        var along = Math.Clamp(t, 0f, 1f) * SegmentCount;
        var segment = Math.Max(Math.Min((int)along, SegmentCount - 1), 0);
        return GetPosition(segment, along - segment, start, end);
    }

    /// <summary>Returns a position on one segment of the path.</summary>
    public Vector3 GetPosition(int lineIndex, float t, Vector3? start = null, Vector3? end = null) => bezierPoints.Length switch
    {
        0 => Vector3.Zero,
        1 => bezierPoints[0].Position,
        _ => GetPosition(t, bezierPoints[lineIndex], bezierPoints[lineIndex + 1], lineIndex == 0
            ? start : null, lineIndex + 1 == SegmentCount ? end : null),
    };

    public Vector3 GetPosition(float t, BezierPoint from, BezierPoint to, Vector3? fromPosition = null, Vector3? toPosition = null) =>
        GetPosition(t, fromPosition ?? from.Position, from.ControlPoint2, to.ControlPoint1, toPosition ?? to.Position);

    public static Vector3 GetPosition(float t, Vector3 point1, Vector3 point1Control, Vector3 point2Control, Vector3 point2)
    {
        var rest = 1f - t;
        return rest * rest * rest * point1 + 3f * rest * rest * t * point1Control + 3f * rest * t * t * point2Control + t * t * t * point2;
    }

    /// <summary>Returns the position at a fraction of the path's length (0 to 1).</summary>
    public Vector3 GetDistanceNormalizedPosition(float t, Vector3? start = null, Vector3? end = null) =>
        GetPosition(ToCurve(t), start, end);

    /// <summary>Returns the direction of the path at a fraction of its length (0 to 1).</summary>
    public Vector3 GetDistanceNormalizedDirection(float t, Vector3? start = null, Vector3? end = null) =>
        (GetDistanceNormalizedPosition(t + 0.001f, start, end) - GetDistanceNormalizedPosition(t - 0.001f, start, end)).Normalized;

    /// <summary>Returns evenly spaced positions; the density is their number per metre.</summary>
    public Vector3[] GetLinePointsAsArray(float density)
    {
        var points = new Vector3[(int)MathF.Round(bakedDistance * density)];
        for (var i = 0; i < points.Length; i++) points[i] = GetDistanceNormalizedPosition((float)i / Math.Max(points.Length - 1, 1));
        return points;
    }

    /// <summary>Measures the path. Only needed when the level is built or points have been moved.</summary>
    public void Bake()
    {
        var entries = Math.Max(bakePointCount, 2);
        var reached = new float[(entries - 1) * SamplesPerEntry + 1];
        var last = GetPosition(0f);
        for (var i = 1; i < reached.Length; i++)
        {
            var next = GetPosition((float)i / (reached.Length - 1));
            reached[i] = reached[i - 1] + Vector3.Distance(last, next);
            last = next;
        }

        bakedDistance = reached[^1];
        distanceTToT = new float[entries];
        var sample = 1;
        for (var entry = 1; entry < entries; entry++)
        {
            var wanted = bakedDistance * entry / (entries - 1);
            while (sample < reached.Length - 1 && reached[sample] < wanted) sample++;
            var step = reached[sample] - reached[sample - 1];
            distanceTToT[entry] = (sample - 1 + (step > 0f ? (wanted - reached[sample - 1]) / step : 1f)) / (reached.Length - 1);
        }

        distanceTToT[^1] = 1f;
    }

    protected override void OnCreated() => Initialize();

    protected override void OnEdited()
    {
        Initialize();
        Bake();
    }

    private float ToCurve(float t)
    {
        if (!(t > 0f)) return 0f;
        if (t >= 1f) return 1f;
        var table = DistanceTToT;
        var along = (table.Length - 1) * t;
        var entry = Math.Min((int)along, table.Length - 2);
        return table[entry] + Math.Clamp(along - entry, 0f, 1f) * (table[entry + 1] - table[entry]);
    }
}
