using System;
using Engine;

/// <summary>
/// Swings an object around its initial rotation: to the rotation of a target object, and equally far in the opposite direction.
/// </summary>
public sealed class RotateSine : Component
{
    public Transform? rotateTarget;
    public float speed = 1f;

    private Quaternion start;

    protected override void OnStart() => start = Transform.LocalRotation;

    protected override void OnFrame()
    {
        if (rotateTarget.Exists())
            Transform.LocalRotation = Quaternion.SlerpUnclamped(start, rotateTarget.LocalRotation, MathF.Sin(Time.Now * speed));
    }
}
