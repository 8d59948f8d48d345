using System;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>How long a transition of a controller lasts, which a running animator does not tell.</summary>
[Serializable]
public class AnimatorTransition : IEquatable<AnimatorTransition>
{
    /// <summary>The hash of the transition's name.</summary>
    public int transitionID;

    /// <summary>A fraction of the origin state; 1 is all of it.</summary>
    public float transitionNormalizedDuration;

    public AnimatorTransition()
    {
    }

    public AnimatorTransition(int transitionID, float transitionNormalizedDuration)
    {
        this.transitionID = transitionID;
        this.transitionNormalizedDuration = MathUtility.ClampPositiveOrZero(transitionNormalizedDuration);
    }

    public bool Equals(AnimatorTransition? other) =>
        other is not null && transitionID == other.transitionID && transitionNormalizedDuration.Equals(other.transitionNormalizedDuration);

    public override bool Equals(object? obj) => Equals(obj as AnimatorTransition);
    public override int GetHashCode() => HashCode.Combine(transitionID, transitionNormalizedDuration);
}
