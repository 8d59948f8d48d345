using System;

namespace Engine;

/// <summary>A sphere. Its radius is scaled by the largest component of the object's scale.</summary>
public sealed class SphereCollider : Collider
{
    [Serialized] private Vector3 center;
    [Serialized] private float radius = 0.5f;

    public Vector3 Center
    {
        get => center;
        set => Set(ref center, value);
    }

    public float Radius
    {
        get => radius;
        set => Set(ref radius, value);
    }

    private protected override void Place(in Matrix4x4 placement)
    {
        var scale = Transform.WorldScale;
        var largest = MathF.Max(MathF.Abs(scale.x), MathF.Max(MathF.Abs(scale.y), MathF.Abs(scale.z)));
        Place(placement.MultiplyPoint(center), Solid.Sphere(MathF.Abs(radius) * largest));
    }
}
