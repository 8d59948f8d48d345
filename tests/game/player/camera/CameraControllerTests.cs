/*
 * Runs the camera controller in a stepped game and measures what it shows. Filmed supplies the
 * hero, the controller and the eye; tests move the hero or add and remove targets, let time pass
 * and compare film.Middle and the orthographic size with the expected view. Since the camera
 * glides, most checks wait for it to settle and allow a small tolerance. Others look at single
 * frames, where a jump would be visible.
 */
using System;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Player;

public sealed class CameraControllerTests
{
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void Camera_moves_steadily_with_a_running_hero(int rate)
    {
        using var game = new SteppedGame();
        var film = game.Build(static () => new Filmed());
        game.Step(1.0);
        film.Hero.velocity = new Vector3(Filmed.Run, 0f, 0f);
        // Two seconds at the tested rate let the camera catch up, so that only steady motion is
        // measured.
        game.Step(2.0, 1.0 / rate);

        for (var frame = 0; frame < rate; frame++)
        {
            var before = film.Middle.x;
            game.StepFrames(1, 1.0 / rate);
            // Movement per frame times the rate gives the speed: at 60 frames per second, a
            // sixtieth of Run per frame gives Run again.
            Assert.InRange((film.Middle.x - before) * rate, Filmed.Run - 0.1f, Filmed.Run + 0.1f);
            // The camera may trail the hero by up to 1.5 units but must not run ahead.
            Assert.InRange(film.Hero.Transform.Position.x - film.Middle.x, 0f, 1.5f);
        }
    }

    [Fact]
    public void Camera_shows_the_most_important_target()
    {
        using var game = new SteppedGame();
        var film = game.Build(static () => new Filmed());
        game.Step(0.5);
        CameraBehaviour door = Filmed.View(new Vector3(6f, 0f, 0f)), lamp = Filmed.View(new Vector3(0f, 0f, 8f)),
            sign = Filmed.View(new Vector3(-5f, 0f, 0f));
        var listener = new SceneObject("Listener").Add<Filmed.Listener>();
        door.onTargetReachedOrLostFocus.Add(listener);

        // The smaller number wins: the lamp with 1 later displaces the others with 5. Between
        // equal numbers the target added first is shown, here the door before the sign.
        film.Controller.AddCameraTarget(film.Hero, door, 5f);
        film.Controller.AddCameraTarget(film.Hero, sign, 5f);
        game.Step(0.9);
        // The listener must hear nothing while the camera is still moving, only once the door has
        // been reached between 0.9 and 1.2 seconds.
        Assert.Equal(0, listener.Heard);
        game.Step(0.3);
        AssertShows(new Vector3(6f, 0f, 0f));
        Assert.NotEqual(0, listener.Heard);

        film.Controller.AddCameraTarget(film.Hero, lamp, 1f);
        game.Step(1.2);
        AssertShows(new Vector3(0f, 0f, 8f));
        // The door is removed while the lamp is shown, so when the lamp goes too, the camera must
        // pass on to the sign and not back to the door.
        Assert.True(film.Controller.RemoveCameraTarget(door));
        Assert.True(film.Controller.RemoveCameraTarget(lamp));
        game.Step(1.2);
        AssertShows(new Vector3(-5f, 0f, 0f));
        Assert.True(film.Controller.RemoveCameraTarget(sign));
        // Removing a target that is no longer there reports false instead of failing.
        Assert.False(film.Controller.RemoveCameraTarget(sign));
        game.Step(4.0);
        AssertShows(Vector3.Zero);

        void AssertShows(Vector3 place) => Assert.InRange(Vector3.Distance(place, film.Middle), 0f, 0.05f);
    }

    [Fact]
    public void Camera_can_move_to_a_menu_while_the_game_is_paused()
    {
        using var game = new SteppedGame();
        var film = game.Build(static () => new Filmed());
        game.Step(0.5);
        film.Controller.PlayDeathZoom();
        game.Step(0.5);
        // Size during the death zoom, kept for the comparison at the end.
        var size = film.Eye.OrthographicSize;

        var menu = Filmed.View(new Vector3(3f, 0f, 0f), 0.5f);
        // Without this the view would stand still, since the time scale is 0 during the pause.
        menu.ignoreTimeScale = true;
        Time.Scale = 0f;
        film.Controller.AddCameraTarget(null, menu, 0f);
        game.Step(3.0);
        Assert.InRange(film.Middle.x, 2.9f, 3.1f);
        film.Controller.RemoveCameraTarget(menu);
        Time.Scale = 1f;
        game.StepFrames(1);
        // The first frame after the menu must already show more than the death zoom did, so the
        // zoom has not stayed in force.
        Assert.True(film.Eye.OrthographicSize > size);
    }

    [Fact]
    public void Cancelling_a_charged_attack_does_not_make_the_camera_jump()
    {
        using var game = new SteppedGame();
        var film = game.Build(static () => new Filmed());
        game.Step(0.5);
        film.Controller.PlaySpinChargeZoom();
        game.Step(1.1);
        var last = film.Eye.OrthographicSize;
        film.Controller.StopSpinChargeZoom(hard: false);
        for (var frame = 0; frame < 90; frame++)
        {
            // Charging again at frame 20 and cancelling at 40 reverses the zoom while it is still
            // moving, where a restart from a fixed size would make a jump.
            if (frame == 20) film.Controller.PlaySpinChargeZoom();
            if (frame == 40) film.Controller.StopSpinChargeZoom(hard: false);
            game.StepFrames(1);
            Assert.InRange(MathF.Abs(film.Eye.OrthographicSize - last), 0f, 0.06f);
            last = film.Eye.OrthographicSize;
        }

        Assert.InRange(last, 5.28f, 5.29f);
    }

    [Fact]
    public void Camera_shake_ends_after_its_duration()
    {
        using var game = new SteppedGame();
        var film = game.Build(static () => new Filmed());
        game.Step(0.5);
        // The curve stays at 0.2 for half a second, so the offset is constant until the shake
        // ends.
        var shake = new CameraShake { xCurve = Curve.Linear(0f, 0.2f, 0.5f, 0.2f) };
        film.Controller.SetCameraShake(shake, film.Hero);
        // The hero started the shake, so removing it in the name of the eye must have no effect.
        film.Controller.RemoveShake(film.Eye);
        // At 0.4 seconds the shake is still running; at 0.6 the curve is over and the offset must
        // be gone.
        game.Step(0.4);
        Assert.InRange(MathF.Abs(film.Middle.x), 0.19f, 0.21f);
        game.Step(0.2);
        Assert.InRange(MathF.Abs(film.Middle.x), 0f, 0.01f);
    }

    [Fact]
    public void Camera_ignores_destroyed_targets_and_invalid_positions()
    {
        using var game = new SteppedGame();
        var film = game.Build(static () => new Filmed());
        var foe = Filmed.View(new Vector3(4f, 0f, 0f), 0.1f);
        film.Controller.AddCameraTarget(null, foe, 0f);
        game.Step(0.5);
        foe.target.targets[0]!.Object.Destroy();
        // Every sum with NaN is NaN again, so if the camera took over this position even once, it
        // could not recover by the last check.
        film.Hero.Transform.Position = new Vector3(float.NaN, 0f, 0f);
        game.Step(0.2);
        film.Hero.Transform.Position = new Vector3(1f, 0f, 0f);
        film.Controller.RemoveCameraTarget(foe);
        game.Step(4.0);
        Assert.InRange(film.Middle.x, 0.95f, 1.05f);
    }

    [Fact]
    public void Camera_moves_towards_a_marked_place_when_the_hero_is_near_it()
    {
        using var game = new SteppedGame();
        var film = game.Build(static () =>
        {
            var level = new Level();
            var tower = level.Place<CameraInterpolateTriggerPingable>("Tower", new Vector3(10f, 0f, 0f));
            (tower.nearDistance, tower.farDistance) = (8f, 2f);
            tower.target = new CameraTarget { targets = [tower.Transform], orthoGraphicSizeHasValue = true, orthographicSize = 8f };
            return new Filmed();
        });
        // The tower at x = 10 starts to attract at distance 8 and has full effect from 2. At x = 5
        // the weight is (8 - 5) / (8 - 2) = 0.5, so the middle is halfway from 5 to 10, at 7.5,
        // and the size halfway from 5 to 8, at 6.5.
        foreach (var (x, middle, size) in ((float, float, float)[])[(0f, 0f, 5f), (5f, 7.5f, 6.5f), (9f, 10f, 8f)])
        {
            film.Hero.Transform.Position = new Vector3(x, 0f, 0f);
            game.Step(5.0);
            Assert.InRange(film.Middle.x, middle - 0.05f, middle + 0.05f);
            Assert.InRange(film.Eye.OrthographicSize - film.Controller.orthographicSizeAddition, size - 0.05f, size + 0.05f);
        }
    }

    [Fact]
    public void Camera_shows_the_saved_target_after_loading()
    {
        using var game = new SteppedGame();
        var (film, stage) = game.Build(Room);
        game.Step(0.5);
        stage.SetActivated(null, true, 0f);
        game.Step(2.0);
        var saved = Snapshot.Take();

        (film, stage) = game.Build(Room);
        game.Step(0.5);
        saved.Load();
        // Two frames are too few for a glide, so the loaded camera must be at the target at once.
        game.StepFrames(2);
        Assert.InRange(film.Middle.x, 5.9f, 6.1f);
        // Switching off the new room's zone must release the camera, which shows that the loaded
        // target belongs to this zone.
        stage.SetActivated(null, false, 0f);
        game.Step(4.0);
        Assert.InRange(film.Middle.x, -0.05f, 0.05f);

        // The camera is created before the zone, so the camera's saved state is also loaded before that of the zone.
        static (Filmed, CameraBehaviourActivatable) Room()
        {
            var film = new Filmed();
            var zone = new Level().Place<CameraBehaviourActivatable>("Zone");
            zone.cameraTarget = Filmed.View(new Vector3(6f, 0f, 0f));
            return (film, zone);
        }
    }

    [Fact]
    public void Camera_that_follows_the_hero_allocates_no_memory()
    {
        using var game = new SteppedGame();
        var film = game.Build(static () => new Filmed());
        film.Hero.velocity = new Vector3(1f, 0f, 1f);
        film.Controller.AddCameraTarget(null, Filmed.View(new Vector3(4f, 0f, 0f), 0.1f), 0f);
        // Lets one-time allocations happen before the measurement. Afterwards a single allocated
        // byte on this thread fails the test.
        game.Step(2.0);
        var before = GC.GetAllocatedBytesForCurrentThread();
        game.Step(1.0);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
