/*
 * Checks TInterpolator, which moves a value T between 0 and 1, announces its states and passes T
 * on to its interpolatees. Make creates a tween together with a list that records its announced
 * states. A test then sets a target, lets game time pass and compares T, the state or the recorded
 * list. Time is advanced in seconds with Step or in single frames with StepFrames. The last test
 * checks the curves alone, without a game.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class TInterpolatorTests
{
    [Theory]
    [InlineData(AnimatorUpdateMode.Normal)]
    [InlineData(AnimatorUpdateMode.Unscaled)]
    [InlineData(AnimatorUpdateMode.Physics)]
    public void A_tween_moves_at_its_speed_and_announces_its_end(AnimatorUpdateMode mode)
    {
        using var game = new SteppedGame();
        var (tween, states) = Make(duration: 2f);
        tween.timeMode = mode;
        game.StepFrames(1);
        tween.SetTarget(1f);
        // After 1 of 2 seconds, the tween is halfway, give or take a frame. The next step exceeds
        // the duration slightly, so that the end is surely reached.
        game.Step(1.0);
        Assert.Equal(0.5f, tween.T, 0.02f);
        game.Step(1.1);
        Assert.Equal(1f, tween.T);
        Assert.Equal([TInterpolatorState.MovingForward, TInterpolatorState.ForwardReached], states);
    }

    [Fact]
    public void Duration_zero_pause_and_long_frames_end_where_they_should()
    {
        using var game = new SteppedGame();
        var (tween, _) = Make(duration: 0f);
        game.StepFrames(1);
        // Even a tween without duration must wait while the time stands still. It jumps to its
        // target only after the time scale is restored below.
        Time.Scale = 0f;
        tween.SetTarget(1f);
        game.StepFrames(3);
        Assert.Equal(0f, tween.T);
        // Menus must be animated during a pause, too.
        var (menu, _) = Make(duration: 0.5f);
        menu.timeMode = AnimatorUpdateMode.Unscaled;
        menu.SetTarget(1f);
        game.Step(0.6);
        Assert.Equal(1f, menu.T);
        Time.Scale = 1f;
        game.StepFrames(2);
        Assert.Equal(1f, tween.T);
        tween.durationOut = 1f;
        tween.SetTarget(0f);
        // A single frame of 2 seconds is longer than the whole way back of 1 second. The tween
        // must stop at 0 and not go beyond it.
        game.StepFrames(1, frame: 2.0);
        Assert.Equal(0f, tween.T);
    }

    [Fact]
    public void A_reversing_tween_swings_for_ever()
    {
        using var game = new SteppedGame();
        var (tween, states) = Make(duration: 0.5f);
        tween.autoReverseOnForwardCompletion = tween.autoReverseOnBackwardsCompletion = true;
        tween.SetTarget(1f);
        // One direction takes 0.5 seconds, so this is enough for about four of them. Only the
        // first four states are compared, because the exact number depends on the frames.
        game.Step(2.1);
        Assert.True(tween.IsMoving);
        Assert.Equal(
            [TInterpolatorState.MovingForward, TInterpolatorState.ForwardReached, TInterpolatorState.MovingBackwards,
                TInterpolatorState.BackwardsReached],
            states.GetRange(0, 4));
    }

    [Fact]
    public void A_handler_of_the_end_event_can_reverse_the_tween()
    {
        using var game = new SteppedGame();
        var (tween, _) = Make(duration: 0.5f);
        tween.OnStateChanged += static (moved, state) =>
        {
            if (state == TInterpolatorState.ForwardReached) moved.SetTarget(0f);
        };
        tween.SetTarget(1f);
        game.Step(0.8);
        // The tween turns around after 0.5 seconds and has been going back for about 0.3 since, so
        // T is near 0.4. The range is wide because the turn may cost a frame.
        Assert.InRange(tween.T, 0.1f, 0.9f);
        game.Step(0.5);
        Assert.Equal((0f, TInterpolatorState.BackwardsReached), (tween.T, tween.State));
    }

    [Fact]
    public void A_handler_of_the_end_event_can_stop_the_reversal()
    {
        using var game = new SteppedGame();
        var (tween, _) = Make(duration: 0.5f);
        tween.autoReverseOnForwardCompletion = true;
        tween.OnStateChanged += static (moved, state) =>
        {
            // SetT stops the tween. The reversal that is due after this event must respect that,
            // or the tween would be moving again.
            if (state == TInterpolatorState.ForwardReached) moved.SetT(0.5f);
        };
        tween.SetTarget(1f);
        game.Step(2.0);
        Assert.Equal((0.5f, TInterpolatorState.Stopped), (tween.T, tween.State));
    }

    [Fact]
    public void A_failing_component_is_logged_and_stops_no_other()
    {
        using var game = new SteppedGame();
        var (tween, states) = Make(duration: 0f);
        game.StepFrames(1);
        var driven = new Driven();
        // The failing component is added first, so the exception occurs before the other one gets
        // its turn.
        tween.AddInterpolatee(new Broken());
        tween.AddInterpolatee(driven);
        tween.SetTarget(1f);
        game.StepFrames(1);
        Assert.Equal((1f, TInterpolatorState.ForwardReached), (driven.T, states[^1]));
        Assert.Contains("It is stuck.", Assert.Single(game.Log).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void Each_direction_has_its_own_curve()
    {
        using var game = new SteppedGame();
        var (tween, _) = Make(duration: 1f);
        // The constant 5 can't come from the tween itself, so it shows that the curve of the way
        // back is used. With this second argument, the curve isn't stretched to a peak of 1.
        tween.interpolationOut = new ExtendedCurve(new Curve(new CurveKey(0f, 5f), new CurveKey(1f, 5f)), default);
        var driven = new Driven();
        tween.AddInterpolatee(driven);
        tween.SetT(1f);
        Assert.Equal(1f, driven.T);
        tween.SetTarget(0f);
        game.Step(0.5);
        Assert.Equal(5f, driven.T);
        game.Step(0.6);
        // At the end, the component gets the exact target of 0, although the curve still says 5.
        Assert.Equal(0f, driven.T);
    }

    [Theory]
    [InlineData(1f, TInterpolatorState.ForwardReached)]
    [InlineData(0.5f, TInterpolatorState.Stopped)]
    public void A_jump_to_the_target_arrives_and_any_other_stops(float value, TInterpolatorState expected)
    {
        using var game = new SteppedGame();
        var (tween, states) = Make(duration: 1f);
        tween.SetTarget(1f);
        game.Step(0.3);
        // A jump ends the movement in either case. Only the value decides whether the target
        // counts as reached.
        tween.SetT(value);
        Assert.Equal(expected, states[^1]);
        Assert.False(tween.IsMoving);
    }

    [Theory]
    [InlineData(1f, 1f, 6, 0b000_1_1_0_1_1)]
    [InlineData(0.25f, 1f, 15, 0b001_1_1_1_1_0)]
    public void A_saved_tween_goes_on_where_it_was(float t, float target, int bytes, byte flags)
    {
        using var game = new SteppedGame();
        var (tween, _) = Make(duration: 1f);
        tween.SetT(t);
        // The target must be set after the jump, because SetT stops a tween.
        tween.SetTarget(target);
        var writer = new MemoryStreamStateWriter();
        tween.GetState(writer);
        Assert.Equal((bytes, flags), (writer.ToArray().Length, new MemoryStreamStateReader(writer.ToArray()).ReadByte()));

        var (loaded, states) = Make(duration: 1f);
        loaded.SetState(new MemoryStreamStateReader(writer.ToArray()));
        Assert.Equal((t, tween.State), (loaded.T, loaded.State));
        // Loading restores the state silently, so listeners don't react to an event that happened
        // before the game was saved.
        Assert.Empty(states);
        game.Step(1.1);
        // The second tween has 0.75 of its way left, so 1.1 seconds are enough. The first is
        // already at its target and must stay there.
        Assert.Equal(target, loaded.T);
    }

    /// <summary>
    /// Curves are stretched so that their lowest value becomes 0 and their highest 1. In the third
    /// row, the middle is the lowest, (2 - 2) / (3 - 2) = 0. The last curve is flat, which would
    /// mean dividing 0 by 0, and gives 1 instead.
    /// </summary>
    [Theory]
    [InlineData(0f, 2f, 0f, 0.5f, 1f)]
    [InlineData(0f, 1f, 4f, 1f, 1f)]
    [InlineData(3f, 2f, 3f, 0.5f, 0f)]
    [InlineData(3f, 3f, 3f, 0.5f, 1f)]
    public void Stretched_curves_peak_at_one_and_stay_numbers(float first, float middle, float last, float t, float expected) =>
        Assert.Equal(expected, new ExtendedCurve(new Curve(new CurveKey(0f, first), new CurveKey(0.5f, middle), new CurveKey(1f, last)))
            .Get(t), 0.0001f);

    private static (TInterpolator Tween, List<TInterpolatorState> States) Make(float duration)
    {
        var tween = new SceneObject("Tween").Add<TInterpolator>();
        tween.durationIn = tween.durationOut = duration;
        var states = new List<TInterpolatorState>();
        // The listener is attached before the tween is handed out, so the list also contains
        // states caused by the test's own calls.
        tween.OnStateChanged += (_, state) => states.Add(state);
        return (tween, states);
    }

    /// <summary>
    /// Keeps the last value it was given, so a test can see what the tween passed on.
    /// </summary>
    private sealed class Driven : ITInterpolatee
    {
        public float T { get; set; }
    }

    private sealed class Broken : ITInterpolatee
    {
        public float T
        {
            get => 0f;
            set => throw new InvalidOperationException("It is stuck.");
        }
    }
}
