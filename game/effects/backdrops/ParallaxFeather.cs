using System;
using Engine;

/// <summary>A feather that sinks and swings from side to side.</summary>
public sealed class ParallaxFeather : ParallaxObject
{
    public float rotateSpeed = 1.5f;

    protected override void Move()
    {
        Transform.Rotation = Quaternion.Euler(0f, 0f, 50f * MathF.Sin(myTime * rotateSpeed));
        Transform.Position += direction * (Time.Delta * speed * Narrow);
    }
}
