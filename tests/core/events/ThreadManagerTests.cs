using System;
using System.Collections.Generic;
using System.Threading;
using Engine;
using QuenbyCore.Async;
using QuenbyCore.LegacyManagers;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Events;

public sealed class ThreadManagerTests
{
    [Fact]
    public void Action_for_the_main_thread_runs_immediately_except_during_a_physics_step()
    {
        using var game = new SteppedGame();
        ThreadManager.EnsureExistence();
        var ran = new List<string>();
        // Frames and physics steps have the same duration in this test, so the code can't distinguish them by the time step.
        Updater.UpdateEvent += () => ThreadManager.ExecuteInMainThread(() => ran.Add(Time.InPhysicsStep ? "wrong" : "frame"));
        Updater.PhysicsStepEvent += () =>
        {
            var before = ran.Count;
            ThreadManager.ExecuteInMainThread(() => ran.Add("queued"));
            Assert.Equal(before, ran.Count);
            ThreadManager.ExecuteInMainThreadPhysicsStep(() => ran.Add("step"));
        };
        game.StepFrames(3);
        Assert.DoesNotContain("wrong", ran);
        Assert.Contains("frame", ran);
        Assert.Contains("queued", ran);
        Assert.Contains("step", ran);
    }

    [Fact]
    public void Worker_thread_waits_until_its_action_has_run_on_the_main_thread()
    {
        using var game = new SteppedGame();
        ThreadManager.EnsureExistence();
        var handedOver = new ManualResetEventSlim();
        var result = SemaphoreAsyncResult<int>.Run(() =>
        {
            var answer = 0;
            var handle = ThreadManager.ExecuteInMainThreadAfterFrameHandle(() => answer = ThreadManager.IsMainThread ? 42 : -1);
            handedOver.Set();
            handle.WaitOne();
            return answer;
        });
        Assert.True(handedOver.Wait(5000));
        Assert.False(result.IsCompleted);
        Assert.Equal(0, result.Result);
        game.StepFrames(1);
        Assert.True(result.WaitOne(5000));
        Assert.Equal(42, result.Result);
        Assert.False(result.Complete(1));
    }

    [Fact]
    public void Thread_stops_waiting_for_its_main_thread_action_if_the_action_throws()
    {
        using var game = new SteppedGame();
        ThreadManager.EnsureExistence();
        var handle = ThreadManager.ExecuteInMainThreadAfterFrameHandle(
            () => throw new InvalidOperationException("This is a test exception."));
        Assert.False(handle.WaitOne(0));
        game.StepFrames(1);
        Assert.True(handle.WaitOne(0));
        var result = SemaphoreAsyncResult<string>.RunMainThread(() => throw new InvalidOperationException("This is a test exception."));
        Assert.True(result.IsCompleted);
        Assert.Null(result.WaitResult());
        Assert.Equal(2, game.Log.Count);
    }

    [Fact]
    public void Queued_actions_that_do_not_fit_into_one_frame_run_in_later_frames()
    {
        var host = new TickingHost();
        GameLoop.Begin(host);
        ThreadManager.EnsureExistence();
        GameLoop.Advance(0.01);
        var ran = new List<int>();
        for (var i = 0; i < 30; i++)
        {
            var number = i;
            ThreadManager.ExecuteInMainThreadAfterFrame(() => ran.Add(number));
        }

        GameLoop.Advance(0.01);
        Assert.InRange(ran.Count, 10, 14);
        GameLoop.Advance(0.01);
        GameLoop.Advance(0.01);
        Assert.Equal(30, ran.Count);
        Assert.Equal(29, ran[^1]);
    }

    [Fact]
    public void Queued_actions_are_still_executed_when_the_game_quits()
    {
        using var game = new SteppedGame();
        ThreadManager.EnsureExistence();
        game.StepFrames(1);
        // A paused game has no physics steps, so the action stays queued.
        Time.Scale = 0f;
        var saved = false;
        var handle = ThreadManager.ExecuteInMainThreadPhysicsStepHandle(() => saved = true);
        game.StepFrames(2);
        Assert.False(saved);
        Application.Quit();
        game.StepFrames(1);
        Assert.True(saved && handle.WaitOne(0));
    }

    [Fact]
    public void Save_in_progress_is_completed_when_the_game_quits()
    {
        using var game = new SteppedGame();
        ThreadManager.EnsureExistence();
        game.StepFrames(1);
        var parts = 0;
        using var begun = new ManualResetEventSlim();
        var save = SemaphoreAsyncResult<bool>.Run(() =>
        {
            for (var part = 0; part < 3; part++)
            {
                var handle = ThreadManager.ExecuteInMainThreadAfterFrameHandle(() => parts++);
                begun.Set();
                handle.WaitOne();
                Thread.Sleep(5);
            }

            return true;
        });
        Assert.True(begun.Wait(5000));
        Application.Quit();
        game.StepFrames(1);
        Assert.Equal(3, parts);
        Assert.True(save.IsCompleted);
    }

    [Fact]
    public void Second_thread_manager_destroys_itself()
    {
        using var game = new SteppedGame();
        var first = ThreadManager.Instance;
        var second = new SceneObject("Another").Add<ThreadManager>();
        game.StepFrames(1);
        Assert.False(second.Exists());
        Assert.Same(first, ThreadManager.Instance);
    }

    /// <summary>A host whose clock advances by 1 ms each time it is read.</summary>
    private sealed class TickingHost : Host
    {
        private readonly SteppedHost inner = new();
        private double seconds;
        public override double Seconds => seconds += 0.001;
        public override string DataFolder => inner.DataFolder;
        public override IInputSource Input => inner.Input;
        public override ISoundOutput Sound => inner.Sound;
    }
}
