/*
 * Checks counters that fire when their count reaches a target, and timers that fire after a fixed
 * or random delay. A Bell records each firing, so the number of its rings is the result in most
 * tests. Counters get their orders through Send, as pings without a sender; timers are built by
 * Timer and started by SetPlayState. Tests that save put the state back into the same component
 * and clear the bell, so that only later rings count.
 */
using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

public sealed class CounterAndTimerTests
{
    [Fact]
    public void Counter_fires_when_it_reaches_its_target_number()
    {
        using var game = new SteppedGame();
        var (counter, bell) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<PingableCounter>(), level.Place<Bell>());
        });
        counter.counterTarget = 3;
        counter.targets.Add(bell);
        game.StepFrames(1);
        for (var i = 0; i < 7; i++) Send(counter, new PingParameter());
        // The count starts again at 0 when it reaches 3, so seven pings ring at the third and the
        // sixth and leave 1.
        Assert.Equal((2, 1), (bell.Rings.Count, counter.counterCurrent));

        // Setting the count to the target must not trigger the receivers. While off, the counter must ignore pings and keep its count.
        Send(counter, new PingParameter { parameterType = PingParameterType.Int, intParameter = 3 });
        Send(counter, new PingParameter(false));
        Send(counter, new PingParameter());
        Assert.Equal((2, 3), (bell.Rings.Count, counter.counterCurrent));
        Send(counter, new PingParameter(true));
        Send(counter, new PingParameter
        {
            parameterType = PingParameterType.VariableModification, variableModificationParameter = VariableModification.Decrement
        });
        // The decrement took the count from 3 to 2, so this increment reaches 3 again, rings a
        // third time and returns the count to 0.
        counter.IncrementCounter();
        Assert.Equal((3, 0), (bell.Rings.Count, counter.counterCurrent));
        Send(counter, new PingParameter { parameterType = PingParameterType.Float });
        Assert.Equal("PingableCounter cannot handle parameter type Float", Assert.Single(game.Log).Message);
    }

    [Fact]
    public void Each_target_number_of_a_counter_has_its_own_output()
    {
        using var game = new SteppedGame();
        var (counter, zero, two) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<PingableCounterMultipleTargets>(), level.Place<Bell>(), level.Place<Bell>());
        });
        counter.targets = [new() { counterTarget = 0 }, new() { counterTarget = 2 }];
        counter.targets[0].target.Add(zero);
        counter.targets[1].target.Add(two);
        game.StepFrames(1);
        // The count passes 2 and goes on to 3 without starting again, so the second bell has rung
        // once.
        for (var i = 0; i < 3; i++) Send(counter, new PingParameter());
        Send(counter, new PingParameter { parameterType = PingParameterType.Reset });
        Send(counter, new PingParameter { parameterType = PingParameterType.Int, intParameter = 2 });
        // The reset to 0 rings the first bell, and setting the count to 2 rings the second bell
        // again. The count of 0 at the start must not ring, or the first bell would have two
        // rings.
        Assert.Equal((1, 2), (zero.Rings.Count, two.Rings.Count));
    }

    [Fact]
    public void Counter_changed_by_its_own_output_fires_only_once()
    {
        using var game = new SteppedGame();
        var (counter, bell) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<PingableCounterMultipleTargets>(), level.Place<Bell>());
        });
        counter.targets = [new() { counterTarget = 1 }, new() { counterTarget = 5 }];
        // The first output sends the counter a new count of 5 while the ping that raised it to 1
        // is still being handled.
        counter.targets[0].target.Add(new BehaviourTrigger
        {
            pingParameter = new PingParameter { pingableTarget = counter, parameterType = PingParameterType.Int, intParameter = 5 },
        });
        counter.targets[1].target.Add(bell);
        game.StepFrames(1);
        Send(counter, new PingParameter());
        // The nested ping reaches 5 and rings; when the outer one continues, it must not ring for
        // 5 again.
        Assert.Equal((1, 5), (bell.Rings.Count, counter.counterCurrent));
    }

    /// <summary>A later version may add or remove targets of a level, whose old saves must still work.</summary>
    [Theory]
    [InlineData(1, 4)]
    [InlineData(4, 1)]
    [InlineData(1, 9)]
    [InlineData(9, 2)]
    [InlineData(2, 2)]
    public void Counter_works_after_loading_even_if_its_target_numbers_have_changed(int before, int now)
    {
        using var game = new SteppedGame();
        var (counter, bell) = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<PingableCounterMultipleTargets>(), level.Place<Bell>());
        });
        game.StepFrames(1);
        foreach (var isOn in (bool[])[true, false])
        {
            SetMarks(before);
            // The second round starts with the count left by the first, so it has to go back to 0;
            // the two pings below then make it 2.
            Send(counter, new PingParameter { parameterType = PingParameterType.Reset });
            for (var i = 0; i < 2; i++) Send(counter, new PingParameter());
            Send(counter, new PingParameter(isOn));
            var saved = SavedState.Of(counter);

            SetMarks(now);
            saved.LoadInto(counter);
            // Drops the rings from before the save, so that only the ten pings below count.
            bell.Rings.Clear();
            for (var i = 0; i < 10; i++) Send(counter, new PingParameter());
            // While on, the count goes from 2 to 12 and rings for each mark above 2: with marks up
            // to 9 that makes 7, with only mark 1 none. While off, it stays at 2 and silent.
            Assert.Equal(isOn ? (12, Math.Max(now - 2, 0)) : (2, 0), (counter.counterCurrent, bell.Rings.Count));
            // Needed after the round that ends switched off, so that no round leaves the counter
            // off.
            Send(counter, new PingParameter(true));
        }

        // Replaces all targets with new ones at 1 to count, each ringing the same bell, as if the
        // level had been changed.
        void SetMarks(int count)
        {
            counter.targets = [.. Enumerable.Range(1, count)
                .Select(static mark => new PingableCounterMultipleTargets.CounterTarget { counterTarget = mark })];
            foreach (var target in counter.targets) target.target.Add(bell);
        }
    }

    [Fact]
    public void Timer_stays_exact_despite_long_frames_and_pauses()
    {
        using var game = new SteppedGame();
        var (timer, bell) = Timer<PingableTimer>(game);
        timer.delay = 0.5f;
        timer.SetPlayState(PlayControls.Play);
        game.StepFrames(1, 0.3);
        timer.SetPlayState(PlayControls.Pause);
        game.Step(2.0);
        timer.SetPlayState(PlayControls.Play);
        // Only 0.3 of the 0.5 seconds have passed, as the two paused seconds must not count.
        Assert.Empty(bell.Rings);
        game.StepFrames(1, 1.3);
        // The long frame brings the played time to 1.6 seconds, so the timer rings for 0.5, 1.0
        // and 1.5 in one frame and keeps 0.1.
        Assert.Equal(3, bell.Rings.Count);

        game.StepFrames(1, 0.2);
        // Saved at 0.3 seconds into the interval: the 0.1 left over plus the frame of 0.2.
        var saved = SavedState.Of(timer);
        game.Step(5.0);
        saved.LoadInto(timer);
        bell.Rings.Clear();
        game.StepFrames(1, 0.18);
        // 0.3 plus 0.18 makes 0.48, just short of the delay; the next 0.04 crosses it. A timer
        // that forgot its progress on loading would stay silent there.
        Assert.Empty(bell.Rings);
        game.StepFrames(1, 0.04);
        Assert.Single(bell.Rings);
    }

    [Fact]
    public void Random_timer_interval_stays_within_its_limits()
    {
        using var game = new SteppedGame();
        var (timer, bell) = Timer<RandomPingableTimer>(game);
        (timer.minTime, timer.maxTime) = (0.1f, 0.3f);
        var last = Time.Now;
        var pauses = Enumerable.Empty<float>().ToList();
        bell.WhenRung = () =>
        {
            pauses.Add(Time.Now - last);
            last = Time.Now;
        };
        timer.SetPlayState(PlayControls.Play);
        game.Step(20.0);
        // The first pause is left out, because it runs from before the timer was started and not
        // from a ring. The limits are 0.02 wider than the timer's, since rings fall on whole
        // frames.
        Assert.All(pauses.Skip(1), static pause => Assert.InRange(pause, 0.08f, 0.32f));
        // Shows that the interval really varies; a constant one within the limits would pass the
        // check above.
        Assert.True(pauses.Skip(1).Max() - pauses.Skip(1).Min() > 0.1f);
    }

    /// <summary>
    /// Wires the bell to the timer and runs one frame, but leaves the timer stopped, so that each
    /// test can set its times before starting it.
    /// </summary>
    private static (T Timer, Bell Bell) Timer<T>(SteppedGame game) where T : PingableTimer
    {
        var parts = game.Build(static () =>
        {
            var level = new Level();
            return (level.Place<T>(), level.Place<Bell>());
        });
        parts.Item1.targets.Add(parts.Item2);
        game.StepFrames(1);
        return parts;
    }

    private static void Send(PingableStateBehaviour receiver, PingParameter parameter) => receiver.Ping(null, parameter, 0f, 0);
}
