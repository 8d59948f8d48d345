using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>The hero's death: the screen turns black, the last save is loaded, and he reappears at the saved position.</summary>
public sealed partial class PlayerHealth
{
    /// <summary>Real seconds for which the screen stays black.</summary>
    public float deathDelay;

    public DirectedParticleBurst? playerDieSmokeTemplate;
    public AudioMixerSnapshotState? deathSnapshot;
    public ControlledAudioSource? deathVoices;

    private readonly SafeAction onDeath = new();

    /// <summary>Whether the hero has died and no save has restored his health yet.</summary>
    private bool justDied;

    public event Action OnDeath
    {
        add => onDeath.Subscribe(value);
        remove => onDeath.Unsubscribe(value);
    }

    private int HealthAfterDeath => Math.Clamp(Math.Max(RegenHealthMax, LastCheckPointHP), 1, maxHealth);

    private void Die()
    {
        justDied = true;
        if (deathSnapshot.Exists()) DeprecatedAudioManager.Instance?.AddAudioMixerSnapshotState(deathSnapshot);
        deathVoices.OrNull()?.Play();
        PlayerManager.AddState(PlayerState.Dying);
        CameraManager.CameraController?.PlayDeathZoom();
        Show(false);
        if (playerDieSmokeTemplate.Exists() && PoolManager.Allocate(playerDieSmokeTemplate, PlayerManager.Position) is { } smoke)
            smoke.Activate(Vector3.Up);
        PlayerManager.Vibration?.VibrateDeath();
        AnalyticsManager.SendEvent(Analytic.Death);
        onDeath.Invoke();

        SceneManager.SetBack(Way.Death, deathDelay, whenCovered: OnFadedOut, whenLoaded: OnReturned);
    }

    /// <summary>
    /// Called when the screen is black after the hero's death. The game stays paused until he is back, so that the player can't move him
    /// unseen.
    /// </summary>
    private static void OnFadedOut()
    {
        CameraManager.CameraController?.StopDeathZoom();
        Show(true);
    }

    private void OnReturned()
    {
        if (justDied) Rise();
        if (deathSnapshot.Exists()) DeprecatedAudioManager.Instance?.RemoveAudioMixerSnapshotState(deathSnapshot);
    }

    /// <summary>Revives the hero where he died, if there was no save to load.</summary>
    private void Rise()
    {
        justDied = false;
        PlayerManager.RemoveState(PlayerState.Dying);
        Health = HealthAfterDeath;
        damageTime = Time.Now + RESPAWN_GRACE_DURATION;
    }

    private static void Show(bool visible)
    {
        foreach (var renderer in PlayerManager.Renderers)
            if (renderer.Exists()) renderer.Enabled = visible;
        // Also shows or hides the hero's shadow.
        PlayerManager.SceneObject?.GetInChildren<Projector>(includeInactive: true)?.Enabled = visible;
    }
}
