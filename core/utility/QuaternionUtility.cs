using System;
using Engine;

namespace QuenbyCore.Utility;

public static class QuaternionUtility
{
    public const float MIN_DOT = 0.99f;
    public static readonly Quaternion identity = Quaternion.Identity;

    /// <summary>Rotates towards the target at the given speed in degrees per second.</summary>
    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float rotationSpeed, float deltaTime)
    {
        var angle = Quaternion.Angle(from, to);
        return angle == 0f ? to : Quaternion.SlerpUnclamped(from, to, MathF.Min(MathUtility.Safe(rotationSpeed) * deltaTime / angle, 1f));
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float rotationSpeed, Clock clock) =>
        RotateTowards(from, to, rotationSpeed, clock.GetDeltaTime());

    /// <summary>
    /// Rotates towards the target like a critically damped spring. With a smoothing time of 0 it rotates at maximum speed.
    /// </summary>
    public static Quaternion SmoothTowards(Quaternion from, Quaternion to, ref float rotateVelocity, float rotationSmoothTime,
        float rotationSpeed, float deltaTime)
    {
        rotationSmoothTime = MathUtility.Safe(rotationSmoothTime);
        if (rotationSmoothTime <= 0f) return RotateTowards(from, to, rotationSpeed, deltaTime);
        var angle = Quaternion.Angle(from, to);
        // Called even if the rotations are equal, because the velocity must still decay.
        var left = MathUtility.SmoothDampAngle(angle, 0f, ref rotateVelocity, rotationSmoothTime, rotationSpeed, deltaTime);
        return angle == 0f ? to : Quaternion.SlerpUnclamped(from, to, MathF.Min((angle - left) / angle, 1f));
    }

    public static Quaternion SmoothTowards(Quaternion from, Quaternion to, ref float rotateVelocity, float rotationSmoothTime,
        float rotationSpeed, Clock clock) =>
        SmoothTowards(from, to, ref rotateVelocity, rotationSmoothTime, rotationSpeed, clock.GetDeltaTime());

    /// <summary>
    /// Returns whether the forward axes of both rotations are nearly parallel, in the same or in opposite directions. Roll is ignored.
    /// </summary>
    public static bool Approximately(Quaternion a, Quaternion b, float minDot = MIN_DOT) =>
        MathF.Abs(Vector3.Dot(a * Vector3Utility.forward, b * Vector3Utility.forward)) >= minDot;
}
