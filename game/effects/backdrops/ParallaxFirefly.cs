using System;
using Engine;

/// <summary>A firefly that flutters around a slowly drifting point.</summary>
public sealed class ParallaxFirefly : ParallaxObject
{
    public bool useRandomDirection = true;
    public float flutterScale = 0.1f;
    public float flutterSpeed = 1f;

    /// <summary>
    /// Distance of the firefly from the point around which it flutters. The curve is evaluated at random positions from 0 to 2 pi.
    /// </summary>
    public Curve movementCurve = new();

    private Vector3 anchor;
    private Vector3 flutter;

    protected override void OnStart()
    {
        if (useRandomDirection)
        {
            var way = new Vector3(SharedRandom.Value - 0.5f, SharedRandom.Value - 0.5f, 0f).Normalized;
            direction = way * (0.5f + 0.5f * SharedRandom.Value);
        }

        anchor = Transform.LocalPosition;
        base.OnStart();
    }

    protected override void Move()
    {
        anchor += direction * (Time.Delta * speed * Narrow);
        var t = (animationOffset * 300f + Time.Now * Narrow) * flutterSpeed;
        flutter = new Vector3(Sway(t, 0f), Sway(0f, t), 0f);
        Transform.LocalPosition = anchor + flutter;
    }

    protected override void GotKilled() => anchor = Transform.LocalPosition - flutter;
    protected override void ParentGotSet() => anchor = Transform.LocalPosition - flutter;

    private float Sway(float x, float y) => movementCurve.Evaluate(PerlinNoise.At(x, y) * MathF.Tau) * flutterScale;
}
