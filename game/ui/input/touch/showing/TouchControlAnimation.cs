using System;
using Engine;

/// <summary>An animation that changes the size of a touch control.</summary>
[Serializable]
public sealed class TouchControlAnimation
{
    public TouchControlAnimationType Type;

    /// <summary>If two animations compete, the one with the higher value is played.</summary>
    public int Priority;

    /// <summary>Seconds for one cycle of the animation.</summary>
    public float Duration = 1f;

    public Curve sizeCurve = Curve.Constant(1f);
}
