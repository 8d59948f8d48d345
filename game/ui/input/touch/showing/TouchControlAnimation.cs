using System;
using Engine;

/// <summary>One way in which a control grows and shrinks.</summary>
[Serializable]
public sealed class TouchControlAnimation
{
    public TouchControlAnimationType Type;

    /// <summary>The larger one wins.</summary>
    public int Priority;

    /// <summary>Seconds for one round.</summary>
    public float Duration = 1f;

    public Curve sizeCurve = Curve.Constant(1f);
}
