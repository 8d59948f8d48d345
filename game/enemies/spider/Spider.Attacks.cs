using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;

/// <summary>Hops, leaps and volleys.</summary>
public sealed partial class Spider
{
    private const float HopLength = 0.22666667f;
    private const float LeapLength = 0.6666667f;

    /// <summary>A short leap goes as high as something that is so long in the air.</summary>
    private const float LeastLeapHeight = 0.5f;

    /// <summary>How much of a leap is over when it touches whoever stays where he is, and by how much it would fly into him.</summary>
    private const float TouchTime = 0.93f;
    private const float TouchDepth = 0.12f;

    /// <summary>So long before its landing it clings to whom it touches, and bites on the beat. Whoever runs into it sooner is bitten at
    /// once.</summary>
    private const float LongestBite = 0.15f;

    /// <summary>How often it hops before it attacks, and how far.</summary>
    public int smallJumpCount = 2;
    public float minJumpDistance;
    public float maxJumpDistance;
    public float extraSmallJumpHeight = 1f;
    public float extraSmallJumpDuration = 1f;

    /// <summary>How far it leaps and spits; above 0.</summary>
    public float attackDistance;

    /// <summary>How high its longest leap goes.</summary>
    public float attackHeight;

    public int jumpDamage = 2;

    /// <summary>From the touch to the bite: the little that was left of the leap, so that it bites when it would have landed.</summary>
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

    /// <summary>It has touched the hero and is about to bite; a blow still stops it.</summary>
    private bool IsAboutToBite => !float.IsPositiveInfinity(nextJumpDamage);

    private void BeginHops()
    {
        // A spitter that has just come down goes without its hops.
        if (attackMode == AttackMode.Jump) smallJumpIndex = 0;
        WaitForBeat(smallJumpDelay, smallJumpOffset);
    }

    /// <summary>One thing for each beat: the hops, and then the attack.</summary>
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
        // One that is thrown back in the moment in which it takes off doesn't.
        if (state != SpiderState.Jumping) return;
        var from = smallJumpDestination.SqrLength < 1e-10f ? Position : smallJumpDestination;
        var offset = RandomUtility.InsideRing(minJumpDistance, maxJumpDistance);
        smallJumpDestination = default;
        smallJumpIndex++;
        var target = NavMeshUtility.GetClosestPosition(Navigation.AllAreas, from.AddXZ(offset.x, offset.y));
        spiderJump.JumpByDuration(target, extraSmallJumpHeight, true, extraSmallJumpDuration + HopLength);
        smallJumpAudioClip.SafePlay();
    }

    private void SetAttackJump()
    {
        animatorParameter.SetTrigger(SpiderAnimatorParameter.AttackJump);
        // Nobody is bitten again at once: then it leaps, but only for show.
        if (PlayerManager.Health is not { CanBeHit: true }) SetStateImmediate(SpiderState.Flanking);
        var way = FindAttackDirection();
        way *= FindLeap(way);
        var target = NavMeshUtility.GetClosestPosition(Navigation.AllAreas, Position.AddXZ(way.x, way.y));
        var height = MathF.Max(attackHeight * Vector3.Distance(Position, target) / attackDistance, LeastLeapHeight);
        spiderJump.JumpByDuration(target, height, true, LeapLength);
        attackAudioClip.SafePlay();
    }

    /// <summary>So far that it comes down on the hero if he goes on as he does. Touch and bite are one then, and on the beat.</summary>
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
