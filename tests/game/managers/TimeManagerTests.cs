/*
 * Checks the time scale during slow motion and pauses, the events that tell of a pause, and that
 * the manager isn't created needlessly.
 */
using System.Collections.Generic;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class TimeManagerTests
{
    [Fact]
    public void Pause_postpones_the_end_of_slow_motion()
    {
        using var game = new SteppedGame();
        game.StepFrames(1);
        TimeManager.Instance.SetTimeScale(0.1f, 0.5f);
        game.Step(0.2);
        Assert.Equal(0.1f, Time.Scale);
        TimeManager.Instance.PauseGame();
        game.Step(3.0);
        Assert.Equal(0f, Time.Scale);
        // A change requested during a pause must not take effect, so the scale is 1 after the
        // pause and not 0.3.
        TimeManager.Instance.SetTimeScale(0.3f, 1f);
        TimeManager.Instance.UnPauseGame();
        Assert.Equal(1f, Time.Scale);
        TimeManager.Instance.TimeScale = 0.5f;
        // The slow motion had used 0.2 of its 0.5 before the pause, and the 3.0 in between don't
        // count. With 0.3 left, the new scale survives this step but not the next.
        game.Step(0.2);
        Assert.Equal(0.5f, Time.Scale);
        game.Step(0.2);
        Assert.Equal(1f, Time.Scale);
    }

    [Fact]
    public void Pause_stops_time_and_sound()
    {
        using var game = new SteppedGame();
        var heard = new List<bool>();
        TimeManager.PauseStateChanged += heard.Add;
        TimeManager.Instance.TogglePause();
        Assert.True(TimeManager.IsPaused && Sound.IsPaused);
        TimeManager.Instance.TogglePause();
        Assert.False(TimeManager.IsPaused || Sound.IsPaused);
        Assert.Equal([true, false], heard);
    }

    [Fact]
    public void Removing_a_pause_listener_creates_no_time_manager()
    {
        using var game = new SteppedGame();
        TimeManager.PauseStateChanged -= static _ => { };
        Assert.False(TimeManager.HasInstance);
    }
}
