/*
 * Wraps an int in which bit n stands for layer n, so a mask of 5 holds layers 0 and 2.
 */
using System;

namespace Engine;

/// <summary>A set of layers with one bit per layer. Converts to and from int.</summary>
[Serializable]
public struct LayerMask(int value) : IEquatable<LayerMask>
{
    public int value = value;

    /// <summary>
    /// The layer must be from 0 to 31, because C# shifts an int by only the low five bits of the
    /// count: 32 would test layer 0.
    /// </summary>
    public readonly bool Contains(int layer) => (value & (1 << layer)) != 0;

    public static implicit operator int(LayerMask mask) => mask.value;
    public static implicit operator LayerMask(int value) => new(value);
    public static bool operator ==(LayerMask a, LayerMask b) => a.value == b.value;
    public static bool operator !=(LayerMask a, LayerMask b) => a.value != b.value;

    public readonly bool Equals(LayerMask other) => value == other.value;
    public override readonly bool Equals(object? other) => other is LayerMask mask && Equals(mask);
    public override readonly int GetHashCode() => value;
}
