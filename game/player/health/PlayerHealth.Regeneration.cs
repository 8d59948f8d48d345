using System;
using Engine;

/// <summary>Regenerates the hero's health over time, and ends his coughing.</summary>
public sealed partial class PlayerHealth
{
    private const float COUGH_REACTION_TIME = 0.2f;
    private const float COUGH_STOP_TIME = 1f;

    /// <summary>Seconds after a hit or a fight until the hero's health starts to regenerate.</summary>
    public float delayBeforeRegenerating;

    public float delayBetweenHeartRegen;

    /// <summary>Fraction of the maximum health up to which the hero regenerates.</summary>
    public float regenHealthFactor = 0.5f;

    public bool regenInCombat = true;

    public ControlledAudioSource? coughVoice;

    public ControlledAudioSource? firstCoughVoice;

    private float regenTime;
    private float heartRegenTime;
    private float coughStartTime;
    private bool coughing;
    private bool haveCoughed;

    public int RegenHealthMax => (int)MathF.Ceiling(Math.Clamp(regenHealthFactor, 0f, 1f) * maxHealth);

    /// <summary>Hurts the hero and makes him cough. Called while he stands in gas.</summary>
    public void Cough()
    {
        Hit(1);
        coughStartTime = Time.Now;
        coughing = true;
        if (coughVoice is { IsDestroyed: false, IsPlaying: false } voice) voice.Play();
    }

    private void Regenerate()
    {
        if (AtFullHealth || justDied || (CombatManager.InCombat && !regenInCombat) || Time.Now <= regenTime) return;
        if (health >= RegenHealthMax)
        {
            regenTime = 0f;
        }
        else if (Time.Now - heartRegenTime > delayBetweenHeartRegen)
        {
            Health++;
            heartRegenTime = Time.Now;
        }
    }

    private void StopCoughing()
    {
        if (!coughing) return;
        var seconds = Time.Now - coughStartTime;
        if (seconds > COUGH_STOP_TIME)
        {
            coughVoice.OrNull()?.Stop();
            coughing = false;
        }
        else if (seconds > COUGH_REACTION_TIME && !haveCoughed)
        {
            haveCoughed = true;
            firstCoughVoice.OrNull()?.Play();
        }
    }

    private void OnCombatChanged(CombatChangedEventArgs change)
    {
        if (!change.InCombat) regenTime = Time.Now + delayBeforeRegenerating;
    }
}
