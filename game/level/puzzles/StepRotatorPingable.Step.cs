using System;

public partial class StepRotatorPingable
{
    /// <summary>An angle on which the rotator rests, and what happens there.</summary>
    [Serializable]
    public sealed class Step : IComparable<Step>
    {
        public float angle;
        public BehaviourTriggerCollection triggers = new("Angle Reached");

        public int CompareTo(Step? other) => other is null ? 1 : angle.CompareTo(other.angle);
    }
}
