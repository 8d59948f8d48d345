using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class VisibilityTests
{
    [Fact]
    public void Object_seen_by_two_cameras_is_reported_as_visible_only_once()
    {
        using var game = new SteppedGame();
        var before = Watcher.Visible;
        var (watched, other, first, second) = game.Build(() => (
            Stage.Box(Vector3.Zero, Vector3.One, Color.White).Object.Add<Watcher>(),
            Stage.Box(Vector3.Right, Vector3.One, Color.White).Object.Add<Watcher>(),
            Stage.Camera(new Vector3(0f, 0f, -10f)),
            Stage.Camera(new Vector3(0f, 0f, -20f))));
        // The component that receives the events may itself be disabled.
        watched.Enabled = false;
        Assert.False(watched.Get<MeshRenderer>()!.IsVisible);

        game.StepFrames(3);
        Assert.Equal(["visible"], watched.Heard);
        Assert.Equal(6, watched.WillRender);
        Assert.True(watched.Get<MeshRenderer>()!.IsVisible);

        first.Transform.Position = new Vector3(100f, 0f, -10f);
        game.StepFrames(1);
        Assert.Equal(["visible"], watched.Heard);

        second.Enabled = false;
        other.Get<MeshRenderer>()!.Enabled = false;
        game.StepFrames(1);
        Assert.Equal(["visible", "invisible"], watched.Heard);
        Assert.Equal(["visible", "invisible"], other.Heard);
        Assert.Equal(before, Watcher.Visible);
    }

    [Fact]
    public void Deactivated_object_is_reported_as_invisible()
    {
        using var game = new SteppedGame();
        var (box, camera) = game.Build(() => (
            Stage.Box(Vector3.Zero, Vector3.One, Color.White).Object.Add<Watcher>(),
            Stage.Camera(new Vector3(0f, 0f, -10f))));
        game.StepFrames(1);
        box.Object.SetActive(false);
        game.StepFrames(1);
        Assert.Equal(["visible", "invisible"], box.Heard);

        box.Object.SetActive(true);
        box.Object.Layer = 12;
        camera.LayerMask = ~(1 << 12);
        game.StepFrames(1);
        Assert.Equal(2, box.Heard.Count);

        box.Object.Layer = 0;
        game.StepFrames(1);
        Assert.Equal(["visible", "invisible", "visible"], box.Heard);
    }

    [Fact]
    public void Object_disabled_while_becoming_visible_is_reported_as_invisible()
    {
        using var game = new SteppedGame();
        var (first, second, third, neighbour) = game.Build(() =>
        {
            Stage.Camera(new Vector3(0f, 0f, -10f));
            var boxes = new Watcher[4];
            for (var i = 0; i < 4; i++) boxes[i] = Stage.Box(Vector3.Right * i, Vector3.One, Color.White).Object.Add<Watcher>();
            boxes[0].Act = () => boxes[3].Get<MeshRenderer>()!.Enabled = false;
            return (boxes[0], boxes[1], boxes[2], boxes[3]);
        });
        game.StepFrames(1);
        second.Get<MeshRenderer>()!.Destroy();
        third.Object.Destroy();
        game.StepFrames(2);
        Assert.Equal(["visible"], first.Heard);
        Assert.Equal(["visible", "invisible"], second.Heard);
        Assert.Equal(["visible", "invisible"], third.Heard);
        Assert.Empty(neighbour.Heard);
        Assert.False(neighbour.Get<MeshRenderer>()!.IsVisible);
    }

    [Fact]
    public void Visibility_callback_can_destroy_objects_that_are_being_rendered()
    {
        using var game = new SteppedGame();
        game.Build(() =>
        {
            var eye = Stage.Camera(new Vector3(0f, 0f, -10f));
            var victim = Stage.Box(Vector3.Zero, Vector3.One, Color.White);
            var killer = Stage.Box(Vector3.Right, Vector3.One, Color.White).Object.Add<Watcher>();
            killer.Act = () =>
            {
                victim.Object.Destroy();
                victim.Object.SetActive(false);
                Stage.Box(Vector3.Up, Vector3.One, Color.White);
                eye.Render();
            };
            return eye;
        });
        game.StepFrames(3);
        Assert.Empty(game.Log);
    }

    private sealed class Watcher : Component
    {
        public static int Visible { get; private set; }
        public List<string> Heard { get; } = [];
        public int WillRender { get; private set; }
        public System.Action? Act { get; set; }

        protected internal override void OnBecameVisible()
        {
            Heard.Add("visible");
            Visible++;
            Act?.Invoke();
        }

        protected internal override void OnBecameInvisible()
        {
            Heard.Add("invisible");
            Visible--;
        }

        protected internal override void OnWillRender() => WillRender++;
    }
}
