/*
 * Derives the elapsed time from startTime while running and from pausedTime while paused, so
 * nothing needs updating each frame. Start also restarts a running or paused timer from 0.
 */
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A stopwatch in game time.</summary>
public sealed class Timer
{
    private float startTime;
    private float pausedTime;

    public bool IsStarted { get; private set; }
    public bool IsPaused { get; private set; }
    public float ElapsedTime => !IsStarted ? 0f : IsPaused ? pausedTime : Time.Now - startTime;

    public void Start()
    {
        startTime = Time.Now;
        IsStarted = true;
        IsPaused = false;
    }

    public void Stop() => IsStarted = IsPaused = false;

    public void Pause()
    {
        if (!IsStarted || IsPaused) return;
        pausedTime = ElapsedTime;
        IsPaused = true;
    }

    public void Resume()
    {
        if (!IsStarted || !IsPaused) return;
        // Moves the start forward by the length of the pause: started at 10, paused at 14 and
        // resumed at 20, startTime becomes 16.
        startTime = Time.Now - pausedTime;
        IsPaused = false;
    }
}
