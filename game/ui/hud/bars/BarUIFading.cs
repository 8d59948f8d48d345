/*
 * Fades the canvas of the gauges in and out with a countdown. Events and conditions refill t,
 * OnFrame lets it run down, and the canvas moves towards opaque while t is above 0 and towards
 * transparent afterwards.
 */
using Engine;

/// <summary>Shows the gauges while they are relevant, and for some time after that.</summary>
public sealed class BarUIFading : Component
{
    public const int ON_LOAD_WAIT_FRAMES = 8;

    public float holdTime = 6f;
    public float fadeDurationToOpaque = 0.65f;
    public float fadeDurationToTransparent = 0.15f;
    public CanvasGroup canvas = null!;

    private float t;
    /// <summary>
    /// Frames after the start in which the canvas stays untouched. A countdown set meanwhile is
    /// kept.
    /// </summary>
    private int waitFrames = ON_LOAD_WAIT_FRAMES;

    public void ShowUI() => t = holdTime;
    public void SetVisible(float time) => t = time;

    protected override void OnReset() => canvas = Get<CanvasGroup>()!;

    protected override void OnStart()
    {
        canvas.Alpha = 0f;
        if (!PlayerManager.PlayerManagerAndPlayerExists || PlayerManager.Health is not { } health)
        {
            // Without a hero there is nothing to show, so the canvas stays transparent and no
            // events are subscribed.
            Enabled = false;
            return;
        }

        SaveManager.OnPostLoad += ShowUI;
        health.HealthChanged += HandleHealthEvent;
        health.MaxHealthChanged += HandleHealthEvent;
        health.BaublesChanged += HandleHealthEvent;
        health.BaublesNeededChanged += HandleHealthEvent;
    }

    protected override void OnFrame()
    {
        if (waitFrames > 0)
        {
            waitFrames--;
            return;
        }

        var isGrowing = IngameUIManager.BarUIs?.healthBar is { IsDestroyed: false,
            AnimationState: not HealthBarUI.MaxHealthAnimationState.Idle };
        // A pause hides the gauges in any case; a cinematic or the open inventory does so unless
        // the gauge is growing. The next branch refills t in every frame, so the hold time only
        // starts to run when combat is over and health is full.
        if (TimeManager.IsPaused || (!isGrowing && (IngameUIManager.CinematicPlaying || PlayerManager.IsInventoryOpen))) t = 0f;
        else if (isGrowing || CombatManager.InCombat || PlayerManager.Health is { AtFullHealth: false }) t = holdTime;

        // The fade uses unscaled time, so it doesn't depend on the speed of the game, whereas the
        // hold time below counts game time.
        var alpha = Fading.Step(canvas.Alpha, t > 0f ? 1f : 0f, t > 0f
            ? fadeDurationToOpaque : fadeDurationToTransparent, Time.UnscaledDelta);
        if (alpha != canvas.Alpha) canvas.Alpha = alpha;
        if (t > 0f) t -= Time.Delta;
    }

    private void HandleHealthEvent(int value) => ShowUI();
}
