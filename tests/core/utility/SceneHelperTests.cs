/*
 * Checks helpers that work on scene objects: event forwarders, conversions between local and world
 * space, component forwarding and searches in the scene. Most event tests follow one path:
 * subscribing puts a forwarder component on the object, the test then changes or steps the game,
 * and the handlers write to a list that is compared with the expected order. Each test runs in its
 * own SteppedGame, which is disposed at the end.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class SceneHelperTests
{
    [Fact]
    public void Subscribers_are_notified_when_an_object_is_destroyed()
    {
        using var game = new SteppedGame();
        var heard = new List<string>();
        SceneObject parent = new("Parent"), child = new("Child");
        void Destroyed(SceneObject gone) => heard.Add($"{gone.Name} gone");
        void Dropped(SceneObject gone) => heard.Add("never");
        parent.SubscribeOnTransformChildrenChanged(transform => heard.Add($"{transform.Name} children"));
        child.SubscribeOnTransformParentChanged(transform => heard.Add($"{transform.Name} parent"));
        child.SubscribeOnDestroy(Destroyed);
        child.SubscribeOnDestroy(Destroyed);
        child.SubscribeOnDestroy(Dropped);
        child.UnsubscribeOnDestroy(Dropped);
        // Subscribing created the forwarder component. The same handler added twice counts once,
        // and Dropped has been removed again, so one subscriber is left.
        Assert.Equal(1, child.Get<DestroyForwarder>()!.SubscriberCount);

        child.Transform.SetParent(parent.Transform);
        Assert.Equal(["Parent children", "Child parent"], heard);
        // Clearing keeps the messages about the new parent apart from those about the destruction,
        // where the parent is told as well because it loses its child.
        heard.Clear();
        child.Destroy();
        game.StepFrames(1);
        Assert.Equal(["Child gone", "Parent children"], heard);
        // Subscribing to an object that is already destroyed, and unsubscribing from it, must not
        // throw.
        child.SubscribeOnDestroy(Destroyed);
        child.UnsubscribeOnDestroy(Destroyed);
        Assert.False(child.IsPartOfActiveScene());
    }

    [Fact]
    public void New_event_forwarder_is_created_after_the_old_one_is_destroyed()
    {
        using var game = new SteppedGame();
        var thing = new SceneObject("Thing");
        thing.SubscribeOnDestroy(_ => { });
        var old = thing.Get<DestroyForwarder>()!;
        old.Destroy();
        // No frame has passed since Destroy, so the helper must already ignore the destroyed
        // component instead of returning it.
        Assert.NotSame(old, thing.GetCreateComponent<DestroyForwarder>());
    }

    [Fact]
    public void Subscriber_added_while_an_object_is_inactive_is_notified_of_its_destruction()
    {
        using var game = new SteppedGame();
        var thing = new SceneObject("Thing");
        thing.SetActive(false);
        var calls = 0;
        // The forwarder is added here while the object is inactive. The object is activated before
        // it is destroyed, and the handler must then run exactly once.
        thing.SubscribeOnDestroy(_ => calls++);
        thing.SetActive(true);
        thing.Destroy();
        game.StepFrames(1);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void Rotations_are_converted_between_local_and_world_space()
    {
        using var game = new SteppedGame();
        SceneObject root = new("Root"), middle = new("Mid"), leaf = new("Leaf");
        middle.Transform.SetParent(root.Transform);
        leaf.Transform.SetParent(middle.Transform);
        // A quarter turn about y maps forward (0, 0, 1) to right (1, 0, 0). A point one unit
        // forward in this space is therefore at 5 + 1 = 6 on the world's x axis.
        middle.Transform.SetPlacement(new Vector3(5f, 0f, 0f), Quaternion.Euler(0f, 90f, 0f));
        Assert.Equal("Root/Mid/Leaf", leaf.Transform.GetPath());
        // An extension method can be called on null, and this one answers with a text instead of
        // throwing.
        Assert.Equal("Null", ((Transform?)null).GetPath());
        Assert.True(leaf.Transform.ParentTransformPoint(Vector3.Forward) == new Vector3(6f, 0f, 0f));
        Assert.True(leaf.Transform.ParentInverseTransformPoint(new Vector3(6f, 0f, 0f)) == Vector3.Forward);
        // Root has no parent, so the point comes back unchanged.
        Assert.True(root.Transform.ParentTransformPoint(Vector3.One) == Vector3.One);
        var turned = middle.Transform.LocalToWorld(Quaternion.Identity);
        Assert.True(turned * Vector3.Forward == Vector3.Right);
        Assert.True(middle.Transform.WorldToLocal(turned) == Quaternion.Identity);
    }

    [Fact]
    public void Component_forwarder_finds_components_on_its_target_objects()
    {
        using var game = new SteppedGame();
        var forwarder = new SceneObject("Forwarder").Add<ComponentForwarder>();
        SceneObject empty = new("Empty"), first = new("First"), second = new("Second"), gone = new("Gone");
        gone.Add<DebugTeleportable>();
        gone.Destroy();
        // The null, the destroyed object and the one without the component stand before the useful
        // targets, so a search that stopped or threw at any of them would fail.
        forwarder.ForwardingTargets = [null, gone, empty, first, second];
        Assert.Null(forwarder.ForwardComponent<DebugTeleportable>());
        // The single search must return the first match in target order, and the plural one both
        // matches in that order.
        var expected = new[] { first.Add<DebugTeleportable>(), second.Add<DebugTeleportable>() };
        Assert.Same(expected[0], forwarder.ForwardComponent(typeof(DebugTeleportable)));
        Assert.Equal(expected, forwarder.ForwardComponents<DebugTeleportable>());
    }

    [Fact]
    public void Every_type_of_event_forwarder_can_be_added_to_an_object()
    {
        using var game = new SteppedGame();
        var types = Array.FindAll(typeof(EventForwarderBase).Assembly.GetTypes(), type => type.IsSubclassOf(typeof(EventForwarderBase)));
        // The types are found by reflection, so adding or removing a forwarder class means
        // changing this number.
        Assert.Equal(30, types.Length);
        var carrier = new SceneObject("Carrier");
        foreach (var type in types) Assert.Equal(0, ((EventForwarderBase)carrier.Add(type)).SubscriberCount);
    }

    [Fact]
    public void Subscribers_are_notified_when_an_object_enters_a_trigger()
    {
        using var game = new SteppedGame();
        var heard = new List<string>();
        SceneObject gate = new("Gate"), ball = new("Ball");
        gate.Add<BoxCollider>().IsTrigger = true;
        ball.Add<SphereCollider>();
        // A kinematic body is not moved by gravity, so the ball stays inside the gate, where both
        // objects start, until its position is set.
        ball.Add<RigidBody>().IsKinematic = true;
        gate.GetCreateComponent<TriggerEnterForwarder>()!.TriggerEnter += (own, other) =>
            heard.Add($"{own.Name}: {other.Object.Name} enters");
        gate.GetCreateComponent<TriggerStayForwarder>()!.TriggerStay += (own, other) => heard.Add($"{own.Name}: {other.Object.Name} stays");
        gate.GetCreateComponent<TriggerExitForwarder>()!.TriggerExit += (own, other) =>
            heard.Add($"{own.Name}: {other.Object.Name} leaves");
        game.StepFrames(3);
        ball.Transform.Position = new Vector3(9f, 0f, 0f);
        game.StepFrames(3);
        // The stay event can repeat on each physics step, so repeats are dropped and only the
        // order of the three kinds of message is compared.
        Assert.Equal(["Gate: Ball enters", "Gate: Ball stays", "Gate: Ball leaves"], heard.Distinct());
    }

    [Fact]
    public void Subscribers_are_notified_when_a_character_walks_into_a_wall()
    {
        using var game = new SteppedGame();
        var wall = Props.Box(new Vector3(3f, 0f, 0f), new Vector3(1f, 4f, 4f));
        var walker = new SceneObject("Walker").Add<CharacterController>();
        var heard = new List<string>();
        // Moves the controller once before the forwarder exists, so the forwarder joins one that
        // is already in use.
        walker.Move(new Vector3(0.1f, 0f, 0f));
        walker.Object.GetCreateComponent<ControllerColliderHitForwarder>()!.ControllerColliderHit += (own, met) =>
            heard.Add($"{own.Name} meets {met.Hit.Collider.Object.Name}");
        walker.Move(new Vector3(0.1f, 0f, 0f));
        Assert.Empty(heard);
        // The two short moves reach x = 0.2 without touching anything. This one aims far beyond
        // the wall at x = 3 and must report one hit.
        walker.Move(new Vector3(9f, 0f, 0f));
        Assert.Equal([$"Walker meets {wall.Object.Name}"], heard);
    }

    [Fact]
    public void Object_search_by_name_finds_the_object_closest_to_the_scene_root()
    {
        using var game = new SteppedGame();
        var rooms = new[] { new SceneObject("Cellar"), new SceneObject("Attic") };
        var chest = new SceneObject("Chest") { Tag = "Loot" };
        var deep = new SceneObject("Coin");
        var shallow = new SceneObject("Coin") { Tag = "Loot" };
        chest.Transform.SetParent(rooms[0].Transform);
        deep.Transform.SetParent(chest.Transform);
        shallow.Transform.SetParent(rooms[1].Transform);
        shallow.SetActive(false);
        // The tree is Cellar/Chest/Coin and Attic/Coin. A search that goes down one branch at a
        // time would meet the deeper coin first, so the result shows a search level by level, and
        // that inactive objects are included.
        Assert.Same(shallow, SceneObjectUtility.FindInCurrentScene("Coin"));
        Assert.Null(SceneObjectUtility.FindInCurrentScene("coin"));
        Assert.Null(SceneObjectUtility.FindInCurrentSceneRoot("Coin"));
        Assert.Equal([chest, shallow], SceneObjectUtility.FindAllWithTagInCurrentScene("Loot"));
        // Two rooms, the chest and two coins have one Transform each, with the inactive coin
        // counted too.
        Assert.Equal(5, SceneObjectUtility.FindComponentsInScene<Transform>(Scenes.Active).Length);
    }
}
