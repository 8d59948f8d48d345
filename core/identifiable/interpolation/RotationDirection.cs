/*
 * Gives the two directions opposite signs, so negating one yields the other.
 */
namespace QuenbyCore.Identifiable;

public enum RotationDirection
{
    Clockwise = 1,
    CounterClockwise = -1,
}
