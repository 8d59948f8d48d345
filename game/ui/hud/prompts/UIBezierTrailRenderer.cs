using System;
using System.Globalization;
using Engine;

/// <summary>A route on a map, drawn point by point up to the current progress. Runs in real time.</summary>
public sealed class UIBezierTrailRenderer : Component, ITInterpolatee
{
    private const float Ahead = 0.01f;

    public BezierLine? bezierLine;
    public SceneObject? pointTemplate;

    /// <summary>Distance between two points, in the units of the line.</summary>
    public float preferredDistance = 28f;

    /// <summary>Seconds in which one point fades in.</summary>
    public float fadeDuration = 0.03f;

    /// <summary>Whether the points are rotated in the direction of the route.</summary>
    public bool rotate;

    private CanvasGroup[] points = [];
    private bool hidePoints;
    private float t;
    private float rendererT;
    private float rendererTargetT;

    public float T
    {
        get => t;
        set
        {
            if (points.Length == 0) Initialize(hidePoints: false);
            t = value;
            // Rounded down, so that only complete points are drawn.
            rendererTargetT = MathF.Floor((points.Length - 1) * value) / (points.Length - 1);
        }
    }

    /// <summary>Whether the route is drawn from its end.</summary>
    public bool Reversed { get; set; }

    public bool IsDone => rendererT >= 1f;

    /// <summary>The number of points that the trail has already reached, including hidden points.</summary>
    public int ShownPoints => (int)(rendererT * points.Length);

    public float LineFadeDuration => fadeDuration * points.Length;
    public float LineFadeSpeed => 1f / LineFadeDuration;

    public void Initialize(bool hidePoints)
    {
        this.hidePoints = hidePoints;
        if (!bezierLine.Exists() || !pointTemplate.Exists()) return;
        points = new CanvasGroup[Math.Max((int)MathF.Round(bezierLine.BakedDistance / preferredDistance) + 1, 2)];
        for (var i = 0; i < points.Length; i++) points[i] = MakePoint(i, (float)i / (points.Length - 1));
    }

    protected override void OnFrame()
    {
        if (rendererT == rendererTargetT) return;
        rendererT = QuenbyCore.Utility.MathUtility.MoveTowards(rendererT, rendererTargetT, LineFadeSpeed, Time.UnscaledDelta);
        ShowPoints();
    }

    private CanvasGroup MakePoint(int index, float place)
    {
        var point = new SceneObject(index.ToString("0000", CultureInfo.InvariantCulture), typeof(RectTransform)).Add<CanvasGroup>();
        point.Transform.SetParent(Transform, keepWorldPlacement: false);
        var picture = pointTemplate!.Copy();
        picture.Name = pointTemplate!.Name;
        picture.SetActive(true);
        picture.Transform.SetParent(point.Transform, keepWorldPlacement: false);
        point.Alpha = 0f;
        point.Transform.Position = bezierLine!.GetDistanceNormalizedPosition(place);
        point.Transform.LocalScale = Vector3.One;
        if (rotate) point.Transform.Rotation = Quaternion.Euler(0f, 0f, AngleAt(place));
        return point;
    }

    /// <summary>
    /// Returns the angle between the route and the vertical axis, in degrees. Opposite directions give the same angle, because the dots of
    /// the route are symmetrical.
    /// </summary>
    private float AngleAt(float place)
    {
        var from = Math.Min(place, 1f - Ahead);
        var way = bezierLine!.GetDistanceNormalizedPosition(from + Ahead) - bezierLine.GetDistanceNormalizedPosition(from);
        if (way.x < 0f) way = -way;
        return MathF.Atan2(-way.x, way.y) * 180f / MathF.PI;
    }

    private void ShowPoints()
    {
        for (var i = 0; i < points.Length; i++)
        {
            var shown = i == 0 ? (rendererT > 0f ? 1f : 0f) : Math.Clamp(rendererT * (points.Length - 1) - i + 1f, 0f, 1f);
            points[Reversed ? points.Length - 1 - i : i].Alpha = hidePoints ? 0f : shown;
        }
    }
}
