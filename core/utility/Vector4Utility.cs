/*
 * Moves and smooths four-component vectors, also on behalf of Vector3Utility. SmoothDamp chooses
 * between the spring calculation and plain movement at constant speed, and the overloads with a
 * Clock only supply its delta time.
 */
using Engine;

namespace QuenbyCore.Utility;

public static class Vector4Utility
{
    public static readonly Vector4 one = new(1f, 1f, 1f, 1f);
    public static readonly Vector4 zero;

    public static Vector4 Inverse(Vector4 a) =>
        new(MathUtility.Inverse(a.x), MathUtility.Inverse(a.y), MathUtility.Inverse(a.z), MathUtility.Inverse(a.w));

    public static Vector4 InverseScale(Vector4 a, Vector4 b)
    {
        var inverse = Inverse(b);
        return new Vector4(a.x * inverse.x, a.y * inverse.y, a.z * inverse.z, a.w * inverse.w);
    }

    public static float SquaredDistance(Vector4 a, Vector4 b) => (a - b).SqrLength;

    /// <summary>Moves towards the target at the given speed. A negative speed moves away from it.</summary>
    public static Vector4 MoveTowards(Vector4 current, Vector4 target, float speed, float deltaTime)
    {
        var step = speed * deltaTime;
        var way = target - current;
        var sqrDistance = way.SqrLength;
        // Landing exactly on the target avoids overshooting, and the test for 0 avoids dividing by
        // a zero length below. A negative step must be excluded, because its square is positive:
        // at distance 1, a step of -2 would otherwise jump to the target.
        if (sqrDistance == 0f || (step >= 0f && sqrDistance <= step * step)) return target;
        return current + way / way.Length * step;
    }

    public static Vector4 MoveTowards(Vector4 current, Vector4 target, float speed, Clock clock) =>
        MoveTowards(current, target, speed, clock.GetDeltaTime());

    /// <summary>Moves towards the target like a critically damped spring. With a smoothing time of 0 it moves at maximum speed.</summary>
    public static Vector4 SmoothDamp(Vector4 current, Vector4 target, ref Vector4 velocity, float smoothTime, float maxSpeed,
        float deltaTime)
    {
        smoothTime = MathUtility.Safe(smoothTime);
        // Plain movement leaves the velocity as it was.
        return smoothTime > 0f ? SmoothDampInternal(current, target, ref velocity, smoothTime, maxSpeed, deltaTime)
            : MoveTowards(current, target, maxSpeed, deltaTime);
    }

    public static Vector4 SmoothDamp(Vector4 current, Vector4 target, ref Vector4 velocity, float smoothTime, float maxSpeed,
        Clock clock) =>
        SmoothDamp(current, target, ref velocity, smoothTime, maxSpeed, clock.GetDeltaTime());

    public static Vector4 SmoothDampInternal(Vector4 current, Vector4 target, ref Vector4 velocity, float smoothTime, float maxSpeed,
        float deltaTime)
    {
        var (omega, decay, furthest) = MathUtility.SmoothingFactors(smoothTime, maxSpeed, deltaTime);
        // The offset points from the target to the current position. Limiting its length keeps a
        // distant target from pulling too hard.
        var change = ClampMagnitude(current - target, furthest);
        var step = (velocity + change * omega) * deltaTime;
        // Needs the step made from the old velocity, so it must come after that line.
        velocity = (velocity - step * omega) * decay;
        // If the offset was shortened, current - change is a nearer, temporary goal: with current
        // 10, target 0 and a limit of 4, it is 6.
        var output = current - change + (change + step) * decay;
        // Not positive while the output hasn't passed the target. From 0 to 10, an output of 8
        // gives 10 * -2 = -20 and is returned, but 11 gives 10 and is replaced by the target.
        if (Vector4.Dot(target - current, output - target) <= 0f) return output;
        // Prevents overshooting.
        velocity = zero;
        return target;
    }

    public static Vector4 ClampMagnitude(Vector4 vector, float maxLength)
    {
        var length = vector.Length;
        if (length <= maxLength) return vector;
        // Very short vectors become zero instead of being divided by a tiny length.
        return length > 1e-5f ? vector / length * maxLength : zero;
    }
}
