/*
 * Checks that animations move a character by the right distance, along the right path and with the
 * right footstep events. Each test creates a game whose time advances on request, sets up a
 * PaperWalker and steps the game. The animator's deltas reach the transform through
 * PaperWalker.OnAnimatorMove, and the test then reads the position or the step count. Three tests
 * use the full character from Build, the other two give a bare PaperWalker their own controller.
 */
using System;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class RootMotionTests
{
    [Theory]
    [InlineData(AnimatorUpdateMode.Normal)]
    [InlineData(AnimatorUpdateMode.Physics)]
    public void Walking_character_moves_exactly_as_far_as_its_animation_specifies(AnimatorUpdateMode mode)
    {
        using var game = new SteppedGame();
        var walker = PaperWalker.Build(mode);
        walker.Animator.SetFloat(PaperWalker.Pace, 1f);
        // The character walks ten metres in all, and slows down and stops in the last one.
        walker.Animator.SetBool(PaperWalker.Halt, true);
        // Starts at the end of the first pass. The nine passes left before the halt take 7.2 s and
        // cover 9 m, and halting adds 1 m in 1 s, so the character stands still after 8.2 of the
        // 10 seconds.
        walker.Animator.Play(NameHash.Of("Moving"), 0, 1f);
        game.Step(10);
        Assert.True(walker.Animator.GetCurrentState(0).Is("Halting"));
        Assert.InRange((walker.Transform.Position - new Vector3(0f, 0f, 10f)).Length, 0f, 0.03f);
        Assert.Equal(0f, walker.Transform.Position.x);
        var stand = walker.Transform.Position;
        game.Step(1);
        Assert.True(stand.Equals(walker.Transform.Position));
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Walking_distance_does_not_depend_on_the_frame_rate()
    {
        foreach (var turned in new[] { 0f, 90f })
        {
            foreach (var rate in new[] { 20, 50, 144 })
            {
                using var game = new SteppedGame();
                var walker = PaperWalker.Build();
                walker.Transform.Rotation = Quaternion.Euler(0f, turned, 0f);
                walker.Transform.LocalScale = Vector3.One * 2f;
                walker.Animator.SetFloat(PaperWalker.Pace, 1f);
                game.StepFrames(30 * rate, 1.0 / rate);
                var expected = 30f * 2f * PaperWalker.WalkSpeed;
                // The scale of 2 doubles the stride, so 30 s give 75 m with a tolerance of 0.075
                // m. Measuring along Forward makes the same check fit both rotations.
                Assert.InRange(Vector3.Dot(walker.Transform.Position, walker.Transform.Forward), expected * 0.999f, expected * 1.001f);
            }
        }
    }

    [Fact]
    public void Blending_walking_and_running_neither_skips_nor_repeats_footsteps()
    {
        using var game = new SteppedGame();
        var walker = PaperWalker.Build();
        walker.Animator.SetFloat(PaperWalker.Pace, 1.5f);
        // The blended clip lasts 0.65 s, the mean of 0.8 and 0.5 s. So 6.6 s contain ten passes and the first step of the eleventh.
        game.Step(6.5 + 0.1);
        Assert.Equal(11 + 10 * 1000, walker.Steps);
        // A blended pass covers 1.25 m, the mean of 1 and 1.5 m, in 0.65 s. That is 1.92 m/s and
        // not 2.125 m/s, the mean of both speeds.
        Assert.InRange(walker.Transform.Position.z / 6.6f, 1.9f, 2.0f);

        // Even if a single frame lasts 6.5 seconds, all footsteps in it must be counted.
        game.StepFrames(1, 6.5);
        // The frame ends at 13.1 s, after 20 whole passes of 0.65 s and the left step that opens
        // the next one.
        Assert.Equal(21 + 20 * 1000, walker.Steps);
    }

    [Fact]
    public void Circular_walking_animation_moves_the_character_in_a_circle()
    {
        using var game = new SteppedGame();
        // The clip moves the character by a quarter circle, so four passes lead back to the start.
        var clip = new AnimationClip("Circle", 1f, loops: true);
        var way = new (float, Vector3)[61];
        for (var i = 0; i <= 60; i++)
        {
            var (sin, cos) = MathF.SinCos(i / 60f * MathF.PI / 2f);
            way[i] = (i / 60f, new Vector3(1f - cos, 0f, sin));
        }

        clip.Travel(way);
        // The heading turns with the path, so the next pass continues in the new direction: the
        // first ends at (1, 0, 1) facing +x, the second at (2, 0, 0) facing -z.
        clip.root.heading = Curve.Linear(0f, 0f, 1f, 90f);
        var controller = new AnimatorController("Circler");
        controller.Layer("Body").State("Circling", clip);
        var walker = new SceneObject("Circler").Add<PaperWalker>();
        walker.Object.Add<Animator>().Controller = controller;
        game.StepFrames(24, 2.0 / 24);
        Assert.InRange((walker.Transform.Position - new Vector3(2f, 0f, 0f)).Length, 0f, 0.01f);
        Assert.InRange(Quaternion.Angle(walker.Transform.Rotation, Quaternion.Euler(0f, 180f, 0f)), 0f, 0.5f);
        // Two passes within one frame must still be joined with the turn between them, or the
        // walker would miss the start.
        game.StepFrames(1, 2.0);
        Assert.InRange(walker.Transform.Position.Length, 0f, 0.01f);
    }

    [Theory]
    [InlineData(float.NaN, 1f, 0.1f)]
    [InlineData(1e30f, 1f, 0.1f)]
    [InlineData(0f, float.PositiveInfinity, 0.1f)]
    [InlineData(0f, float.NaN, 0.1f)]
    [InlineData(0f, 1f, float.NaN)]
    public void Invalid_animation_speed_or_time_does_not_freeze_the_game(float time, float speed, float duration)
    {
        using var game = new SteppedGame();
        var controller = new AnimatorController("Walker").Float("Speed", 1f);
        var body = controller.Layer("Body");
        var clip = new AnimationClip("Walk", 1f, loops: true).Travel(Vector3.Forward).Call(0.5f, "StepHandler", 1);
        body.State("Walking", clip).SpeedBy("Speed");
        body.State("Waiting");
        var walker = new SceneObject("Walker").Add<PaperWalker>();
        var animator = walker.Object.Add<Animator>();
        animator.Controller = controller;
        animator.SetFloat(NameHash.Of("Speed"), speed);
        animator.Play(NameHash.Of("Walking"), 0, time);
        game.StepFrames(2);
        // A NaN position fails this check as well, since .NET orders NaN below 0.
        Assert.InRange(walker.Transform.Position.z, 0f, 2001f);
        animator.CrossFade(NameHash.Of("Waiting"), duration);
        game.StepFrames(10);
        Assert.True(animator.GetCurrentState(0).Is("Waiting"));
    }
}
