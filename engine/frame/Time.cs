using System;

namespace Engine;

/// <summary>The engine's clocks in seconds. Inside a physics step the scaled clock is the step's.</summary>
public static class Time
{
    /// <summary>Game time: stands while paused, slows with the scale.</summary>
    public static float Now => (float)NowPrecise;

    public static double NowPrecise => InPhysicsStep ? PhysicsNow : FrameNow;
    public static float Delta => InPhysicsStep ? PhysicsStep : FrameDelta;

    /// <summary>The clock that ignores the scale, as it stood when the frame began.</summary>
    public static float UnscaledNow => (float)UnscaledNowPrecise;

    public static double UnscaledNowPrecise { get; internal set; }
    public static float UnscaledDelta { get; internal set; }

    /// <summary>Real seconds since the start, read at this very moment.</summary>
    public static float SinceStart => (float)SinceStartPrecise;

    public static double SinceStartPrecise => GameLoop.Host.Seconds;

    /// <summary>Real seconds that the last frame took, without the wait for the next one's turn; 0 where no real time passes.</summary>
    public static double FrameWork => GameLoop.Host.FrameWork;

    /// <summary>The length of a physics step.</summary>
    public static float PhysicsStep
    {
        get => (float)StepLength;
        set
        {
            if (!(value > 0f)) throw new ArgumentOutOfRangeException(nameof(value), value, "A physics step lasts longer than nothing.");
            // A 60th of a second has no exact float: taken as it stands, steps would slowly run out of time with the frames.
            var exact = 1.0 / Math.Round(1.0 / value);
            StepLength = (float)exact == value ? exact : value;
        }
    }

    public static float PhysicsTime => (float)PhysicsNow;

    /// <summary>True while a physics step runs.</summary>
    public static bool InPhysicsStep { get; internal set; }

    public static int FrameCount { get; internal set; }

    /// <summary>How fast game time passes; 0 pauses. Counts from the next frame.</summary>
    public static float Scale
    {
        get;
        set => field = value >= 0f && float.IsFinite(value)
            ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "Time runs forwards, and not endlessly fast.");
    } = 1f;

    /// <summary>When above 0, game time advances exactly 1 / rate a frame, however long the frame took.</summary>
    public static int CaptureRate { get; set; }

    internal static double StepLength { get; private set; } = 1.0 / 60.0;
    internal static double FrameNow { get; set; }
    internal static float FrameDelta { get; set; }
    internal static double PhysicsNow { get; set; }

    static Time() => CleanStart.Register(Reset);

    private static void Reset()
    {
        FrameNow = PhysicsNow = UnscaledNowPrecise = 0.0;
        FrameDelta = UnscaledDelta = 0f;
        StepLength = 1.0 / 60.0;
        InPhysicsStep = false;
        FrameCount = 0;
        Scale = 1f;
        CaptureRate = 0;
    }
}
