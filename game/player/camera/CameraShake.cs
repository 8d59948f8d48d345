using System;
using Engine;

/// <summary>How the picture shakes: its way to the right and up, in units over seconds.</summary>
[Serializable]
public sealed class CameraShake
{
    public Curve xCurve = new();
    public Curve yCurve = new();

    public Vector2 Evaluate(float time) => new(xCurve.Evaluate(time), yCurve.Evaluate(time));
}
