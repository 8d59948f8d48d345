/*
 * Drives the hero with a simulated gamepad and checks the picture after each frame. Play builds a
 * stage with walls and trees, then repeats one cycle: change the input, step one frame, release
 * the buttons, and test the hero's place in view, the camera's speed and the lamp's visibility.
 * Both tests use Play and differ in seed and length. The loop counts 60 frames as one second.
 */
using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests with random input that the camera follows the hero, and that his companion, a lamp, stays with him.</summary>
public sealed class CameraTests
{
    /// <summary>
    /// Maximum change of the camera's speed in one frame. The camera follows like a spring, with an acceleration of (2 / 0.3 s)² times its
    /// distance from the hero, which is at most 3 metres.
    /// </summary>
    private const float MostChange = 2f / 0.3f * (2f / 0.3f) * 3f / 60f + 0.1f;

    [Fact]
    public void Hero_and_companion_stay_in_view_during_a_minute_of_random_movement() => Play(seed: 1, seconds: 60);

    [LongFact]
    public void Hero_and_companion_stay_in_view_during_an_hour_of_random_movement() => Play(seed: 2, seconds: 3600);

    private static void Play(int seed, int seconds)
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        var lamp = game.Build(static () =>
        {
            var stage = new Scenery(Palette.Meadow);
            stage.Floor("Stage", new Vector3(-16f, -1f, -12f), new Vector3(16f, 0f, 12f), stage.Palette.Ground);
            // Builds two rooms connected by a door, and adds some obstacles.
            foreach (var (from, to) in ((float, float)[])[(-12f, -1f), (1f, 12f)])
            {
                // The walls end at x = -1 and begin again at x = 1, which leaves a doorway 2 units
                // wide.
                var wall = stage.Place("Wall", new Card().Paint(stage.Palette.Wood).Block((from + to) / 2f, 0f, 0f, to - from, 2.2f, 0.4f),
                    Vector3.Zero);
                stage.Solid(wall, new Vector3(from, 0f, -0.2f), new Vector3(to, 2.2f, 0.2f));
            }

            foreach (var (x, z) in ((float, float)[])[(-6f, 5f), (5f, -6f), (9f, 6f), (-9f, -5f)]) stage.Tree(new Vector3(x, 0f, z), 1.2f);
            var hero = Cast.Hero();
            hero.Object.Transform.Position = new Vector3(0f, 0f, -3f);
            var lamp = Cast.Companion();
            stage.Eye(hero, 5.5f);
            stage.Finish();
            return lamp.GetInChildren<SkinnedRenderer>()!;
        });
        // Lets the camera settle before its position is taken as the starting point for measuring
        // speed.
        game.Step(1.0);
        var pad = game.Host.FakeInput.Attach();
        var random = new Random(seed);
        var eye = Camera.Main!;
        Vector3 place = eye.Transform.Position, way = default;
        var unseen = 0f;
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            // The stick changes about every 50 frames, and in one of five changes it returns to
            // the centre, so that he also stops.
            if (random.Next(50) == 0)
            {
                var angle = random.NextSingle() * MathF.Tau;
                var strength = random.Next(5) == 0 ? 0f : 1f;
                game.Host.FakeInput.Set(pad, DeviceControl.LeftStickX, MathF.Cos(angle) * strength);
                game.Host.FakeInput.Set(pad, DeviceControl.LeftStickY, MathF.Sin(angle) * strength);
            }

            // The button is drawn in each frame, even if it is not pressed, and so is part of the
            // random sequence that a seed repeats.
            var button = random.Next(2) == 0 ? DeviceControl.Action2 : DeviceControl.Action3;
            if (random.Next(40) == 0) game.Host.FakeInput.Press(pad, button);
            game.StepFrames(1);
            // Both buttons are released after one frame, whichever was pressed, so that a later
            // press counts as a new one.
            game.Host.FakeInput.Release(pad, DeviceControl.Action2);
            game.Host.FakeInput.Release(pad, DeviceControl.Action3);

            var seen = eye.WorldToViewport(PlayerManager.Position + Vector3.Up * 0.7f);
            // He must stay within the middle two thirds of the picture, both across and up.
            Assert.True(seen.x is > 1f / 6f and < 5f / 6f && seen.y is > 1f / 6f and < 5f / 6f,
                $"After {frame / 60f} s he is seen at {seen}.");
            // Movement along the view direction is ignored, because it isn't visible.
            var speed = eye.Transform.InverseTransformDirection((eye.Transform.Position - place) * 60f) with { z = 0f };
            // The limit for the change is 44.4 * 3 / 60 + 0.1, or about 2.3 units per second from
            // one frame to the next.
            Assert.True(speed.Length < 10f && (speed - way).Length < MostChange,
                $"After {frame / 60f} s the picture jerks from {way} to {speed}.");
            (place, way) = (eye.Transform.Position, speed);

            // Counts the time since the lamp was last visible. It may be hidden briefly, for
            // example behind a tree, but not for 120 frames in a row.
            unseen = lamp.IsVisible ? 0f : unseen + 1f / 60f;
            Assert.True(unseen < 2f,
                $"After {frame / 60f} s the lamp is lost at {lamp.Transform.Position}, and he at {PlayerManager.Position}.");
        }

        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }
}
