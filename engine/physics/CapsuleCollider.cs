/*
 * Builds a world-space capsule from local sizes: changed properties mark the collider stale, and
 * the next Refresh calls Place, which passes the centre, half axis and radius to the base class.
 */
using System;

namespace Engine;

/// <summary>A capsule along one of the object's axes.</summary>
public sealed class CapsuleCollider : Collider
{
    [Serialized] private Vector3 center;
    [Serialized] private float radius = 0.5f;
    [Serialized] private float height = 1f;
    [Serialized] private int direction = 1;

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

    /// <summary>The total length, including both round ends.</summary>
    public float Height
    {
        get => height;
        set => Set(ref height, value);
    }

    /// <summary>The capsule's axis: 0 for x, 1 for y, 2 for z.</summary>
    public int Direction
    {
        get => direction;
        set
        {
            if (value is < 0 or > 2) throw new ArgumentOutOfRangeException(nameof(value), value,
                "The direction of a capsule must be 0 (x), 1 (y) or 2 (z).");
            // Set has no overload for int, so the change is reported here.
            direction = value;
            Changed();
        }
    }

    private protected override void Place(in Matrix4x4 placement)
    {
        var scale = Transform.WorldScale;
        float x = MathF.Abs(scale.x), y = MathF.Abs(scale.y), z = MathF.Abs(scale.z);
        // The larger scale across the axis applies to the radius, because a capsule's
        // cross-section must stay round.
        var (axis, along, across) = direction switch
        {
            0 => (Vector3.Right, x, MathF.Max(y, z)),
            2 => (Vector3.Forward, z, MathF.Max(x, y)),
            _ => (Vector3.Up, y, MathF.Max(x, z)),
        };
        var worldRadius = MathF.Abs(radius) * across;
        // Half the height minus one round end: height 2 and radius 0.5 at scale 1 give 0.5.
        // Heights below the diameter give 0, which leaves a sphere.
        var half = MathF.Max(MathF.Abs(height) * along * 0.5f - worldRadius, 0f);
        Place(placement.MultiplyPoint(center), Solid.Capsule(Transform.Rotation * axis * half, worldRadius));
    }
}
