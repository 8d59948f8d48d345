using System;

namespace Engine;

/// <summary>The engine's clocks in seconds. During a physics step, the scaled clock returns the time of the step.</summary>
public static class Time
{
    /// <summary>Game time in seconds. Stops during a pause and follows the time scale.</summary>
    public static float Now => (float)NowPrecise;

    public static double NowPrecise => InPhysicsStep ? PhysicsNow : FrameNow;
    public static float Delta => InPhysicsStep ? PhysicsStep : FrameDelta;

    /// <summary>Time in seconds at the start of the frame, independent of the time scale.</summary>
    public static float UnscaledNow => (float)UnscaledNowPrecise;

    public static double UnscaledNowPrecise { get; internal set; }
    public static float UnscaledDelta { get; internal set; }

    /// <summary>Current real time in seconds since the start of the program. Also advances during a frame.</summary>
    public static float SinceStart => (float)SinceStartPrecise;

    public static double SinceStartPrecise => GameLoop.Host.Seconds;

    /// <summary>
    /// Real time in seconds spent on processing the last frame, without the wait for the next one; 0 on a simulated host.
    /// </summary>
    public static double FrameWork => GameLoop.Host.FrameWork;

    /// <summary>Duration of a physics step in seconds.</summary>
    public static float PhysicsStep
    {
        get => (float)StepLength;
        set
        {
            if (!(value > 0f)) throw new ArgumentOutOfRangeException(nameof(value), value, "The length of a physics step must be above 0.");
            // A value such as 1/60 can't be represented exactly as a float. The exact value is restored, because steps and frames would
            // otherwise drift apart.
            var exact = 1.0 / Math.Round(1.0 / value);
            StepLength = (float)exact == value ? exact : value;
        }
    }

    public static float PhysicsTime => (float)PhysicsNow;

    public static bool InPhysicsStep { get; internal set; }

    public static int FrameCount { get; internal set; }

    /// <summary>Speed of game time; 0 pauses the game. A change takes effect in the next frame.</summary>
    public static float Scale
    {
        get;
        set => field = value >= 0f && float.IsFinite(value)
            ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "The time scale must be finite and not negative.");
    } = 1f;

    /// <summary>Frame rate for video recording: if above 0, game time advances by exactly 1 / rate per frame.</summary>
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
