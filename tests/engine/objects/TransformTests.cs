/*
 * Tests how transforms keep local and world placement consistent while parents, positions and
 * active state change, and what they report about it. Each test gets a new instance of the class,
 * and so a new game with the same two root objects, which Dispose ends. Most checks compare world
 * positions through Near, while the later tests use small components that move, create or listen
 * from inside the engine's callbacks.
 */
using System;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class TransformTests : IDisposable
{
    /// <summary>
    /// Field initializers run from top to bottom, so the game exists before the two objects are
    /// created.
    /// </summary>
    private readonly SteppedGame game = new();
    private readonly Transform parent = new SceneObject("Parent").Transform;
    private readonly Transform child = new SceneObject("Child").Transform;

    public TransformTests()
    {
        // Together with the scale below, this turns a local point (x, y, z) into (2z, 2y, -2x)
        // plus (1, 2, 3). The expected numbers in the tests follow from that.
        parent.SetPlacement(new Vector3(1f, 2f, 3f), Quaternion.Euler(0f, 90f, 0f));
        parent.LocalScale = new Vector3(2f, 2f, 2f);
        child.SetPlacement(new Vector3(5f, 0f, 0f), Quaternion.Euler(30f, 0f, 0f));
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Object_stays_in_place_when_it_gets_a_new_parent()
    {
        Vector3 position = child.Position, scale = child.WorldScale;
        var rotation = child.Rotation;
        child.SetParent(parent);
        Near(position, child.Position);
        Near(scale, child.WorldScale);
        Assert.Equal(0f, Quaternion.Angle(rotation, child.Rotation), 0.1f);
        // The child keeps a world scale of 1 under a parent of scale 2, so its local scale has to
        // become 0.5.
        Near(new Vector3(0.5f, 0.5f, 0.5f), child.LocalScale);

        child.SetParent(null);
        Near(position, child.Position);
        child.SetParent(parent, keepWorldPlacement: false);
        // Without keepWorldPlacement the local numbers stay as they are. The child's (5, 0, 0) is
        // doubled and turned by the parent, which gives the (0, 0, -10) below.
        Near(position, child.LocalPosition);
        // The rotated parent's forward direction points right in world space.
        Near(new Vector3(1f, 2f, 3f) + new Vector3(0f, 0f, -10f), child.Position);
    }

    [Fact]
    public void Point_converted_to_local_space_and_back_is_unchanged()
    {
        var point = new Vector3(1f, 0f, 1f);
        // Scaling gives (2, 0, 2), turning gives (2, 0, -2), and adding the parent's position
        // gives (3, 2, 1). A vector leaves out the position, and a direction also leaves out the
        // scale.
        Near(new Vector3(3f, 2f, 1f), parent.TransformPoint(point));
        Near(new Vector3(2f, 0f, -2f), parent.TransformVector(point));
        Near(new Vector3(1f, 0f, -1f), parent.TransformDirection(point));
        Near(point, parent.InverseTransformPoint(parent.TransformPoint(point)));
        Near(point, parent.InverseTransformVector(parent.TransformVector(point)));
        Near(point, parent.InverseTransformDirection(parent.TransformDirection(point)));
    }

    [Fact]
    public void Object_cannot_become_a_child_of_its_own_descendant()
    {
        child.SetParent(parent);
        // The request is refused without an exception. It leaves the hierarchy alone and adds one
        // log entry.
        parent.SetParent(child);
        Assert.Null(parent.Parent);
        Assert.Single(game.Log);
    }

    [Fact]
    public void Template_or_destroyed_object_cannot_become_a_parent()
    {
        // An object made with a null scene serves as the template. It is refused with a log entry,
        // whereas the destroyed parent below causes an exception.
        child.SetParent(new SceneObject("Template", typeof(Transform), scene: null).Transform);
        Assert.Null(child.Parent);
        Assert.Single(game.Log);
        parent.Object.Destroy();
        // Destroy only completes during the step.
        game.StepFrames(1);
        Assert.Throws<ObjectDisposedException>(() => child.SetParent(parent));
        Assert.Null(child.Parent);
        // The failed attempts must not have taken the child out of the scene's roots.
        Assert.Equal([child.Object], Scenes.Active.Roots);
    }

    [Fact]
    public void Moved_event_is_not_raised_again_until_the_new_position_has_been_read()
    {
        child.SetParent(parent);
        var grandchild = new SceneObject("Grandchild").Transform;
        grandchild.SetParent(child);
        var other = new SceneObject("Other").Transform;
        other.Position = new Vector3(0f, 7f, 0f);
        var moves = 0;
        grandchild.Moved += () => moves++;
        // The order counts: the fourth way puts the child under the other object, which the fifth
        // way then moves from (0, 7, 0) to the origin.
        Action[] ways =
        [
            () => grandchild.LocalPosition = Vector3.One,
            () => parent.Rotation = Quaternion.Identity,
            () => parent.LocalScale = Vector3.One * 3f,
            () => child.SetParent(other, keepWorldPlacement: false),
            () =>
            {
                // The move happens while the child is inactive, and the grandchild must still
                // learn of it.
                child.Object.SetActive(false);
                other.Position = Vector3.Zero;
                child.Object.SetActive(true);
            },
        ];
        foreach (var way in ways)
        {
            // Reading the matrix allows the event to be raised again, so this must come before the
            // change. The second call of way follows without a read and must stay silent.
            var before = grandchild.LocalToWorld;
            moves = 0;
            way();
            way();
            Assert.Equal(1, moves);
            Assert.NotEqual(before, grandchild.LocalToWorld);
        }
    }

    [Fact]
    public void Teleported_object_is_immediately_drawn_at_its_new_position()
    {
        var step = new SceneObject("Stepper").Add<Stepper>();
        child.SetParent(step.Transform, keepWorldPlacement: false);
        game.Step(1.0, frame: 1.0 / 144.0);
        // The frames are not in step with physics, so the drawn position trails the real one by
        // part of a movement.
        Assert.InRange(step.Transform.Position.x - step.Transform.DrawnLocalToWorld.Position.x, 0.001f, 1f);
        // The child never moves by itself, but it must follow the drawn place of its parent, not
        // the real one.
        Near(step.Transform.DrawnLocalToWorld.Position + new Vector3(5f, 0f, 0f), child.DrawnLocalToWorld.Position);
        step.Teleports = true;
        // The jump is made in OnFrame, outside the physics step, and must not be smoothed.
        game.StepFrames(1, frame: 1.0 / 144.0);
        Near(new Vector3(100f, 0f, 0f), step.Transform.DrawnLocalToWorld.Position);
    }

    [Fact]
    public void New_object_is_immediately_drawn_in_the_correct_place()
    {
        var spawner = new SceneObject("Spawner").Add<Spawner>();
        // Many short frames let new objects appear at different moments between two frames.
        for (var frame = 0; frame < 50; frame++)
        {
            game.StepFrames(1, frame: 1.0 / 144.0);
            if (spawner.Made is not { } made) continue;
            Near(new Vector3(100f, 0f, 0f), made.DrawnLocalToWorld.Position);
        }

        // Without this, the test would also pass if nothing had been created.
        Assert.NotNull(spawner.Made);
    }

    [Fact]
    public void Object_is_notified_when_its_parent_or_children_change()
    {
        var lines = parent.Object.Add<Listener>().Lines;
        var childLines = child.Object.Add<Listener>().Lines;
        child.SetParent(parent);
        Assert.Equal(["children"], lines);
        Assert.Equal(["parent"], childLines);
        parent.Object.SetActive(false);
        // An inactive parent is not told about its new child, so the count below stays at one.
        new SceneObject("Unnoticed").Transform.SetParent(parent);
        parent.Object.SetActive(true);
        child.Object.Destroy();
        // The destroyed child is still attached until the next step, which then brings the second
        // entry.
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
            // Counts first, so the first object appears in the seventh physics step.
            if (++steps % 7 != 0) return;
            Made = new SceneObject("Made").Transform;
            // Set only after creation, so a drawing that still used the first placement would show
            // the object at the wrong spot.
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
