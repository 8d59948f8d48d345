using System;

namespace Engine;

/// <summary>The area in which particles are emitted, and their initial direction.</summary>
[Serializable]
public struct ParticleShape
{
    public ParticleShapeKind kind;
    public float radius;

    /// <summary>Maximum angle between a cone's axis and the particles' direction, in degrees.</summary>
    public float angle;

    public Vector3 boxSize;

    /// <summary>Emits from the object's centre along its forward axis.</summary>
    public static ParticleShape Point => default;

    /// <summary>Emits from anywhere in a sphere, outwards.</summary>
    public static ParticleShape Sphere(float radius) => new() { kind = ParticleShapeKind.Sphere, radius = radius };

    /// <summary>Emits from a disc along the forward axis, with directions that spread up to the given angle in degrees.</summary>
    public static ParticleShape Cone(float angle, float radius) => new() { kind = ParticleShapeKind.Cone, angle = angle, radius = radius };

    /// <summary>Emits from anywhere in a box, along the forward axis.</summary>
    public static ParticleShape Box(Vector3 size) => new() { kind = ParticleShapeKind.Box, boxSize = size };

    /// <summary>Chooses a random initial position and direction in the system's local space.</summary>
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
                // The angle increases from the centre to the rim, where it reaches its maximum.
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
