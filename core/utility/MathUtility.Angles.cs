using System;

namespace QuenbyCore.Utility;

/// <summary>Angles in degrees.</summary>
public static partial class MathUtility
{
    public const float ANGLE_360 = 360f;

    /// <summary>The shortest turn from a to b, from -180 up to but not including 180.</summary>
    public static float SignedDeltaAngle(float a, float b) => Repeat(b - a + 180f) - 180f;

    public static float UnsignedDeltaAngle(float a, float b)
    {
        var difference = MathF.Abs(a - b) % ANGLE_360;
        return difference > 180f ? ANGLE_360 - difference : difference;
    }

    /// <summary>The same direction between -180 and 180; 180 itself stays.</summary>
    public static float NormalizeSignedAngle(float angle) => angle == 180f ? 180f : Repeat(angle + 180f) - 180f;

    /// <summary>The same direction from 0 up to 360.</summary>
    public static float ModAngle(float angle) => Mod(angle, ANGLE_360);

    /// <summary>The turn that goes the positive way.</summary>
    public static float DeltaPositiveAngle(float current, float target) => Mod(target - current, ANGLE_360);

    /// <summary>The turn that goes the negative way.</summary>
    public static float DeltaNegativeAngle(float current, float target) => (DeltaPositiveAngle(current, target) - ANGLE_360) % ANGLE_360;

    public static bool IsApproxDegrees(float a, float b, float maxDifference = 0.5f) => MathF.Abs(DeltaAngle(a, b)) <= maxDifference;

    private static float Repeat(float angle) => Math.Clamp(angle - MathF.Floor(angle / ANGLE_360) * ANGLE_360, 0f, ANGLE_360);

    /// <summary>The shortest turn from a to b, from above -180 up to 180.</summary>
    internal static float DeltaAngle(float a, float b)
    {
        var delta = Repeat(b - a);
        return delta > 180f ? delta - ANGLE_360 : delta;
    }
}
