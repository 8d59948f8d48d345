/*
 * Builds a world-space box from a local centre and size; a changed value marks the collider stale,
 * so the next Refresh calls Place with halved, scaled sizes.
 */
namespace Engine;

public sealed class BoxCollider : Collider
{
    [Serialized] private Vector3 center;
    [Serialized] private Vector3 size = Vector3.One;

    public Vector3 Center
    {
        get => center;
        set => Set(ref center, value);
    }

    public Vector3 Size
    {
        get => size;
        set => Set(ref size, value);
    }

    private protected override void Place(in Matrix4x4 placement) =>
        Place(placement.MultiplyPoint(center), Solid.Box(Vector3.Scale(size, Transform.WorldScale) * 0.5f, Transform.Rotation));
}
