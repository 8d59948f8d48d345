using System.Collections.Generic;

namespace Engine;

/// <summary>One frame of the game, from the clocks to what goes at its end.</summary>
public static class GameLoop
{
    /// <summary>A frame runs at most so many physics steps; beyond that physics time jumps ahead.</summary>
    private const int MostSteps = 12;

    private static readonly List<Component> frameList = [];
    private static readonly List<Component> stepList = [];
    private static readonly List<Component> afterList = [];
    private static readonly List<Component> starting = [];

    static GameLoop() => CleanStart.Register(Reset);

    /// <summary>The machine under the game: a real one with a window, or a stepped one for tests.</summary>
    public static Host Host { get; private set; } = new SteppedHost();

    /// <summary>Counts the passes over components, so that what appears during one joins the next.</summary>
    internal static long Pass { get; private set; }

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
        // 1. Clocks and devices.
        AdvanceClocks(seconds);
        Host.Poll();
        Sound.BeginFrame(seconds);
        InputDevices.Poll();
        // 2. What finished in the background.
        Background.Deliver();
        MainThread.RunPosted();
        VideoPlayers.Advance();
        // 3. and 4. Starts, then physics.
        StartOutstanding();
        while (BeginPhysicsStep())
        {
            NavigationAgents.Step();
            Run(stepList, static c => c.OnPhysicsStep());
            Animators.StepPhysics();
            PhysicsWorld.Step();
            EndPhysicsStep();
        }

        // 5. to 8. The game's own frame.
        StartOutstanding();
        Run(frameList, static c => c.OnFrame());
        Routines.Step();
        Animators.Advance();
        Directors.Advance();
        StartOutstanding();
        Run(afterList, static c => c.OnAfterFrame());
        // 9. Interface and picture.
        Canvases.Layout();
        Drawing.DrawFrame();
        // 10. and 11. The frame's end.
        Routines.EndFrame();
        Destruction.Run();
        Scenes.RunUnloads();
        Sound.HandOver();
        Host.Window?.Present();
    }

    internal static void Register(Component component)
    {
        if (!component.life.StartPending && !component.life.Started)
        {
            component.life.StartPending = true;
            starting.Add(component);
        }

        var overrides = CallbackMap.Of(component.GetType());
        if (component.life.Listed) return;
        component.life.Listed = true;
        if ((overrides & Callbacks.Frame) != 0) frameList.Add(component);
        if ((overrides & Callbacks.PhysicsStep) != 0) stepList.Add(component);
        if ((overrides & Callbacks.AfterFrame) != 0) afterList.Add(component);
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
        StartOutstanding();
        Time.InPhysicsStep = true;
        return true;
    }

    private static void EndPhysicsStep() => Time.InPhysicsStep = false;

    private static void StartOutstanding()
    {
        for (var i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            component.life.StartPending = false;
            if (component.life.Started || !component.IsActiveAndEnabled) continue;
            component.life.Started = true;
            Guard.Call(component, static c =>
            {
                c.OnStart();
                if (c.OnStartRoutine() is { } routine) c.StartRoutine(routine);
            });
        }

        starting.Clear();
        Pass++;
    }

    private static void Run(List<Component> components, System.Action<Component> callback)
    {
        var count = components.Count;
        for (var i = 0; i < count; i++)
        {
            var component = components[i];
            if (component.life.Running && component.life.Started && !component.IsDestroyed && component.life.RunningSince < Pass) Guard.Call(component, callback);
        }

        components.RemoveAll(static c => c.IsDestroyed);
    }

    private static void Reset()
    {
        frameList.Clear();
        stepList.Clear();
        afterList.Clear();
        starting.Clear();
        Pass = 0;
    }
}
