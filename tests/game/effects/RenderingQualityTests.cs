using System;
using Xunit;

namespace Vimbrel.Tests.Effects;

/// <summary>Tests which rendering quality the game chooses for a given frame time.</summary>
public sealed class RenderingQualityTests
{
    [Theory]
    [InlineData(8, 0, false)]
    [InlineData(18, 0, false)]
    [InlineData(20, 1, false)]
    [InlineData(24, 2, false)]
    [InlineData(40, 5, false)]
    [InlineData(50, 4, true)]
    [InlineData(70, 5, true)]
    public void Rendering_quality_is_lowered_only_as_far_as_necessary(int milliseconds, int level, bool isHalved)
    {
        var effort = new PictureEffort(0);
        effort.BeginRoom();
        Assert.Equal(level == 0 ? 0 : 1, Play(effort, milliseconds));
        Assert.Equal((level, isHalved), (effort.Level, effort.IsHalved));
    }

    [Fact]
    public void Rendering_quality_rises_again_in_rooms_that_render_faster()
    {
        var effort = new PictureEffort(0);
        effort.BeginRoom();
        Play(effort, 40);
        for (var room = 0; room < 12; room++)
        {
            var before = effort.Level;
            effort.BeginRoom();
            Assert.InRange(before - effort.Level, 0, 1);
            Assert.Equal(0, Play(effort, 12));
        }

        Assert.Equal(0, effort.Level);

        // If rooms that are slow and fast to draw alternate, the quality must stay at the level for the slow ones.
        var changes = 0;
        for (var room = 0; room < 40; room++)
        {
            var before = effort.Level;
            effort.BeginRoom();
            changes += Math.Abs(effort.Level - before) + Play(effort, room % 2 == 0 ? 40 : 12);
        }

        Assert.Equal(1, changes);
    }

    [Fact]
    public void Single_slow_frames_do_not_lower_the_rendering_quality()
    {
        var effort = new PictureEffort(2) { DisplayTime = 0.0175 };
        for (var room = 0; room < 3; room++)
        {
            effort.BeginRoom();
            for (var frame = 0; frame < 600; frame++) Assert.False(effort.Note(frame % 20 == 0 ? 0.3 : 0.0167));
        }

        Assert.Equal(0, effort.Level);
    }

    [Fact]
    public void Full_frame_rate_is_restored_when_rendering_is_fast_enough_again()
    {
        var effort = new PictureEffort(5);
        effort.BeginRoom();
        Assert.Equal(1, Play(effort, 60));
        Assert.True(effort.IsHalved);
        Assert.Equal(1, Play(effort, 30));
        Assert.Equal((5, false), (effort.Level, effort.IsHalved));

        // If the time needed to draw a frame keeps changing, the limit of the frame rate must not change each time.
        var changes = 0;
        for (var round = 0; round < 20; round++) changes += Play(effort, round % 2 == 0 ? 60 : 30);
        Assert.InRange(changes, 1, 7);
    }

    [Fact]
    public void Resolution_chosen_by_the_player_is_kept_even_if_rendering_is_slow()
    {
        var effort = new PictureEffort(5) { MayShrink = false };
        effort.BeginRoom();
        Play(effort, 60);
        Assert.Equal((1f, true), (PictureEffort.Steps[effort.Level].Share, effort.IsHalved));
    }

    /// <summary>
    /// Simulates half a minute in a room with the given frame time at full quality. Returns the number of quality changes.
    /// </summary>
    private static int Play(PictureEffort effort, int milliseconds)
    {
        var changes = 0;
        for (var frame = 0; frame < 900; frame++)
            if (effort.Note(milliseconds * 0.001 * PictureEffort.Steps[effort.Level].Time)) changes++;
        return changes;
    }
}
