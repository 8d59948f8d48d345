using System;

namespace QuenbyCore.Utility;

/// <summary>Angles in degrees.</summary>
public static partial class MathUtility
{
    public const float ANGLE_360 = 360f;

    /// <summary>Returns the shortest rotation from a to b, in the range [-180, 180).</summary>
    public static float SignedDeltaAngle(float a, float b) => Repeat(b - a + 180f) - 180f;

    public static float UnsignedDeltaAngle(float a, float b)
    {
        var difference = MathF.Abs(a - b) % ANGLE_360;
        return difference > 180f ? ANGLE_360 - difference : difference;
    }

    /// <summary>Returns the equivalent angle between -180 and 180; 180 is unchanged.</summary>
    public static float NormalizeSignedAngle(float angle) => angle == 180f ? 180f : Repeat(angle + 180f) - 180f;

    /// <summary>Returns the equivalent angle in the range [0, 360).</summary>
    public static float ModAngle(float angle) => Mod(angle, ANGLE_360);

    /// <summary>Returns the rotation from the current angle to the target in the positive direction, in the range [0, 360).</summary>
    public static float DeltaPositiveAngle(float current, float target) => Mod(target - current, ANGLE_360);

    /// <summary>Returns the rotation from the current angle to the target in the negative direction, in the range (-360, 0].</summary>
    public static float DeltaNegativeAngle(float current, float target) => (DeltaPositiveAngle(current, target) - ANGLE_360) % ANGLE_360;

    public static bool IsApproxDegrees(float a, float b, float maxDifference = 0.5f) => MathF.Abs(DeltaAngle(a, b)) <= maxDifference;

    private static float Repeat(float angle) => Math.Clamp(angle - MathF.Floor(angle / ANGLE_360) * ANGLE_360, 0f, ANGLE_360);

    /// <summary>Returns the shortest rotation from a to b, in the range (-180, 180].</summary>
    internal static float DeltaAngle(float a, float b)
    {
        var delta = Repeat(b - a);
        return delta > 180f ? delta - ANGLE_360 : delta;
    }
}
