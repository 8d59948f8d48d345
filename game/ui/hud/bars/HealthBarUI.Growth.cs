/*
 * Runs the growth of the health gauge as a small state machine. TryMoveBarUp enters the first
 * state, UpdateGrowth counts the time in each state, and Enter performs what belongs to the next
 * one. The new maximum is stored before the sequence starts, but the sections are only rebuilt in
 * AnimationStart, after the steam. With the default waits the sequence takes about 4 seconds: 1,
 * 2.2, 0.3 and 0.5.
 */
using System;
using Engine;

/// <summary>
/// The animation for an additional heart: steam rises from the experience gauge, then the health gauge grows by one section.
/// </summary>
public sealed partial class HealthBarUI
{
    public float maxHealthIncreaseGlowDuration = 1f;
    public float steamStartWait = 1f;
    public float steamEndWait = 2.2f;
    public float barIncreaseAnimationWait = 0.3f;
    public float barIncreaseAnimationToIdleWait = 0.5f;

    private AnimatorParameterWrapper<BarContainerAnimationStates>? barContainerParameters;
    private AnimatorParameterWrapper<ParticleAnimationStates>? particleParameters;
    private float animationT;

    public enum MaxHealthAnimationState
    {
        Idle = 0,
        SequenceStart = 1,
        SteamStart = 2,
        SteamEnd = 3,
        AnimationStart = 4,
        AnimationEnd = 5,
    }

    public enum BarContainerAnimationStates
    {
        Increase = 0,
    }

    public enum ParticleAnimationStates
    {
        HPParticles = 0,
        XPParticles = 1,
    }

    public MaxHealthAnimationState AnimationState { get; private set; }

    /// <summary>
    /// Calling this during a running sequence starts it again from the first wait.
    /// </summary>
    public override void TryMoveBarUp()
    {
        base.TryMoveBarUp();
        Enter(MaxHealthAnimationState.SequenceStart);
    }

    private void UpdateGrowth()
    {
        if (AnimationState == MaxHealthAnimationState.Idle) return;
        // Uses game time, so the sequence stands still whenever that does.
        animationT += Time.Delta;
        var (wait, next) = AnimationState switch
        {
            MaxHealthAnimationState.SequenceStart => (steamStartWait, MaxHealthAnimationState.SteamStart),
            MaxHealthAnimationState.SteamStart => (steamEndWait, MaxHealthAnimationState.SteamEnd),
            MaxHealthAnimationState.SteamEnd => (barIncreaseAnimationWait, MaxHealthAnimationState.AnimationStart),
            _ => (barIncreaseAnimationToIdleWait, MaxHealthAnimationState.Idle),
        };
        // Enter sets the time back to 0, so time beyond the wait isn't carried over into the next
        // state.
        if (animationT > wait) Enter(next);
    }

    private void Enter(MaxHealthAnimationState state)
    {
        (AnimationState, animationT) = (state, 0f);
        switch (state)
        {
            case MaxHealthAnimationState.SteamStart:
                healthSetup.XPSteam.OrNull()?.Play();
                break;
            case MaxHealthAnimationState.SteamEnd:
                healthSetup.XPSteam.OrNull()?.Stop(ParticleStop.StopEmitting);
                break;
            case MaxHealthAnimationState.AnimationStart:
                RefreshAppearance();
                // Raises XPMaxChanged after updating the experience gauge, which leads back to
                // HandleHealthBarMaxSizeIncrease. That method therefore has to tolerate being
                // called twice in a row.
                healthSetup.XPBar.RefreshAppearance();
                // The animators are disabled between animations, so they are woken before their
                // triggers are set.
                WakeAnimators(true);
                barContainerParameters?.SetTrigger(BarContainerAnimationStates.Increase);
                particleParameters?.SetTrigger(ParticleAnimationStates.HPParticles);
                break;
            case MaxHealthAnimationState.Idle:
                WakeAnimators(false);
                break;
        }
    }

    /// <summary>
    /// Enables the animators only during the animation, because an enabled one marks all its objects as moved in every frame, which costs
    /// time.
    /// </summary>
    private void WakeAnimators(bool areAwake)
    {
        healthSetup.barContainerAnimator.OrNull()?.animator.OrNull()?.Enabled = areAwake;
        healthSetup.increaseParticlesAnimator.OrNull()?.animator.OrNull()?.Enabled = areAwake;
    }

    private void HandleHealthBarMaxSizeIncrease()
    {
        if (Player is not { } player) return;
        // Takes the maximum directly from the hero. Rebuilding also raises OnSectionsRebuilt, by
        // which the experience gauge adapts its height.
        SetupSections(player.maxHealth);
        // Comes after the sections, so that the liquid is animated for the new height.
        HandleValueChange(player.Health);
        // While a save is loading, the gauge takes its size without the sound and the glow.
        if (muteAudioEffects) return;
        healthSetup.healthBarSizeIncreaseAudio.SafePlay();
        SetFluidGlow(maxHealthIncreaseGlowDuration);
    }
}
