using System;
using Engine;
using QuenbyCore.Utility;

public sealed partial class Spider
{
    private const float KnockbackHeight = 0.2f;
    private const float KnockbackLength = 0.23092756f;
    private const int WeakRings = 8;

    /// <summary>
    /// Directions in which the spider can be knocked over, in degrees: first away from the hero, then more and more to the sides.
    /// </summary>
    private static readonly float[] WeakAngles = [0f, 30f, -30f, 60f, -60f, 90f, -90f, 120f, -120f, 150f, -150f, 180f];

    public float knockbackDistance;
    public float weakFallbackHeight;

    /// <summary>Distance that the spider flies backwards when its health reaches 0. Must be above 0.</summary>
    public float weakFallbackDistance;

    public float weakFallbackDuration;

    private Vector3 knockbackTarget;

    public bool IsHarmable => Now.IsHarmable;
    public BitStringEnumMask StrikeEffects => isVulnerable || IsHarmable ? strikeEffectsVulnerable2 : strikeEffectsInvulnerable2;
    public Bounds Bounds => collider.Bounds;

    /// <summary>Applies a hit, which also prevents a pending bite. Always returns true, even if the spider isn't hurt.</summary>
    public bool ReceiveDamage(int amount, Component? source, DamageType damageType)
    {
        var isFlying = state == SpiderState.AttackJumping;
        var isKilled = isFlying || state == SpiderState.Weak || IsAboutToBite;
        nextJumpDamage = float.PositiveInfinity;
        if (isKilled)
        {
            EnemyHitManager.RegisterHit(new EnemyHitManager.EnemyHit(this, amount, true, damageType));
            (isFlying ? getHitInAirAudioClip : getHitAudioClip).SafePlay();
            FlyToDeath(PlayerManager.Forward.xz());
            return true;
        }

        if (!IsHarmable || !isVulnerable) return true;
        health = Math.Clamp(health - amount, 0, maxHealth);
        if (healthbar.Exists())
        {
            healthbar.SetVisible(true);
            healthbar.SetHealth((float)health / maxHealth);
        }

        EnemyHitManager.RegisterHit(new EnemyHitManager.EnemyHit(this, amount, false, damageType));
        if (health == 0) SetStateImmediate(SpiderState.FlyingToWeak);
        else if (canBeKnockedBack && source.Exists()) Knockback(Position - source.Transform.Position);
        getHitAudioClip.SafePlay();
        return true;
    }

    public void FlyToDeath(Transform awayFrom) => FlyToDeath((Position - awayFrom.Position).xz().Normalized);

    /// <param name="direction">Horizontal direction in which the spider flies, with the level's x and z coordinates.</param>
    public void FlyToDeath(Vector2 direction)
    {
        health = 0;
        // A spider that is killed while it bites must not finish the bite. Infinity means that no bite is pending.
        nextJumpDamage = float.PositiveInfinity;
        // Cancels the jump, because landing would bring the killed spider back to life.
        spiderJump.Cancel();
        flyToDeath.Fly(direction);
        SetStateImmediate(SpiderState.FlyingToDeath);
    }

    public void Knockback(Vector3 direction)
    {
        if (state == SpiderState.Despawned) return;
        var way = direction.xz().Normalized * knockbackDistance;
        knockbackTarget = FindLanding(Position, way);
        SetStateImmediate(SpiderState.PreKnockback);
    }

    private void BeginKnockback()
    {
        StopVolley();
        animatorParameter.SetTrigger(SpiderAnimatorParameter.Knockback);
    }

    private void FlyBack() => spiderJump.JumpByDuration(knockbackTarget, KnockbackHeight, true, KnockbackLength);

    private void HandleDying()
    {
        StopVolley();
        healthbar.OrNull()?.SetVisible(false);
        animatorParameter.SetBool(SpiderAnimatorParameter.Alive, false);
        SpiderManager.Instance.DeactivateSpider(this, CombatExitType.Victory);
        deathOrbSpawner.OrNull()?.SpawnOrb(Position);
        flyToDeathAudioClip.SafePlay();
        shadowInterpolator.OrNull()?.SetTarget(0f);
    }

    private void StartFlyToWeak()
    {
        StopVolley();
        var target = GetFlyToWeakPosition();
        spiderJump.JumpByDuration(target, weakFallbackHeight * Vector3.Distance(Position, target) / weakFallbackDistance, true,
            weakFallbackDuration);
        animatorParameter.SetBool(SpiderAnimatorParameter.Weak, true);
        animatorParameter.ResetTrigger(SpiderAnimatorParameter.Knockback);
    }

    /// <summary>Fills the health bar while the spider lies on its back, to show that it isn't dead and how soon it gets up.</summary>
    private void ShowRecovery()
    {
        if (waitUntil is { } end) healthbar.OrNull()?.SetHealth(Math.Clamp(1f - (end - Time.Now) / weakDuration, 0f, 1f), force: true);
    }

    private void GetUp()
    {
        health = maxHealth;
        healthbar.OrNull()?.SetHealth(1f);
        animatorParameter.SetBool(SpiderAnimatorParameter.Weak, false);
    }

    /// <summary>
    /// Returns where a knocked-over spider lands: as far as possible in a straight line, preferably away from the hero. Without a free
    /// direction, returns its current position.
    /// </summary>
    private Vector3 GetFlyToWeakPosition()
    {
        var away = (Position - PlayerManager.Position).x0z().Normalized;
        if (away.SqrLength == 0f) away = Quaternion.AngleAxis(SharedRandom.Range(0f, 360f), Vector3.Up) * Vector3.Forward;
        var mask = collider.Mask & ~SpiderCollider.PlayerMask;
        for (var ring = 0; ring < WeakRings; ring++)
        {
            var way = away * (weakFallbackDistance * (1f - (float)ring / WeakRings));
            foreach (var angle in WeakAngles)
            {
                var candidate = Position + Quaternion.AngleAxis(angle, Vector3.Up) * way + Vector3.Up * weakFallbackHeight;
                if (spiderMovement.GetNavMeshGroundedPosition(candidate, mask, out var ground)
                    && NavMeshUtility.CanReach(Position, ground, Navigation.AllAreas) && !IsBarred(ground, mask))
                    return ground;
            }
        }

        return Position;
    }

    /// <summary>
    /// Whether an obstacle blocks the straight line from the spider to a position. The navmesh doesn't show this: it includes bridges that
    /// aren't lowered, and ignores rails that the spider would fly over.
    /// </summary>
    private bool IsBarred(Vector3 place, int mask)
    {
        var way = place - Position;
        return Physics.RayCast(Position + Vector3.Up * collider.Radius, way.Normalized, out _, way.Length, mask & ~SpiderCollider.AgentMask,
            TriggerRule.Ignore);
    }
}
