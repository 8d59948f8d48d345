/*
 * Drives delayed signals through a game that is advanced by hand and checks when, in which order
 * and whether they reach their receivers, also after TriggerManager's state has been saved and
 * loaded. Tests place bells, lamps or levers, send signals with a delay, step the time and then
 * read what the receivers recorded. A frame lasts a sixtieth of a second, so 0.5 s are 30 frames.
 * The last test needs no game and compares OrderedList with a plain reference list.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class DelayedSignalTests
{
    [Fact]
    public void Simultaneous_signals_arrive_in_the_order_of_their_wires()
    {
        using var game = new SteppedGame();
        var bells = Bells(game, 4, out var heard);
        // Among signals due in the same frame the lower wire number goes first, and equal wires
        // keep the order of sending. Bells 1 and 3 share wire 1 and lead, followed by bell 2 on
        // wire 2 and bell 0 on wire 3.
        int[] wires = [3, 1, 2, 1];
        for (var i = 0; i < 4; i++) bells[i].Ping(null, new PingParameter(), 0.2f, wires[i]);
        game.Step(0.3);
        Assert.Equal(["1", "3", "2", "0"], heard);
    }

    [Fact]
    public void Loading_does_not_change_the_order_of_delayed_signals()
    {
        using var game = new SteppedGame();
        var bells = Bells(game, 2, out var heard);
        for (var i = 0; i < 100; i++)
        {
            heard.Clear();
            // Bell 0 is due after 30 frames and has 24 left when the state is written. Bell 1 is
            // sent after loading with a delay of 24 frames, so both fall due together and the
            // lower wire 0 must win. A remaining time that came back one frame short would reverse
            // the order.
            bells[0].Ping(null, new PingParameter(), 0.5f, 1);
            game.StepFrames(6);
            var saved = Snapshot.Write(TriggerManager.Instance);
            // Some time passes between saving the game and loading the save.
            game.StepFrames(i % 7);
            Snapshot.Read(TriggerManager.Instance, saved);
            bells[1].Ping(null, new PingParameter(), 0.4f, 0);
            game.StepFrames(24);
            Assert.Equal(["1", "0"], heard);
        }
    }

    [Fact]
    public void Signal_delay_always_lasts_the_same_number_of_frames()
    {
        using var game = new SteppedGame();
        var bell = Bells(game, 1, out _)[0];
        // The game isn't reset between rounds, so the same delay starts at 400 different times.
        // Rounding errors of the growing game time would show up as a ring in frame 29 or 31.
        for (var i = 0; i < 400; i++)
        {
            bell.Rings.Clear();
            bell.Ping(null, new PingParameter(), 0.5f, 0);
            game.StepFrames(29);
            Assert.Empty(bell.Rings);
            game.StepFrames(1);
            Assert.Single(bell.Rings);
        }
    }

    [Fact]
    public void Delayed_signals_wait_while_the_game_is_paused()
    {
        using var game = new SteppedGame();
        var bell = Bells(game, 1, out _)[0];
        bell.Ping(null, new PingParameter(), 0.5f, 0);
        Time.Scale = 0f;
        game.Step(2.0);
        Assert.Empty(bell.Rings);
        Time.Scale = 1f;
        game.Step(0.6);
        Assert.Single(bell.Rings);
    }

    [Fact]
    public void Delayed_signal_does_not_override_a_newer_one()
    {
        using var game = new SteppedGame();
        var (far, near, lamp) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<Lever>(), level.Place<Lever>(), level.Place<Lamp>());
        });
        lamp.logic = Logic.XOR;
        far.targets.Add(new BehaviourTrigger(lamp, activate: true, animationDelay: 0.6f));
        near.targets.Add(new BehaviourTrigger(lamp, activate: true, animationDelay: 0.2f));
        game.StepFrames(1);
        far.Pull();
        // The lamp combines its signals with XOR, so it is off while both levers are active. The first lever's signal arrives later than
        // the second one's, and must not switch the lamp on.
        near.Pull();
        game.Step(1.0);
        Assert.Equal((false, false), (lamp.Enabled, lamp.AppearEnabled));
        Assert.Empty(lamp.Shown);
        near.Pull();
        game.Step(0.3);
        Assert.Equal([true], lamp.Shown);
    }

    [Fact]
    public void Exception_in_a_receiver_does_not_affect_other_delayed_signals()
    {
        using var game = new SteppedGame();
        var bells = Bells(game, 2, out _);
        bells[0].WhenRung = static () => throw new InvalidOperationException("This is a test exception.");
        // The failing bell has the lower wire and rings first. Its ring still counts once, the
        // exception becomes a single log entry, and the other bell must be reached regardless.
        bells[0].Ping(null, new PingParameter(), 0.1f, 0);
        bells[1].Ping(null, new PingParameter(), 0.1f, 1);
        game.Step(0.5);
        Assert.Single(bells[0].Rings);
        Assert.Single(bells[1].Rings);
        Assert.Single(game.Log);
    }

    [Fact]
    public void Delayed_signals_keep_their_remaining_time_after_loading()
    {
        using var game = new SteppedGame();
        var (lever, lamp, bell, unsaved) = game.Build(static () =>
        {
            var level = new Level();
            var unsaved = level.Place<Lamp>();
            unsaved.Identifier = -1;
            return (level.Place<Lever>(), level.Place<Lamp>(), level.Place<Bell>(), unsaved);
        });
        game.StepFrames(1);
        Assert.Equal(13, Snapshot.Write(TriggerManager.Instance).Length);
        lamp.SetActivated(lever, true, 2f);
        bell.Ping(lever, new PingParameter(true), 2.5f, 0);
        unsaved.SetActivated(lever, true, 3f);
        game.Step(1.0);
        var saved = Snapshot.Write(TriggerManager.Instance);
        // The state takes 13 bytes without pending signals. The lamp's signal adds 38 and the ping
        // 44, while the signal to the lamp with Identifier -1 adds nothing.
        Assert.Equal(13 + 38 + 44, saved.Length);

        game.Step(5.0);
        lamp.SetState(false);
        bell.Rings.Clear();
        unsaved.SetActivated(lever, false, 1f);
        Snapshot.Read(TriggerManager.Instance, saved);
        // One second had passed before saving, so the lamp has 2 - 1 = 1 s left and the bell 2.5 -
        // 1 = 1.5 s. The steps add up to 0.95, 1.05, 1.45 and 1.55 s, just before and just after
        // both moments.
        game.Step(0.95);
        Assert.False(lamp.AppearEnabled);
        game.Step(0.1);
        Assert.True(lamp.AppearEnabled);
        // The signal that switches this lamp off was sent before loading and isn't part of the
        // save, yet it must have taken effect after its 1 s.
        Assert.False(unsaved.AppearEnabled);
        game.Step(0.4);
        Assert.Empty(bell.Rings);
        game.Step(0.1);
        Assert.Equal(["True"], bell.Rings);
    }

    [Fact]
    public void Missing_receiver_does_not_affect_other_signals_after_loading()
    {
        using var game = new SteppedGame();
        var bells = Bells(game, 2, out _);
        bells[0].Ping(null, new PingParameter(true), 1f, 0);
        bells[1].Ping(null, new PingParameter(true), 1f, 0);
        var saved = Snapshot.Write(TriggerManager.Instance);
        bells[0].Object.Destroy();
        game.StepFrames(1);
        Snapshot.Read(TriggerManager.Instance, saved);
        Assert.Contains(game.Log, static entry => entry.Message == "Read invalid timed ping. Index 0.");
        game.Step(1.1);
        Assert.Single(bells[1].Rings);
    }

    [Fact]
    public void At_most_255_delayed_signals_are_saved()
    {
        using var game = new SteppedGame();
        var (lever, lamps) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<Lever>(), Enumerable.Range(0, 300).Select(_ => level.Place<Lamp>()).ToArray());
        });
        game.StepFrames(1);
        // The delays run from 1 to 300 s. Writing logs one message and keeps 255 of the 300
        // signals, which gives 13 + 255 * 38 = 9703 bytes.
        for (var i = 0; i < lamps.Length; i++) lamps[i].SetActivated(lever, true, 1f + i);
        var saved = Snapshot.Write(TriggerManager.Instance);
        Assert.Single(game.Log);
        Assert.Equal(13 + 255 * 38, saved.Length);
        Snapshot.Read(TriggerManager.Instance, saved);
        game.Step(300.0, frame: 0.5);
        Assert.Equal(255, lamps.Count(static lamp => lamp.AppearEnabled));
    }

    [Fact]
    public void Cancelled_signals_do_not_return_after_loading()
    {
        using var game = new SteppedGame();
        var (relay, bell) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<PingableRelay>(), level.Place<Bell>());
        });
        relay.targets.Add(Level.Ping(bell, 3f));
        game.StepFrames(1);
        relay.Ping(null, new PingParameter(), 0f, 0);
        // Reset withdraws the signal that the relay has just passed on with a delay of 3 s. Both
        // waits of 4 s exceed that delay, so a surviving signal would ring the bell.
        relay.Ping(null, new PingParameter { parameterType = PingParameterType.Reset }, 0f, 0);
        var saved = Snapshot.Write(TriggerManager.Instance);
        game.Step(4.0);
        Snapshot.Read(TriggerManager.Instance, saved);
        game.Step(4.0);
        Assert.Empty(bell.Rings);
    }

    [Fact]
    public void Sorted_list_stays_sorted_after_random_changes()
    {
        var random = new System.Random(5);
        var list = new OrderedList<Entry>();
        var expected = new List<Entry>();
        for (var i = 0; i < 20_000; i++)
        {
            // In the first half one step in four removes an entry, so the list grows to about
            // 5,000 entries. Afterwards removals and additions balance out.
            if (expected.Count > 0 && random.Next(i < 10_000 ? 4 : 2) == 0)
            {
                var index = random.Next(3) > 0 ? 0 : random.Next(expected.Count);
                Assert.Equal(expected[index], list[index]);
                expected.RemoveAt(index);
                list.RemoveAt(index);
            }
            else
            {
                var entry = new Entry(random.Next(300), i);
                // The reference inserts before the first greater key and hence behind equal ones.
                // With the keys 5, 7, 7, 9 a new 7 goes to index 3.
                var after = expected.FindIndex(other => other.Key > entry.Key);
                expected.Insert(after < 0 ? expected.Count : after, entry);
                list.Add(entry);
            }
        }

        Assert.Equal(expected, list);
        Assert.Equal(expected.Count, list.Count);
        Assert.Throws<NotSupportedException>(() => list[0] = default);
        Assert.Throws<NotSupportedException>(() => list.Insert(0, default));
    }

    private static Bell[] Bells(SteppedGame game, int count, out List<string> heard)
    {
        var order = heard = [];
        var bells = game.Build(() =>
        {
            var level = new Level();
            return Enumerable.Range(0, count).Select(_ => level.Place<Bell>()).ToArray();
        });
        for (var i = 0; i < count; i++)
        {
            // The lambdas share the loop variable, which equals count by the time a bell rings, so
            // the name is fixed here.
            var name = $"{i}";
            bells[i].WhenRung = () => order.Add(name);
        }

        game.StepFrames(1);
        return bells;
    }

    /// <summary>
    /// Sorting compares Key alone, but the record's equality includes Arrival, too. Entries with
    /// equal keys therefore tie for the list, while the assertions notice if they swap places.
    /// </summary>
    private readonly record struct Entry(int Key, int Arrival) : IComparable<Entry>
    {
        public int CompareTo(Entry other) => Key.CompareTo(other.Key);
    }
}
