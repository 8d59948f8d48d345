/*
 * Runs the toad's state machine, which is driven from two sides. OnPhysicsStep moves on when a
 * wait ends or the action queue asks for something, and the animator's listeners move on when an
 * animation state is entered. Both go through Enter, which sets the state and then applies its
 * effects; Slip instead changes the state directly. The start of a drop is timed backwards from a
 * beat on the audio clock, while later waits use game time, and IsDoneWaiting checks both.
 */
using System;
using Engine;

/// <summary>The toad's behaviour. Its animator reports the end of each step.</summary>
public sealed partial class Creep
{
    // Seconds from the start of a drop until the toad hits the ground.
    private const float StandingImpact = 1f * 0.9f;
    /// <summary>
    /// About 0.849 s, so this drop takes 0.051 s less than the standing one. Slip makes up for the
    /// difference.
    /// </summary>
    private const float VulnerableImpact = 1.867f * 0.45454547f;

    private double? dspWaitUntil;
    /// <summary>
    /// Game time at which the pause set by Wait ends. It is independent of dspWaitUntil, and both
    /// must have passed.
    /// </summary>
    private float? waitUntil;

    /// <summary>
    /// Whether the toad has to look for the next beat. Set after loading a save, because the music starts later than the level's objects.
    /// </summary>
    private bool hasToFindBeat;

    protected override void OnPhysicsStep()
    {
        if (hasToFindBeat)
        {
            // Cleared in any state, since only a hovering toad waits for a beat. With 0 as the
            // minimum, the hover time does not start again; the next beat that leaves time for the
            // drop will do.
            hasToFindBeat = false;
            if (state == CreepState.LoomingCrush) WaitForBeat(0f, StandingImpact);
            else if (state == CreepState.LoomingCrushVulnerable) WaitForBeat(0f, VulnerableImpact);
        }

        switch (state)
        {
            case CreepState.Hidden:
                HandleHidden();
                break;
            // The guard holds for both states. LoomingEnd has no case here, because the animator's
            // reports end it.
            case CreepState.LoomingCrush or CreepState.LoomingCrushVulnerable when IsDoneWaiting():
                Enter(CreepState.LoomingEnd);
                break;
            case CreepState.CrushStart when IsDoneWaiting():
                Enter(firesProjectiles ? CreepState.CrushHitProjectiles : CreepState.CrushHit);
                break;
            case CreepState.CrushVulnerableStart when IsDoneWaiting():
                Enter(CreepState.CrushHit);
                break;
            case CreepState.Vulnerable when IsDoneWaiting():
                Enter(CreepState.VulnerableEnd);
                break;
            case CreepState.Landed:
                HandleLanded();
                break;
            case CreepState.Talk:
                HandlePerforming(CreepAction.Talk, CreepAction.Sing, CreepState.StartSing);
                break;
            case CreepState.Sing:
                HandlePerforming(CreepAction.Sing, CreepAction.Talk, CreepState.StartTalk);
                break;
        }
    }

    // After a save has been loaded, the animator reports its current state again. Each handler therefore checks whether the state is really
    // new.
    private void ListenToAnimator()
    {
        animator.AddStateEnterListener("Hidden", HandleHiddenEnter);
        animator.AddStateExitListener("Hidden", HandleHiddenExit);
        animator.AddStateEnterListener("CrushToStanding", () => EnterFrom(CreepState.LoomingEnd, CreepState.CrushStart));
        animator.AddStateMachineEnterListener("CrushToVulnerable", () => EnterFrom(CreepState.LoomingEnd, CreepState.CrushVulnerableStart));
        animator.AddStateEnterListener("CrushVulnerable", () => EnterFrom(CreepState.CrushHit, CreepState.Vulnerable));
        animator.AddStateEnterListener("CrushGetUp", () => EnterFrom(CreepState.VulnerableEnd, CreepState.GettingUp));
        animator.AddStateEnterListener("Landed", () => EnterFrom(CreepState.Landing, CreepState.Landed));
        animator.AddStateEnterListener("Talk", () => EnterFrom(CreepState.StartTalk, CreepState.Talk));
        animator.AddStateEnterListener("Sing", () => EnterFrom(CreepState.StartSing, CreepState.Sing));
        animator.AddStateEnterListener("Hiding", HandleHiding);
        animator.AddStateEnterListener("FleeUp", HandleHiding);
    }

    /// <summary>
    /// Moves on only from the expected state, so a report that is repeated or comes out of turn
    /// does nothing. A second CrushToStanding report, for example, finds CrushStart instead of
    /// LoomingEnd and does not restart the timer of the drop.
    /// </summary>
    private void EnterFrom(CreepState before, CreepState next)
    {
        if (state == before) Enter(next);
    }

    /// <summary>
    /// The renderers go off on each report, but only a toad that was hiding becomes Hidden and can
    /// take its next action.
    /// </summary>
    private void HandleHiddenEnter()
    {
        RenderersEnabled = false;
        if (state == CreepState.Hiding) Enter(CreepState.Hidden);
    }

    private void HandleHiddenExit()
    {
        if (!animator.IsCurrentState("Hidden", 0)) RenderersEnabled = true;
    }

    private void HandleHiding()
    {
        // After a hit, ReceiveDamage has already entered Hiding when the animation starts. Without
        // the check, hidingTargets would fire twice.
        if (state != CreepState.Hiding) Enter(CreepState.Hiding);
    }

    private void HandleHidden()
    {
        if (CurrentAction is not { } next) return;
        // Only crush attacks and hiding are removed from the queue here. Other actions, such as talking, stay in the queue, because the
        // toad has to land first.
        if (next is CreepAction.CrushStanding or CreepAction.CrushVulnerable or CreepAction.Hide) actionQueue.Dequeue();
        if (next == CreepAction.CrushStanding) Enter(CreepState.LoomingCrush);
        else if (next == CreepAction.CrushVulnerable) Enter(CreepState.LoomingCrushVulnerable);
        else if (next != CreepAction.Hide) Enter(CreepState.Landing);
    }

    /// <summary>
    /// With Talk, Sing and Hide queued, Landed sees Talk and enters StartTalk. The state Talk
    /// removes Talk, sees Sing and enters StartSing; Sing removes Sing, sees Hide and returns to
    /// Landed. From there the toad goes to Hiding, and HandleHidden removes Hide.
    /// </summary>
    private void HandleLanded()
    {
        switch (CurrentAction)
        {
            case null:
                break;
            case CreepAction.Land:
                actionQueue.Dequeue();
                break;
            case CreepAction.Talk:
                Enter(CreepState.StartTalk);
                break;
            case CreepAction.Sing:
                Enter(CreepState.StartSing);
                break;
            default:
                // Crushes and Hide stay queued here; HandleHidden removes them once the toad is
                // out of sight.
                Enter(CreepState.Hiding);
                break;
        }
    }

    private void HandlePerforming(CreepAction same, CreepAction other, CreepState toOther)
    {
        if (CurrentAction is not { } next) return;
        // This performance is already running, so the request is met. It goes on while the queue
        // is empty.
        if (next == same) actionQueue.Dequeue();
        else Enter(next == other ? toOther : CreepState.Landed);
    }

    private void Enter(CreepState next)
    {
        var before = state;
        // Set before the effects, so that targets fired below already see the new state.
        state = next;
        switch (next)
        {
            case CreepState.LoomingCrush:
                Loom(GroundState.Crush, StandingImpact);
                break;
            case CreepState.LoomingCrushVulnerable:
                Loom(GroundState.CrushVulnerable, VulnerableImpact);
                break;
            case CreepState.LoomingEnd:
                // Lets the animator start the drop that Loom or Slip chose through GroundState.
                SetOnGround(true);
                break;
            case CreepState.CrushStart:
                Fire(crushStartTargets);
                SetOnGround(false);
                Wait(StandingImpact);
                break;
            case CreepState.CrushVulnerableStart:
                Fire(crushStartTargets);
                Fire(flipToBackTargets);
                Fire(crushVulnerableStartTargets);
                Wait(VulnerableImpact);
                break;
            case CreepState.CrushHit:
                // Both kinds of drop can end here, so the previous state decides which damage
                // applies.
                Crush(before == CreepState.CrushVulnerableStart ? slipDamage : crushDamage);
                break;
            case CreepState.CrushHitProjectiles:
                Crush(crushDamage);
                ShootProjectiles();
                break;
            case CreepState.Vulnerable:
                Wait(vulnerableDuration);
                break;
            case CreepState.VulnerableEnd:
                Fire(flipToFeetTargets);
                SetOnGround(false);
                break;
            case CreepState.Hiding:
                // From here on ReceiveDamage returns false, so a toad that is leaving cannot be
                // hit again.
                harmableCollider.Enabled = false;
                SetShadow(0f);
                Fire(hidingTargets);
                SetOnGround(false);
                break;
            case CreepState.Landing:
                Fire(descentTargets);
                if (landingTransform.Exists())
                    (Transform.Rotation, Transform.Position) = (landingTransform.Rotation, landingTransform.Position);
                SetShadow(1f);
                animatorParameters.SetInt(CreepAnimatorParameter.GroundState, (int)GroundState.DropToGround);
                SetOnGround(true);
                break;
            case CreepState.Landed:
                Fire(landTargets);
                Perform(LandedState.None);
                break;
            case CreepState.StartTalk:
                Perform(LandedState.Talk);
                break;
            case CreepState.StartSing:
                Perform(LandedState.Sing);
                break;
        }
    }

    /// <summary>
    /// Makes the toad land on its back, although it was told to land on its feet. Only has an effect while it hovers. It still lands on the
    /// same beat.
    /// </summary>
    public void Slip()
    {
        if (state != CreepState.LoomingCrush) return;
        state = CreepState.LoomingCrushVulnerable;
        animatorParameters.SetInt(CreepAnimatorParameter.GroundState, (int)GroundState.CrushVulnerable);
        // The shorter drop has to start 0.9 - 0.849 = 0.051 s later. Enter is not used, because
        // Loom would aim anew and could pick another beat.
        dspWaitUntil += StandingImpact - VulnerableImpact;
    }

    private void Loom(GroundState drop, float impact)
    {
        Position = crushPosition ?? PlayerManager.Position;
        crushPosition = null;
        SetShadow(1f);
        animatorParameters.SetInt(CreepAnimatorParameter.GroundState, (int)drop);
        // Discards the end time of an earlier wait that was interrupted when the toad was driven away. It would make the toad miss the
        // beat.
        waitUntil = null;
        WaitForBeat(loomDuration, impact);
        Fire(loomTargets);
    }

    /// <summary>Waits until shortly before a beat, so that the toad's drop ends on the beat.</summary>
    private void WaitForBeat(float least, float impact)
    {
        // The minimum counts up to the beat, not to the start of the drop, and using at least the
        // impact time keeps that start from lying in the past. At audio time 10 with least 2 and
        // impact 0.9, the beat is sought from 12; a beat at 12.4 starts the drop at 11.5.
        var earliest = DeprecatedAudioManager.DspTime + Math.Max(least, impact);
        var beat = DialogueManager.Instance.GetNextEventTime(dialogueEvent, earliest);
        if (beat is null) this.Error("Cannot get next beat.");
        // Without a beat, the next even second takes its place: 11.3 becomes 12.
        dspWaitUntil = (beat ?? 2.0 * Math.Ceiling(earliest / 2.0)) - impact;
    }

    private void Wait(float seconds) => waitUntil = Time.Now + seconds;

    /// <summary>
    /// Each wait is cleared once it has passed, and with neither set the result is true at once.
    /// Calling this can use up a wait, so the guards above call it only in the states that wait.
    /// </summary>
    private bool IsDoneWaiting()
    {
        if (dspWaitUntil is { } beat && DeprecatedAudioManager.DspTime <= beat) return false;
        dspWaitUntil = null;
        if (waitUntil is { } moment && Time.Now <= moment) return false;
        waitUntil = null;
        return true;
    }

    private void SetOnGround(bool isOnGround) => animatorParameters.SetBool(CreepAnimatorParameter.OnGround, isOnGround);
    private void Perform(LandedState what) => animatorParameters.SetInt(CreepAnimatorParameter.LandedState, (int)what);
    private void SetShadow(float target) => shadowInterpolator.OrNull()?.SetTarget(target);
}
