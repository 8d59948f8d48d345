using System;
using Engine;

/// <summary>A marker on the map that moves along a route.</summary>
public class LoadScreenPlayerIndicator : Component
{
    public CanvasGroup? canvasGroup;

    /// <summary>Seconds that the marker needs for a whole route.</summary>
    public float moveDuration = 1.6f;

    public ExtendedCurve moveInterpolation = new();

    private float t;

    /// <summary>Position of the marker on the route, from 0 to 1.</summary>
    public virtual float T
    {
        get => t;
        set
        {
            t = value;
            UpdatePosition();
        }
    }

    /// <summary>Whether to show the marker at the end of the route at once.</summary>
    public bool instantMove { get; set; }

    public float Alpha
    {
        get => canvasGroup.OrNull()?.Alpha ?? 1f;
        set
        {
            if (canvasGroup.Exists()) canvasGroup.Alpha = value;
        }
    }

    public float MoveSpeed => 1f / Math.Max(moveDuration, 0.001f);
    public UIBezierTrailRenderer? BezierRenderer { get; set; }

    public void UpdatePosition()
    {
        if (BezierRenderer.OrNull() is not { bezierLine: { } line } way) return;
        Transform.Position = line.GetDistanceNormalizedPosition(!instantMove ? t : way.Reversed ? 0f : 1f);
    }

    protected override void OnReset() => canvasGroup = Get<CanvasGroup>();
}
