/*
 * Checks level objects through their effect on a hero or on their own saved state: interaction
 * places, an item socket, jump points, push zones and a pooled ground mark. Each test builds a
 * tiny level inside a SteppedGame, moves the hero by writing his position and steps frames so that
 * the objects notice. Several then load a state at an awkward moment, where an object's memory of
 * the hero or of a running fade no longer fits the scene.
 */
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Interaction;

/// <summary>Tests objects that the hero uses, and points from which he jumps.</summary>
public sealed class LevelObjectTests
{
    [Fact]
    public void Interaction_position_without_ground_below_it_is_disabled()
    {
        using var game = new SteppedGame();
        var (thing, lever) = game.Build(static () =>
        {
            // The box is 1 m high and centred at -0.5, so its top is at 0, and it reaches to x =
            // 2. The place at x = 1 has ground below it and the one at 9 has none.
            Props.Box(new Vector3(0f, -0.5f, 0f), new Vector3(4f, 1f, 4f), layer: GameLayers.Surface);
            var level = new Level();
            var lever = level.Place<UseableRelay>("Lever");
            var places = new SceneObject("Places").Transform;
            foreach (var x in (float[])[1f, 9f])
                new SceneObject("Place") { Transform = { Position = new Vector3(x, 0f, 0f) } }.Transform.SetParent(places);
            var thing = level.AddTo<Interactable>(lever);
            thing.interactNodesParent = places;
            return (thing, lever);
        });
        game.Step(2.5);
        Assert.Equal([true, false], thing.InteractNodes.Select(static node => node.IsActive));
        // One usable place is enough for the whole object to stay usable.
        Assert.True(thing.CanInteract);

        Interactable? broken = null;
        // The callback is kept while the object is in use and must be called with that object when
        // the lever is switched off below.
        thing.SetBeingUsed(true, which => broken = which);
        Assert.True(lever.BeingUsed);
        lever.IsActive = false;
        Assert.Same(thing, broken);
        Assert.False(thing.CanInteract);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Item_without_a_model_stays_in_its_socket_after_loading()
    {
        using var game = new SteppedGame();
        var socket = game.Build(static () =>
        {
            var socket = new Level().Place<ItemSocket>("Socket");
            socket.Object.Add<ItemReceiver>();
            socket.Object.Add<UseableObject>();
            return socket;
        });
        game.StepFrames(2);
        // The socket's whole state is one signed byte: the number of the item, or -1 for an empty
        // socket.
        SavedState held = SavedState.Write(static writer => writer.WriteSByte((int)InventoryItemType.BATTERY_01)),
            empty = SavedState.Write(static writer => writer.WriteSByte(-1));
        Snapshot.Read(socket, held.Bytes);
        game.StepFrames(5);
        // The missing model is mentioned in the log exactly once, even though several frames have
        // passed.
        Assert.Single(game.Log, static entry => entry.Message.Contains("ITEM_BATTERY_01", System.StringComparison.Ordinal));
        // Writing the state again must give the same bytes, so the item is not lost with its
        // missing model.
        Assert.Equal(held.Bytes, Snapshot.Write(socket));
        Snapshot.Read(socket, empty.Bytes);
        Assert.Equal(empty.Bytes, Snapshot.Write(socket));
    }

    /// <summary>
    /// The target lies along positive x. Leaving towards (4, 0.5) is about 7 degrees off that
    /// direction and starts a jump. Towards (4, 3) it is about 37 degrees, and (-4, 0) leads
    /// directly away, so neither does.
    /// </summary>
    [Theory]
    [InlineData(4f, 0.5f, true)]
    [InlineData(4f, 3f, false)]
    [InlineData(-4f, 0f, false)]
    public void Hero_jumps_when_he_leaves_a_jump_point_towards_its_target(float x, float z, bool jumps)
    {
        using var game = new SteppedGame();
        var (hero, ring, landed) = game.Build(() =>
        {
            var level = new Level();
            var target = level.Place<JumpTarget>(position: new Vector3(8f, 1f, 0f));
            var ring = level.Place<JumpPoint>();
            ring.enabledByDefault = true;
            ring.connections = [new JumpPointConnection { target = target.Transform, speed = 10f }];
            var landed = level.Place<Lamp>();
            // The lamp is switched on by the target's arrival event, so it shows that the jump was
            // completed and not only started.
            target.onPointReached.Add(landed);
            var hero = Level.Hero(new Vector3(0.2f, 0f, 0f));
            hero.Object.Add<PlayerJump>();
            return (hero, ring, landed);
        });
        // The ring has to notice the hero inside it first, because a jump starts on leaving.
        game.StepFrames(3);
        hero.Position = new Vector3(x, 0f, z);
        game.Step(1.5);
        Assert.Equal(jumps, landed.AppearEnabled);
        Assert.Equal(jumps ? new Vector3(8f, 1f, 0f) : new Vector3(x, 0f, z), hero.Position);

        // If loading a save moves the hero out of the ring around the jump point, no jump may start.
        hero.Position = default;
        game.StepFrames(2);
        var save = Snapshot.Take();
        hero.Position = new Vector3(x, 0f, z);
        // No frame runs between the move and the load, so the ring gets no chance to see him leave
        // before its state is replaced.
        save.Load();
        game.Step(1.5);
        Assert.Equal(new Vector3(x, 0f, z), hero.Position);
        Assert.True(ring.AppearEnabled);
    }

    /// <summary>
    /// The sign turns both modes into one check: pushing from x = 1 increases x and pulling
    /// decreases it, and either way the product must be positive.
    /// </summary>
    [Theory]
    [InlineData(PushZone.GravityMode.Push, 1f)]
    [InlineData(PushZone.GravityMode.Pull, -1f)]
    public void Push_zone_moves_only_a_hero_who_is_inside_it(PushZone.GravityMode mode, float sign)
    {
        using var game = new SteppedGame();
        var (hero, sphere, field) = game.Build(() =>
        {
            var level = new Level();
            var sphere = level.Place<PushSphere>();
            (sphere.radius, sphere.power, sphere.gravityMode) = (2f, 5f, mode);
            var field = level.Place<PushField>(position: new Vector3(20f, 0f, 0f));
            var box = field.Object.Add<BoxCollider>();
            (box.Size, box.IsTrigger) = (new Vector3(4f, 4f, 4f), true);
            (field.power, field.powerMultiplier, field.gravityMode) = (5f, 1f, mode);
            var hero = Level.Hero(new Vector3(-9f, 0f, 0f));
            // This level has no navigation mesh to hold the hero, so the lock is turned off to let
            // the zones move him.
            hero.Object.Add<PlayerMovement>().lockToNavigationMesh = false;
            return (hero, sphere, field);
        });
        game.Step(0.2);
        // The hero waits at x = -9, far beyond the radius of 2, and the sphere switches itself off
        // meanwhile.
        Assert.False(sphere.Enabled);

        hero.Position = new Vector3(1f, 0f, 0f);
        game.StepFrames(4);
        Assert.True((hero.Position.x - 1f) * sign > 0.2f, $"{hero.Position}");
        hero.Position = new Vector3(20f, 0f, -1f);
        game.StepFrames(6);
        // Unlike the sphere, the field moves him along z, whichever side of its centre he is on.
        Assert.True((hero.Position.z + 1f) * sign > 0.1f, $"{hero.Position}");

        // Switching the field off must stop its effect even on a hero standing in its middle.
        field.Ping(null, new PingParameter(false), 0f, 0);
        hero.Position = new Vector3(20f, 0f, 0f);
        game.Step(0.5);
        Assert.Equal(0f, hero.Position.z, 0.05f);

        // After a save has been loaded, the field must not push a hero who stands outside the field, even if he was inside when the game
        // was saved.
        field.Ping(null, new PingParameter(true), 0f, 0);
        game.StepFrames(4);
        var saved = Snapshot.Write(field);
        // The box is 4 m wide around x = 20 and ends at 22, so 23 is outside.
        hero.Position = new Vector3(23f, 0f, 0f);
        game.StepFrames(4);
        // The position is taken after some frames, so only movement caused by the loading counts
        // below.
        var beside = hero.Position;
        Snapshot.Read(field, saved);
        game.Step(0.5);
        Assert.Equal(beside, hero.Position);
    }

    [Fact]
    public void Ground_decal_fades_out_and_disappears()
    {
        using var game = new SteppedGame();
        var template = game.Build(static () =>
        {
            var mark = new SceneObject("Mark").Add<ProjectorPoolable>();
            mark.Object.SetActive(false);
            mark.projector = mark.Object.Add<Projector>();
            mark.projector.Material = new Material("Level/Decal");
            // The two fades differ in length on purpose: the mark may disappear only when the
            // slower one has ended.
            foreach (var seconds in (float[])[0.1f, 0.3f])
            {
                var tween = mark.Object.Add<TInterpolator>();
                (tween.durationIn, tween.durationOut) = (seconds, seconds);
                mark.interpolators = [.. mark.interpolators, tween];
            }

            Level.Hero();
            return mark;
        });
        var mark = PoolManager.Allocate(template)!;
        var gone = 0;
        mark.OnBackwardsReached += () => gone++;
        mark.Activate(0.5f);
        // The mark stays for 0.5 s and its slower fade takes 0.3 s, so it ends at 0.8 s. It must
        // still exist at 0.75 s and be gone at 0.95 s.
        game.Step(0.75);
        Assert.Equal((0, true), (gone, mark.Object.ActiveSelf));
        game.Step(0.2);
        Assert.Equal((1, false), (gone, mark.Object.ActiveSelf));

        // Loading a save removes the mark on the ground in the middle of its fade, without raising the event for the fade's end.
        Assert.Same(mark, PoolManager.Allocate(template));
        mark.Activate(0.1f);
        // After 0.2 s the stay of 0.1 s is over but the fade of 0.3 s is not.
        game.Step(0.2);
        SaveManager.Instance.Load(preload: false);
        game.StepFrames(2);
        // The count is still 1 from the first fade, so the removal raised no second event.
        Assert.Equal((1, false), (gone, mark.Object.ActiveSelf));
        Assert.Empty(game.Log);
    }
}
