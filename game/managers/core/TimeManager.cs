using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Pauses the game, and slows it down briefly when an attack hits.</summary>
public sealed class TimeManager : Component
{
    /// <summary>The normal speed of the game. Developers can set more than 1 to play faster.</summary>
    internal static int defaultTimeScale = 1;

    private static readonly Singleton<TimeManager> Single = new(perScene: false, static manager => manager.Initialize());

    static TimeManager() => CleanStart.Register(static () => defaultTimeScale = 1);

    private readonly GuardedAction<bool> pauseStateChanged = new();
    private bool isPaused;

    // When the temporary speed of the game ends, in real seconds since the program started. "pauseTime" is the time at which the last pause
    // started.
    private double timescaleResetTime;
    private double pauseTime;

    public static TimeManager Instance => Single.Ensure()!;
    public static bool HasInstance => Single.Current is not null;
    public static bool IsManagerLoaded => HasInstance;
    public static bool IsPaused => Instance.isPaused;

    /// <summary>Raised with true when the game is paused, and with false when it continues.</summary>
    public static event Action<bool> PauseStateChanged
    {
        add => Instance.pauseStateChanged.Subscribe(value);
        remove => Single.Current?.pauseStateChanged.Unsubscribe(value);
    }

    /// <summary>The speed of the game. A value set here lasts until the next frame, or until the current temporary speed ends.</summary>
    public float TimeScale
    {
        get => Time.Scale;
        set => Time.Scale = value;
    }

    public static void EnsureExistence() => Single.Ensure();

    public void PauseGame()
    {
        Time.Scale = 0f;
        isPaused = true;
        Sound.IsPaused = true;
        pauseTime = Time.SinceStartPrecise;
        pauseStateChanged.Invoke(true);
    }

    public void UnPauseGame()
    {
        Time.Scale = defaultTimeScale;
        if (isPaused) timescaleResetTime += Time.SinceStartPrecise - pauseTime;
        isPaused = false;
        Sound.IsPaused = false;
        pauseStateChanged.Invoke(false);
    }

    public void TogglePause()
    {
        if (isPaused) UnPauseGame();
        else PauseGame();
    }

    /// <summary>Changes the speed of the game for the given number of real seconds.</summary>
    public void SetTimeScale(float targetScale, float length)
    {
        if (isPaused) return;
        Time.Scale = targetScale;
        timescaleResetTime = Time.SinceStartPrecise + length;
    }

    public void ResetTimeScale() => Time.Scale = defaultTimeScale;

    protected override void OnStart() => Single.Claim(this, "Time Managers");

    protected override void OnFrame()
    {
        if (!isPaused && Time.SinceStartPrecise > timescaleResetTime) ResetTimeScale();
    }

    private void Initialize()
    {
        Time.Scale = defaultTimeScale;
        isPaused = false;
        Sound.IsPaused = false;
        Transform.SetParent(ManagerRoot.PersistentRoot);
    }
}
