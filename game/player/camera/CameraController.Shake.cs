using System;
using Engine;

/// <summary>Shakes the camera.</summary>
public partial class CameraController
{
    private bool isShaking;
    private ShakeTarget shakeTarget;

    /// <summary>Starts a camera shake, which replaces the current one.</summary>
    public void SetCameraShake(CameraShake shake, Component? sender)
    {
        isShaking = true;
        shakeTarget = new ShakeTarget(shake, Time, sender);
    }

    /// <summary>Ends the current camera shake if it was started by the given component.</summary>
    public void RemoveShake(Component? sender)
    {
        if (IsShakenBy(sender)) isShaking = false;
    }

    public bool IsShakenBy(Component? sender) => isShaking && ReferenceEquals(shakeTarget.sender, sender);

    /// <summary>Returns the current offset of the camera due to the shake.</summary>
    private Vector3 Shaken()
    {
        if (!isShaking) return Vector3.Zero;
        var elapsed = Time - shakeTarget.shakeStartTime;
        if (elapsed > shakeTarget.RunTime)
        {
            isShaking = false;
            return Vector3.Zero;
        }

        var way = shakeTarget.shake.Evaluate(elapsed);
        var seen = CameraManager.Rotation * new Vector3(way.x, way.y, 0f);
        return Transform.Up * seen.y - Transform.Right * seen.x;
    }

    /// <summary>The current camera shake, its start time and the component that started it.</summary>
    public struct ShakeTarget(CameraShake shake, float shakeStartTime, Component? sender)
    {
        public CameraShake shake = shake;
        public float shakeStartTime = shakeStartTime;
        public Component? sender = sender;

        private readonly float runTime = MathF.Max(LastTime(shake.xCurve), LastTime(shake.yCurve));

        public readonly float RunTime => runTime;

        private static float LastTime(Curve curve) => curve.KeyCount > 0 ? curve[curve.KeyCount - 1].time : 0f;
    }
}
