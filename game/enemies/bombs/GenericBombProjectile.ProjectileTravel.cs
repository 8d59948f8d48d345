using System;
using Engine;
using QuenbyCore.Utility;

public partial class GenericBombProjectile
{
    /// <summary>A bomb's flight in an arc, and its progress.</summary>
    public struct ProjectileTravel(float duration, float height, Vector3 origin, Vector3 destination, bool flyStraightUp = false)
    {
        public readonly float StartTime = Time.Now;
        private readonly float moveSpeed = 1f / MathF.Max(duration, 1e-4f);
        private float t = 0f;

        public Vector3 Position { get; private set; }
        public readonly bool IsComplete => t >= 1f;

        public void Advance(float seconds)
        {
            t = MathUtility.MoveTowards(t, 1f, moveSpeed * seconds);
            Vector3 begin = origin, end = destination;
            var top = ((begin + end) / 2f) with { y = end.y + height };
            // The bomb rises vertically from the origin and comes down vertically at the destination.
            if (flyStraightUp)
            {
                var pole = t < 0.5f ? begin : end;
                (begin, top, end) = (pole with { y = begin.y }, pole with { y = top.y }, pole with { y = end.y });
            }

            var left = 1f - t;
            Position = begin * (left * left) + top * (2f * t * left) + end * (t * t);
        }
    }
}
