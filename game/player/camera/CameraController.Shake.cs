using System;
using Engine;

public partial class CameraController
{
    private bool isShaking;
    private ShakeTarget shakeTarget;

    /// <summary>Replaces the current camera shake.</summary>
    public void SetCameraShake(CameraShake shake, Component? sender)
    {
        isShaking = true;
        shakeTarget = new ShakeTarget(shake, Time, sender);
    }

    /// <summary>Ends the camera shake if the given component started it.</summary>
    public void RemoveShake(Component? sender)
    {
        if (IsShakenBy(sender)) isShaking = false;
    }

    public bool IsShakenBy(Component? sender) => isShaking && ReferenceEquals(shakeTarget.sender, sender);

    /// <summary>Returns the camera's offset due to the shake.</summary>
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
