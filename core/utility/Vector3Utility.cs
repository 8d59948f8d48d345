/*
 * Offers fixed directions, component arithmetic and movement over time for three-dimensional
 * vectors. Movement and smoothing are delegated to Vector4Utility through conversions in both
 * directions, and the overloads with a Clock only look up its delta time first.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Helpers for three-dimensional vectors. Movements use <see cref="Vector4Utility"/> with the last component set to 0.</summary>
public static partial class Vector3Utility
{
    public static readonly Vector3 back = new(0f, 0f, -1f);
    public static readonly Vector3 down = new(0f, -1f, 0f);
    public static readonly Vector3 forward = new(0f, 0f, 1f);
    public static readonly Vector3 left = new(-1f, 0f, 0f);
    public static readonly Vector3 one = new(1f, 1f, 1f);
    public static readonly Vector3 right = new(1f, 0f, 0f);
    public static readonly Vector3 up = new(0f, 1f, 0f);
    /// <summary>
    /// Has no initializer because the default value of a struct already has 0 in its components.
    /// </summary>
    public static readonly Vector3 zero;

    public static Vector3 Inverse(Vector3 a) => new(MathUtility.Inverse(a.x), MathUtility.Inverse(a.y), MathUtility.Inverse(a.z));
    public static Vector3 InverseScale(Vector3 a, Vector3 b) => Vector3.Scale(a, Inverse(b));
    /// <summary>
    /// Compare the result with a squared limit: a distance of 3 gives 9.
    /// </summary>
    public static float SquaredDistance(Vector3 a, Vector3 b) => (a - b).SqrLength;
    public static float SquaredDistanceXZ(Vector3 a, Vector3 b) => SquareMagnitudeXZ(a - b);
    /// <summary>
    /// Ignores the height: (3, 7, 4) gives 25, and MagnitudeXZ gives 5.
    /// </summary>
    public static float SquareMagnitudeXZ(Vector3 v) => v.x * v.x + v.z * v.z;
    public static float MagnitudeXZ(Vector3 v) => MathF.Sqrt(SquareMagnitudeXZ(v));
    public static Vector3 MoveTowards(Vector3 current, Vector3 target, float speed, float deltaTime) =>
        Vector4Utility.MoveTowards(current, target, speed, deltaTime);
    public static Vector3 MoveTowards(Vector3 current, Vector3 target, float speed, Clock clock) =>
        MoveTowards(current, target, speed, clock.GetDeltaTime());

    /// <summary>
    /// The velocity carries over from one call to the next, so the caller must keep it between
    /// frames.
    /// </summary>
    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float maxSpeed,
        float deltaTime)
    {
        // A ref argument must match the parameter type exactly, so the velocity is copied into a
        // Vector4 and copied back after the call. Without copying back, the next call would start
        // from the old velocity.
        Vector4 wide = velocity;
        var result = Vector4Utility.SmoothDamp(current, target, ref wide, smoothTime, maxSpeed, deltaTime);
        velocity = wide;
        return result;
    }

    public static Vector3 SmoothDamp(Vector3 current, Vector3 target, ref Vector3 velocity, float smoothTime, float maxSpeed,
        Clock clock) =>
        SmoothDamp(current, target, ref velocity, smoothTime, maxSpeed, clock.GetDeltaTime());
}
