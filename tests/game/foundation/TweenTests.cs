/*
 * Checks the TInterpolator itself: how its T moves over time, which states it reports, and how it
 * reacts to pauses, listeners, direct changes and loading. Most tests get a tween from Make
 * together with a list that records each reported state, then set a target and step a SteppedGame
 * by hand. Small ITInterpolatee classes at the end stand in for tweened objects, so no scene
 * component is needed to see which value was written. The last theory tests only the curve and
 * needs no game.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.State;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class TweenTests
{
    [Theory]
    [InlineData(AnimatorUpdateMode.Normal)]
    [InlineData(AnimatorUpdateMode.Unscaled)]
    [InlineData(AnimatorUpdateMode.Physics)]
    public void Tween_reaches_its_target_after_its_duration(AnimatorUpdateMode mode)
    {
        using var game = new SteppedGame();
        var (tween, states) = Make(duration: 2f);
        tween.timeMode = mode;
        game.StepFrames(1);
        tween.SetTarget(1f);
        game.Step(1.0);
        // One of two seconds has passed, so T should be 0.5. The tolerance of 0.02 equals 0.04 s
        // of movement, which leaves room for a frame more or less.
        Assert.Equal(0.5f, tween.T, 0.02f);
        game.Step(1.1);
        Assert.Equal(1f, tween.T);
        // The list is compared as a whole, so a state reported twice would fail as well.
        Assert.Equal([TInterpolatorState.MovingForward, TInterpolatorState.ForwardReached], states);
    }

    [Fact]
    public void Tween_with_duration_zero_waits_for_the_end_of_a_pause()
    {
        using var game = new SteppedGame();
        var (tween, _) = Make(duration: 0f);
        game.StepFrames(1);
        Time.Scale = 0f;
        tween.SetTarget(1f);
        game.StepFrames(3);
        // A duration of 0 does not mean that SetTarget applies the value at once: the change waits
        // for scaled time to pass.
        Assert.Equal(0f, tween.T);
        // Menus must be animated during a pause, too.
        var (menu, _) = Make(duration: 0.5f);
        // Unscaled time runs on while Time.Scale is 0, so 0.6 s are enough for this duration of
        // 0.5 s.
        menu.timeMode = AnimatorUpdateMode.Unscaled;
        menu.SetTarget(1f);
        game.Step(0.6);
        Assert.Equal(1f, menu.T);
        Time.Scale = 1f;
        game.StepFrames(2);
        Assert.Equal(1f, tween.T);
        tween.durationOut = 1f;
        tween.SetTarget(0f);
        // One frame of 2 s overshoots the duration of 1 s, and T must end at 0 and not below it.
        game.StepFrames(1, frame: 2.0);
        Assert.Equal(0f, tween.T);
    }

    [Fact]
    public void Tween_that_reverses_at_both_ends_repeats_forever()
    {
        using var game = new SteppedGame();
        var (tween, states) = Make(duration: 0.5f);
        tween.autoReverseOnForwardCompletion = tween.autoReverseOnBackwardsCompletion = true;
        tween.SetTarget(1f);
        game.Step(2.1);
        Assert.True(tween.IsMoving);
        // Only the first four states are compared. They are reached after about 1 s, and the
        // remaining time adds further ones.
        Assert.Equal(
            [TInterpolatorState.MovingForward, TInterpolatorState.ForwardReached, TInterpolatorState.MovingBackwards,
                TInterpolatorState.BackwardsReached],
            states.GetRange(0, 4));
    }

    [Fact]
    public void Listener_can_reverse_a_completed_tween()
    {
        using var game = new SteppedGame();
        var (tween, _) = Make(duration: 0.5f);
        tween.OnStateChanged += static (moved, state) =>
        {
            // The new target is set from inside the event, so the tween must not overwrite it when
            // it finishes handling its own completion.
            if (state == TInterpolatorState.ForwardReached) moved.SetTarget(0f);
        };
        tween.SetTarget(1f);
        game.Step(0.8);
        // Of the 0.8 s, 0.5 s went forwards and about 0.3 s back, so T is somewhere in between.
        // The wide range keeps the check independent of the exact frame.
        Assert.InRange(tween.T, 0.1f, 0.9f);
        game.Step(0.5);
        Assert.Equal((0f, TInterpolatorState.BackwardsReached), (tween.T, tween.State));
    }

    [Fact]
    public void Listener_can_stop_a_tween_that_reverses_automatically()
    {
        using var game = new SteppedGame();
        var (tween, _) = Make(duration: 0.5f);
        tween.autoReverseOnForwardCompletion = true;
        tween.OnStateChanged += static (moved, state) =>
        {
            // SetT competes here with the automatic reversal due at the same moment. The listener
            // has to win, and 0.5 lies between the ends, so the state becomes Stopped.
            if (state == TInterpolatorState.ForwardReached) moved.SetT(0.5f);
        };
        tween.SetTarget(1f);
        game.Step(2.0);
        Assert.Equal((0.5f, TInterpolatorState.Stopped), (tween.T, tween.State));
    }

    [Fact]
    public void Exception_in_one_tweened_object_does_not_affect_the_others()
    {
        using var game = new SteppedGame();
        var (tween, states) = Make(duration: 0f);
        game.StepFrames(1);
        var driven = new Driven();
        // The failing object is added before the working one. If its exception ended the loop over
        // the objects, the second would never receive its value.
        tween.AddInterpolatee(new Broken());
        tween.AddInterpolatee(driven);
        tween.SetTarget(1f);
        game.StepFrames(1);
        Assert.Equal((1f, TInterpolatorState.ForwardReached), (driven.T, states[^1]));
        Assert.Contains("This is a test exception.", Assert.Single(game.Log).Message, StringComparison.Ordinal);
    }

    [Fact]
    public void Tween_can_use_a_different_curve_in_each_direction()
    {
        using var game = new SteppedGame();
        var (tween, _) = Make(duration: 1f);
        // Both keys are 5, a value that T itself cannot take, so it shows plainly that the
        // backwards curve was used.
        tween.interpolationOut = new ExtendedCurve(new Curve(new CurveKey(0f, 5f), new CurveKey(1f, 5f)), default);
        var driven = new Driven();
        tween.AddInterpolatee(driven);
        tween.SetT(1f);
        Assert.Equal(1f, driven.T);
        tween.SetTarget(0f);
        game.Step(0.5);
        Assert.Equal(5f, driven.T);
        game.Step(0.6);
        // At the end the object receives exactly 0, although the curve would still give 5 there.
        Assert.Equal(0f, driven.T);
    }

    /// <summary>
    /// A direct change to an end reports that end as reached, while a value in between reports
    /// Stopped.
    /// </summary>
    [Theory]
    [InlineData(1f, TInterpolatorState.ForwardReached)]
    [InlineData(0.5f, TInterpolatorState.Stopped)]
    public void Tween_stops_when_its_progress_is_changed_directly(float value, TInterpolatorState expected)
    {
        using var game = new SteppedGame();
        var (tween, states) = Make(duration: 1f);
        tween.SetTarget(1f);
        game.Step(0.3);
        tween.SetT(value);
        Assert.Equal(expected, states[^1]);
        Assert.False(tween.IsMoving);
    }

    /// <summary>
    /// In the first case the tween already rests on its target and saves 6 bytes. In the second it
    /// still has to move from 0.25 to 1 and saves 15. Length and first byte are both fixed here, so
    /// a change of the saved layout fails this test.
    /// </summary>
    [Theory]
    [InlineData(1f, 1f, 6, 0b000_1_1_0_1_1)]
    [InlineData(0.25f, 1f, 15, 0b001_1_1_1_1_0)]
    public void Tween_continues_after_loading(float t, float target, int bytes, byte flags)
    {
        using var game = new SteppedGame();
        var (tween, _) = Make(duration: 1f);
        tween.SetT(t);
        tween.SetTarget(target);
        var writer = new MemoryStreamStateWriter();
        tween.GetState(writer);
        Assert.Equal((bytes, flags), (writer.ToArray().Length, new MemoryStreamStateReader(writer.ToArray()).ReadByte()));

        var (loaded, states) = Make(duration: 1f);
        loaded.SetState(new MemoryStreamStateReader(writer.ToArray()));
        Assert.Equal((t, tween.State), (loaded.T, loaded.State));
        // Loading restores the state without raising OnStateChanged, although the recording
        // listener is already attached.
        Assert.Empty(states);
        game.Step(1.1);
        Assert.Equal(target, loaded.T);
    }

    /// <summary>
    /// Normalising maps the lowest key to 0 and the highest to 1. For keys 3, 2, 3 the middle gives
    /// (2 - 2) / (3 - 2) = 0, and for 0, 1, 4 the last gives 4 / 4 = 1. Keys of 3, 3, 3 have no
    /// range to divide by, and 1 is expected.
    /// </summary>
    [Theory]
    [InlineData(0f, 2f, 0f, 0.5f, 1f)]
    [InlineData(0f, 1f, 4f, 1f, 1f)]
    [InlineData(3f, 2f, 3f, 0.5f, 0f)]
    [InlineData(3f, 3f, 3f, 0.5f, 1f)]
    public void Largest_value_of_a_normalised_curve_is_one(float first, float middle, float last, float t, float expected) =>
        Assert.Equal(expected, new ExtendedCurve(new Curve(new CurveKey(0f, first), new CurveKey(0.5f, middle), new CurveKey(1f, last)))
            .Get(t), 0.0001f);

    /// <summary>
    /// Uses one duration for both directions and attaches the recorder before returning, so the
    /// list misses no later change. Callers open a SteppedGame first.
    /// </summary>
    private static (TInterpolator Tween, List<TInterpolatorState> States) Make(float duration)
    {
        var tween = new SceneObject("Tween").Add<TInterpolator>();
        tween.durationIn = tween.durationOut = duration;
        var states = new List<TInterpolatorState>();
        tween.OnStateChanged += (_, state) => states.Add(state);
        return (tween, states);
    }

    private sealed class Driven : ITInterpolatee
    {
        public float T { get; set; }
    }

    /// <summary>
    /// Reading works and only writing throws, so the failure comes exactly when the tween hands
    /// over its progress.
    /// </summary>
    private sealed class Broken : ITInterpolatee
    {
        public float T
        {
            get => 0f;
            set => throw new InvalidOperationException("This is a test exception.");
        }
    }
}
