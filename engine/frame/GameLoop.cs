namespace Engine;

/// <summary>One frame of the game, from the clocks to what goes at its end.</summary>
public static class GameLoop
{
    /// <summary>A frame runs at most so many physics steps; beyond that physics time jumps ahead.</summary>
    private const int MostSteps = 12;

    static GameLoop() => CleanStart.Register(static () => InFrame = false);

    /// <summary>The machine under the game: a real one with a window, or a stepped one for tests.</summary>
    public static Host Host { get; private set; } = new SteppedHost();

    /// <summary>True while a frame runs, and with it the callbacks of components.</summary>
    internal static bool InFrame { get; private set; }

    /// <summary>Makes a clean start on a host: nothing of an earlier game is left.</summary>
    public static void Begin(Host host)
    {
        CleanStart.Run();
        Host = host;
        MainThread.Enter();
    }

    /// <summary>Runs one whole frame that lasts the given unscaled seconds.</summary>
    public static void Advance(double seconds)
    {
        InFrame = true;
        // 1. Clocks and devices.
        AdvanceClocks(seconds);
        Host.Poll();
        Display.BeginFrame();
        Sound.BeginFrame(seconds);
        InputDevices.Poll();
        InterfaceInput.Process();
        // 2. What finished in the background.
        Background.Deliver();
        MainThread.RunPosted();
        VideoPlayers.Advance();
        // 3. and 4. Starts, then physics.
        Passes.StartOutstanding();
        while (BeginPhysicsStep())
        {
            NavigationAgents.Step();
            Passes.RunPhysicsStep();
            Animators.StepPhysics();
            PhysicsWorld.Step();
            EndPhysicsStep();
        }

        // 5. to 8. The game's own frame.
        Passes.StartOutstanding();
        Passes.RunFrame();
        Routines.Step();
        Animators.Advance();
        Directors.Advance();
        Passes.StartOutstanding();
        Passes.RunAfterFrame();
        // 9. Interface and picture.
        Canvases.Layout();
        Drawing.DrawFrame();
        // 10. and 11. The frame's end.
        Routines.EndFrame();
        Destruction.Run();
        Scenes.RunUnloads();
        Sound.HandOver();
        Host.Window?.Present();
        InFrame = false;
    }

    private static void AdvanceClocks(double seconds)
    {
        Time.FrameCount++;
        Time.UnscaledDelta = (float)seconds;
        Time.UnscaledNowPrecise += seconds;
        var scaled = (Time.CaptureRate > 0 ? 1.0 / Time.CaptureRate : seconds) * Time.Scale;
        Time.FrameDelta = (float)scaled;
        Time.FrameNow += scaled;
        if (Time.FrameNow - Time.PhysicsNow > MostSteps * (double)Time.PhysicsStep)
            Time.PhysicsNow = Time.FrameNow - MostSteps * (double)Time.PhysicsStep;
    }

    private static bool BeginPhysicsStep()
    {
        if (Time.Scale == 0f || Time.FrameNow - Time.PhysicsNow < Time.PhysicsStep - 1e-6) return false;
        Time.PhysicsNow += Time.PhysicsStep;
        Passes.StartOutstanding();
        Time.InPhysicsStep = true;
        return true;
    }

    private static void EndPhysicsStep() => Time.InPhysicsStep = false;
}
