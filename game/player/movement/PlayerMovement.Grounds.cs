using System;
using Engine;

/// <summary>Moves the hero together with the ground that he stands on.</summary>
public sealed partial class PlayerMovement
{
    private Ground[] grounds = new Ground[4];
    private Ground[] groundsBuffer = new Ground[4];
    private int groundCount;

    private void CarryAlong()
    {
        var offset = UpdateGroundsOffset();
        // The hero moves along with the ground below him. The exception is one platform, which moves him itself.
        if (!BezierTravelPingable.movingOnPlatformInW03_L03 && offset != Vector3.Zero) PlayerManager.Position += offset;
    }

    /// <summary>Returns the distance by which the nearest ground has moved the hero since his last move.</summary>
    private Vector3 UpdateGroundsOffset()
    {
        var position = PlayerManager.Position;
        var hits = GroundSphere(position);
        if (hits.Length > grounds.Length)
        {
            var size = grounds.Length;
            while (size < hits.Length) size *= 2;
            Array.Resize(ref grounds, size);
            Array.Resize(ref groundsBuffer, size);
        }

        var nearest = -1;
        var best = float.PositiveInfinity;
        for (var i = 0; i < hits.Length; i++)
        {
            groundsBuffer[i] = new Ground(hits[i].Collider);
            var sqrDistance = (hits[i].Point - position).SqrLength;
            if (sqrDistance >= best) continue;
            (nearest, best) = (i, sqrDistance);
        }

        Vector3 offset = default;
        if (nearest >= 0 && Array.IndexOf(grounds, groundsBuffer[nearest], 0, groundCount) is >= 0 and var known)
            offset = Ground.TransformPosition(grounds[known], groundsBuffer[nearest], position);
        (grounds, groundsBuffer, groundCount) = (groundsBuffer, grounds, hits.Length);
        return offset;
    }

    /// <summary>A ground collider and its position, rotation and scale at the time of a move.</summary>
    public readonly struct Ground(Collider collider) : IEquatable<Ground>, IEquatable<Transform>
    {
        private readonly Transform groundTransform = collider.Transform;
        private readonly Matrix4x4 worldToLocal = collider.Transform.WorldToLocal;

        public Collider Collider => collider;

        /// <summary>Returns how far the ground has carried a point that lies on it, from the first stored moment to the second.</summary>
        public static Vector3 TransformPosition(in Ground fromGround, in Ground toGround, Vector3 worldPosition)
        {
            var now = toGround.groundTransform.LocalToWorld;
            return now.MultiplyPoint(fromGround.worldToLocal.MultiplyPoint(worldPosition))
                - now.MultiplyPoint(toGround.worldToLocal.MultiplyPoint(worldPosition));
        }

        public bool Equals(Ground other) => ReferenceEquals(groundTransform, other.groundTransform);
        public bool Equals(Transform? other) => ReferenceEquals(groundTransform, other);
        public override bool Equals(object? other) => other is Ground ground && Equals(ground);
        public override int GetHashCode() => groundTransform?.GetHashCode() ?? 0;
    }
}
