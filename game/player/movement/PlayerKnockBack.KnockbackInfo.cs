/*
 * Captures the hero's position and the time on construction, so it must be created at the moment
 * the push starts.
 */
using Engine;
using QuenbyCore.Utility;

public sealed partial class PlayerKnockBack
{
    /// <summary>A knockback of the hero, with horizontal coordinates only.</summary>
    public readonly struct KnockbackInfo
    {
        /// <summary>
        /// An offset of (3, 4) gives distance 5 and direction (0.6, 0.8), and the hero turns
        /// towards (-0.6, 0, -0.8). A zero offset has no direction, so he keeps his rotation.
        /// </summary>
        public KnockbackInfo(Vector2 offset, float minimumKnockbackDuration)
        {
            Direction = offset.Normalized;
            Origin = PlayerManager.Position.xz();
            Destination = Origin + offset;
            Distance = offset.Length;
            StartTime = Time.Now;
            MinimumDuration = minimumKnockbackDuration;
            // The hero turns to the source of the knockback.
            PlayerTargetRotation = Direction == default
                ? PlayerManager.Rotation : Quaternion.LookRotation(new Vector3(-Direction.x, 0f, -Direction.y));
        }

        public Vector2 Direction { get; }
        public Vector2 Origin { get; }
        public Vector2 Destination { get; }
        public float Distance { get; }
        public float StartTime { get; }
        public float MinimumDuration { get; }
        public Quaternion PlayerTargetRotation { get; }
    }
}
