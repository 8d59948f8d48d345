using System;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.Utility;

/// <summary>His death, and his return: the screen goes black, the last save is loaded, and he stands there again.</summary>
public sealed partial class PlayerHealth
{
    /// <summary>No fade takes so long: another one must have taken its place.</summary>
    private const double LongestFade = 6.0;

    /// <summary>Real seconds from the black screen to the light.</summary>
    public float deathDelay;

    public DirectedParticleBurst? playerDieSmokeTemplate;
    public AudioMixerSnapshotState? deathSnapshot;
    public ControlledAudioSource? deathVoices;

    private readonly SafeAction onDeath = new();
    private bool justDied;
    private bool isFadingOut;
    private double fadeOutLimit;

    // The game stands while the save is being loaded.
    private double fadeInTime = double.PositiveInfinity;
    private AsyncResult<bool>? loadResult;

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
        if (playerDieSmokeTemplate.Exists() && PoolManager.Allocate(playerDieSmokeTemplate, PlayerManager.Position) is { } smoke) smoke.Activate(Vector3.Up);
        PlayerManager.Vibration?.VibrateDeath();
        AnalyticsManager.SendEvent(Analytic.Death);
        onDeath.Invoke();

        isFadingOut = true;
        fadeOutLimit = Time.SinceStartPrecise + LongestFade;
        if (ScreenFadeManager.ScreenFader is { } fader) fader.FadeOut(OnFadedOut);
        else OnFadedOut();
    }

    private void OnFadedOut()
    {
        if (!isFadingOut) return;
        isFadingOut = false;
        fadeInTime = Time.SinceStartPrecise + deathDelay;
        CameraManager.CameraController?.StopDeathZoom();
        Show(true);
        PlayerManager.AddState(PlayerState.Waiting);
        loadResult = SaveManager.Instance.LoadAsync();
    }

    private void Return()
    {
        // Its callback goes with a fade that somebody replaces, and with it the way back.
        if (isFadingOut && Time.SinceStartPrecise > fadeOutLimit) OnFadedOut();
        if (loadResult is not { } result) return;
        // What was loaded has set him free, but he must not walk in the dark.
        if (!PlayerManager.InState(PlayerState.Waiting)) PlayerManager.AddState(PlayerState.Waiting);
        if (Time.SinceStartPrecise <= fadeInTime || !result.IsCompleted) return;

        loadResult = null;
        fadeInTime = double.PositiveInfinity;
        if (!result.Result) this.Error("Error during load");
        if (justDied) Rise();
        if (deathSnapshot.Exists()) DeprecatedAudioManager.Instance?.RemoveAudioMixerSnapshotState(deathSnapshot);
        ScreenFadeManager.ScreenFader?.FadeIn();
        PlayerManager.RemoveState(PlayerState.Waiting);
    }

    /// <summary>There was nothing to load: he goes on where he fell, but not without a heart.</summary>
    private void Rise()
    {
        justDied = false;
        Health = HealthAfterDeath;
        damageTime = Time.Now + RESPAWN_GRACE_DURATION;
    }

    private static void Show(bool visible)
    {
        foreach (var renderer in PlayerManager.Renderers)
            if (renderer.Exists()) renderer.Enabled = visible;
    }
}
