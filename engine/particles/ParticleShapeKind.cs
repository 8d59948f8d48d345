/*
 * Selects how ParticleShape.Pick chooses a particle's initial position and direction.
 */
namespace Engine;

public enum ParticleShapeKind
{
    Point,
    Sphere,
    Cone,
    Box,
}
