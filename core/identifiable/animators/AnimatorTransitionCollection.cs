/*
 * Wraps an array of transitions as one serializable, indexable object that is compared through its
 * array.
 */
using System;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>The transitions of one animator layer.</summary>
[Serializable]
public class AnimatorTransitionCollection : IEquatable<AnimatorTransitionCollection>
{
    public AnimatorTransition[] transitions = [];

    public int Length => transitions.Length;

    public AnimatorTransition this[int index]
    {
        get => transitions[index];
        set => transitions[index] = value;
    }

    public bool Equals(AnimatorTransitionCollection? other) => other is not null && ArrayUtility.Equals(transitions, other.transitions);
    public override bool Equals(object? obj) => Equals(obj as AnimatorTransitionCollection);
    /// <summary>
    /// Equal arrays have equal lengths, so this agrees with Equals. Different collections of 3
    /// transitions share the hash 3.
    /// </summary>
    public override int GetHashCode() => transitions.Length;
}
