using System;

namespace QuenbyCore.Utility;

/// <summary>Moves numbers and angles towards a target independently of the frame rate.</summary>
public static partial class MathUtility
{
    /// <summary>Moves towards the target by at most the given step. A negative step counts as 0.</summary>
    public static float MoveTowards(float current, float target, float maxDelta)
    {
        maxDelta = ClampPositiveOrZero(maxDelta);
        return MathF.Abs(target - current) <= maxDelta ? target : current + (target >= current ? maxDelta : -maxDelta);
    }

    public static float MoveTowards(float current, float target, float speed, float time) =>
        MoveTowards(current, target, ZeroCheckingMultiply(Safe(speed), time));
    public static float MoveTowards(float current, float target, float speed, Clock clock) =>
        MoveTowards(current, target, speed, clock.GetDeltaTime());

    /// <summary>Moves an angle towards a target angle in the shorter direction. The result can lie outside 0 to 360.</summary>
    public static float MoveTowardsAngle(float current, float target, float maxDelta)
    {
        maxDelta = ClampPositiveOrZero(maxDelta);
        var delta = DeltaAngle(current, target);
        return -maxDelta < delta && delta < maxDelta ? target : MoveTowards(current, current + delta, maxDelta);
    }

    public static float MoveTowardsAngle(float current, float target, float speed, float deltaTime) =>
        MoveTowardsAngle(ModAngle(current), ModAngle(target), ZeroCheckingMultiply(Safe(speed), deltaTime));

    public static float MoveTowardsAngle(float current, float target, float speed, Clock clock) =>
        MoveTowardsAngle(current, target, speed, clock.GetDeltaTime());

    /// <summary>Moves towards the target like a critically damped spring. With a smoothing time of 0 it moves at maximum speed.</summary>
    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float maxSpeed, float deltaTime)
    {
        smoothTime = Safe(smoothTime);
        return smoothTime > 0f ? Smooth(current, target, ref velocity, smoothTime, Safe(maxSpeed), Safe(deltaTime))
            : MoveTowards(current, target, maxSpeed, deltaTime);
    }

    public static float SmoothDamp(float current, float target, ref float velocity, float smoothTime, float maxSpeed, Clock clock) =>
        SmoothDamp(current, target, ref velocity, smoothTime, maxSpeed, clock.GetDeltaTime());

    public static float SmoothDampAngle(float current, float target, ref float velocity, float smoothTime, float maxSpeed, float deltaTime)
    {
        smoothTime = Safe(smoothTime);
        return smoothTime > 0f ? SafeSmoothDampAngle(current, target, ref velocity, smoothTime, maxSpeed, deltaTime)
            : MoveTowardsAngle(current, target, maxSpeed, deltaTime);
    }

    public static float SmoothDampAngle(float current, float target, ref float velocity, float smoothTime, float maxSpeed, Clock clock) =>
        SmoothDampAngle(current, target, ref velocity, smoothTime, maxSpeed, clock.GetDeltaTime());

    public static float SafeSmoothDampAngle(float current, float target, ref float velocity, float smoothTime, float maxSpeed,
        float deltaTime)
    {
        current = ModAngle(current);
        return Smooth(current, current + DeltaAngle(current, ModAngle(target)), ref velocity, smoothTime, Safe(maxSpeed), Safe(deltaTime));
    }

    private static float Smooth(float current, float target, ref float velocity, float smoothTime, float maxSpeed, float deltaTime)
    {
        var (omega, decay, furthest) = SmoothingFactors(smoothTime, maxSpeed, deltaTime);
        var change = current - target;
        // Math.Clamp would throw if the maximum speed is negative.
        change = change < -furthest ? -furthest : change > furthest ? furthest : change;
        var step = (velocity + omega * change) * deltaTime;
        velocity = (velocity - omega * step) * decay;
        var output = current - change + (change + step) * decay;
        if ((target - current) * (output - target) <= 0f) return output;
        // Prevents overshooting.
        velocity = 0f;
        return target;
    }

    /// <summary>
    /// Returns the spring's stiffness, the fraction of the distance that remains after the step, and the maximum distance that is taken
    /// into account.
    /// </summary>
    internal static (float Omega, float Decay, float Furthest) SmoothingFactors(float smoothTime, float maxSpeed, float deltaTime)
    {
        smoothTime = MathF.Max(smoothTime, 0.0001f);
        var omega = 2f / smoothTime;
        var x = omega * deltaTime;
        return (omega, 1f / (1f + x + 0.48f * x * x + 0.235f * x * x * x), maxSpeed * smoothTime);
    }
}
