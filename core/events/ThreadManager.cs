using System;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Threading;
using Engine;

namespace QuenbyCore.LegacyManagers;

/// <summary>Takes work from the main thread to workers, and hands what touches the world back to the main thread.</summary>
public sealed class ThreadManager : Component
{
    /// <summary>Seconds of real time that a drain may use before it leaves the rest for the next one.</summary>
    public const float UPDATE_DURATION = 0.0125f;
    public const float PHYSICS_STEP_DURATION = 0.0125f;
    public const float AFTER_FRAME_DURATION = 0.0125f;

    /// <summary>Seconds of real time that a game that quits gives to its workers, so that a save is written to its end.</summary>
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
        // Nobody runs what still waits, so nobody may wait for it.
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

    /// <summary>True only inside a physics step: a frame that happens to be as long as one is still a frame.</summary>
    public static bool IsPhysicsStep => IsMainThread && Time.InPhysicsStep;

    /// <summary>0 before the manager exists.</summary>
    public static int ProcessorCount => processorCount;

    /// <summary>The first call must come from the main thread.</summary>
    public static void EnsureExistence()
    {
        if (HasInstance) return;
        // A worker that outlives its game must not make objects in the next one.
        if (!MainThread.IsCurrent) throw new InvalidOperationException("The thread manager must first be used on the main thread.");
        var manager = SceneObject.FindFirst<ThreadManager>() ?? new SceneObject("ThreadManager").Add<ThreadManager>();
        if (!ReferenceEquals(instance, manager)) manager.Initialize();
    }

    /// <summary>Runs an action on a pool thread.</summary>
    public static void ExecuteInWorkThread(Action action) => Instance.ExecuteInWorkThreadInternal(action);

    /// <summary>At once when called on the main thread outside a physics step, else in the next frame.</summary>
    public static void ExecuteInMainThread(Action action, Action? callback = null)
    {
        if (RunsAtOnce) Run(action, callback);
        else Instance.updateTasks.Enqueue(new Task(action, callback));
    }

    /// <summary>The same; the handle is signalled once the action has run. The callback may still be running then.</summary>
    public static WaitHandle ExecuteInMainThreadHandle(Action action, Action? callback = null) =>
        RunsAtOnce ? RunWithHandle(action, callback) : EnqueueWithHandle(Instance.updateTasks, action, callback);

    /// <summary>At once when called in a physics step, else in the next one.</summary>
    public static void ExecuteInMainThreadPhysicsStep(Action action, Action? callback = null)
    {
        if (IsPhysicsStep) Run(action, callback);
        else Instance.physicsStepTasks.Enqueue(new Task(action, callback));
    }

    public static WaitHandle ExecuteInMainThreadPhysicsStepHandle(Action action, Action? callback = null) =>
        IsPhysicsStep ? RunWithHandle(action, callback) : EnqueueWithHandle(Instance.physicsStepTasks, action, callback);

    /// <summary>Once all components have had their frame, also when called on the main thread.</summary>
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

    /// <summary>Waits on the main thread for what a worker does, and does meanwhile what that hands over. For the program's end.</summary>
    public static void ServeUntil(Async.ICompletable work, float mostSeconds)
    {
        var waiting = Stopwatch.StartNew();
        while (!work.IsCompleted && waiting.Elapsed.TotalSeconds < mostSeconds)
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

    // Tasks run outside any lock: one that waits for a worker must not keep that worker from handing over its own.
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

    /// <summary>The last turns on the main thread: a save that is being written needs several, and would be lost without them.</summary>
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

    /// <summary>A piece of work for the main thread, what follows it, and who waits for it.</summary>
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
