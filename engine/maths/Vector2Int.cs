/*
 * Keeps grid and pixel coordinates exact: both == and Equals compare the integers without a
 * tolerance, so they agree with each other and with the hash code. The conversion to Vector2 is
 * implicit, but there is none back, so callers choose how to round.
 */
using System;
using System.Globalization;

namespace Engine;

/// <summary>Two integers: a cell of a grid or a size in pixels.</summary>
[Serializable]
public struct Vector2Int : IEquatable<Vector2Int>
{
    public int x;
    public int y;

    public Vector2Int(int x, int y)
    {
        this.x = x;
        this.y = y;
    }

    public static Vector2Int operator +(Vector2Int a, Vector2Int b) => new(a.x + b.x, a.y + b.y);
    public static Vector2Int operator -(Vector2Int a, Vector2Int b) => new(a.x - b.x, a.y - b.y);
    public static Vector2Int operator *(Vector2Int a, int factor) => new(a.x * factor, a.y * factor);
    public static bool operator ==(Vector2Int a, Vector2Int b) => a.x == b.x && a.y == b.y;
    public static bool operator !=(Vector2Int a, Vector2Int b) => !(a == b);

    /// <summary>
    /// Floats hold every integer only up to 16,777,216; beyond that, the conversion can round, for
    /// example 16,777,217 to 16,777,216.
    /// </summary>
    public static implicit operator Vector2(Vector2Int value) => new(value.x, value.y);

    public readonly bool Equals(Vector2Int other) => this == other;
    public override readonly bool Equals(object? other) => other is Vector2Int vector && Equals(vector);
    public override readonly int GetHashCode() => HashCode.Combine(x, y);
    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x}, {y})");
}
