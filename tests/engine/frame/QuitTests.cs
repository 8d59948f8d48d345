/*
 * Checks how a game ends, and that an error on a pool thread does not end it. Quit is only a
 * request: the next frame calls the quit handlers and then destroys the objects. Witness
 * components write both events into one shared list, which makes the order across objects visible.
 */
using System;
using System.Collections.Generic;
using System.Threading;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class QuitTests
{
    [Fact]
    public void Quit_handlers_are_called_before_objects_are_destroyed()
    {
        using var game = new SteppedGame();
        var lines = new List<string>();
        var kept = new SceneObject("Kept");
        kept.Add<Witness>().Lines = lines;
        Scenes.Keep(kept);
        game.Build(() => new SceneObject("Level").Add<Witness>()).Lines = lines;
        game.StepFrames(1);
        Application.Quit();
        // Nothing may happen inside Quit itself, so the caller can finish its frame.
        Assert.Empty(lines);
        game.StepFrames(1);
        Assert.True(Application.HasQuit);
        // Both handlers run before the first object is destroyed, so a handler can still rely on
        // other objects. The scene's object comes before the kept one in both rounds.
        Assert.Equal(["Level quits", "Kept quits", "Level ends, quitting: True", "Kept ends, quitting: True"], lines);
    }

    [Fact]
    public void Exception_on_a_worker_thread_does_not_end_the_game()
    {
        using var game = new SteppedGame();
        using var logged = new ManualResetEventSlim();
        EngineLog.Written += Notice;
        ThreadPool.QueueUserWorkItem(_ => throw new InvalidOperationException("This is a test exception."));
        // The error arises on another thread at an unknown time, so the test blocks until Notice
        // has seen its log entry, for 10 s at most.
        Assert.True(logged.Wait(TimeSpan.FromSeconds(10)));
        EngineLog.Written -= Notice;

        void Notice(LogEntry entry)
        {
            if (entry.Message.Contains("This is a test exception.", StringComparison.Ordinal)) logged.Set();
        }
    }

    private sealed class Witness : Component
    {
        public List<string> Lines { get; set; } = [];
        protected internal override void OnQuit() => Lines.Add($"{Name} quits");
        protected internal override void OnDestroyed() => Lines.Add($"{Name} ends, quitting: {Application.IsQuitting}");
    }
}
