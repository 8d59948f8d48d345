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

    /// <summary>Picks a start and a direction in the system's own space.</summary>
    internal readonly void Pick(RandomSource random, out Vector3 position, out Vector3 direction)
    {
        direction = Vector3.Forward;
        position = default;
        switch (kind)
        {
            case ParticleShapeKind.Sphere:
                position = random.InsideUnitSphere * radius;
                direction = position.SqrLength > 0f ? position.Normalized : random.OnUnitSphere;
                break;
            case ParticleShapeKind.Cone:
                var place = random.InsideUnitCircle;
                position = new Vector3(place.x * radius, place.y * radius);
                // What starts at the rim leaves at the full angle.
                var spread = MathF.Tan(Angles.ToRadians(Math.Clamp(angle, 0f, 89f)));
                direction = new Vector3(place.x * spread, place.y * spread, 1f).Normalized;
                break;
            case ParticleShapeKind.Box:
                position = new Vector3(random.Range(-0.5f, 0.5f) * boxSize.x, random.Range(-0.5f, 0.5f) * boxSize.y,
                    random.Range(-0.5f, 0.5f) * boxSize.z);
                break;
        }
    }
}
