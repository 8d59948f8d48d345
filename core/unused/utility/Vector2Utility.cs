/*
 * Offers constants, component-wise inverses and distances, and passes movements on to
 * Vector4Utility through the implicit conversions between Vector2 and Vector4. The overloads with
 * a Clock only fetch its delta time and call the ones that take a number.
 */
using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Helpers for two-dimensional vectors. Movements use <see cref="Vector4Utility"/> with the other components set to 0.</summary>
public static class Vector2Utility
{
    public static readonly Vector2 down = new(0f, -1f);
    public static readonly Vector2 left = new(-1f, 0f);
    public static readonly Vector2 one = new(1f, 1f);
    public static readonly Vector2 right = new(1f, 0f);
    public static readonly Vector2 up = new(0f, 1f);
    /// <summary>
    /// Without an initializer, the struct keeps its default, (0, 0).
    /// </summary>
    public static readonly Vector2 zero;

    public static Vector2 Inverse(Vector2 a) => new(MathUtility.Inverse(a.x), MathUtility.Inverse(a.y));
    /// <summary>
    /// Multiplies each component of a by what MathUtility.Inverse returns for the same component of
    /// b.
    /// </summary>
    public static Vector2 InverseScale(Vector2 a, Vector2 b) => Vector2.Scale(a, Inverse(b));
    /// <summary>
    /// Saves the square root; compare the result with a squared limit, such as 25 for a distance of
    /// 5.
    /// </summary>
    public static float SquaredDistance(Vector2 a, Vector2 b) => (a - b).SqrLength;
    public static Vector2 MoveTowards(Vector2 current, Vector2 target, float speed, float deltaTime) =>
        Vector4Utility.MoveTowards(current, target, speed, deltaTime);
    public static Vector2 MoveTowards(Vector2 current, Vector2 target, float speed, Clock clock) =>
        MoveTowards(current, target, speed, clock.GetDeltaTime());

    public static Vector2 SmoothDamp(Vector2 current, Vector2 target, ref Vector2 velocity, float smoothTime, float maxSpeed,
        float deltaTime)
    {
        // A ref argument must have exactly the parameter's type, so the velocity goes through a
        // Vector4 and is written back afterwards; otherwise the next step would start from the old
        // velocity.
        Vector4 wide = velocity;
        var result = Vector4Utility.SmoothDamp(current, target, ref wide, smoothTime, maxSpeed, deltaTime);
        velocity = wide;
        return result;
    }

    public static Vector2 SmoothDamp(Vector2 current, Vector2 target, ref Vector2 velocity, float smoothTime, float maxSpeed,
        Clock clock) =>
        SmoothDamp(current, target, ref velocity, smoothTime, maxSpeed, clock.GetDeltaTime());

    /// <summary>Maps the square from -1 to 1 to the unit circle, as needed for analogue sticks.</summary>
    public static Vector2 ConvertSquareToCircle(Vector2 input) => new(
        input.x * MathF.Sqrt(1f - input.y * input.y / 2f),
        input.y * MathF.Sqrt(1f - input.x * input.x / 2f));
}
