using Engine;

namespace QuenbyCore.VFX;

/// <summary>Random offsets and collision tests for particles that are distributed over a shape.</summary>
public static class SpawnOnShapeHelpers
{
    /// <summary>Returns a random offset of at most the given distance along each axis, in both directions.</summary>
    public static Vector3 GetRandomPositionOffset(Vector3 randomPositionOffset) =>
        GetRandomVector(-randomPositionOffset, randomPositionOffset);

    public static Quaternion GetRandomRotation(Vector3 randomRotation) =>
        Quaternion.Euler(GetRandomVector(-randomRotation, randomRotation));

    public static uint GetRandomSeed() => (uint)SharedRandom.Range(0, int.MaxValue);

    /// <summary>Returns whether there is ground below the position.</summary>
    public static bool CheckForSurface(Vector3 pos, float rayLength, LayerMask collisionMask) =>
        Physics.RayCast(pos, Vector3.Down, out _, rayLength, collisionMask);

    /// <summary>Returns whether no collider lies between the two positions.</summary>
    public static bool CanSeePos(Vector3 pos, Vector3 target, Vector3 collisionCheckOffset, LayerMask collisionMask)
    {
        var way = pos - target;
        return way.SqrLength == 0f || !Physics.RayCast(target + collisionCheckOffset, way, out _, way.Length, collisionMask);
    }

    public static bool CanSeeTransform(Vector3 pos, Transform transform, Vector3 collisionCheckOffset, LayerMask collisionMask) =>
        CanSeePos(pos, transform.Position, collisionCheckOffset, collisionMask);

    internal static Vector3 GetRandomVector(Vector3 min, Vector3 max) =>
        new(SharedRandom.Range(min.x, max.x), SharedRandom.Range(min.y, max.y), SharedRandom.Range(min.z, max.z));
}
