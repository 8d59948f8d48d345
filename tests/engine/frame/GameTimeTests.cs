/*
 * Checks the bookkeeping of game time: how many physics steps of 1/60 s a frame runs, what the
 * clock shows meanwhile, and how evenly a moving object is drawn. Small probe components count or
 * record their callbacks while SteppedGame drives frames of chosen lengths. Within a frame the
 * physics steps come before OnFrame. Time.Scale is the pause switch, and a test or a probe inside
 * a callback may set it, so several tests are about the moment at which a change takes effect.
 */
using System;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class GameTimeTests
{
    [Fact]
    public void Pausing_the_game_stops_physics_but_not_frame_updates()
    {
        using var game = new SteppedGame();
        var counter = new SceneObject("Counter").Add<Counter>();
        game.StepFrames(1);
        // The first frame has already been counted, so both counts go back to zero before the
        // pause is measured.
        counter.Steps = counter.Frames = 0;
        Time.Scale = 0f;
        game.StepFrames(5);
        Assert.Equal((0, 5, 0f), (counter.Steps, counter.Frames, Time.Delta));
        Time.Scale = 1f;
        game.StepFrames(5);
        Assert.Equal(5, counter.Steps);
    }

    [Fact]
    public void Pausing_the_game_during_a_physics_step_postpones_the_remaining_steps()
    {
        using var game = new SteppedGame();
        var counter = new SceneObject("Counter").Add<Counter>();
        game.StepFrames(1);
        counter.Steps = 0;
        counter.PauseInStep = true;
        // Four steps are due in this frame. The first one sets the scale to 0, and the other three
        // have to wait.
        game.StepFrames(1, frame: 4.0 / 60.0);
        Assert.Equal(1, counter.Steps);
        Time.Scale = 1f;
        counter.PauseInStep = false;
        game.StepFrames(1);
        // One step from before the pause, three postponed ones and one for the new frame make 5.
        Assert.Equal(5, counter.Steps);
    }

    [Fact]
    public void Pausing_the_game_at_the_start_of_a_frame_takes_effect_in_the_next_frame()
    {
        using var game = new SteppedGame();
        var counter = new SceneObject("Counter").Add<Counter>();
        game.StepFrames(1);
        counter.Steps = 0;
        new SceneObject("Menu").Add<PausesAtStart>();
        game.StepFrames(1, frame: 2.0 / 60.0);
        // OnStart sets the scale to 0 before the steps of this frame, yet both steps still run,
        // because the frame keeps the scale it began with.
        Assert.Equal(2, counter.Steps);
        game.StepFrames(3);
        Assert.Equal(2, counter.Steps);
        Time.Scale = 1f;
        game.StepFrames(1);
        Assert.Equal(3, counter.Steps);
    }

    /// <summary>
    /// Steps are 1/60 s long, so 1440 frames of 1/144 s last 10 s and give 600 steps. A single
    /// frame of 1.6 s would need 96 steps, but a frame runs at most 12.
    /// </summary>
    [Theory]
    [InlineData(1.0 / 60.0, 60_000, 60_000)]
    [InlineData(1.0 / 30.0, 1_000, 2_000)]
    [InlineData(1.0 / 144.0, 1_440, 600)]
    [InlineData(1.6, 1, 12)]
    public void Number_of_physics_steps_matches_the_elapsed_time(double frame, int frames, int steps)
    {
        using var game = new SteppedGame();
        var counter = new SceneObject("Counter").Add<Counter>();
        game.StepFrames(frames, frame);
        Assert.Equal(steps, counter.Steps);
        // The total alone would not reveal steps that bunch up. At 1/144 s the limit is
        // Ceiling(0.42) = 1, at 1/30 s it is 2, and at 1.6 s the cap of 12 applies.
        Assert.True(counter.MostStepsInAFrame <= Math.Max(1, Math.Min(12, Math.Ceiling(frame * 60.0))));
    }

    [Fact]
    public void Game_runs_at_normal_speed_even_if_it_misses_some_screen_refreshes()
    {
        using var game = new SteppedGame();
        game.Host.Screen = 144;
        // 1300 frames of 1/130 s last 10 s. Counting each of them as one refresh of the 144 Hz
        // screen would give only about 9.03 s, outside the accepted range.
        game.StepFrames(1300, frame: 1.0 / 130.0);
        Assert.InRange(Time.NowPrecise, 9.9, 10.1);
    }

    [Fact]
    public void Time_delta_in_a_physics_step_is_the_length_of_that_step()
    {
        using var game = new SteppedGame();
        var clock = new SceneObject("Clock").Add<Clock>();
        game.StepFrames(1, frame: 0.04);
        // 0.04 s holds 2.4 steps, so two steps run first, each seeing 1/60 s, and then OnFrame
        // sees the whole 0.04 s.
        Assert.Equal([(true, 1f / 60f), (true, 1f / 60f), (false, 0.04f)], clock.Seen);
    }

    [Fact]
    public void Game_time_advances_evenly_while_a_video_is_captured()
    {
        using var game = new SteppedGame();
        Time.CaptureRate = 50;
        // Game time gains 1/50 s per frame whatever the frame's real length, so 25 frames give 0.5
        // s, while unscaled time gains 25 times 0.1 s.
        game.StepFrames(25, frame: 0.1);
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
    public void Moving_object_does_not_stutter_at_any_refresh_rate(int rate)
    {
        using var game = new SteppedGame();
        game.Host.Screen = rate;
        var mover = new SceneObject("Mover").Add<Mover>().Transform;
        // The fixed seed gives the same irregular frame times in each run, so a failure can be
        // repeated.
        var random = new RandomSource(7);
        var places = new List<float>();
        for (var frame = 0; frame < 2000; frame++)
        {
            game.Host.Step(1.0 / rate + random.Range(-0.001f, 0.001f));
            // The drawn position is what counts here: the physics position moves only in steps of
            // 0.1, which at 144 Hz would leave some frames without any movement.
            places.Add(mover.DrawnLocalToWorld.Position.x);
        }

        var expected = Mover.Speed / rate;
        // The first second or so of frames is skipped, so only the settled movement is judged. At
        // 144 Hz a deviation of 1 ms is about 14% of a frame, so passing the 5% limit takes more
        // than following the raw frame times.
        for (var i = rate; i < places.Count; i++)
            Assert.InRange(places[i] - places[i - 1], expected * 0.95f, expected * 1.05f);
    }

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
            if (PauseInStep) Time.Scale = 0f;
        }

        protected internal override void OnFrame()
        {
            Frames++;
            // The frame's steps have already run when OnFrame is called, so the growth of Steps
            // since the last OnFrame is the number of steps in this frame.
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
        /// Time.Delta is the step's length here, so each step moves the object by 6/60 = 0.1.
        /// </summary>
        protected internal override void OnPhysicsStep() => Transform.LocalPosition += new Vector3(Speed * Time.Delta, 0f);
    }
}
