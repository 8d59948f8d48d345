using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// One hop: straight over the ground, and in height a parabola from the origin over the apex onto the destination. Whoever
/// jumps moves the progress on and ends the hop.
/// </summary>
public struct Jump
{
    /// <summary>A hop on the spot ends, too.</summary>
    private const float ShortestWay = 0.01f;

    public Vector3 origin;
    public Vector3 destination;

    /// <summary>How high the hop goes above its origin.</summary>
    public float height;

    /// <summary>Looks along the hop.</summary>
    public Quaternion playerRotation;

    public ExtendedCurve? interpolation;
    public Action? onCompletedCallback;

    /// <summary>Kept for the one who jumps.</summary>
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

    /// <summary>One that flies at so many metres a second, measured straight. Without a curve it is even.</summary>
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

    /// <summary>The height above the origin alone. The roots stay real also when the destination lies above the apex.</summary>
    public static float JumpHeightFunc(float t, float destinationY, float h)
    {
        var a = destinationY - 2f * h - 2f * MathF.Sqrt(MathF.Abs(h)) * MathF.Sqrt(MathF.Abs(destinationY - h));
        return a * t * t + (destinationY - a) * t;
    }

    /// <summary>Shows the way to developers.</summary>
    public static void GizmoJumpCurve(Vector3 origin, Vector3 destination, float height)
    {
        for (var i = 0; i < 20; i++)
            DebugLines.Draw(JumpLerp(origin, destination, height, i / 20f), JumpLerp(origin, destination, height, (i + 1) / 20f),
                Color.White);
    }

    /// <summary>Ends the hop. Who started it hears that once.</summary>
    public void InvokeCallback()
    {
        var callback = onCompletedCallback;
        onCompletedCallback = null;
        interpolation = null;
        callback?.Invoke();
    }
}
