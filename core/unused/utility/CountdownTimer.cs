using System;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>A countdown in game time.</summary>
public sealed class CountdownTimer
{
    private float endTime;
    private float remainingTime;
    private float totalCountDownTime;

    public bool Started { get; private set; }
    public bool IsPaused { get; private set; }
    public float TimeRemaining => !Started ? 0f : IsPaused ? remainingTime : MathF.Max(endTime - Time.Now, 0f);

    /// <summary>Fraction of the total time that remains; 0 if the total time is 0.</summary>
    public float NormalizedTimeRemaining => totalCountDownTime == 0f ? 0f : TimeRemaining / totalCountDownTime;

    public void Start(float totalCountDownTime)
    {
        this.totalCountDownTime = totalCountDownTime;
        endTime = Time.Now + totalCountDownTime;
        Started = true;
        IsPaused = false;
    }

    public void Stop() => Started = IsPaused = false;

    public void Pause()
    {
        if (IsPaused) return;
        remainingTime = TimeRemaining;
        IsPaused = true;
    }

    public void Resume()
    {
        if (!IsPaused) return;
        endTime = Time.Now + remainingTime;
        IsPaused = false;
    }

    /// <summary>Adds time to the countdown, or removes it if the value is negative.</summary>
    public void AddTime(float time)
    {
        if (IsPaused) remainingTime += time;
        else endTime += time;
    }
}
