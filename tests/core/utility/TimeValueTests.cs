/*
 * Checks time values, frame values and timers on a clock that the test steps by hand. The save
 * test runs two games one after the other with different current times, which shows that the
 * remaining time is kept and not the absolute one. The timer test alternates running and paused
 * steps.
 */
using Engine;
using QuenbyCore.Utility;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Utility;

public sealed class TimeValueTests
{
    [Fact]
    public void Saved_delay_has_the_same_remaining_time_after_loading()
    {
        var saved = new StateTape();
        using (var game = new SteppedGame())
        {
            game.Step(10.0);
            // Due at 10 + 2.5 = 12.5 in this game. In the second game the time is 1, so the loaded
            // value must become 3.5.
            TimeValue.Delay(2.5f, Clock.Normal).GetState(saved.Writer);
            (TimeValue.Delay(0f, Clock.UnscaledTime) - 4f).GetState(saved.Writer);
            new FrameValue(Time.FrameCount + 3).GetState(saved.Writer);
        }

        using (var game = new SteppedGame())
        {
            game.Step(1.0);
            // One reader is kept for all three values, because each access to Reader starts at the
            // beginning. They must be read in the order they were written.
            var reader = saved.Reader;
            var due = TimeValue.Read(reader);
            Assert.Equal(2.5f, due.TimeUntil, 1e-4f);
            Assert.Equal((3.5f, false), ((float)System.Math.Round(due.Value, 3), due.HasPassed));
            var passed = TimeValue.Read(reader);
            Assert.Equal((Clock.UnscaledTime, true, 0f), (passed.Clock, passed.HasPassed, passed.ClampedTimeUntil));
            Assert.Equal(4f, passed.TimeSince, 1e-4f);
            var frame = default(FrameValue);
            frame.SetState(reader);
            Assert.Equal(3, frame.FramesUntil);
        }
    }

    [Fact]
    public void Times_measured_by_different_clocks_cannot_be_added()
    {
        var error = Assert.Throws<IncompatibleClockException>(() => new TimeValue(10f, Clock.Normal) + new TimeValue(1f, Clock.FixedTime));
        Assert.Equal("Clock: 'Normal' is not compatible with clock: 'FixedTime'", error.Message);
    }

    [Fact]
    public void Paused_timer_keeps_its_time_until_it_is_resumed()
    {
        using var game = new SteppedGame();
        var watch = new Timer();
        var countdown = new CountdownTimer();
        // A countdown that was never started gives 0 here, not the result of a division by zero.
        Assert.Equal(0f, countdown.NormalizedTimeRemaining);
        watch.Start();
        countdown.Start(4f);
        game.Step(1.0);
        watch.Pause();
        countdown.Pause();
        game.Step(3.0);
        // Only the first second counts, since the three that follow are paused: 1 elapsed and 4 -
        // 1 = 3 remaining.
        Assert.Equal((1f, 3f), ((float)System.Math.Round(watch.ElapsedTime, 3), (float)System.Math.Round(countdown.TimeRemaining, 3)));
        watch.Resume();
        countdown.Resume();
        game.Step(1.0);
        Assert.Equal(2f, watch.ElapsedTime, 1e-3f);
        Assert.Equal(0.5f, countdown.NormalizedTimeRemaining, 1e-3f);
        countdown.Pause();
        // While paused, the remaining 2 seconds may drop to 2 - 5 = -3. After resuming, the value
        // is cut off at 0.
        countdown.AddTime(-5f);
        Assert.Equal(-3f, countdown.TimeRemaining, 1e-3f);
        countdown.Resume();
        Assert.Equal(0f, countdown.TimeRemaining);
    }
}
