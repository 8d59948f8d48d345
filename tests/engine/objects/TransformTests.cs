using System;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class TransformTests : IDisposable
{
    private readonly SteppedGame game = new();
    private readonly Transform parent = new SceneObject("Parent").Transform;
    private readonly Transform child = new SceneObject("Child").Transform;

    public TransformTests()
    {
        parent.SetPlacement(new Vector3(1f, 2f, 3f), Quaternion.Euler(0f, 90f, 0f));
        parent.LocalScale = new Vector3(2f, 2f, 2f);
        child.SetPlacement(new Vector3(5f, 0f, 0f), Quaternion.Euler(30f, 0f, 0f));
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_new_parent_keeps_the_place_in_the_world_or_the_local_values()
    {
        Vector3 position = child.Position, scale = child.WorldScale;
        var rotation = child.Rotation;
        child.SetParent(parent);
        Near(position, child.Position);
        Near(scale, child.WorldScale);
        Assert.Equal(0f, Quaternion.Angle(rotation, child.Rotation), 0.1f);
        Near(new Vector3(0.5f, 0.5f, 0.5f), child.LocalScale);

        child.SetParent(null);
        Near(position, child.Position);
        child.SetParent(parent, keepWorldPlacement: false);
        Near(position, child.LocalPosition);
        // The rotated parent's forward direction points right in world space.
        Near(new Vector3(1f, 2f, 3f) + new Vector3(0f, 0f, -10f), child.Position);
    }

    [Fact]
    public void Points_vectors_and_directions_go_both_ways()
    {
        var point = new Vector3(1f, 0f, 1f);
        Near(new Vector3(3f, 2f, 1f), parent.TransformPoint(point));
        Near(new Vector3(2f, 0f, -2f), parent.TransformVector(point));
        Near(new Vector3(1f, 0f, -1f), parent.TransformDirection(point));
        Near(point, parent.InverseTransformPoint(parent.TransformPoint(point)));
        Near(point, parent.InverseTransformVector(parent.TransformVector(point)));
        Near(point, parent.InverseTransformDirection(parent.TransformDirection(point)));
    }

    [Fact]
    public void An_object_under_its_own_descendant_is_refused()
    {
        child.SetParent(parent);
        parent.SetParent(child);
        Assert.Null(parent.Parent);
        Assert.Single(game.Log);
    }

    [Fact]
    public void A_template_or_a_destroyed_object_is_no_parent_and_nothing_changes()
    {
        child.SetParent(new SceneObject("Template", typeof(Transform), scene: null).Transform);
        Assert.Null(child.Parent);
        Assert.Single(game.Log);
        parent.Object.Destroy();
        game.StepFrames(1);
        Assert.Throws<ObjectDisposedException>(() => child.SetParent(parent));
        Assert.Null(child.Parent);
        Assert.Equal([child.Object], Scenes.Active.Roots);
    }

    [Fact]
    public void Whoever_listens_hears_of_every_way_to_move_once_until_the_place_is_read()
    {
        child.SetParent(parent);
        var grandchild = new SceneObject("Grandchild").Transform;
        grandchild.SetParent(child);
        var other = new SceneObject("Other").Transform;
        other.Position = new Vector3(0f, 7f, 0f);
        var moves = 0;
        grandchild.Moved += () => moves++;
        Action[] ways =
        [
            () => grandchild.LocalPosition = Vector3.One,
            () => parent.Rotation = Quaternion.Identity,
            () => parent.LocalScale = Vector3.One * 3f,
            () => child.SetParent(other, keepWorldPlacement: false),
            () =>
            {
                child.Object.SetActive(false);
                other.Position = Vector3.Zero;
                child.Object.SetActive(true);
            },
        ];
        foreach (var way in ways)
        {
            var before = grandchild.LocalToWorld;
            moves = 0;
            way();
            way();
            Assert.Equal(1, moves);
            Assert.NotEqual(before, grandchild.LocalToWorld);
        }
    }

    [Fact]
    public void What_the_frame_moves_is_drawn_where_it_stands()
    {
        var step = new SceneObject("Stepper").Add<Stepper>();
        child.SetParent(step.Transform, keepWorldPlacement: false);
        game.Step(1.0, frame: 1.0 / 144.0);
        Assert.InRange(step.Transform.Position.x - step.Transform.DrawnLocalToWorld.Position.x, 0.001f, 1f);
        Near(step.Transform.DrawnLocalToWorld.Position + new Vector3(5f, 0f, 0f), child.DrawnLocalToWorld.Position);
        step.Teleports = true;
        game.StepFrames(1, frame: 1.0 / 144.0);
        Near(new Vector3(100f, 0f, 0f), step.Transform.DrawnLocalToWorld.Position);
    }

    [Fact]
    public void What_appears_in_a_physics_step_is_drawn_where_it_appears()
    {
        var spawner = new SceneObject("Spawner").Add<Spawner>();
        for (var frame = 0; frame < 50; frame++)
        {
            game.StepFrames(1, frame: 1.0 / 144.0);
            if (spawner.Made is not { } made) continue;
            Near(new Vector3(100f, 0f, 0f), made.DrawnLocalToWorld.Position);
        }

        Assert.NotNull(spawner.Made);
    }

    [Fact]
    public void Relatives_hear_of_changes_inside_the_call_and_of_destroyed_children_at_the_frames_end()
    {
        var lines = parent.Object.Add<Listener>().Lines;
        var childLines = child.Object.Add<Listener>().Lines;
        child.SetParent(parent);
        Assert.Equal(["children"], lines);
        Assert.Equal(["parent"], childLines);
        parent.Object.SetActive(false);
        new SceneObject("Unnoticed").Transform.SetParent(parent);
        parent.Object.SetActive(true);
        child.Object.Destroy();
        Assert.Single(lines);
        game.StepFrames(1);
        Assert.Equal(2, lines.Count);
    }

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{actual} is not {expected}");

    private sealed class Stepper : Component
    {
        public bool Teleports { get; set; }
        protected internal override void OnPhysicsStep() => Transform.LocalPosition += new Vector3(0.1f, 0f);

        protected internal override void OnFrame()
        {
            if (Teleports) Transform.LocalPosition = new Vector3(100f, 0f);
        }
    }

    private sealed class Spawner : Component
    {
        private int steps;
        public Transform? Made { get; private set; }

        protected internal override void OnPhysicsStep()
        {
            if (++steps % 7 != 0) return;
            Made = new SceneObject("Made").Transform;
            Made.Position = new Vector3(100f, 0f);
        }
    }

    private sealed class Listener : Component
    {
        public List<string> Lines { get; } = [];
        protected internal override void OnChildrenChanged() => Lines.Add("children");
        protected internal override void OnParentChanged() => Lines.Add("parent");
    }
}
