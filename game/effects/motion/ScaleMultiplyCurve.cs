/*
 * Multiplies the initial scale, not the current one, so that the factors don't accumulate. A curve
 * value of 1 gives the initial size.
 */
using Engine;

/// <summary>Scales an object continuously along a curve.</summary>
public sealed class ScaleMultiplyCurve : Component
{
    public Curve curve = new();
    public float speed = 1f;
    public float offset;

    private Vector3 start;

    protected override void OnStart() => start = Transform.LocalScale;
    protected override void OnFrame() => Transform.LocalScale = start * curve.Evaluate(speed * (Time.Now + offset));
}
