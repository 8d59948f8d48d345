/*
 * Tests components that turn events of the game into signals: hits, fights, story variables and
 * animation events. Each test wires the sender to bells, which record pings, or to lamps, which
 * keep an on or off state, then causes the event and reads the receivers. Wires and settings are
 * completed before the first frame is stepped.
 */
using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class SignalSenderTests
{
    [Fact]
    public void Target_reacts_only_to_its_configured_damage_types()
    {
        using var game = new SteppedGame();
        var (target, bell) = game.Build(static () =>
        {
            var level = new Level();
            var target = level.Place<HitableStateBehaviour>(position: new Vector3(1f, 0f, 0f));
            (target.isActive, target.harmedBy, target.colliders) =
                (true, DamageType.PlayerSword | DamageType.Slime, [target.Object.Add<BoxCollider>()]);
            return (target, level.Place<Bell>());
        });
        target.targets.Add(bell);
        game.StepFrames(1);
        // Damage is dealt through what the manager has registered for the collider, not through
        // the component itself, so this also tests the registration.
        var reached = Assert.Single(HarmableManager.GetHarmables(target.colliders[0])!);
        Assert.True(reached.ReceiveDamage(1, null, DamageType.PlayerSword));
        Assert.False(reached.ReceiveDamage(1, null, DamageType.Environment));
        // A ping with false switches the target off.
        target.Ping(null, new PingParameter(false), 0f, 0);
        // Fails if either half is true: the target must neither claim to be harmable nor accept a
        // damage type that worked before.
        Assert.False(reached.IsHarmable || reached.ReceiveDamage(1, null, DamageType.PlayerSword));
        // Of three attempts only the first was accepted, so there is one ring.
        Assert.Single(bell.Rings);
        target.Transform.Position = new Vector3(5f, 0f, 0f);
        // The bounds have to follow the object when it moves, instead of keeping the place where
        // it started.
        Assert.Equal(new Vector3(5f, 0f, 0f), reached.Bounds.center);
    }

    [Fact]
    public void Level_is_notified_when_a_fight_starts_and_ends()
    {
        using var game = new SteppedGame();
        var (relay, fight, other, told) = game.Build(static () =>
        {
            var level = new Level();
            new SceneObject("Combat").Add<CombatManager>();
            return (level.Place<CombatPingableRelay>(), level.Place<CombatPingable>(), level.Place<CombatPingable>(),
                Array.ConvertAll(new int[3], _ => level.Place<Lamp>()));
        });
        // The relay and the first fight share a type. The other fight keeps its default, so its
        // start must leave the lamps as they are.
        relay.combatant = fight.type = CombatantType.Tentacle;
        relay.combatEnterTargets.Add(told[0]);
        relay.combatExitVictoryTargets.Add(told[1]);
        relay.combatExitEscapeTargets.Add(told[2]);
        game.StepFrames(1);
        fight.Ping(null, new PingParameter(true), 0f, 0);
        // The lamps stand for start, victory and escape, in this order. Each event switches its
        // own lamp on and the other two off.
        Assert.Equal([true, false, false], told.Select(static lamp => lamp.Enabled));
        CombatManager.Instance!.RemoveCombatant(fight, CombatExitType.Victory);
        Assert.Equal([false, true, false], told.Select(static lamp => lamp.Enabled));
        fight.Ping(null, new PingParameter(true), 0f, 0);
        // Ending a fight by a ping counts as an escape; a victory has to be reported to the
        // manager, as above.
        fight.Ping(null, new PingParameter(false), 0f, 0);
        Assert.Equal([false, false, true], told.Select(static lamp => lamp.Enabled));
        other.Ping(null, new PingParameter(true), 0f, 0);
        Assert.Equal([false, false, true], told.Select(static lamp => lamp.Enabled));

        // A combatant that was fighting when saved must fight again after the save has been loaded.
        var saved = SavedState.Of(other);
        // Clears the running fight first, so that InCombat can only become true again through
        // loading.
        CombatManager.Instance.ResetCombatants();
        saved.LoadInto(other);
        Assert.True(CombatManager.InCombat);
    }

    [Fact]
    public void Relay_forwards_signals_only_while_its_story_condition_is_met()
    {
        using var game = new SteppedGame();
        var (number, gate, valve, lever, bell, lamp) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<VariablePingable>(), level.Place<VariablePingableRelay>(), level.Place<VariableActivatableRelay>(),
                level.Place<Lever>(), level.Place<Bell>(), level.Place<Lamp>());
        });
        number.variable = Variable.W02_L05_ScaleA;
        // Both relays use the same conditions. The empty first entry must not stop the second one
        // from being evaluated.
        gate.conditions.conditions = valve.conditions.conditions =
            [null, new VariableCondition { variable = number.variable, comparison = VariableComparison.IsGreaterThan, value = 200 }];
        gate.onPingSatisfied.Add(bell);
        valve.onActivateSatisfied.Add(lamp);
        lever.targets.Add(valve);
        game.StepFrames(1);
        lever.Pull();
        gate.Ping(null, new PingParameter(), 0f, 0);
        Assert.True(bell.Rings.Count == 0 && !lamp.Enabled);

        SetNumber(250);
        // The lever is still on, but a change of the variable alone doesn't make the relay forward
        // the earlier signal.
        Assert.False(lamp.Enabled);
        // The lever toggles: it was on, so two pulls switch it off and on again, and the last
        // signal arrives while 250 > 200 holds.
        lever.Pull();
        lever.Pull();
        gate.Ping(null, new PingParameter(), 0f, 0);
        Assert.True(bell.Rings.Count == 1 && lamp.Enabled);
        // One more than a byte can hold. The value must be rejected with a message and the former
        // 250 kept.
        SetNumber(256);
        Assert.Equal("256 is not a valid value for variables.", Assert.Single(game.Log).Message);
        Assert.Equal(250, VariableManager.Get(number.variable));

        void SetNumber(int value) => number.Ping(null, new PingParameter
        {
            parameterType = PingParameterType.Int, intParameter = value
        }, 0f, 0);
    }

    [Fact]
    public void Animation_event_with_the_configured_text_sends_a_signal()
    {
        using var game = new SteppedGame();
        var (relay, handler, bell) = game.Build(static () =>
        {
            var level = new Level();
            var relay = level.Place<AnimationEventRelay>();
            var handler = new SceneObject("Figure").Add<AnimationEventHandler>();
            (relay.targetTransform, relay.targetAnimationEventString) = (handler.Transform, "Step");
            // The relay finds the handler through this transform, since the two are on different
            // objects.
            return (relay, handler, level.Place<Bell>());
        });
        relay.activations.Add(bell);
        game.StepFrames(1);
        // Only "Step" matches exactly: "step" differs in case, and the empty text must not count
        // as a match.
        foreach (var text in (string[])["step", "Step", ""]) handler.NewEvent(new ClipEvent { text = text });
        Assert.Single(bell.Rings);
    }
}
