using System;

namespace Engine;

/// <summary>
/// Advances the clocks: determines the duration of each frame, the number of physics steps in it, and the interpolation between two steps
/// for drawing.
/// </summary>
internal static class FrameClock
{
    /// <summary>Maximum duration of a frame in seconds. Below five frames per second, the game and the music slow down.</summary>
    public const double LongestFrame = 0.2;

    /// <summary>Maximum number of physics steps in a frame. Beyond this, physics time skips ahead without simulation.</summary>
    private const int MostSteps = 12;

    /// <summary>Tolerance for rounding errors, as a fraction of a step, when the number of due steps is calculated.</summary>
    private const double StepTolerance = 1e-3;

    private static readonly DisplayRhythm Rhythm = new();
    private static int stepsLeft;
    private static bool wasPaused;
    private static double drawnNow;
    private static bool inStepWithFrames;

    static FrameClock() => CleanStart.Register(Reset);

    /// <summary>
    /// Interpolation factor for drawing objects moved by physics: 0 is the position before the last step, 1 the current one.
    /// </summary>
    public static float DrawnPart { get; private set; } = 1f;

    /// <summary>The number of the current physics step, by which a transform can tell whether the last step has moved it.</summary>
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

    /// <summary>Starts the next physics step. Returns false if none is due.</summary>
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
        // If the game is paused during a physics step, the remaining steps of the frame are skipped. If it was paused earlier in the frame,
        // the frame's steps still run.
        if (Time.Scale == 0f && !wasPaused) stepsLeft = 0;
    }

    /// <summary>
    /// Chooses the physics time that the next image shows. If each frame contains a whole number of steps, this is the time of the last
    /// step. Otherwise it is one step earlier, so that objects can always be interpolated between two positions.
    /// </summary>
    public static void ChooseDrawnMoment()
    {
        var step = Time.StepLength;
        var target = inStepWithFrames ? Time.PhysicsNow : Time.FrameNow - step;
        // The drawn time never decreases. When the frame rate changes, objects therefore stop for a moment instead of moving backwards.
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
