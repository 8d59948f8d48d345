using System;
using Engine;

public sealed partial class PlayerFight
{
    /// <summary>A hit that lands as soon as the blade gets there. A blow hits everybody once.</summary>
    public readonly struct Hit(float timeStamp, RayHit raycastHit, IHarmable harmable, int hitState) : IEquatable<Hit>
    {
        public float TimeStamp => timeStamp;
        public RayHit RaycastHit => raycastHit;
        public IHarmable Harmable => harmable;

        /// <summary>1 to 3 for the blows of a combo, 4 for the spin.</summary>
        public int HitState => hitState;

        public bool Equals(Hit other) => ReferenceEquals(harmable, other.Harmable) && hitState == other.HitState;
        public override bool Equals(object? other) => other is Hit hit && Equals(hit);
        public override int GetHashCode() => harmable.GetHashCode();
    }
}
