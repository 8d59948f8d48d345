/*
 * Checks the easing curves as plain numbers, then the Interpolator component that follows them
 * over time in a stepped game. SetTarget starts a move and returns a task for its end, while SetT
 * jumps to a value and stops there. The behaviours in interpolateeBehaviours turn the current
 * value into a position, colour, opacity or volume. Time passes only when a test steps the game,
 * so the order of steps and calls decides which state an assertion sees.
 */
using System;
using System.Threading.Tasks;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Quenby.Launcher.Tests;

public sealed class InterpolatorTests
{
    /// <summary>
    /// Taken from the enum itself, so a new curve is tested without a change here.
    /// </summary>
    public static TheoryData<Interpolation> All => [.. Enum.GetValues<Interpolation>()];

    [Theory]
    [MemberData(nameof(All))]
    public void Interpolation_curve_starts_at_zero_and_ends_at_one(Interpolation curve)
    {
        // Times of -1 and 2 must give the values of the two ends, so time is clamped by default.
        // Two decimals let a curve start slightly off zero, but four require it to end almost
        // exactly at one.
        Assert.Equal(0f, Interpolate.Get(curve, -1f), 2);
        Assert.Equal(1f, Interpolate.Get(curve, 2f), 4);
        // Both halves of an InOut curve meet at 0.5.
        if (curve.ToString().EndsWith("InOut", StringComparison.Ordinal)) Assert.Equal(0.5f, Interpolate.Get(curve, 0.5f), 3);
    }

    /// <summary>
    /// The values follow from the usual formulas: quadratic in-out at 0.25 is 2 * 0.25² = 0.125,
    /// quintic out at 0.5 is 1 - 0.5^5 = 0.96875, and circular in at 0.6 is 1 - √(1 - 0.36) = 0.2.
    /// The back and elastic examples lie below zero and above one, so callers can't rely on a
    /// result between the two.
    /// </summary>
    [Theory]
    [InlineData(Interpolation.Logistic, 0.25f, 0.047426f)]
    [InlineData(Interpolation.SineEaseIn, 0.5f, 0.292893f)]
    [InlineData(Interpolation.QuadraticEaseInOut, 0.25f, 0.125f)]
    [InlineData(Interpolation.QuinticEaseOut, 0.5f, 0.96875f)]
    [InlineData(Interpolation.ExpoEaseOut, 0.1f, 0.5f)]
    [InlineData(Interpolation.CircularEaseIn, 0.6f, 0.2f)]
    [InlineData(Interpolation.BackEaseIn, 0.5f, -0.087698f)]
    [InlineData(Interpolation.ElasticEaseOut, 0.5f, 1.015625f)]
    [InlineData(Interpolation.BounceEaseOut, 0.5f, 0.765625f)]
    public void Interpolation_curve_has_the_correct_shape(Interpolation curve, float t, float expected) =>
        Assert.Equal(expected, Interpolate.Get(curve, t), 4);

    [Fact]
    public void Interpolated_number_never_exceeds_its_target()
    {
        using var game = new SteppedGame();
        // At 0.7 this curve is already above one. The overload for numbers stops at the target,
        // but the one for vectors passes it.
        Assert.Equal(10f, Interpolate.Get(0f, 10f, 0.7f, Interpolation.BackEaseOut));
        Assert.True(Interpolate.Get(default, new Vector3(10f, 0f, 0f), 0.7f, Interpolation.BackEaseOut).x > 10f);
        // Range.Any leaves the time unclamped, hence 1.5² = 2.25.
        Assert.Equal(2.25f, Interpolate.Get(Interpolation.QuadraticEaseIn, Interpolate.Range.Any, 1.5f));
        // An undefined curve gives back the time unchanged instead of throwing.
        Assert.Equal(0.3f, Interpolate.Get((Interpolation)99, 0.3f));
        Assert.Single(game.Log);
    }

    [Fact]
    public async Task Animation_of_the_news_screen_continues_while_game_time_is_stopped()
    {
        using var game = new SteppedGame();
        var tween = game.Build(static () => new SceneObject().Add<Interpolator>());
        game.StepFrames(1);
        Time.Scale = 0f;
        var there = tween.SetTarget(true);
        // Asking again for the target that is being approached returns the pending task and
        // doesn't start a new one.
        Assert.Same(there, tween.SetTarget(true));
        game.Step(0.05);
        Assert.Equal(InterpolatorState.MovingForward, tween.State);

        // If the tween is reversed halfway, it needs half its duration to return. Callers that wait for the first target are notified that
        // it wasn't reached.
        var back = tween.SetTarget(false);
        // Slightly more than the 0.05 seconds spent on the way forward, so the way back must be
        // complete.
        game.Step(0.067);
        Assert.Equal(InterpolatorState.BackwardsReached, tween.State);
        Assert.False(await there);
        Assert.True(back.IsCompleted);
        // The tween already rests at zero, so there is nothing to wait for.
        Assert.True(tween.SetTarget(0f).IsCompletedSuccessfully);
    }

    [Fact]
    public async Task Task_completes_when_an_interrupted_animation_finishes_later()
    {
        using var game = new SteppedGame();
        var tween = game.Build(static () => new SceneObject().Add<Interpolator>());
        var there = tween.SetTarget(1f);
        // SetT stops the tween but leaves the task of the interrupted move pending. It completes
        // with true once a later call reaches the same target; reversing the direction would have
        // completed it with false.
        tween.SetT(0.5f);
        Assert.Equal(InterpolatorState.Stopped, tween.State);
        game.Step(0.3);
        Assert.False(there.IsCompleted);
        _ = tween.SetTarget(1f);
        game.Step(0.1);
        Assert.True(await there);
    }

    [Fact]
    public void Interpolator_can_move_rectangles_and_change_colours()
    {
        using var game = new SteppedGame();
        var (tween, part, image) = game.Build(static () =>
        {
            var part = new SceneObject("Part", typeof(RectTransform));
            var target = (RectTransform)new SceneObject("Target", typeof(RectTransform)).Transform;
            target.AnchoredPosition = new Vector2(100f, 20f);
            var tween = part.Add<Interpolator>();
            var way = part.Add<RectTransformPositionInterpolatee>();
            way.targetTransform = target;
            // The image is disabled while the value is zero, which is why Enabled changes along
            // with the colour.
            var dye = part.Add<ImageColorInterpolatee>();
            (dye.destinationColor, dye.disableAtZero) = (Color.Black, true);
            tween.interpolateeBehaviours.AddRange([way, dye]);
            return (tween, (RectTransform)part.Transform, part.Add<Image>());
        });
        // The first frame applies the value zero to the position and the image. SetT below needs
        // no such frame, as it takes effect at once.
        game.StepFrames(1);
        Assert.Equal((default, false), (part.AnchoredPosition, image.Enabled));
        tween.SetT(1f);
        Assert.Equal((new Vector2(100f, 20f), Color.Black, true), (part.AnchoredPosition, image.Color, image.Enabled));
    }

    [Fact]
    public void Interpolator_can_change_opacity_and_volume()
    {
        using var game = new SteppedGame();
        var (tween, group, button, source) = game.Build(static () =>
        {
            var part = new SceneObject("Part", typeof(RectTransform));
            var tween = part.Add<Interpolator>();
            // Opacity ends at maxAlpha, so 0.5 is the full value here, and the button is usable
            // only while the group is visible.
            var fade = part.Add<CanvasGroupInterpolatee>();
            (fade.alphaControlsInteraction, fade.maxAlpha) = (true, 0.5f);
            var sound = part.Add<AudioSourceVolumeInterpolatee>();
            (sound._maxVolume, sound._audioSource) = (0.4f, part.Add<AudioSource>());
            (sound._audioSource.Clip, sound._audioSource.Loop) = (new AudioClip("Hum", new float[800], 1, 8000), true);
            tween.interpolateeBehaviours.AddRange([fade, sound]);
            return (tween, part.Add<CanvasGroup>(), part.Add<Button>(), sound._audioSource);
        });
        game.StepFrames(1);
        Assert.Equal((0f, false, false), (group.Alpha, button.Interactable, source.IsPlaying));
        tween.SetTarget(true);
        // The clip lasts 800 / 8000 = 0.1 seconds, so after 0.2 seconds it still plays only
        // because it loops.
        game.Step(0.2);
        Assert.Equal((0.5f, true, true, 0.4f), (group.Alpha, button.Interactable, source.IsPlaying, source.Volume));
        // Disposal puts the group, button and sound back to their state at zero.
        tween.Dispose();
        Assert.Equal((0f, false, false), (group.Alpha, button.Interactable, source.IsPlaying));
    }
}
