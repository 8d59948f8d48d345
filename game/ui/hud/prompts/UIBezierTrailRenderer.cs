using Engine;

/// <summary>A dotted way on a map, shown up to a point.</summary>
public sealed class UIBezierTrailRenderer : Component, ITInterpolatee
{
    public BezierLine? bezierLine;

    public float T { get; set; }

    /// <summary>Drawn from its end.</summary>
    public bool Reversed { get; set; }

    public void Initialize(bool hidePoints)
    {
    }
}
