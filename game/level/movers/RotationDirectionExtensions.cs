using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

internal static class RotationDirectionExtensions
{
    /// <summary>Returns the degrees from one angle to another when rotating only in this direction: 0 to 360, or 0 to -360.</summary>
    public static float Way(this RotationDirection direction, float from, float to) => direction == RotationDirection.CounterClockwise
        ? MathUtility.DeltaNegativeAngle(from, to)
        : MathUtility.DeltaPositiveAngle(from, to);
}
