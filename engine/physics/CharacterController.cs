using System;

namespace Engine;

/// <summary>An upright capsule that is moved by code, stops at solid colliders and slides along them.</summary>
public sealed class CharacterController : Collider
{
    [Serialized] private Vector3 center;
    [Serialized] private float radius = 0.5f;
    [Serialized] private float height = 2f;
    [Serialized] private float skinWidth = 0.08f;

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

    /// <summary>The whole height, both round ends included.</summary>
    public float Height
    {
        get => height;
        set => Set(ref height, value);
    }

    /// <summary>How high above the floor the owner wants to be kept; the controller itself only remembers it.</summary>
    public float SkinWidth
    {
        get => skinWidth;
        set => skinWidth = value;
    }

    /// <summary>What the moves of the latest step or frame really covered, by its length in time.</summary>
    public Vector3 Velocity => default;

    /// <summary>Moves as far as solid colliders allow: up first, then sideways, then down. Without gravity.</summary>
    public void Move(Vector3 displacement)
    {
    }

    private protected override void Place(in Matrix4x4 placement)
    {
        var scale = Transform.WorldScale;
        var worldRadius = MathF.Abs(radius) * MathF.Max(MathF.Abs(scale.x), MathF.Abs(scale.z));
        var half = MathF.Max(MathF.Abs(height * scale.y) * 0.5f - worldRadius, 0f);
        Place(placement.MultiplyPoint(center), Solid.Capsule(new Vector3(0f, half), worldRadius));
    }
}
