using System;

/// <summary>A point of a line that sends signals when an object travels past it.</summary>
[Serializable]
public sealed class BezierLineActivationPoint : IComparable<BezierLineActivationPoint>
{
    /// <summary>The travel progress at the point, 0 to 1.</summary>
    public float targetT;

    public BezierLineActivationMode activationMode;
    public BehaviourTriggerCollection triggers = new("T Value Reached");

    public int CompareTo(BezierLineActivationPoint? other) => other is null ? 1 : targetT.CompareTo(other.targetT);
}
