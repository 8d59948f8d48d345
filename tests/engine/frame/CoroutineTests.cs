/*
 * Checks when coroutines resume, what ends them and what leaves them running. A coroutine runs up
 * to its first yield inside StartRoutine, and the value it yields decides at which point of which
 * frame it goes on. Most tests start routines on an empty Teller component and count rounds with
 * the shared Count iterator, while Starter covers the routine that the engine starts by itself.
 * SteppedGame supplies the frames, so a count can be compared with an exact number of them.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class CoroutineTests
{
    [Fact]
    public void Coroutine_continues_on_time_after_each_kind_of_wait()
    {
        using var game = new SteppedGame();
        var teller = new SceneObject("Teller").Add<Teller>();
        var said = new List<string>();
        var open = false;
        teller.StartRoutine(Story());
        Assert.Equal(["began"], said);
        game.StepFrames(1);
        // One frame brings two lines: the null wait ends during the frame, and the wait for the
        // frame's end, begun after it, is met by the end of that same frame.
        Assert.Equal(["began", "next frame", "frame end"], said);
        game.StepFrames(1);
        // This wait began at the end of a frame, so that end no longer counts and the next one is
        // needed.
        Assert.Equal("next frame end", said[^1]);
        game.Step(0.49);
        Assert.Equal("next frame end", said[^1]);
        // The waits add up to 0.54 s, past the half second, whereas 0.49 s alone fell short.
        game.Step(0.05);
        Assert.Equal("half a second", said[^1]);
        open = true;
        game.StepFrames(1);
        Assert.Equal("open", said[^1]);

        IEnumerator Story()
        {
            said.Add("began");
            yield return null;
            said.Add("next frame");
            yield return Wait.FrameEnd;
            said.Add("frame end");
            yield return Wait.FrameEnd;
            said.Add("next frame end");
            yield return Wait.Seconds(0.5f);
            said.Add("half a second");
            yield return Wait.Until(() => open);
            said.Add("open");
        }
    }

    [Fact]
    public void Coroutine_that_waits_twice_for_the_end_of_a_frame_takes_two_frames()
    {
        using var game = new SteppedGame();
        var starter = new SceneObject("Starter").Add<Starter>();
        // The routine starts in this frame and its first wait ends with it; the second wait takes
        // the end of the next frame.
        game.StepFrames(1);
        Assert.False(starter.IsReady);
        game.StepFrames(1);
        Assert.True(starter.IsReady);
    }

    [Fact]
    public void Waiting_time_of_a_coroutine_does_not_pass_while_the_game_is_paused()
    {
        using var game = new SteppedGame();
        var teller = new SceneObject("Teller").Add<Teller>();
        int ends = 0, seconds = 0;
        teller.StartRoutine(Count(Wait.FrameEnd, () => ends++));
        teller.StartRoutine(Count(Wait.Seconds(0.1f), () => seconds++));
        Time.Scale = 0f;
        game.StepFrames(20);
        // Frames still end while the scale is 0, hence 20 rounds, but Wait.Seconds runs on game
        // time, which stands still.
        Assert.Equal((20, 0), (ends, seconds));
    }

    [Fact]
    public void Deactivating_an_object_ends_its_coroutines()
    {
        using var game = new SteppedGame();
        var teller = new SceneObject("Teller").Add<Teller>();
        var steps = 0;
        teller.StartRoutine(Count(null, () => steps++));
        // Disabling the component is not enough to end its coroutines, as the three further rounds
        // show. Only deactivating the object does that.
        teller.Enabled = false;
        game.StepFrames(3);
        Assert.Equal(3, steps);
        teller.Object.SetActive(false);
        // On an inactive object StartRoutine gives back null and writes one log entry instead of
        // starting anything.
        Assert.Null(teller.StartRoutine(Count(null, () => steps++)));
        Assert.Single(game.Log);
        teller.Object.SetActive(true);
        game.StepFrames(3);
        // The count stays at 3, so activating the object again does not revive the old coroutine.
        Assert.Equal(3, steps);
    }

    [Fact]
    public void Exception_in_a_coroutine_does_not_stop_other_coroutines()
    {
        using var game = new SteppedGame();
        var teller = new SceneObject("Teller").Add<Teller>();
        int stopped = 0, going = 0;
        var handle = teller.StartRoutine(Count(null, () => stopped++));
        teller.StartRoutine(Count(null, () => throw new InvalidOperationException("This is a test exception.")));
        teller.StartRoutine(Count(null, () => going++));
        game.StepFrames(1);
        teller.StopRoutine(handle);
        game.StepFrames(2);
        // The first routine ran in frame one only and was then stopped; the third ran in all three
        // frames, although the routine started between them threw in frame one.
        Assert.Equal((1, 3), (stopped, going));
        // A single entry after three frames also shows that the failed coroutine is not resumed
        // again.
        Assert.Same(teller, Assert.Single(game.Log).Context);
        teller.StopAllRoutines();
        game.StepFrames(2);
        Assert.Equal(3, going);
    }

    /// <summary>
    /// Calls step after each completed wait and never ends by itself. Because the yield comes
    /// first, StartRoutine alone causes no step, and a null wait gives one step per frame.
    /// </summary>
    private static IEnumerator Count(Wait? wait, Action step)
    {
        while (true)
        {
            yield return wait;
            step();
        }
    }

    private sealed class Teller : Component;

    private sealed class Starter : Component
    {
        public bool IsReady { get; private set; }

        protected internal override IEnumerator? OnStartRoutine()
        {
            yield return Wait.FrameEnd;
            yield return Wait.FrameEnd;
            IsReady = true;
        }
    }
}
