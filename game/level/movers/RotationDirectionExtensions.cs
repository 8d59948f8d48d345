using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

internal static class RotationDirectionExtensions
{
    /// <summary>The degrees from one angle to another, turning only this way: 0 to 360, or 0 to -360.</summary>
    public static float Way(this RotationDirection direction, float from, float to) => direction == RotationDirection.CounterClockwise
        ? MathUtility.DeltaNegativeAngle(from, to)
        : MathUtility.DeltaPositiveAngle(from, to);
}
