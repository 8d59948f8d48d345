namespace Engine;

/// <summary>One frame of the game, from the clocks to what goes at its end.</summary>
public static class GameLoop
{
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
        Culture.MakeInvariant();
        MainThread.Enter();
    }

    /// <summary>Runs one whole frame that lasts the given unscaled seconds.</summary>
    public static void Advance(double seconds)
    {
        InFrame = true;
        // 1. Clocks and devices.
        FrameClock.BeginFrame(seconds);
        Host.Poll();
        Display.BeginFrame();
        Sound.BeginFrame(seconds);
        InputDevices.Poll();
        InterfaceInput.Process();
        // 2. What finished in the background.
        Scenes.RunLoads();
        Background.Deliver();
        MainThread.RunPosted();
        VideoPlayers.Advance();
        // 3. and 4. Starts, then physics.
        Passes.StartOutstanding();
        while (FrameClock.BeginStep())
        {
            NavigationAgents.Step();
            Passes.RunPhysicsStep();
            Animators.StepPhysics();
            PhysicsWorld.Step();
            FrameClock.EndStep();
        }

        // 5. to 8. The game's own frame: callbacks, routines, animators and timelines, what follows after.
        Passes.StartOutstanding();
        Passes.RunFrame();
        Routines.Step();
        Animators.Advance();
        Directors.Advance();
        Passes.StartOutstanding();
        Passes.RunAfterFrame();
        // 9. Interface and picture.
        DrawnPlacements.Update();
        Canvases.Layout();
        Drawing.DrawFrame();
        // 10. and 11. The frame's end: waits, then what goes.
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
