using System;
using Engine;

namespace QuenbyCore.Utility;

public static class ClockExtensions
{
    /// <summary>Minimum delta time in seconds. Smoothing divides by it, so it must never be 0, not even while the game is paused.</summary>
    private const float ShortestDelta = 0.001f;

    public static float GetTime(this Clock clock) => clock switch
    {
        Clock.FixedTime => Time.PhysicsTime,
        Clock.UnscaledTime => Time.UnscaledNow,
        Clock.RealTime => Time.SinceStart,
        _ => Time.Now,
    };

    public static float GetDeltaTime(this Clock clock) => clock switch
    {
        Clock.FixedTime => Time.PhysicsStep,
        Clock.SmoothTime or Clock.UnscaledTime or Clock.RealTime => Time.UnscaledDelta,
        _ => MathF.Max(Time.Delta, ShortestDelta),
    };

    /// <summary>Whether a component on this clock advances every frame.</summary>
    public static bool UseUpdate(this Clock clock) => clock is Clock.Normal or Clock.SmoothTime or Clock.UnscaledTime or Clock.RealTime;

    /// <summary>Whether a component on this clock advances in every physics step.</summary>
    public static bool UsePhysicsStep(this Clock clock) => clock == Clock.FixedTime;

    /// <summary>Returns the clock that corresponds to an animator's update mode.</summary>
    public static Clock ToUpdateMode(this AnimatorUpdateMode updateMode) => updateMode switch
    {
        AnimatorUpdateMode.Physics => Clock.FixedTime,
        AnimatorUpdateMode.Unscaled => Clock.UnscaledTime,
        _ => Clock.Normal,
    };
}
