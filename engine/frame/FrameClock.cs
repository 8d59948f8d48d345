using System;

namespace Engine;

/// <summary>Moves the clocks: how long a frame counts, which physics steps are due in it, and where between
/// two steps the picture stands.</summary>
internal static class FrameClock
{
    /// <summary>Seconds that a frame counts at most. Below five pictures a second play slows down, and the music with it.</summary>
    public const double LongestFrame = 0.2;

    /// <summary>A frame runs at most so many physics steps; beyond that physics time jumps ahead without simulating.</summary>
    private const int MostSteps = 12;

    /// <summary>Rounding may add up to this part of a step before a step too many or too few would run.</summary>
    private const double StepTolerance = 1e-3;

    private static readonly DisplayRhythm Rhythm = new();
    private static int stepsLeft;
    private static bool wasPaused;
    private static double drawnNow;
    private static bool inStepWithFrames;

    static FrameClock() => CleanStart.Register(Reset);

    /// <summary>Where what physics moved is drawn: 0 at its placement before the last step, 1 at the present one.</summary>
    public static float DrawnPart { get; private set; } = 1f;

    /// <summary>Counts physics steps, so that a placement knows whether the last one moved it.</summary>
    public static long Step { get; private set; }

    public static void BeginFrame(double seconds)
    {
        seconds = Rhythm.Even(seconds, GameLoop.Host.RefreshRate);
        Time.FrameCount++;
        Time.UnscaledDelta = (float)seconds;
        Time.UnscaledNowPrecise += seconds;
        var scaled = (Time.CaptureRate > 0 ? 1.0 / Time.CaptureRate : seconds) * Time.Scale;
        Time.FrameDelta = (float)scaled;
        Time.FrameNow += scaled;

        var step = Time.StepLength;
        var due = (Time.FrameNow - Time.PhysicsNow) / step;
        if (Math.Abs(due - Math.Round(due)) < StepTolerance) due = Math.Round(due);
        if (due >= MostSteps + 1) due -= Math.Floor(due) - MostSteps;
        stepsLeft = Time.Scale == 0f ? 0 : (int)due;
        Time.PhysicsNow = Time.FrameNow - due * step;
        inStepWithFrames = scaled >= step * 0.5 && Math.Abs(scaled / step - Math.Round(scaled / step)) < StepTolerance;
    }

    /// <summary>Begins the next physics step if one is due.</summary>
    public static bool BeginStep()
    {
        if (stepsLeft <= 0) return false;
        stepsLeft--;
        Passes.StartOutstanding();
        wasPaused = Time.Scale == 0f;
        Time.PhysicsNow += Time.StepLength;
        Time.InPhysicsStep = true;
        Step++;
        return true;
    }

    public static void EndStep()
    {
        Time.InPhysicsStep = false;
        // A pause set in this step puts the remaining ones off; one set earlier in the frame counts from the next.
        if (Time.Scale == 0f && !wasPaused) stepsLeft = 0;
    }

    /// <summary>
    /// Chooses the moment that the picture shows. While every frame holds a whole number of steps that is the last step;
    /// else it lies one step back, so that there are always two placements to draw between.
    /// </summary>
    public static void ChooseDrawnMoment()
    {
        var step = Time.StepLength;
        var target = inStepWithFrames ? Time.PhysicsNow : Time.FrameNow - step;
        // When the rhythm changes things stand for a moment rather than go back.
        drawnNow = Math.Clamp(Math.Max(drawnNow, target), Time.PhysicsNow - step, Time.PhysicsNow);
        DrawnPart = (float)(1.0 - (Time.PhysicsNow - drawnNow) / step);
    }

    private static void Reset()
    {
        Rhythm.Reset();
        stepsLeft = 0;
        drawnNow = 0.0;
        inStepWithFrames = false;
        DrawnPart = 1f;
        Step = 0;
    }
}
