using System;

/// <summary>An angle at which a rotator stops, and the signal sent there.</summary>
[Serializable]
public class Step : IComparable<Step>
{
    public float angle;
    public BehaviourTriggerCollection triggers = new("Angle Reached");

    public int CompareTo(Step? other) => other is null ? 1 : angle.CompareTo(other.angle);
}
