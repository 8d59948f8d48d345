/*
 * Checks the rules by which frames are turned into physics steps and game time. Time from the
 * host's frames is paid out in steps of 1/60 s, with a limit per frame, and OnFrame follows the
 * steps. The nested components serve as instruments: they count callbacks, record the clock, move
 * evenly, or pause the game at a chosen moment. The tests then compare these readings with numbers
 * worked out from the frame lengths, including frames that are long, irregular or out of line with
 * the display.
 */
using System;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class TimeTests
{
    [Fact]
    public void A_pause_stops_steps_and_game_time_but_nothing_else()
    {
        using var game = new SteppedGame();
        var counter = new SceneObject("Counter").Add<Counter>();
        game.StepFrames(1);
        counter.Steps = counter.Frames = 0;
        Time.Scale = 0f;
        game.StepFrames(5);
        // Frames keep coming during the pause, but they see a Time.Delta of 0 and no steps run.
        Assert.Equal((0, 5, 0f), (counter.Steps, counter.Frames, Time.Delta));
        Time.Scale = 1f;
        game.StepFrames(5);
        // Exactly five steps in five frames: the time spent paused is not made up afterwards.
        Assert.Equal(5, counter.Steps);
    }

    [Fact]
    public void A_pause_set_in_a_physics_step_postpones_the_remaining_steps()
    {
        using var game = new SteppedGame();
        var counter = new SceneObject("Counter").Add<Counter>();
        game.StepFrames(1);
        counter.Steps = 0;
        counter.PauseInStep = true;
        game.StepFrames(1, frame: 4.0 / 60.0);
        // The pause takes hold between two steps of the same frame, so only one of the four due
        // steps has run.
        Assert.Equal(1, counter.Steps);
        Time.Scale = 1f;
        counter.PauseInStep = false;
        game.StepFrames(1);
        // The three steps still owed are not lost; they run together with the one due in this
        // frame, 1 + 3 + 1 = 5.
        Assert.Equal(5, counter.Steps);
    }

    [Fact]
    public void A_pause_set_before_the_steps_counts_from_the_next_frame()
    {
        using var game = new SteppedGame();
        var counter = new SceneObject("Counter").Add<Counter>();
        game.StepFrames(1);
        counter.Steps = 0;
        new SceneObject("Menu").Add<PausesAtStart>();
        // Two steps are due. PausesAtStart sets the scale to 0 in OnStart, ahead of them, but the
        // change counts only from the following frame.
        game.StepFrames(1, frame: 2.0 / 60.0);
        Assert.Equal(2, counter.Steps);
        game.StepFrames(3);
        Assert.Equal(2, counter.Steps);
        Time.Scale = 1f;
        game.StepFrames(1);
        Assert.Equal(3, counter.Steps);
    }

    /// <summary>
    /// The first case runs 1000 s of game time, long enough for a small rounding error per frame to
    /// add up to a missing or extra step. The last one asks for 96 steps in one frame and gets the
    /// limit of 12.
    /// </summary>
    [Theory]
    [InlineData(1.0 / 60.0, 60_000, 60_000)]
    [InlineData(1.0 / 30.0, 1_000, 2_000)]
    [InlineData(1.0 / 144.0, 1_440, 600)]
    [InlineData(1.6, 1, 12)]
    public void Steps_follow_the_frames_and_never_slip(double frame, int frames, int steps)
    {
        using var game = new SteppedGame();
        var counter = new SceneObject("Counter").Add<Counter>();
        game.StepFrames(frames, frame);
        Assert.Equal(steps, counter.Steps);
        // At 1/144 s most frames run no step at all, but none may run two, since Ceiling(0.42) is
        // 1.
        Assert.True(counter.MostStepsInAFrame <= Math.Max(1, Math.Min(12, Math.Ceiling(frame * 60.0))));
    }

    [Fact]
    public void Frames_that_do_not_follow_the_display_keep_their_own_time()
    {
        using var game = new SteppedGame();
        game.Host.Screen = 144;
        game.StepFrames(1300, frame: 1.0 / 130.0);
        // The frames last 10 s in total. The range shuts out the 9.03 s that would result if 1300
        // frames were taken for 1300 refreshes at 144 Hz.
        Assert.InRange(Time.NowPrecise, 9.9, 10.1);
    }

    [Fact]
    public void During_a_physics_step_the_clock_shows_the_time_of_the_step()
    {
        using var game = new SteppedGame();
        var clock = new SceneObject("Clock").Add<Clock>();
        game.StepFrames(1, frame: 0.04);
        // Two whole steps fit into 0.04 s. They see their own length as Time.Delta, and only
        // OnFrame, which comes last, sees the frame's length.
        Assert.Equal([(true, 1f / 60f), (true, 1f / 60f), (false, 0.04f)], clock.Seen);
    }

    [Fact]
    public void Capturing_advances_game_time_alone_by_the_rate()
    {
        using var game = new SteppedGame();
        Time.CaptureRate = 50;
        game.StepFrames(25, frame: 0.1);
        // 25 frames at a capture rate of 50 make 0.5 s of game time, although 2.5 s went by
        // unscaled.
        Assert.Equal(0.5, Time.NowPrecise, 1e-9);
        Assert.Equal(2.5, Time.UnscaledNowPrecise, 1e-9);
    }

    /// <summary>
    /// An object that moves evenly in physics steps must also be drawn evenly, whatever the refresh rate, even if frames start at slightly
    /// irregular times.
    /// </summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(75)]
    [InlineData(120)]
    [InlineData(144)]
    public void Even_movement_is_drawn_evenly(int rate)
    {
        using var game = new SteppedGame();
        game.Host.Screen = rate;
        var mover = new SceneObject("Mover").Add<Mover>().Transform;
        var random = new RandomSource(7);
        var places = new List<float>();
        for (var frame = 0; frame < 2000; frame++)
        {
            // Each frame is up to 1 ms longer or shorter than a refresh, so steps and frames do
            // not line up neatly.
            game.Host.Step(1.0 / rate + random.Range(-0.001f, 0.001f));
            places.Add(mover.DrawnLocalToWorld.Position.x);
        }

        var expected = Mover.Speed / rate;
        // Starting at rate leaves out about one second of frames at the beginning and also
        // guarantees a previous place to compare with. At 60 Hz the expected distance is 0.1, so
        // 0.095 to 0.105 is accepted.
        for (var i = rate; i < places.Count; i++)
            Assert.InRange(places[i] - places[i - 1], expected * 0.95f, expected * 1.05f);
    }

    /// <summary>
    /// Counts callbacks for the tests, which may reset Steps and Frames. MostStepsInAFrame relies
    /// on OnFrame being called after the frame's steps, and before holds the value of Steps at the
    /// last OnFrame.
    /// </summary>
    private sealed class Counter : Component
    {
        private int before;
        public int Steps { get; set; }
        public int Frames { get; set; }
        public int MostStepsInAFrame { get; private set; }
        public bool PauseInStep { get; set; }

        protected internal override void OnPhysicsStep()
        {
            Steps++;
            // Changing the scale from inside a step is the point of this switch: it interrupts a
            // frame that still has steps to run.
            if (PauseInStep) Time.Scale = 0f;
        }

        protected internal override void OnFrame()
        {
            Frames++;
            MostStepsInAFrame = Math.Max(MostStepsInAFrame, Steps - before);
            before = Steps;
        }
    }

    private sealed class PausesAtStart : Component
    {
        protected internal override void OnStart() => Time.Scale = 0f;
    }

    private sealed class Clock : Component
    {
        public List<(bool InStep, float Delta)> Seen { get; } = [];
        protected internal override void OnPhysicsStep() => Seen.Add((Time.InPhysicsStep, Time.Delta));
        protected internal override void OnFrame() => Seen.Add((Time.InPhysicsStep, Time.Delta));
    }

    private sealed class Mover : Component
    {
        public const float Speed = 6f;
        /// <summary>
        /// The movement is scaled by the step's own Time.Delta, so the speed is 6 units per second
        /// however the frames fall.
        /// </summary>
        protected internal override void OnPhysicsStep() => Transform.LocalPosition += new Vector3(Speed * Time.Delta, 0f);
    }
}
