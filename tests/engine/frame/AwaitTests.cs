/*
 * Pins down when and on which thread the code after an await goes on, and where unhandled errors
 * end up. Completing a task on the main thread runs the waiting code inside SetResult; completion
 * by a worker, like Task.Yield, leaves it for a frame run by StepFrames. The error of an async
 * void method and that of a dropped task both end as a single entry in game.Log.
 */
using System;
using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Threading;
using System.Threading.Tasks;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class AwaitTests
{
    [Fact]
    public void What_the_main_thread_completes_goes_on_inside_that_call()
    {
        using var game = new SteppedGame();
        var door = new TaskCompletionSource();
        var passed = false;
        PassAsync();
        // The method has returned at its await. Checking for false here proves that the later true
        // comes from SetResult and not from the first call.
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
    public void What_a_worker_completes_goes_on_in_the_next_frame_on_the_main_thread()
    {
        using var game = new SteppedGame();
        var door = new TaskCompletionSource();
        // Zero means not resumed yet, since managed thread ids are positive.
        var thread = 0;
        PassAsync();
        var worker = new Thread(door.SetResult);
        worker.Start();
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
    public void What_is_posted_while_continuations_run_waits_for_the_next_frame()
    {
        using var game = new SteppedGame();
        var rounds = 0;
        TurnAsync();
        // Round one reaches the next yield while frame one is still running continuations, so
        // round two has to wait for frame two, and so on up to three.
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
    public void The_error_of_an_event_handler_that_awaits_is_logged()
    {
        using var game = new SteppedGame();
        FailAsync();
        game.StepFrames(2);
        Assert.Contains("the bridge is gone", Assert.Single(game.Log).Message, StringComparison.Ordinal);

        static async void FailAsync()
        {
            await Task.Yield();
            throw new InvalidOperationException("the bridge is gone");
        }
    }
    [Fact]
    public void The_error_of_a_task_that_nobody_awaits_is_logged()
    {
        using var game = new SteppedGame();
        Forget();
        // The error of a task that isn't awaited is only reported when the task is garbage-collected.
        for (var clock = Stopwatch.StartNew(); game.Log.Count == 0 && clock.Elapsed.TotalSeconds < 20.0; Thread.Sleep(1))
        {
            // Collecting the dropped task makes its finalizer due, and waiting for finalizers lets
            // the unobserved error be reported. The loop repeats this because the worker may not
            // have failed yet.
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }

        Assert.Contains("nobody listens", Assert.Single(game.Log).Message, StringComparison.Ordinal);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Forget() => _ = Task.Run(static () => throw new InvalidOperationException("nobody listens"));
    }
}
