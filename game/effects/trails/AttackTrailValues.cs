using System;
using Engine;

/// <summary>The look of the arc for one type of attack.</summary>
[Serializable]
public sealed class AttackTrailValues
{
    public string name = "Values";

    /// <summary>
    /// Seconds from the start of the attack until the arc appears. The arc is then visible for <see cref="animLength"/> seconds.
    /// </summary>
    public float animOffset;

    public float animLength;

    // These curves define how the arc changes over its duration, from 0 to 1.
    public Curve radius = Curve.Constant(1f);
    public Curve length = Curve.Constant(1f);
    public Curve alpha = Curve.Constant(1f);

    /// <summary>Seconds after which the arc stays in place instead of moving with the hero.</summary>
    public float detachTime;

    public Vector3 rotation;
}
