using System;
using Engine;

/// <summary>Somebody on the map, who walks along a way.</summary>
public class LoadScreenPlayerIndicator : Component
{
    public CanvasGroup? canvasGroup;

    /// <summary>Seconds for a whole way.</summary>
    public float moveDuration = 1.6f;

    public ExtendedCurve moveInterpolation = new();

    private float t;

    /// <summary>His place on the way, from 0 to 1.</summary>
    public virtual float T
    {
        get => t;
        set
        {
            t = value;
            UpdatePosition();
        }
    }

    /// <summary>He stands at the way's end, wherever he has got to.</summary>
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
