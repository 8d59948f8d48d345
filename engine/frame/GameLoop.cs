namespace Engine;

/// <summary>Runs the phases of a frame in order.</summary>
public static class GameLoop
{
    static GameLoop() => CleanStart.Register(static () => InFrame = false);

    /// <summary>The platform on which the game runs: a real one with a window, or a simulated one for tests.</summary>
    public static Host Host { get; private set; } = new SteppedHost();

    /// <summary>Whether a frame is being processed, and component callbacks can be running.</summary>
    internal static bool InFrame { get; private set; }

    /// <summary>Starts a new game on the given host and resets all static state.</summary>
    public static void Begin(Host host)
    {
        CleanStart.Run();
        Host = host;
        Culture.MakeInvariant();
        MainThread.Enter();
    }

    /// <summary>Runs a complete frame of the given unscaled seconds.</summary>
    public static void Advance(double seconds)
    {
        InFrame = true;
        // Phase 1: clocks and input devices.
        FrameClock.BeginFrame(seconds);
        Host.Poll();
        Display.BeginFrame();
        Sound.BeginFrame(seconds);
        InputDevices.Poll();
        InterfaceInput.Process();
        // Phase 2: results of background work.
        Scenes.RunLoads();
        Background.Deliver();
        MainThread.RunPosted();
        VideoPlayers.Advance();
        // Phases 3 and 4: start callbacks, then physics steps.
        Passes.StartOutstanding();
        while (FrameClock.BeginStep())
        {
            NavigationAgents.Step();
            Passes.RunPhysicsStep();
            Animators.StepPhysics();
            PhysicsWorld.Step();
            FrameClock.EndStep();
        }

        // Phases 5 to 8: frame callbacks, coroutines, animators and timelines, after-frame callbacks.
        Passes.StartOutstanding();
        Passes.RunFrame();
        Routines.Step();
        Animators.Advance();
        Directors.Advance();
        Passes.StartOutstanding();
        Passes.RunAfterFrame();
        // Phase 9: interface layout and drawing.
        DrawnPlacements.Update();
        Canvases.Layout();
        Drawing.DrawFrame();
        // Phases 10 and 11: coroutines that wait for the end of the frame, then destruction of objects.
        Routines.EndFrame();
        Destruction.Run();
        Scenes.RunUnloads();
        Preferences.EndFrame();
        Application.EndIfAsked();
        Sound.HandOver();
        Host.Window?.Present();
        InFrame = false;
    }
}
