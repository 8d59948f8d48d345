/*
 * Checks how async methods run in a stepped game, where frames pass only when the test asks for
 * them. A continuation runs at once if the main thread completes the awaited task; after a
 * worker's completion or a yield it waits for a StepFrames call. The async void local functions
 * start synchronously and give back no task, so the outcome is read from captured variables or
 * from game.Log.
 */
using System;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Threading;
using System.Threading.Tasks;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class AsyncMethodTests
{
    [Fact]
    public void Async_method_resumes_immediately_if_the_awaited_task_ends_on_the_main_thread()
    {
        using var game = new SteppedGame();
        var door = new TaskCompletionSource();
        var passed = false;
        PassAsync();
        Assert.False(passed);
        door.SetResult();
        Assert.True(passed);

        async void PassAsync()
        {
            await door.Task;
            passed = true;
        }
    }

    [Fact]
    public void Async_method_always_resumes_on_the_main_thread()
    {
        using var game = new SteppedGame();
        var door = new TaskCompletionSource();
        var thread = 0;
        PassAsync();
        var worker = new Thread(door.SetResult);
        worker.Start();
        // Join makes sure that SetResult has returned before the next assertion, so a thread of 0
        // shows that the continuation did not run on the worker.
        worker.Join();
        Assert.Equal(0, thread);
        game.StepFrames(1);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);

        async void PassAsync()
        {
            await door.Task;
            thread = Environment.CurrentManagedThreadId;
        }
    }

    [Fact]
    public void Async_method_that_yields_repeatedly_resumes_once_per_frame()
    {
        using var game = new SteppedGame();
        var rounds = 0;
        TurnAsync();
        // The loop has no end of its own: if a continuation could run in the same frame that
        // queued it, that frame would not finish.
        game.StepFrames(3);
        Assert.Equal(3, rounds);

        async void TurnAsync()
        {
            while (true)
            {
                await Task.Yield();
                rounds++;
            }
        }
    }

    [Fact]
    public void Exception_in_an_async_event_handler_is_logged()
    {
        using var game = new SteppedGame();
        FailAsync();
        // The first frame resumes the method, which then throws. There is no task to hold the
        // error, so it goes to the synchronization context, and the second frame gives it time to
        // surface.
        game.StepFrames(2);
        Assert.Contains("This is a test exception.", Assert.Single(game.Log).Message, StringComparison.Ordinal);

        static async void FailAsync()
        {
            await Task.Yield();
            throw new InvalidOperationException("This is a test exception.");
        }
    }
    [Fact]
    public void Exception_in_a_task_that_is_not_awaited_is_logged()
    {
        using var game = new SteppedGame();
        Forget();
        // The error of a task that isn't awaited is only reported when the task is garbage-collected.
        for (var clock = Stopwatch.StartNew(); game.Log.Count == 0 && clock.Elapsed.TotalSeconds < 20.0; Thread.Sleep(1))
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }

        Assert.Contains("This is a test exception.", Assert.Single(game.Log).Message, StringComparison.Ordinal);

        // Without inlining, no reference to the task lingers in the caller's stack frame, where it
        // could keep the collector from reclaiming the task.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Forget() => _ = Task.Run(static () => throw new InvalidOperationException("This is a test exception."));
    }
}
