using System;
using Engine;

/// <summary>How the arc of one kind of blow comes and goes. Times are in seconds after the blow began.</summary>
[Serializable]
public sealed class AttackTrailValues
{
    public string name = "Values";

    /// <summary>When it is seen first, and for how long.</summary>
    public float animOffset;

    public float animLength;

    // Over its own time, 0 to 1.
    public Curve radius = Curve.Constant(1f);
    public Curve length = Curve.Constant(1f);
    public Curve alpha = Curve.Constant(1f);

    /// <summary>After so long it stays where the blow was.</summary>
    public float detachTime;

    public Vector3 rotation;
}
