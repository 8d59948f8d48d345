using System;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>The duration of an animator transition, which the running animator doesn't provide.</summary>
[Serializable]
public class AnimatorTransition : IEquatable<AnimatorTransition>
{
    /// <summary>The hash of the transition's name.</summary>
    public int transitionID;

    /// <summary>Duration as a fraction of the source state's length.</summary>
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
