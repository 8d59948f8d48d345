using System;
using Engine;

/// <summary>Moves an object back and forth between its initial position and another one.</summary>
public sealed class MoveSine : Component
{
    public float speed = 1f;
    public Vector3 moveAmount;
    public float timeOffset;

    private Vector3 start;

    protected override void OnStart() => start = Transform.LocalPosition;
    protected override void OnFrame() =>
        Transform.LocalPosition = start + moveAmount * ((MathF.Sin((Time.Now + timeOffset) * speed) + 1f) * 0.5f);
}
