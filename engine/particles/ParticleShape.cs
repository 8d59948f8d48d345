using System;

namespace Engine;

/// <summary>Where particles appear around the system, and which way they leave.</summary>
[Serializable]
public struct ParticleShape
{
    public ParticleShapeKind kind;
    public float radius;

    /// <summary>How far a cone opens, in degrees from its axis.</summary>
    public float angle;

    public Vector3 boxSize;

    /// <summary>From the middle of the system's object, leaving along its forward axis.</summary>
    public static ParticleShape Point => default;

    /// <summary>Inside a ball, leaving outwards.</summary>
    public static ParticleShape Sphere(float radius) => new() { kind = ParticleShapeKind.Sphere, radius = radius };

    /// <summary>From a disc, leaving along the forward axis within an angle.</summary>
    public static ParticleShape Cone(float angle, float radius) => new() { kind = ParticleShapeKind.Cone, angle = angle, radius = radius };

    /// <summary>Inside a box, leaving along the forward axis.</summary>
    public static ParticleShape Box(Vector3 size) => new() { kind = ParticleShapeKind.Box, boxSize = size };
}
