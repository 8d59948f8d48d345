using System;
using Engine;

/// <summary>Shape of a camera shake: horizontal and vertical offset in units, over time in seconds.</summary>
[Serializable]
public sealed class CameraShake
{
    public Curve xCurve = new();
    public Curve yCurve = new();

    public Vector2 Evaluate(float time) => new(xCurve.Evaluate(time), yCurve.Evaluate(time));
}
