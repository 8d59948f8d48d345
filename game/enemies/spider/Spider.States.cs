using Engine;

/// <summary>What the spider does, and what comes of each change.</summary>
public sealed partial class Spider
{
    private const float RecoverLength = 1f;
    private const float HideLength = 0.657277f;
    private const float EscapeLength = 2.3333333f;
    private const float SpitLength = 0.6666667f;

    public float vulnerableDuration;
    public float hiddenDuration;
    public float weakDuration;

    /// <summary>Changes at once, whatever has been asked for.</summary>
    public void SetStateImmediate(SpiderState newState)
    {
        state = nextState = newState;
        onStateChanged.Invoke(this, newState);
        SetMovementState(newState);
        SetColliderMode(newState);
        Enter(newState);
    }

    private void SetMovementState(SpiderState newState) => spiderMovement.State = newState switch
    {
        SpiderState.Flanking => SpiderMovement.MovementState.ExpandToFlank,
        SpiderState.Blocking => SpiderMovement.MovementState.ExpandToBlock,
        _ => SpiderMovement.MovementState.None,
    };

    private void SetColliderMode(SpiderState newState)
    {
        switch (newState)
        {
            case SpiderState.SpawnVulnerable or SpiderState.Escaping or SpiderState.PreAttackJump:
                break;
            case SpiderState.AttackJumping or SpiderState.FlyingToDeath:
                collider.ColliderMode = SpiderColliderMode.Projectile;
                break;
            case SpiderState.FlyingToWeak:
                collider.ColliderMode = SpiderColliderMode.ProjectileTrigger;
                break;
            case SpiderState.Frozen or SpiderState.Idle or SpiderState.PreSpawning or SpiderState.Hiding or SpiderState.Hidden
                or SpiderState.Orb or SpiderState.Despawned:
                collider.ColliderMode = SpiderColliderMode.NoCollision;
                break;
            default:
                collider.ColliderMode = SpiderColliderMode.Agent;
                break;
        }
    }

    private void Enter(SpiderState newState)
    {
        switch (newState)
        {
            case SpiderState.Spawning:
                if (shadowInterpolator.Exists())
                {
                    shadowInterpolator.SetT(0f);
                    shadowInterpolator.SetTarget(1f);
                }

                animatorParameter.SetTrigger(SpiderAnimatorParameter.Spawn);
                if (health < maxHealth) healthbar.OrNull()?.SetVisible(true);
                break;
            case SpiderState.Flanking:
                SpiderManager.Instance.ActivateSpider(this);
                break;
            case SpiderState.Jumping:
                // A spitter that has just come down goes without its hops.
                if (attackMode == AttackMode.Jump) smallJumpIndex = 0;
                WaitForBeat(smallJumpDelay, smallJumpOffset);
                break;
            case SpiderState.PreAttackJump:
                WaitForBeat(spiderPreJumpDelay, spiderPreJumpOffset);
                break;
            case SpiderState.AttackJumping:
                SetAttackJump();
                break;
            case SpiderState.Spitting:
                Wait(SpitLength);
                break;
            case SpiderState.PostSpit:
                BeginVolley();
                break;
            case SpiderState.Vulnerable:
                isVulnerable = true;
                Wait(vulnerableDuration);
                break;
            case SpiderState.RecoveringVulnerable:
                animatorParameter.SetTrigger(SpiderAnimatorParameter.Recover);
                Wait(RecoverLength);
                break;
            case SpiderState.Recovering:
                isVulnerable = false;
                break;
            case SpiderState.HidingOnGround:
                Wait(HideLength);
                break;
            case SpiderState.Hiding:
                healthbar.OrNull()?.SetVisible(false);
                shadowInterpolator.OrNull()?.SetTarget(0f);
                break;
            case SpiderState.Hidden:
                SetOpacity(0f);
                Wait(hiddenDuration);
                break;
            case SpiderState.PreKnockback:
                StopVolley();
                animatorParameter.SetTrigger(SpiderAnimatorParameter.Knockback);
                break;
            case SpiderState.Knockback:
                spiderJump.JumpByDuration(knockbackTarget, KnockbackHeight, true, KnockbackLength);
                Wait(KnockbackLength);
                break;
            case SpiderState.FlyingToWeak:
                StopVolley();
                StartFlyToWeak();
                animatorParameter.SetBool(SpiderAnimatorParameter.Weak, true);
                animatorParameter.ResetTrigger(SpiderAnimatorParameter.Knockback);
                break;
            case SpiderState.Weak:
                Wait(weakDuration);
                break;
            case SpiderState.RecoverFromWeak:
                health = maxHealth;
                healthbar.OrNull()?.SetHealth(1f);
                animatorParameter.SetBool(SpiderAnimatorParameter.Weak, false);
                Wait(RecoverLength);
                break;
            case SpiderState.FlyingToDeath:
                StopVolley();
                HandleDying();
                break;
            case SpiderState.Escaping:
                Wait(EscapeLength);
                break;
            case SpiderState.Orb:
                if (cachedRenderer.Exists()) cachedRenderer.Enabled = false;
                break;
            case SpiderState.Despawned:
                PoolManager.Free(this);
                break;
        }
    }

    private void HandleState()
    {
        switch (state)
        {
            case SpiderState.Idle:
                var distance = VectorUtility.SquareDistanceXZ(Position, PlayerManager.Position);
                if (PlayerManager.CanBeAttacked && distance < aggroRange * aggroRange) SetStateImmediate(SpiderState.Flanking);
                break;
            case SpiderState.PreSpawning:
                ComeDown();
                break;
            case SpiderState.Flanking:
                Rotate();
                if (ShouldBlock()) nextState = SpiderState.Blocking;
                break;
            case SpiderState.Blocking:
                Rotate();
                if (nextState == SpiderState.Blocking && !ShouldBlock()) nextState = SpiderState.Flanking;
                break;
            case SpiderState.Jumping:
                Rotate();
                HandleHops();
                break;
            case SpiderState.AttackJumping:
                Rotate();
                break;
            case SpiderState.PreAttackJump:
                Rotate();
                GoOnWhenDone(SpiderState.AttackJumping);
                break;
            case SpiderState.SpitTargeting:
                TargetRotate();
                GoOnWhenDone(SpiderState.PreSpit);
                break;
            case SpiderState.PreSpit:
                TargetRotate();
                GoOnWhenDone(SpiderState.Spitting);
                break;
            case SpiderState.Spitting:
                GoOnWhenDone(SpiderState.PostSpit);
                break;
            case SpiderState.PostSpit:
                TargetRotate();
                break;
            case SpiderState.Vulnerable:
                GoOnWhenDone(SpiderState.RecoveringVulnerable);
                break;
            case SpiderState.RecoveringVulnerable:
                GoOnWhenDone(SpiderState.Recovering);
                break;
            case SpiderState.HidingOnGround:
                GoOnWhenDone(SpiderState.Hiding);
                break;
            case SpiderState.Hidden:
                GoOnWhenDone(SpiderState.PreSpawning);
                break;
            case SpiderState.Knockback:
                GoOnWhenDone(SpiderState.Flanking);
                break;
            case SpiderState.Weak:
                GoOnWhenDone(SpiderState.RecoverFromWeak);
                break;
            case SpiderState.Escaping:
                GoOnWhenDone(SpiderState.Despawned);
                break;
        }
    }

    private void GoOnWhenDone(SpiderState next)
    {
        if (IsDoneWaiting()) SetStateImmediate(next);
    }

    /// <summary>Looks for the ground below, and tries again as long as there is none.</summary>
    private void ComeDown()
    {
        var mask = collider.AgentColliderMask;
        if (!Physics.RayCast(Position + Vector3.Up, Vector3.Down, out var hit, layers: mask)
            || !spiderMovement.GetNavMeshGroundedPosition(hit.Point, mask, out var ground))
            return;
        controlledTransform.WarpPosition(ground);
        SetStateImmediate(SpiderState.Spawning);
    }
}
