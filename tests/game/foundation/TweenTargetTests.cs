/*
 * Checks how a tween's progress T becomes visible change in scene objects: position, rotation,
 * scale, colour, alpha and interaction. Each test opens a SteppedGame, builds its objects and then
 * either writes T straight to an interpolatee or gives a TInterpolator a target and steps frames
 * by hand. Nothing advances between the step calls, so their order relative to pausing, destroying
 * or activating decides what is tested. Several tests also read the game's log, because a problem
 * may be reported there without an exception reaching the test.
 */
using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class TweenTargetTests
{
    /// <summary>
    /// A duration of 0 has to finish without dividing by it. The frame of 2 s is longer than the
    /// duration of 1 s, so progress passes the end within one frame and must still land exactly on
    /// the target.
    /// </summary>
    [Theory]
    [InlineData(0f, 1.0 / 60.0)]
    [InlineData(1f, 1.0 / 60.0)]
    [InlineData(1f, 2.0)]
    public void Tween_moves_all_objects_exactly_to_their_targets(float duration, double frame)
    {
        using var game = new SteppedGame();
        var driven = game.Build(() => new DrivenThings());
        driven.Tween.durationIn = driven.Tween.durationOut = duration;
        game.StepFrames(2);
        driven.ShouldStandAt(0f);

        // Nothing moves during a pause, even if the duration is 0.
        TimeManager.Instance.PauseGame();
        driven.Tween.SetTarget(1f);
        // At 2 s per frame these frames span 6 s, so a tween that ignored the pause would have
        // arrived by now.
        game.StepFrames(3, frame);
        driven.ShouldStandAt(0f);

        TimeManager.Instance.UnPauseGame();
        // The extra 0.1 s absorbs frame rounding and still leaves time to step when the duration
        // is 0.
        game.Step(duration + 0.1, frame);
        driven.ShouldStandAt(1f);
        driven.Tween.SetTarget(0f);
        game.Step(duration + 0.1, frame);
        driven.ShouldStandAt(0f);
        Assert.DoesNotContain(game.Log, entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Tween_of_an_inactive_object_works_after_its_activation()
    {
        using var game = new SteppedGame();
        var sleeper = new SceneObject("Sleeper");
        // The object is inactive before its components are added, so T is first written before
        // anything that depends on activation can have run.
        sleeper.SetActive(false);
        sleeper.Add<ControlledTransform>();
        var place = sleeper.Add<TransformInterpolatee>();
        place.targetTransform = new SceneObject("Goal") { Transform = { Position = Vector3.Up } }.Transform;
        place.T = 0f;
        // A Vector3 that was never filled in is zero, so a start scale that had not been captured
        // yet would collapse the object here.
        Assert.Equal(Vector3.One, sleeper.Transform.LocalScale);
        sleeper.SetActive(true);
        place.T = 1f;
        Assert.Equal(Vector3.Up, sleeper.Transform.LocalPosition);
    }

    [Fact]
    public void Overshooting_tween_never_creates_invalid_colours()
    {
        // The middle key is 2, so an unlimited blend from black to white at 0.5 would give
        // channels of 2. White is expected although the call allows any range for the curve value.
        var swing = new ExtendedCurve(new Curve(new CurveKey(0f, 0f), new CurveKey(0.5f, 2f), new CurveKey(1f, 1f)), default);
        Assert.Equal(Color.White, swing.Get(Color.Black, Color.White, 0.5f, Interpolate.Range.Any));
    }

    [Fact]
    public void Tween_completes_even_if_one_of_its_objects_is_destroyed()
    {
        using var game = new SteppedGame();
        var tween = new SceneObject("Tween").Add<TInterpolator>();
        tween.durationIn = 0.5f;
        var balloons = new LocalScaleInterpolatee[3];
        for (var i = 0; i < balloons.Length; i++)
        {
            balloons[i] = new SceneObject("String").Add<LocalScaleInterpolatee>();
            balloons[i].target = new SceneObject("Balloon").Add<ControlledTransform>();
            tween.AddInterpolatee(balloons[i]);
        }

        tween.SetTarget(1f);
        // After two frames the move of 0.5 s has begun but not ended, so the objects disappear in
        // the middle of it.
        game.StepFrames(2);
        // The first balloon loses the object that is scaled, and the second loses the interpolatee
        // while its target lives on. The third stays whole and shows that the tween still serves
        // the rest.
        balloons[0].target.Object.Destroy();
        balloons[1].Destroy();
        game.Step(1.0);
        Assert.Equal((1f, TInterpolatorState.ForwardReached, 1f), (tween.T, tween.State, balloons[2].target.LocalScale.x));
        // The second target must stop short of full scale, because nothing drives it once its
        // interpolatee is gone.
        Assert.True(balloons[1].target.LocalScale.x < 1f);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Tween_of_a_destroyed_object_causes_no_error()
    {
        using var game = new SteppedGame();
        var driven = game.Build(() => new DrivenThings());
        game.StepFrames(2);
        // Reflection reaches the public fields of each interpolatee, so new kinds in DrivenThings
        // are covered without a change here. Null and non-component values are skipped. Other
        // objects are destroyed whole, but on the interpolatee's own object only single components
        // go, and not its Transform, so that the interpolatee itself survives to be driven.
        foreach (var interpolatee in driven.Tween.interpolateeBehaviours)
            foreach (var field in interpolatee!.GetType().GetFields())
                if (field.GetValue(interpolatee) is not Component target) continue;
                else if (target.Object != interpolatee.Object) target.Object.Destroy();
                else if (target is not Transform) target.Destroy();

        game.StepFrames(2);
        driven.Tween.SetTarget(1f);
        game.Step(0.5);
        Assert.Equal(TInterpolatorState.ForwardReached, driven.Tween.State);
        Assert.DoesNotContain(game.Log, entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Menu_can_be_active_and_clickable_while_it_fades_out()
    {
        using var game = new SteppedGame();
        var menu = new SceneObject("Menu", typeof(RectTransform));
        var button = menu.Add<Button>();
        var fade = menu.Add<CanvasGroupInterpolatee>();
        fade.canvasGroup = menu.Add<CanvasGroup>();
        // With inverseT the alpha is 1 - T, so T = 0.25 gives 0.75. The switches do not follow the
        // alpha: at T = 0 the menu is fully opaque yet inactive and not clickable, and at 0.25 it
        // is all on.
        fade.inverseT = fade.alphaControlsInteraction = fade.alphaControlsActivation = true;
        fade.T = 0f;
        Assert.Equal((1f, false, false, false, false),
            (fade.canvasGroup.Alpha, fade.canvasGroup.Interactable, fade.canvasGroup.BlocksPointer, button.Interactable, menu.ActiveSelf));
        fade.T = 0.25f;
        Assert.Equal((0.75f, true, true, true, true),
            (fade.canvasGroup.Alpha, fade.canvasGroup.Interactable, fade.canvasGroup.BlocksPointer, button.Interactable, menu.ActiveSelf));
    }

    [Fact]
    public void Object_in_a_rotated_parent_reaches_its_target_exactly()
    {
        using var game = new SteppedGame();
        var moved = game.Build(() =>
        {
            var ship = new SceneObject("Ship").Transform;
            ship.SetPlacement(new Vector3(5f, 0f), Quaternion.AngleAxis(90f, Vector3.Up));
            // The parent's scale of 2 means that the cargo needs a local scale of 0.5 to reach the
            // target's world scale of 1, which the last assertion checks.
            ship.LocalScale = new Vector3(2f, 2f, 2f);
            var cargo = new SceneObject("Cargo");
            cargo.Transform.SetParent(ship);
            cargo.Add<ControlledTransform>();
            var target = new SceneObject("Target").Transform;
            target.SetPlacement(new Vector3(1f, 2f, 3f), Quaternion.AngleAxis(30f, Vector3.Up));
            var driven = cargo.Add<TransformInterpolatee>();
            driven.targetTransform = target;
            return driven;
        });
        moved.T = 1f;
        var target = moved.targetTransform!;
        Assert.True(moved.Transform.Position == target.Position && Quaternion.Angle(moved.Transform.Rotation, target.Rotation) < 0.1f);
        Assert.Equal(1f, moved.Transform.WorldScale.x, 0.001f);
    }

    [Fact]
    public void Parent_with_zero_scale_does_not_cause_invalid_positions()
    {
        using var game = new SteppedGame();
        var moved = game.Build(() =>
        {
            var flat = new SceneObject("Flat");
            // Converting the target's x of 1 into this parent's space would divide by 0 and give
            // infinity.
            flat.Transform.LocalScale = new Vector3(0f, 1f, 1f);
            var target = new SceneObject("Target").Transform;
            target.Position = new Vector3(1f, 2f, 3f);
            var mover = new SceneObject("Mover");
            // Passing false keeps the local placement, so parenting itself needs no conversion
            // through the zero scale.
            mover.Transform.SetParent(flat.Transform, false);
            mover.Add<ControlledTransform>();
            var driven = mover.Add<TransformInterpolatee>();
            driven.targetTransform = target;
            return driven;
        });
        moved.T = 1f;
        Assert.True(moved.Transform.LocalPosition.IsFinite && moved.Transform.LocalScale.IsFinite);
    }

    /// <summary>
    /// With t at 0.5, a red of 0.5 is halfway between a source red of 0 and the destination's 1.
    /// Without setAtStart the image keeps its own red of 1 through the first frame.
    /// </summary>
    [Theory]
    [InlineData(true, 0.5f)]
    [InlineData(false, 1f)]
    public void Colour_tween_can_apply_its_first_colour_immediately(bool setAtStart, float red)
    {
        using var game = new SteppedGame();
        var image = new SceneObject("Lamp", typeof(RectTransform)).Add<Image>();
        var lamp = image.Object.Add<ImageColorInterpolatee>();
        (lamp.image, lamp.destinationColor, lamp.t, lamp.setAtStart) = (image, new Color(1f, 0f, 0f), 0.5f, setAtStart);
        game.StepFrames(1);
        Assert.Equal(red, image.Color.r);
    }

    [Fact]
    public void Tween_with_a_missing_object_logs_only_one_error()
    {
        using var game = new SteppedGame();
        game.Build(() =>
        {
            var tween = new SceneObject("Tween").Add<TInterpolator>();
            // The list holds two incomplete entries: an interpolatee with no target assigned, and
            // a null.
            tween.interpolateeBehaviours = [new SceneObject("Nothing").Add<LocalPositionInterpolatee>(), null];
            return tween;
        });
        // Assert.Single fails on a second entry, so this line checks the number of messages as
        // well as the text.
        Assert.Contains("is not and does not contain an interpolatee", Assert.Single(game.Log).Message, StringComparison.Ordinal);
    }
}
