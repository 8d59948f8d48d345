/*
 * Tests what happens when a save has been loaded and the senders repeat their state to receivers.
 * Some tests imitate loading: they overwrite states with SetState and call
 * ActivatableManager.Propagate directly. Others take a snapshot and load it, or let the first
 * frames run the load. In both cases receivers should end in the state that their senders imply,
 * react once, and not get old pings again. Echo is a forwarding receiver made for one of these
 * tests.
 */
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Identifiable;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

/// <summary>Tests how all senders repeat their current state after a save has been loaded.</summary>
public sealed class SignalsAfterLoadingTests
{
    [Fact]
    public void Receiver_with_several_senders_reacts_only_once_after_loading()
    {
        using var game = new SteppedGame();
        var (left, right, relay, lamp, bell) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<Lever>(), level.Place<Lever>(), level.Place<ActivatableRelay>(), level.Place<Lamp>(), level.Place<Bell>());
        });
        relay.logic = Logic.AND;
        left.targets.Add(relay);
        // Two wires from the same sender count as one.
        right.targets.Add(new BehaviourTrigger(relay, true, 5f));
        right.targets.Add(new BehaviourTrigger(relay, true, 5f));
        relay.targets.Add(lamp);
        relay.targets.Add(Level.Ping(bell));
        game.StepFrames(1);
        left.Set(true);
        right.Set(true);
        // Puts the receivers into a state that contradicts their senders, so that only the
        // propagation can switch them on again.
        foreach (var receiver in (ActivatableStateBehaviour[])[relay, lamp]) receiver.SetState(false);
        lamp.Reactions.Clear();
        lamp.Shown.Clear();
        bell.Rings.Clear();

        ActivatableManager.Instance.Propagate();
        // The relay has three wires but two senders, so it waits for two signals.
        Assert.Equal(2, relay.minimumSignalCount);
        Assert.True(relay.AppearEnabled);
        // A single reaction means that the lamp never received an intermediate "off" while the
        // relay had heard only one of its senders.
        Assert.Equal([true], lamp.Reactions);
        // No time has passed since the propagation, although the wires from the right lever have a
        // delay of 5 s. Repeated states are shown at once.
        Assert.Equal([true], lamp.Shown);
        // Pings are events, not states, so loading must not repeat them.
        Assert.Empty(bell.Rings);

        // Normal signals must still work afterwards: with one sender off, the AND no longer holds.
        left.Set(false);
        Assert.False(lamp.Enabled);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Loop_of_a_thousand_relays_stays_switched_on_after_loading(bool hasLever)
    {
        using var game = new SteppedGame();
        var (lever, relays, lamps) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<Lever>(), Enumerable.Range(0, 1000).Select(_ => level.Place<ActivatableRelay>()).ToArray(),
                Enumerable.Range(0, 1000).Select(_ => level.Place<Lamp>()).ToArray());
        });
        for (var i = 0; i < relays.Length; i++)
        {
            relays[i].targets.Add(lamps[i]);
            // The remainder closes the loop: relay 999 is wired to relay 0.
            relays[i].targets.Add(relays[(i + 1) % relays.Length]);
        }

        // With the lever, relay 500 also has a sender outside the loop that says "off". Without
        // it, the relays know of no other sender than each other.
        if (hasLever) lever.targets.Add(relays[500]);
        game.StepFrames(1);
        // After one pull of the lever, the relays keep each other switched on.
        relays[500].SetActivated(lever, true, 0f);
        // The signal is sent to the relay directly, so this works whether or not the lever is
        // wired. The relay stays on, because its predecessor in the loop is on by now.
        relays[500].SetActivated(lever, false, 0f);
        Assert.All(lamps, static lamp => Assert.True(lamp.Enabled));

        // Imitates loading: each receiver gets the state it already has, and nothing is sent yet.
        foreach (var receiver in relays.Concat<ActivatableStateBehaviour>(lamps)) receiver.SetState(receiver.Enabled);
        foreach (var lamp in lamps) lamp.Reactions.Clear();
        ActivatableManager.Instance.Propagate();
        Assert.All(lamps, static lamp => Assert.Equal([true], lamp.Reactions));
        Assert.All(relays, static relay => Assert.True(relay.AppearEnabled));
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void First_relay_of_a_loop_stays_switched_on_after_every_load()
    {
        using var game = new SteppedGame();
        var (lever, lamp) = game.Build(static () =>
        {
            var level = new Level();
            Level.Hero();
            ActivatableRelay first = level.Place<ActivatableRelay>(), gate = level.Place<ActivatableRelay>();
            var (lever, lamp) = (level.Place<Lever>(), level.Place<Lamp>());
            // Nothing has switched this relay on: the gate needs the lever as well, which is off.
            // After loading, the gate's "off" must therefore not switch off the relay.
            first.enabledByDefault = true;
            first.targets.Add(lamp);
            first.targets.Add(gate);
            gate.logic = Logic.AND;
            gate.targets.Add(first);
            lever.targets.Add(gate);
            return (lever, lamp);
        });
        game.StepFrames(4);
        Assert.True(lamp.AppearEnabled);
        // The second load starts from what the first one left behind, so a state that is lost only
        // gradually shows up too.
        for (var load = 0; load < 2; load++)
        {
            Snapshot.Take().Load();
            Assert.True(lamp.AppearEnabled);
        }

        // Now the lever and the first relay are both on, so the gate switches on. The second pull
        // switches the gate off, and that change does reach the first relay and its lamp.
        lever.Pull();
        Assert.True(lamp.AppearEnabled);
        lever.Pull();
        Assert.False(lamp.AppearEnabled);
    }

    [Fact]
    public void Exception_in_a_receiver_does_not_block_other_signals_after_loading()
    {
        using var game = new SteppedGame();
        var (lever, broken, lamp, bell) = game.Build(static () =>
        {
            var level = new Level();
            Level.Hero();
            return (level.Place<Lever>(), level.Place<Lamp>(), level.Place<Lamp>(), level.Place<Bell>());
        });
        lever.targets.Add(broken);
        lever.targets.Add(lamp);
        lever.targets.Add(Level.Ping(bell));
        // The broken lamp is wired first, so the other two receivers come after the exception.
        broken.IsBroken = true;
        var loads = 0;
        // Subscribed before any frame is stepped, so that the load during the first frames is
        // counted.
        SaveManager.OnPostLoad += () => loads++;
        game.StepFrames(3);
        Assert.Equal(1, loads);
        Assert.False(ActivatableManager.IsPropagating);
        Assert.True(ActivatableManager.HasPropagated);
        // The lamp still heard that the lever is off, although the receiver before it threw.
        Assert.Equal([false], lamp.Reactions);
        Assert.Single(game.Log);
        broken.IsBroken = false;
        lever.Pull();
        // One ring comes from the pull; the propagation before it has not rung the bell.
        Assert.Single(bell.Rings);
    }

    [Fact]
    public void Forwarded_signal_is_still_active_after_loading()
    {
        using var game = new SteppedGame();
        var (left, right, lamp) = game.Build(static () =>
        {
            var level = new Level();
            Level.Hero();
            Lever left = level.Place<Lever>(), right = level.Place<Lever>();
            // The AND gate hears the left lever only through the Echo. If the Echo didn't repeat
            // its state after loading, the gate would lack one of its two signals.
            var (link, gate, lamp) = (level.Place<Echo>(), level.Place<ActivatableRelay>(), level.Place<Lamp>());
            gate.logic = Logic.AND;
            left.targets.Add(link);
            link.targets.Add(gate);
            right.targets.Add(gate);
            gate.targets.Add(lamp);
            return (left, right, lamp);
        });
        game.StepFrames(3);
        left.Pull();
        right.Pull();
        Snapshot.Take().Load();
        Assert.True(lamp.AppearEnabled);
        // The gate must still know both signals separately: one lever off is enough to switch off
        // the lamp.
        right.Pull();
        Assert.False(lamp.AppearEnabled);
    }

    [Fact]
    public void Sender_without_an_identifier_is_ignored_after_loading()
    {
        using var game = new SteppedGame();
        var (forgotten, silent, lamp) = game.Build(static () =>
        {
            var level = new Level();
            var forgotten = level.Place<Lever>("Forgotten");
            forgotten.Identifier = 0;
            var silent = level.Place<Lever>();
            silent.Identifier = -1;
            return (forgotten, silent, level.Place<Lamp>());
        });
        forgotten.targets.Add(lamp);
        silent.targets.Add(lamp);
        game.StepFrames(1);
        // Only the identifier 0 is reported; -1 is skipped without a message.
        Assert.Equal("Forgotten attempted to register sender with invalid id 0", Assert.Single(game.Log).Message);
        ActivatableManager.Instance.Propagate();
        Assert.Empty(lamp.Reactions);
    }

    /// <summary>A receiver that passes an activation on only when the activation becomes visible, which is after its delay.</summary>
    private sealed class Echo : ActivatableStateBehaviour
    {
        public readonly BehaviourTriggerCollection targets = new();

        /// <summary>
        /// Tells the manager which receivers depend on this one.
        /// </summary>
        public override IEnumerable<IActivationNode> Receivers => targets.Receivers;

        protected override void OnStart()
        {
            base.OnStart();
            // Registration makes this receiver count as a sender too, so that it is asked to
            // repeat its state.
            ActivatableManager.RegisterSender(this);
        }

        /// <summary>
        /// Runs when the state changes, before the delay is over, so nothing is passed on here.
        /// </summary>
        public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
        {
        }

        public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled) => targets.Invoke(this, enabled, 0f);
        /// <summary>
        /// Repeats the visible state, not the pending one, to match what HandleAppearanceChanged
        /// has sent so far.
        /// </summary>
        public override void Propagate() => targets.Propagate(this, isAppearingEnabled, 0f);
    }
}
