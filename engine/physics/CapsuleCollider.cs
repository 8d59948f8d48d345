namespace Engine;

/// <summary>A stick with round ends along one of the object's axes.</summary>
public sealed class CapsuleCollider : Collider
{
    [Serialized] private Vector3 center;
    [Serialized] private float radius = 0.5f;
    [Serialized] private float height = 1f;
    [Serialized] private int direction = 1;

    public Vector3 Center
    {
        get => center;
        set => center = value;
    }

    public float Radius
    {
        get => radius;
        set => radius = value;
    }

    /// <summary>The whole length, both round ends included.</summary>
    public float Height
    {
        get => height;
        set => height = value;
    }

    /// <summary>The axis along which the capsule lies: 0 x, 1 y, 2 z.</summary>
    public int Direction
    {
        get => direction;
        set => direction = value;
    }
}
