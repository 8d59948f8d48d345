/*
 * Checks that trigger zones send signals when the hero enters or leaves them. Each test builds a
 * Room in a SteppedGame: a zone with a trigger collider on a child object, wired to a lamp that
 * shows the current state and a bell that counts activations. The hero starts outside. A test
 * moves him by setting Position, then steps frames so that physics can notice the move, and
 * finally compares the lamp and the bell with the expected result.
 */
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class TriggerZoneTests
{
    private static readonly Vector3 Outside = new(0f, 0f, 5f);

    [Theory]
    [InlineData(PlayerTriggerPingable.TriggerState.OnEnter)]
    [InlineData(PlayerTriggerPingable.TriggerState.OnExit)]
    public void Player_trigger_zone_reacts_only_to_the_hero(PlayerTriggerPingable.TriggerState state)
    {
        using var game = new SteppedGame();
        var room = game.Build(() => new Room<PlayerTriggerPingable>(static zone => zone.activations));
        room.Zone.triggerState = state;
        var box = new SceneObject("Box") { Transform = { Position = Outside } };
        box.Add<RigidBody>();
        box.Add<BoxCollider>();
        game.StepFrames(4);
        // Drops whatever the lamp received during start-up, so that the next assertion covers only
        // the arrival of the box.
        room.Lamp.Reactions.Clear();
        box.Transform.Position = default;
        game.StepFrames(1);
        Assert.Empty(room.Lamp.Reactions);

        var onInside = state == PlayerTriggerPingable.TriggerState.OnEnter;
        room.Hero.Position = default;
        game.StepFrames(2);
        // With OnEnter, entering lights the lamp and rings once, and leaving only switches the
        // lamp off. With OnExit, entering does neither, and leaving does both. Either way the bell
        // ends at one ring.
        Assert.Equal(onInside, room.Lamp.AppearEnabled);
        Assert.Equal(onInside ? 1 : 0, room.Bell.Rings.Count);
        room.Hero.Position = Outside;
        game.StepFrames(2);
        Assert.Equal(!onInside, room.Lamp.AppearEnabled);
        Assert.Single(room.Bell.Rings);
    }

    [Fact]
    public void Signal_makes_a_trigger_zone_report_the_hero_inside_it_again()
    {
        using var game = new SteppedGame();
        var room = game.Build(static () => new Room<PlayerTriggerPingable>(static zone => zone.activations));
        game.StepFrames(1);
        room.Hero.Position = default;
        game.StepFrames(1);
        room.Zone.Ping(null, new PingParameter(), 0f, 0);
        Assert.Single(room.Bell.Rings);
        // The hero hasn't moved since the first ping, so the second ring can only come from this
        // signal.
        room.Zone.Ping(null, new PingParameter(), 0f, 0);
        Assert.Equal(2, room.Bell.Rings.Count);
        // After a Reset, the hero's departure no longer switches the lamp off, so it is still on
        // at the end.
        room.Zone.Ping(null, new PingParameter { parameterType = PingParameterType.Reset }, 0f, 0);
        room.Hero.Position = Outside;
        game.StepFrames(1);
        Assert.True(room.Lamp.AppearEnabled);
    }

    /// <summary>
    /// At 0.85 the hero still counts as inside, so his return to the centre is no new entry and the
    /// bell stays silent. At 5 he is outside, the zone must drop the loaded state, and his return
    /// rings once.
    /// </summary>
    [Theory]
    [InlineData(0.85f, 0)]
    [InlineData(5f, 1)]
    public void Trigger_zone_checks_after_loading_whether_the_hero_is_still_inside(float at, int newPings)
    {
        using var game = new SteppedGame();
        var room = game.Build(static () => new Room<PlayerTriggerPingable>(static zone => zone.activations));
        game.StepFrames(1);
        room.Hero.Position = default;
        game.StepFrames(1);
        var saved = Snapshot.Write(room.Zone);
        room.Bell.Rings.Clear();

        // After a save has been loaded, the hero may be elsewhere, for example at the very edge of the zone.
        room.Hero.Position = new Vector3(0f, 0f, at);
        Snapshot.Read(room.Zone, saved);
        game.StepFrames(2);
        room.Hero.Position = default;
        game.StepFrames(2);
        Assert.Equal(newPings, room.Bell.Rings.Count);
    }

    [Fact]
    public void Trigger_zone_detects_a_hero_who_leaves_right_after_loading()
    {
        using var game = new SteppedGame();
        var room = game.Build(static () => new Room<PlayerTriggerPingable>(static zone => zone.activations));
        game.StepFrames(1);
        room.Hero.Position = default;
        game.StepFrames(1);
        var saved = Snapshot.Write(room.Zone);
        // The hero leaves so that the zone's live state differs from the saved one, which still
        // has him inside.
        room.Hero.Position = Outside;
        game.StepFrames(2);

        // The save was made with the hero in the zone. After loading, he is moved away before a physics step has detected him there, as
        // when he enters the level by another door.
        room.Hero.Position = default;
        Snapshot.Read(room.Zone, saved);
        room.Zone.Propagate();
        // No frame has run since the hero was put back, so the lamp can only be lit by the loaded
        // state.
        Assert.True(room.Lamp.AppearEnabled);
        room.Hero.Position = Outside;
        game.StepFrames(2);
        Assert.False(room.Lamp.AppearEnabled);
    }

    [Fact]
    public void Trigger_zone_can_be_limited_to_certain_objects()
    {
        using var game = new SteppedGame();
        var named = game.Build(static () => new Room<TargetTriggerPingable>(static zone => zone.activations));
        named.Zone.matchingName = "Hero";
        game.StepFrames(1);
        named.Hero.Position = default;
        game.StepFrames(1);
        Assert.Single(named.Bell.Rings);

        // The first room still exists and its hero still stands at the origin. With no colliders
        // listed, the second zone must ignore both heroes.
        var listed = game.Build(static () => new Room<ColliderTriggerPingableRelay>(static zone => zone.targets));
        game.StepFrames(1);
        listed.Hero.Position = default;
        game.StepFrames(1);
        Assert.Empty(listed.Bell.Rings);
        listed.Hero.Position = Outside;
        game.StepFrames(1);
        // The list is set while this hero is outside, so that his next move is a fresh entry. Only
        // his collider is listed, hence a single ring.
        listed.Zone.colliderTargets = [listed.Hero.Get<Collider>()!];
        listed.Hero.Position = default;
        game.StepFrames(1);
        Assert.Single(listed.Bell.Rings);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Trigger_zone_can_send_signals_repeatedly_while_the_hero_stays_inside(int depth)
    {
        using var game = new SteppedGame();
        var room = game.Build(() =>
        {
            var room = new Room<PlayerTriggerPingable>(static zone => zone.activations);
            room.Zone.dontWaitForExit = true;
            // Without TriggerEnter, the rings must come from TriggerStay. Two seconds hold four
            // full intervals of 0.45 s (1.8 s), which gives the four expected rings.
            room.Trigger.Get<global::TriggerEnter>()!.Destroy();
            var stay = room.Trigger.Add<global::TriggerStay>();
            stay.minActivationInterval = 0.45f;
            stay.propagationDepth = depth;
            if (depth == 1) return room;
            // Puts one more object between trigger and zone, so the signal has to climb two
            // levels, matching a propagationDepth of 2.
            var between = new SceneObject("Between").Transform;
            between.SetParent(room.Zone.Transform);
            room.Trigger.Transform.SetParent(between);
            return room;
        });
        game.StepFrames(1);
        room.Hero.Position = default;
        game.Step(2.0);
        Assert.Equal(4, room.Bell.Rings.Count);
    }

    private sealed class Room<T> where T : ZoneSender
    {
        /// <summary>
        /// The zone types keep their wires in differently named collections, so the caller passes a
        /// function that picks the right one.
        /// </summary>
        public Room(System.Func<T, BehaviourTriggerCollection> output)
        {
            var level = new Level();
            Hero = Level.Hero(Outside);
            Zone = level.Place<T>();
            Lamp = level.Place<Lamp>();
            Bell = level.Place<Bell>();
            Trigger = new SceneObject("Trigger");
            Trigger.Transform.SetParent(Zone.Transform);
            Trigger.Add<BoxCollider>().IsTrigger = true;
            Trigger.Add<global::TriggerEnter>();
            Trigger.Add<global::TriggerExit>();
            output(Zone).Add(Lamp);
            output(Zone).Add(Level.Ping(Bell));
        }

        public Transform Hero { get; }
        public T Zone { get; }
        public SceneObject Trigger { get; }
        public Lamp Lamp { get; }
        public Bell Bell { get; }
    }
}
