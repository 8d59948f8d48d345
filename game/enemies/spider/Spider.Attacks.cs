using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>The spider's hops, jump attacks and volleys.</summary>
public sealed partial class Spider
{
    private const float HopLength = 0.22666667f;
    private const float LeapLength = 0.6666667f;

    /// <summary>Minimum height of a jump attack. Applies to short jumps, too, because they take as long as long ones.</summary>
    private const float LeastLeapHeight = 0.5f;

    /// <summary>
    /// Progress of a jump (0 to 1) at which the spider touches a hero who stands still. From there, the jump continues for the distance
    /// <see cref="TouchDepth"/>.
    /// </summary>
    private const float TouchTime = 0.93f;
    private const float TouchDepth = 0.12f;

    /// <summary>
    /// Maximum delay of a bite, in seconds. If a spider touches the hero at most this long before it lands, it bites when it lands, which
    /// is on the beat of the music. If it touches him earlier, it bites at once.
    /// </summary>
    private const float LongestBite = 0.15f;

    /// <summary>
    /// Number of hops before an attack; <see cref="minJumpDistance"/> and <see cref="maxJumpDistance"/> limit their length.
    /// </summary>
    public int smallJumpCount = 2;
    public float minJumpDistance;
    public float maxJumpDistance;
    public float extraSmallJumpHeight = 1f;
    public float extraSmallJumpDuration = 1f;

    /// <summary>Range of the spider's jumps and projectiles. Must be above 0.</summary>
    public float attackDistance;

    /// <summary>Height of the spider's longest jump.</summary>
    public float attackHeight;

    public int jumpDamage = 2;

    /// <summary>
    /// Seconds between touching the hero in a jump and biting him. This is the rest of the jump, so that the spider bites at the moment
    /// when it would have landed, or 0 if that is too far away.
    /// </summary>
    public float jumpDamageDelay;

    public GenericProjectile? projectileTemplate;
    public Transform? projectileFiringPoint;
    public ControlledParticleSystem? spitFireParticles;
    public float delayBetweenProjectiles;
    public int projectileAmount;

    private readonly List<GenericProjectile> projectiles = [];
    private Vector3 smallJumpDestination;
    private int smallJumpIndex;
    private float nextJumpDamage = float.PositiveInfinity;
    private float projectileTimer;
    private int shots;
    private bool isShooting;

    /// <summary>Whether the spider has touched the hero and is about to bite. A hit still prevents the bite.</summary>
    private bool IsAboutToBite => !float.IsPositiveInfinity(nextJumpDamage);

    private void BeginHops()
    {
        // A spider that attacks by jumping always hops first. A spider that spits doesn't hop if it has just arrived.
        if (attackMode == AttackMode.Jump) smallJumpIndex = 0;
        WaitForBeat(smallJumpDelay, smallJumpOffset);
    }

    /// <summary>Does one action on each beat: hops, then the attack.</summary>
    private void HandleHops()
    {
        Rotate();
        if (dspWaitUntil is null || !IsDoneWaiting()) return;
        if (smallJumpIndex < smallJumpCount)
        {
            animatorParameter.SetTrigger(SpiderAnimatorParameter.SmallJump);
            return;
        }

        smallJumpIndex = 0;
        if (attackMode == AttackMode.Spit) animatorParameter.SetBool(SpiderAnimatorParameter.WebAttack, true);
        else SetStateImmediate(SpiderState.PreAttackJump);
    }

    private void HandleSmallJumpStart()
    {
        // The spider may have been knocked back just as it started to hop.
        if (state != SpiderState.Jumping) return;
        // A spider that can't find a way to its destination hops there directly, even over a gap.
        var from = smallJumpDestination.SqrLength < 1e-10f ? Position : smallJumpDestination;
        var target = FindLanding(from, RandomUtility.InsideRing(minJumpDistance, maxJumpDistance));
        smallJumpDestination = default;
        smallJumpIndex++;
        spiderJump.JumpByDuration(target, extraSmallJumpHeight, true, extraSmallJumpDuration + HopLength);
        smallJumpAudioClip.SafePlay();
    }

    private void SetAttackJump()
    {
        animatorParameter.SetTrigger(SpiderAnimatorParameter.AttackJump);
        // The hero can't be bitten while he is protected after a hit. The spider still jumps, but in a harmless state.
        if (PlayerManager.Health is not { CanBeHit: true }) SetStateImmediate(SpiderState.Flanking);
        var way = FindAttackDirection();
        way *= FindLeap(way);
        var target = FindLanding(Position, way);
        var height = MathF.Max(attackHeight * Vector3.Distance(Position, target) / attackDistance, LeastLeapHeight);
        spiderJump.JumpByDuration(target, height, true, LeapLength);
        attackAudioClip.SafePlay();
    }

    /// <summary>
    /// Returns where a jump in a horizontal direction ends. A spider doesn't jump over gaps, because the hero might not reach it there.
    /// </summary>
    private static Vector3 FindLanding(Vector3 from, Vector2 way) =>
        NavMeshUtility.GetReachablePosition(Navigation.AllAreas, from, from.AddXZ(way.x, way.y));

    /// <summary>
    /// Returns the length of a jump that ends on the hero if he keeps moving in the same way, so that the spider bites on the beat.
    /// </summary>
    private float FindLeap(Vector2 direction)
    {
        var distance = Vector2.Dot((PlayerManager.Position - Position).xz() + PlayerVelocity.xz() * LeapLength, direction);
        var gap = distance - collider.projectileCollider.Radius - HeroMeasures.Radius;
        return Math.Clamp(MathF.Max(gap / TouchTime, gap + TouchDepth), TouchDepth, attackDistance);
    }

    private void HandleCollisionEnter(Collision collision)
    {
        if (state != SpiderState.AttackJumping || IsAboutToBite || !PlayerManager.IsPlayer(collision.Collider)) return;
        jumpDamageDelay = spiderJump.TimeLeft <= LongestBite ? spiderJump.TimeLeft : 0f;
        nextJumpDamage = Time.Now + jumpDamageDelay;
        if (canBeKnockedBack) spiderJump.Cancel();
    }

    private void Bite()
    {
        nextJumpDamage = float.PositiveInfinity;
        PlayerManager.Health?.Hit(jumpDamage, DamageType.Physical);
        hitPlayerAudioClip.SafePlay();
        if (canBeKnockedBack && state == SpiderState.AttackJumping) Knockback(Position - PlayerManager.Position);
    }

    private void BeginVolley()
    {
        projectiles.RemoveAll(projectile => !projectile.Exists() || !projectile.IsFiredBy(collider.agentCollider));
        shots = 0;
        isShooting = true;
        projectileTimer = float.PositiveInfinity;
    }

    private void ContinueVolley()
    {
        projectileTimer += Time.Delta;
        if (delayBetweenProjectiles >= projectileTimer) return;
        projectileTimer = 0f;
        FireProjectile();
        if (++shots < projectileAmount) return;
        StopVolley();
        nextState = SpiderState.Jumping;
        smallJumpIndex = 0;
    }

    private void StopVolley()
    {
        isShooting = false;
        animatorParameter.SetBool(SpiderAnimatorParameter.WebAttack, false);
    }

    private void FireProjectile()
    {
        var muzzle = projectileFiringPoint.OrNull() ?? Transform;
        if (PoolManager.Allocate(projectileTemplate, muzzle.Position) is not { } projectile) return;
        projectiles.Add(projectile);
        projectile.Fire(FindAttackDirection(), collider.agentCollider);
        if (spitFireParticles.Exists()) spitFireParticles.Play();
        attackAudioClip.SafePlay();
    }

    private void FreeProjectiles()
    {
        foreach (var projectile in projectiles)
            if (projectile.Exists() && projectile.IsFiredBy(collider.agentCollider)) PoolManager.Free(projectile);
        projectiles.Clear();
    }
}
