using Engine;
using QuenbyCore.Utility;

/// <summary>Damage and knockback caused by the toad's landing.</summary>
public sealed partial class Creep
{
    private const int COLLIDER_BUFFER_COUNT = 32;
    private const int KnockbackWays = 10;

    public LayerMask attackMask;
    public float crushAttackRadius;
    public int crushDamage;

    /// <summary>Damage when the toad slips and lands on its back.</summary>
    public int slipDamage;

    /// <summary>
    /// Distance from the toad at which the hero lands after a knockback. <see cref="knockbackJumpHeight"/> and
    /// <see cref="knockbackJumpSpeed"/> define his flight.
    /// </summary>
    public float knockbackMaxDistance;
    public float knockbackJumpHeight;
    public float knockbackJumpSpeed;

    private readonly Collider[] colliderBuffer = new Collider[COLLIDER_BUFFER_COUNT];

    private void Crush(int damage)
    {
        if (PlayerManager.PlayerExists
            && VectorUtility.SquareDistanceXZ(PlayerManager.Position, Position) < crushAttackRadius * crushAttackRadius)
        {
            PlayerManager.Health?.Hit(damage, DamageType.Physical);
            // Ends the hero's attack, because he can't be thrown into the air during it.
            PlayerManager.RemoveState(PlayerState.Attacking);
            PlayerManager.Jumping?.Jump(new Jump(PlayerManager.Position, FindKnockbackDestination(), knockbackJumpHeight,
                knockbackJumpSpeed, null));
        }

        var count = Physics.OverlapSphere(Position, crushAttackRadius, colliderBuffer, attackMask, TriggerRule.Report);
        for (var i = 0; i < count; i++)
        {
            if (HarmableManager.GetHarmables(colliderBuffer[i]) is not { } harmables) continue;
            foreach (var harmable in harmables)
                if (!ReferenceEquals(harmable, this)) harmable.ReceiveDamage(damage, this, DamageType.Physical);
        }

        System.Array.Clear(colliderBuffer, 0, count);
        harmableCollider.Enabled = true;
        Fire(crushHitTargets);
    }

    /// <summary>
    /// Returns the position at which the hero lands after the knockback: directly away from the toad or, if there is no free ground, in the
    /// nearest direction with free ground.
    /// </summary>
    private Vector3 FindKnockbackDestination()
    {
        var way = (PlayerManager.Position - Position).x0z().Normalized;
        way = (way == default(Vector3) ? Vector3.Right : way) * knockbackMaxDistance;
        for (var i = 0; i < KnockbackWays; i++)
        {
            // The tested angles are 0, 36, -36, 72 degrees and so on.
            var angle = (i + 1) / 2 * (i % 2 == 0 ? -36f : 36f);
            var place = Position + Quaternion.AngleAxis(angle, Vector3.Up) * way;
            if (!PlayerMovement.GroundSpherePosition(place with { y = PlayerManager.Position.y }, out var ground)) continue;
            if (!Navigation.Trace(PlayerManager.Position, ground, out _) && HasRoom(ground) && !IsWalledOff(ground)) return ground;
        }

        return PlayerManager.Position;
    }

    /// <summary>
    /// Returns whether an obstacle blocks the hero's flight after he was hit. The navmesh can't be used for this, because it continues
    /// below obstacles such as a lowered curtain.
    /// </summary>
    private static bool IsWalledOff(Vector3 ground)
    {
        // The ray starts at the hero's centre. If it started at his surface, it would miss an obstacle that he touches.
        const float high = 0.8f;
        var way = ground - PlayerManager.Position;
        return Physics.RayCast(PlayerManager.Position + Vector3.Up * high, way, out _, way.Length,
            LayerUtility.LayerToMask(PlayerManager.Layer), TriggerRule.Ignore);
    }

    private static bool HasRoom(Vector3 ground)
    {
        if (PlayerManager.Controller is not { } hero) return true;
        var foot = ground + Vector3.Up * (0.1f + hero.Radius);
        var head = foot + Vector3.Up * System.MathF.Max(hero.Height - 2f * hero.Radius, 0.01f);
        return !PhysicsReplacement.CheckCapsule(foot, head, hero.Radius, LayerUtility.LayerToMask(PlayerManager.Layer), TriggerRule.Ignore);
    }
}
