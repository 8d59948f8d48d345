using Engine;
using QuenbyCore.Identifiable;

/// <summary>Reacts to the spider's animator, jumps and orbs.</summary>
public sealed partial class Spider
{
    private const float HopStart = 0.28f;
    private const float SpawnVulnerableTime = 0.5f;
    private const float SpawnLandingTime = 0.8f;
    private const float EscapeEnd = 0.99f;

    public ControlledParticleSystem? spawningLandingParticles;

    /// <summary>Called by animation clips at the moment from which the spider is vulnerable for a while.</summary>
    public void HandleVulnerableEnter() => SetStateImmediate(SpiderState.Vulnerable);

    /// <summary>Called by animation clips in which the spider climbs up its thread and returns later.</summary>
    public void HandleHide() => SetStateImmediate(SpiderState.HidingOnGround);

    // Subscribed only once and kept when the spider returns to the pool, because these components belong to the same object.
    private void SubscribeEventHandlers()
    {
        controlledAnimator.AddStateNormalizedTimeListener("SmallJump", HopStart, (_, _) => HandleSmallJumpStart());
        controlledAnimator.AddStateEnterListener("Spawn", HandleSpawnEnter);
        controlledAnimator.AddStateNormalizedTimeListener("Spawn", SpawnVulnerableTime, (_, _) => HandleSpawnVulnerable());
        controlledAnimator.AddStateNormalizedTimeListener("Spawn", SpawnLandingTime, (_, _) => HandleSpawnLanding());
        controlledAnimator.AddStateExitListener("Spawn", HandleSpawnExit);
        // The spider reacts to each clip only in the state that expects it. Otherwise a spider that is knocked over just before its attack
        // would still attack.
        foreach (var clip in (string[])["WebAttack", "Hidden", "Knockback"])
            controlledAnimator.AddStateEnterListener(clip, () => HandleClip(clip));
        controlledAnimator.AddStateExitListener("Frozen", HandleFrozenExit);
        controlledAnimator.AddStateExitListener("RecoverFromWeak", HandleRecoverFromWeakExit);
        controlledAnimator.AddStateEnterListener("Escape", HandleEscapeEnter);
        controlledAnimator.AddStateNormalizedTimeListener("Escape", EscapeEnd, (_, _) => HandleEscapeEnd());
        flyToDeath.OnDone += HandleExploded;
        spiderJump.OnDone += HandleJumpDone;
        spiderJump.OnCollisionEntered += HandleCollisionEnter;
        spiderMovement.OnPathfindingFailed += HandlePathfindingFailed;
    }

    // Each of the following handlers checks the current state. After a reset, the animator may still report states from before the spider
    // returned to the pool.

    private void HandleSpawnEnter()
    {
        if (state != SpiderState.Spawning) return;
        SetOpacity(1f);
        descendAudioClip.SafePlay();
    }

    private void HandleSpawnVulnerable()
    {
        if (state == SpiderState.Spawning) SetStateImmediate(SpiderState.SpawnVulnerable);
    }

    private void HandleSpawnLanding()
    {
        if (state is not (SpiderState.Spawning or SpiderState.SpawnVulnerable)) return;
        if (spawningLandingParticles.Exists())
        {
            spawningLandingParticles.Time = 0f;
            spawningLandingParticles.Play();
        }

        attackJumpLandAudioClip.SafePlay();
        isVulnerable = true;
        if (attackMode != AttackMode.Spit) return;
        smallJumpIndex = smallJumpCount;
        WaitForBeat(smallJumpDelay, smallJumpOffset);
    }

    private void HandleSpawnExit()
    {
        if (state is not (SpiderState.Spawning or SpiderState.SpawnVulnerable) || IsBackIn("Spawn")) return;
        isVulnerable = true;
        SetStateImmediate(SpiderState.Idle);
    }

    private void HandleFrozenExit()
    {
        if (state is not (SpiderState.Frozen or SpiderState.PreSpawning or SpiderState.Orb)) SetOpacity(1f);
    }

    private void HandleRecoverFromWeakExit()
    {
        if (state == SpiderState.RecoverFromWeak && !IsBackIn("RecoverFromWeak")) SetStateImmediate(SpiderState.Flanking);
    }

    /// <summary>
    /// Whether the animator has restarted the state that it has just left. This happens when a save is loaded while the animator is already
    /// in the saved state.
    /// </summary>
    private bool IsBackIn(string animatorState) => controlledAnimator.IsCurrentState(animatorState, 0);

    private void HandleEscapeEnter()
    {
        if (state is not (SpiderState.Frozen or SpiderState.FlyingToDeath or SpiderState.Orb or SpiderState.Despawned))
            SetStateImmediate(SpiderState.Escaping);
    }

    private void HandleEscapeEnd()
    {
        if (state == SpiderState.Escaping) SetStateImmediate(SpiderState.Despawned);
    }

    private void HandlePathfindingFailed(Vector3 target)
    {
        if (state is SpiderState.Escaping or SpiderState.Orb) return;
        smallJumpDestination = target;
        nextState = SpiderState.Jumping;
        smallJumpIndex = 0;
    }

    private void HandleOrbsCleared(DeathOrbSpawner sender)
    {
        if (state == SpiderState.Orb) SetStateImmediate(SpiderState.Despawned);
    }

    private void HandleJumpDone()
    {
        // This state is checked first, because a spider that was knocked over must stay on its back even if the hero can't be attacked now.
        if (state == SpiderState.FlyingToWeak)
        {
            SetStateImmediate(SpiderState.Weak);
        }
        else if (!PlayerManager.CanBeAttacked)
        {
            nextState = SpiderState.Idle;
        }
        else if (state == SpiderState.Jumping)
        {
            WaitForBeat(smallJumpDelay, smallJumpOffset);
        }
        else if (state is SpiderState.AttackJumping or SpiderState.PostSpit)
        {
            SetStateImmediate(SpiderState.Flanking);
            attackJumpLandAudioClip.SafePlay();
        }
    }

    private void HandleExploded()
    {
        // The spider leaves no orbs if the hero has already collected all of them while the dying spider was still flying.
        var leavesOrbs = deathOrbSpawner is { IsDestroyed: false, HasActiveOrbs: true };
        flyToDeathAudioClip.SafeStop();
        // The sound continues although the spider is removed.
        explodeAudioClip?.PlayDetached();
        SetStateImmediate(leavesOrbs ? SpiderState.Orb : SpiderState.Despawned);
    }
}
