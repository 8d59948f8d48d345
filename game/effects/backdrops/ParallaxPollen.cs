using System;
using Engine;

/// <summary>Pollen that moves forward in surges and drifts back in between.</summary>
public sealed class ParallaxPollen : ParallaxObject
{
    public float rotateSpeed = 1f;

    protected override void Move()
    {
        var surge = MathF.Sin(myTime * rotateSpeed + animationOffset) * 0.5f + 0.5f;
        Transform.Rotation = Quaternion.Euler(0f, 0f, -25f + 50f * surge);
        Transform.LocalPosition += direction * (Time.Delta * speed * Narrow * (surge - 0.5f * (1f - surge)));
    }
}
