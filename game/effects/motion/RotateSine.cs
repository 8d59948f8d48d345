using System;
using Engine;

/// <summary>Swings towards how another object is turned, and as far the other way.</summary>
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
