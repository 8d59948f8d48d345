/*
 * Normalises the direction on construction, so that the distance passed to GetPoint is a true
 * length along the ray.
 */
using System;

namespace Engine;

/// <summary>A ray with an origin and a direction of length 1.</summary>
public readonly struct Ray(Vector3 origin, Vector3 direction) : IEquatable<Ray>
{
    public Vector3 Origin { get; } = origin;
    /// <summary>
    /// A direction no longer than Vector3.ShortestDirection becomes zero, and GetPoint then returns
    /// the origin for any finite distance.
    /// </summary>
    public Vector3 Direction { get; } = direction.Normalized;

    public Vector3 GetPoint(float distance) => Origin + Direction * distance;

    public bool Equals(Ray other) => Origin.Equals(other.Origin) && Direction.Equals(other.Direction);
    public override bool Equals(object? other) => other is Ray ray && Equals(ray);
    public override int GetHashCode() => HashCode.Combine(Origin, Direction);
    public static bool operator ==(Ray a, Ray b) => a.Equals(b);
    public static bool operator !=(Ray a, Ray b) => !a.Equals(b);
    public override string ToString() => $"Origin: {Origin}, Dir: {Direction}";
}
