using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// A jump in a straight line over the ground, with a parabola as its height. The component that uses it advances and ends the jump.
/// </summary>
public struct Jump
{
    /// <summary>Minimum length of a jump in metres for the calculation of its speed, so that a jump on the spot also ends.</summary>
    private const float ShortestWay = 0.01f;

    public Vector3 origin;
    public Vector3 destination;

    /// <summary>Height of the apex above the origin.</summary>
    public float height;

    /// <summary>The hero's rotation when he faces the direction of the jump.</summary>
    public Quaternion playerRotation;

    public ExtendedCurve? interpolation;
    public Action? onCompletedCallback;

    /// <summary>Progress per second, where 1 is the whole jump.</summary>
    public float speed;

    public Jump(Vector3 origin, Vector3 destination, float height, float speed, Action? onCompletedCallback)
        : this(origin, destination, height, speed, new ExtendedCurve(Interpolation.Linear), onCompletedCallback)
    {
    }

    public Jump(Vector3 origin, Vector3 destination, float height, float speed, ExtendedCurve? interpolation, Action? onCompletedCallback)
    {
        this.origin = origin;
        this.destination = destination;
        this.height = height;
        this.speed = speed;
        this.interpolation = interpolation;
        this.onCompletedCallback = onCompletedCallback;
        playerRotation = Quaternion.LookRotation((destination - origin).x0z());
    }

    /// <summary>
    /// Creates a jump that takes as long as a straight movement at the given speed. Without a curve, the speed is constant.
    /// </summary>
    public static Jump Over(Vector3 origin, Vector3 destination, float height, float metresPerSecond, ExtendedCurve? interpolation,
        Action? onCompletedCallback) =>
        new(origin, destination, height, metresPerSecond / MathF.Max(Vector3.Distance(origin, destination), ShortestWay), interpolation,
            onCompletedCallback);

    public readonly Vector3 JumpLerp(float t) => JumpLerp(origin, destination, height, interpolation?.Get(t) ?? t);

    public static Vector3 JumpLerp(Vector3 origin, Vector3 destination, float height, float t)
    {
        t = Math.Clamp(t, 0f, 1f);
        var position = Vector3.LerpUnclamped(origin, destination, t);
        position.y = origin.y + JumpHeightFunc(t, destination.y - origin.y, height);
        return position;
    }

    /// <summary>
    /// Returns the height above the origin, at a progress from 0 to 1. Also valid if the destination is higher than the apex.
    /// </summary>
    public static float JumpHeightFunc(float t, float destinationY, float h)
    {
        var a = destinationY - 2f * h - 2f * MathF.Sqrt(MathF.Abs(h)) * MathF.Sqrt(MathF.Abs(destinationY - h));
        return a * t * t + (destinationY - a) * t;
    }

    /// <summary>Draws the path of a jump with debug lines.</summary>
    public static void GizmoJumpCurve(Vector3 origin, Vector3 destination, float height)
    {
        for (var i = 0; i < 20; i++)
            DebugLines.Draw(JumpLerp(origin, destination, height, i / 20f), JumpLerp(origin, destination, height, (i + 1) / 20f),
                Color.White);
    }

    /// <summary>Ends the jump and calls the callback. Later calls have no effect.</summary>
    public void InvokeCallback()
    {
        var callback = onCompletedCallback;
        onCompletedCallback = null;
        interpolation = null;
        callback?.Invoke();
    }
}
