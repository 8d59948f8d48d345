/*
 * Ties the tentacle's combat state to its animator. ListenToAnimator registers handlers that run
 * when an animation is entered, left or has reached a given progress from 0 to 1; they set the
 * state, damage flags, timers, sounds and effects. HandleState works in the other direction: it
 * advances the timers reset here and sets the triggers that lead to the next animation. The
 * handlers that set CurrentState leave a dead tentacle's state alone, so an animation that is
 * still running can't bring it back into the fight.
 */
using Engine;
using QuenbyCore.Utility;

public sealed partial class Ratacle
{
    private void ListenToAnimator()
    {
        var animator = setup.animator;
        animator.AddStateNormalizedTimeListener("Idle", IDLE_BEHAVIOUR_WAIT, (_, _) => AnimIdleEnter());
        animator.AddStateExitListener("Idle", () => canRotate = false);
        animator.AddStateEnterListener("Attack", AnimAttackEnter);
        animator.AddStateNormalizedTimeListener("Attack", ATTACK_STOP_TARGETING, (_, _) => canRotate = false);
        animator.AddStateNormalizedTimeListener("Attack", ATTACK_SWING_WAIT, (_, _) => setup.swingAudio.SafePlay());
        animator.AddStateNormalizedTimeListener("Attack", ATTACK_WAIT, (_, _) => AnimAttackLand());
        // Should come after ATTACK_WAIT (0.943), as it does with the default of 1. An earlier
        // value would clear canDamage before AnimAttackLand enables the damage colliders.
        animator.AddStateNormalizedTimeListener("Attack", attackAnimationNormalizedBeat, (_, _) => AnimAttackEnding());
        animator.AddStateExitListener("Attack", AnimAttackExit);
        animator.AddStateEnterListener("Hide", AnimHideEnter);
        animator.AddStateEnterListener("Hidden", AnimHiddenEnter);
        animator.AddStateEnterListener("Show", AnimShowEnter);
        animator.AddStateEnterListener("Death", AnimDeathEnter);
        animator.AddStateNormalizedTimeListener("Death", 1f, (_, _) => AnimDeathComplete());
        animator.AddStateEnterListener("Weak", () => setup.stuckAudio.SafePlay());
        animator.AddStateExitListener("Weak", () => setup.stuckAudio.SafeStop());
    }

    private void AnimShowEnter()
    {
        if (state == State.Dead) return;
        CloseGround();
        OpenGround();
        SetVisible(true);
        // From now on hiding is audible, and Appear may relocate the tentacle even if
        // relocateOnFirstSpawn is false.
        hasAppeared = true;
        foreach (var system in setup.appearParticles) system.PlayNonAlloc(withChildren: true);
        ActivateCombat();
        PlayAudioByRatacleAmount(setup.appearAudio);
    }

    private void AnimIdleEnter()
    {
        if (state == State.Dead) return;
        setup.idleAudio.SafePlay();
        shadowActive = false;
        attackWaitTimer = 0f;
        // HandleState advances the timer in State.Idle and makes the tentacle angry when this
        // duration, 1 to 3 seconds by default, has passed.
        attackWaitDuration = SharedRandom.Range(minAttackWaitDuration, maxAttackWaitDuration);
        CurrentState = State.Idle;
        canRotate = true;
        SetTargetPointerActive(false);
    }

    private void AnimAttackEnter()
    {
        if (state == State.Dead) return;
        // hasAttacked marks a strike under way. It is cleared when the strike lands, or by
        // HandleState if that takes longer than LongestStrike.
        shadowActive = canDamage = canRotate = hasAttacked = true;
        hasCompletedAttack = false;
        CurrentState = State.Attacking;
        setup.targettingAudio.SafePlay();
        setup.idleAudio.SafeStop();
        SetTargetPointerActive(true);
        onAttack.Invoke(this, true, 0f);
    }

    private void AnimAttackLand()
    {
        stuckAnimationTimer = 0f;
        if (state == State.Dead) return;
        SetDamaging(true);
        // ReceiveDamage rejects hits until this point. The tentacle stays open to them until
        // EndWeakness, which HandleState calls after weakDuration, or until it hides or dies.
        vulnerable = hasCompletedAttack = true;
        hasAttacked = false;
        CurrentState = State.HasAttacked;
        weakTimer = 0f;
        setup.headCollider.Enabled = true;
        SetTargetPointerActive(false);
        onAttackComplete.Invoke(this, true, 0f);
    }

    private void AnimAttackEnding()
    {
        foreach (var system in setup.hitParticles) system.PlayNonAlloc(withChildren: true);
        TakeGround(setup.groundHitEffect, setup.groundHitEffectPoint)?.Hide();
        setup.hitMusicAudio.SafePlay();
        (playerWasHit ? setup.hitPlayerAudio : setup.hitGroundAudio).SafePlay();
        // Reset only after the choice of sound above, which depends on whether TriggerEnter hit
        // the hero during this strike.
        playerWasHit = canDamage = false;
        if (setup.hitPusher.Exists()) setup.hitPusher.Active = false;
    }

    private void AnimAttackExit()
    {
        // Needed here too, because the animation can be left before AnimAttackEnding is reached,
        // for example when the tentacle is wounded.
        SetDamaging(false);
        canDamage = false;
    }

    private void AnimHideEnter()
    {
        if (state == State.Dead) return;
        // Must come before CurrentState changes, because a wounded tentacle hides without this
        // sound; TakeDamage has already played the one for being hurt.
        if (state != State.Wounded && hasAppeared) setup.hideAudio.SafePlay();
        shadowActive = vulnerable = false;
        CurrentState = State.Hiding;
        CloseGround();
    }

    private void AnimHiddenEnter()
    {
        // If the tentacle was already hidden or is dead, its waiting time underground isn't restarted.
        if (state is State.Dead or State.HiddenWaiting or State.WillAppear or State.Appearing) return;
        // HandleState counts this time in State.Hidden and then moves on to State.HiddenWaiting,
        // where the tentacle may come out again.
        hideDuration = SharedRandom.Range(minHideWaitDuration, maxHideWaitDuration);
        hideTimer = 0f;
        setup.idleAudio.SafeStop();
        CurrentState = State.Hidden;
        SetVisible(false);
    }

    private void AnimDeathEnter()
    {
        setup.idleAudio.SafeStop();
        shadowActive = false;
    }

    private void AnimDeathComplete()
    {
        // Die sets isDying, and it is cleared below, so the burst and the orb come once per death
        // even if this handler runs again.
        if (isDying)
        {
            if (setup.deathParticles.Exists() && PoolManager.Allocate(setup.deathParticles, Transform.Position) is { } burst) burst.Play();
            CloseGround();
            setup.deathOrbSpawner.OrNull()?.SpawnOrb(Transform.Position);
        }

        // HandleState waits for this before it returns a pooled tentacle, which it does once no
        // orbs are active.
        isDying = false;
        setup.idleAudio.SafeStop();
        SetVisible(false);
        DeactivateCombat(CombatExitType.Victory);
    }
}
