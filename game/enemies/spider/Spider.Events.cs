using Engine;
using QuenbyCore.Identifiable;

/// <summary>What animator, jumps and orbs tell the spider.</summary>
public sealed partial class Spider
{
    private const float HopStart = 0.28f;
    private const float SpawnVulnerableTime = 0.5f;
    private const float SpawnLandingTime = 0.8f;
    private const float EscapeEnd = 0.99f;

    public ControlledParticleSystem? spawningLandingParticles;

    /// <summary>For clips that leave the spider open for a while.</summary>
    public void HandleVulnerableEnter() => SetStateImmediate(SpiderState.Vulnerable);

    /// <summary>For clips in which it goes up its thread and comes again.</summary>
    public void HandleHide() => SetStateImmediate(SpiderState.HidingOnGround);

    // Once for all its lives: they are on the same object.
    private void SubscribeEventHandlers()
    {
        controlledAnimator.AddStateNormalizedTimeListener("SmallJump", HopStart, (_, _) => HandleSmallJumpStart());
        controlledAnimator.AddStateEnterListener("Spawn", HandleSpawnEnter);
        controlledAnimator.AddStateNormalizedTimeListener("Spawn", SpawnVulnerableTime, (_, _) => HandleSpawnVulnerable());
        controlledAnimator.AddStateNormalizedTimeListener("Spawn", SpawnLandingTime, (_, _) => HandleSpawnLanding());
        controlledAnimator.AddStateExitListener("Spawn", HandleSpawnExit);
        // Thrown over in the moment in which it rears, it must not go on as if nothing had happened: the states know which clip they want.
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

    // An animator that is put back tells of states from the spider's last life: each of these asks whether it is meant.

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

    /// <summary>Loaded from a moment in which it did the same, it leaves a state only to begin it again.</summary>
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
        // It stays where it has been thrown, whoever looks.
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
        // The hero may have been quicker than the flight.
        var leavesOrbs = deathOrbSpawner is { IsDestroyed: false, HasActiveOrbs: true };
        flyToDeathAudioClip.SafeStop();
        // Heard to its end, though the spider is gone.
        explodeAudioClip?.PlayDetached();
        SetStateImmediate(leavesOrbs ? SpiderState.Orb : SpiderState.Despawned);
    }
}
