/*
 * Relays the engine callbacks of one kept component to four static events, each backed by its own
 * GuardedAction. Subscribing, unsubscribing and the routine methods go through Instance, which
 * creates the component on demand, so no setup call is needed. OnFrame, OnPhysicsStep,
 * OnAfterFrame and OnQuit then invoke the matching action.
 */
using System;
using System.Collections;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Provides per-frame, physics-step, end-of-frame and quit events to code that isn't a component.</summary>
public sealed class Updater : Component
{
    private static Updater? _instance;

    private readonly GuardedAction update = new();
    private readonly GuardedAction physicsStep = new();
    private readonly GuardedAction afterFrame = new();
    private readonly GuardedAction quit = new();

    /// <summary>
    /// Once this callback has run, the next access builds a new hub. Subscribers belong to the old
    /// component's actions and aren't carried over.
    /// </summary>
    static Updater() => CleanStart.Register(static () => _instance = null);

    public static event Action UpdateEvent
    {
        add => Instance.update.Subscribe(value);
        remove => Instance.update.Unsubscribe(value);
    }

    public static event Action PhysicsStepEvent
    {
        add => Instance.physicsStep.Subscribe(value);
        remove => Instance.physicsStep.Unsubscribe(value);
    }

    public static event Action AfterFrameEvent
    {
        add => Instance.afterFrame.Subscribe(value);
        remove => Instance.afterFrame.Unsubscribe(value);
    }

    public static event Action QuitEvent
    {
        add => Instance.quit.Subscribe(value);
        remove => Instance.quit.Unsubscribe(value);
    }

    /// <summary>
    /// The ?? operator tests only the reference, so OrNull has to come first for an unusable
    /// component to be replaced.
    /// </summary>
    private static Updater Instance => _instance.OrNull() ?? CreateInstance();

    /// <summary>Runs a coroutine that isn't tied to the caller's object.</summary>
    public static Routine? RunRoutine(IEnumerator routine) => Instance.StartRoutine(routine);

    public static void EndRoutine(Routine? routine) => Instance.StopRoutine(routine);

    protected override void OnFrame() => update.Invoke();
    protected override void OnPhysicsStep() => physicsStep.Invoke();
    protected override void OnAfterFrame() => afterFrame.Invoke();
    protected override void OnQuit() => quit.Invoke();

    private static Updater CreateInstance()
    {
        var hub = new SceneObject("Updater");
        Scenes.Keep(hub);
        return _instance = hub.Add<Updater>();
    }
}
