using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>His death, and his return: the screen goes black, the last save is loaded, and he stands there again.</summary>
public sealed partial class PlayerHealth
{
    /// <summary>Real seconds from the black screen to the light.</summary>
    public float deathDelay;

    public DirectedParticleBurst? playerDieSmokeTemplate;
    public AudioMixerSnapshotState? deathSnapshot;
    public ControlledAudioSource? deathVoices;

    private readonly SafeAction onDeath = new();

    /// <summary>From his last heart until a save has given him new ones.</summary>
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

    /// <summary>From here on the game stands still until he is back: nobody can lead him in the dark.</summary>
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

    /// <summary>There was nothing to load: he goes on where he fell, but not without a heart.</summary>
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
        // His shadow goes with him.
        PlayerManager.SceneObject?.GetInChildren<Projector>(includeInactive: true)?.Enabled = visible;
    }
}
