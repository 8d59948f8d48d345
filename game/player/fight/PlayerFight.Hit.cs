using System;
using Engine;

public sealed partial class PlayerFight
{
    /// <summary>A hit that takes effect when the sword reaches the target. An attack hits each target only once.</summary>
    public readonly struct Hit(float timeStamp, RayHit raycastHit, IHarmable harmable, int hitState) : IEquatable<Hit>
    {
        public float TimeStamp => timeStamp;
        public RayHit RaycastHit => raycastHit;
        public IHarmable Harmable => harmable;

        /// <summary>The attack: 1 to 3 for the attacks of a combo, 4 for the spin attack.</summary>
        public int HitState => hitState;

        public bool Equals(Hit other) => ReferenceEquals(harmable, other.Harmable) && hitState == other.HitState;
        public override bool Equals(object? other) => other is Hit hit && Equals(hit);
        public override int GetHashCode() => harmable.GetHashCode();
    }
}
