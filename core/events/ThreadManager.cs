using System;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Threading;
using Engine;

namespace QuenbyCore.LegacyManagers;

/// <summary>Runs work on worker threads and passes work back to the main thread.</summary>
public sealed class ThreadManager : Component
{
    /// <summary>Maximum real time in seconds for processing one queue; the remaining tasks wait for the next frame.</summary>
    public const float UPDATE_DURATION = 0.0125f;
    public const float PHYSICS_STEP_DURATION = 0.0125f;
    public const float AFTER_FRAME_DURATION = 0.0125f;

    /// <summary>Maximum real time in seconds that worker threads get to complete a save when the game quits.</summary>
    private const float QUIT_DURATION = 5f;

    private static ThreadManager? instance;
    private static int processorCount;

    private readonly ConcurrentQueue<Task> updateTasks = new();
    private readonly ConcurrentQueue<Task> physicsStepTasks = new();
    private readonly ConcurrentQueue<Task> afterFrameTasks = new();
    private readonly Stopwatch quitting = new();
    private int mainThreadId;
    private int busyWorkers;

    static ThreadManager() => CleanStart.Register(static () =>
    {
        // Queued tasks will never run now, so threads that wait for them are released.
        instance?.ReleaseWaiters();
        instance = null;
        processorCount = 0;
    });

    public static ThreadManager Instance
    {
        get
        {
            EnsureExistence();
            return instance!;
        }
    }

    public static bool HasInstance => instance.Exists();
    public static bool IsMainThread => System.Environment.CurrentManagedThreadId == Instance.mainThreadId;

    /// <summary>
    /// Whether a physics step is running on this thread. The length of the current time step doesn't show this, because a frame can take as
    /// long as a physics step.
    /// </summary>
    public static bool IsPhysicsStep => IsMainThread && Time.InPhysicsStep;

    /// <summary>The number of processors; 0 before the manager exists.</summary>
    public static int ProcessorCount => processorCount;

    /// <summary>Creates the manager. The first call must come from the main thread.</summary>
    public static void EnsureExistence()
    {
        if (HasInstance) return;
        // A worker thread that still runs after its game has ended must not create a manager in the next game.
        if (!MainThread.IsCurrent) throw new InvalidOperationException(
            "The ThreadManager doesn't exist yet. Only the main thread can create it.");
        var manager = SceneObject.FindFirst<ThreadManager>() ?? new SceneObject("ThreadManager").Add<ThreadManager>();
        if (!ReferenceEquals(instance, manager)) manager.Initialize();
    }

    public static void ExecuteInWorkThread(Action action) => Instance.ExecuteInWorkThreadInternal(action);

    /// <summary>Runs an action immediately if called on the main thread outside a physics step, otherwise in the next frame.</summary>
    public static void ExecuteInMainThread(Action action, Action? callback = null)
    {
        if (RunsAtOnce) Run(action, callback);
        else Instance.updateTasks.Enqueue(new Task(action, callback));
    }

    /// <summary>
    /// Like <see cref="ExecuteInMainThread"/>, but returns a handle that is signalled when the action has run. The callback may still be
    /// running then.
    /// </summary>
    public static WaitHandle ExecuteInMainThreadHandle(Action action, Action? callback = null) =>
        RunsAtOnce ? RunWithHandle(action, callback) : EnqueueWithHandle(Instance.updateTasks, action, callback);

    /// <summary>Runs an action immediately if called during a physics step, otherwise in the next physics step.</summary>
    public static void ExecuteInMainThreadPhysicsStep(Action action, Action? callback = null)
    {
        if (IsPhysicsStep) Run(action, callback);
        else Instance.physicsStepTasks.Enqueue(new Task(action, callback));
    }

    public static WaitHandle ExecuteInMainThreadPhysicsStepHandle(Action action, Action? callback = null) =>
        IsPhysicsStep ? RunWithHandle(action, callback) : EnqueueWithHandle(Instance.physicsStepTasks, action, callback);

    /// <summary>Runs an action after all components have been updated, even if called on the main thread.</summary>
    public static void ExecuteInMainThreadAfterFrame(Action action, Action? callback = null) =>
        Instance.afterFrameTasks.Enqueue(new Task(action, callback));

    public static WaitHandle ExecuteInMainThreadAfterFrameHandle(Action action, Action? callback = null) =>
        EnqueueWithHandle(Instance.afterFrameTasks, action, callback);

    public void ExecuteInWorkThreadInternal(Action action)
    {
        Interlocked.Increment(ref busyWorkers);
        ThreadPool.UnsafeQueueUserWorkItem(Work, action, preferLocal: false);
    }

    /// <summary>Does nothing: the thread pool ends idle threads itself.</summary>
    public static void PruneThreads()
    {
    }

    /// <summary>
    /// Runs the tasks that worker threads queue for the main thread until the given work is complete. Used when the program ends.
    /// </summary>
    public static void ServeUntil(Async.ICompletable work)
    {
        while (!work.IsCompleted)
            if (!Instance.ServeOne()) Thread.Sleep(1);
    }

    protected override void OnStart()
    {
        if (!HasInstance) Initialize();
        else if (!ReferenceEquals(instance, this)) Destroy();
    }

    protected override void OnFrame() => Drain(updateTasks, UPDATE_DURATION);
    protected override void OnPhysicsStep() => Drain(physicsStepTasks, PHYSICS_STEP_DURATION);
    protected override void OnAfterFrame() => Drain(afterFrameTasks, AFTER_FRAME_DURATION);

    protected override void OnQuit() => ServeWorkers();
    protected override void OnDestroyed() => ServeWorkers();

    private static bool RunsAtOnce => IsMainThread && !Time.InPhysicsStep;

    private void Initialize()
    {
        instance = this;
        processorCount = Math.Max(System.Environment.ProcessorCount, 1);
        mainThreadId = System.Environment.CurrentManagedThreadId;
        ExecuteInWorkThreadInternal(static () => { });
        Scenes.Keep(Object);
    }

    private static void Run(Action action, Action? callback)
    {
        action();
        callback?.Invoke();
    }

    private static ManualResetEvent RunWithHandle(Action action, Action? callback)
    {
        Run(action, callback);
        return new ManualResetEvent(true);
    }

    private static ManualResetEvent EnqueueWithHandle(ConcurrentQueue<Task> queue, Action action, Action? callback)
    {
        var handle = new ManualResetEvent(false);
        queue.Enqueue(new Task(action, callback, handle));
        return handle;
    }

    // Tasks run outside the queue's lock. Otherwise a task that waits for a worker would block that worker from queuing its own task.
    private static void Drain(ConcurrentQueue<Task> queue, float duration)
    {
        if (queue.IsEmpty) return;
        var end = Time.SinceStartPrecise + duration;
        while (queue.TryDequeue(out var task))
        {
            task.Perform();
            if (Time.SinceStartPrecise >= end) break;
        }
    }

    private void Work(Action action)
    {
        try
        {
            action();
        }
        finally
        {
            Interlocked.Decrement(ref busyWorkers);
        }
    }

    /// <summary>
    /// Runs the tasks queued for the main thread while the game quits. Writing a save needs several of these tasks, so it would never be
    /// completed otherwise.
    /// </summary>
    private void ServeWorkers()
    {
        quitting.Start();
        while (quitting.Elapsed.TotalSeconds < QUIT_DURATION)
        {
            var allAreDone = Volatile.Read(ref busyWorkers) == 0;
            if (ServeOne()) continue;
            if (allAreDone) break;
            Thread.Sleep(1);
        }

        quitting.Stop();
    }

    private bool ServeOne()
    {
        if (!updateTasks.TryDequeue(out var task) && !physicsStepTasks.TryDequeue(out task) && !afterFrameTasks.TryDequeue(out task))
            return false;
        task.Perform();
        return true;
    }

    private void ReleaseWaiters()
    {
        foreach (var queue in new[] { updateTasks, physicsStepTasks, afterFrameTasks })
            while (queue.TryDequeue(out var task)) task.resetEvent?.Set();
    }

    /// <summary>A task for the main thread, its callback, and an event for threads that wait for it.</summary>
    public readonly struct Task(Action? task, Action? callback, ManualResetEvent? resetEvent = null)
    {
        public readonly Action? task = task;
        public readonly Action? callback = callback;
        public readonly ManualResetEvent? resetEvent = resetEvent;

        public override string ToString() =>
            $"Task: {task?.Method.Name ?? "Null"} Callback: {callback?.Method.Name ?? "Null"} Handle: {resetEvent is not null}";

        internal void Perform()
        {
            Try(task);
            resetEvent?.Set();
            Try(callback);
        }

        private static void Try(Action? action)
        {
            try
            {
                action?.Invoke();
            }
            catch (Exception error)
            {
                EngineLog.Exception(error);
            }
        }
    }
}
