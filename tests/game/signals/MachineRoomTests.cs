using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

/// <summary>Saves and loads a machine of levers, gates, delays and movers at many moments.</summary>
public sealed class MachineRoomTests
{
    private const int Frames = 600;
    private const int Moments = 200;

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 17)]
    public void Machines_continue_unchanged_after_loading_into_a_new_scene(bool hasWholeStock, int everyMoment)
    {
        var (seen, saves) = PlayThrough(hasWholeStock);
        foreach (var (moment, save) in saves.Where((_, index) => index % everyMoment == 0))
        {
            using var game = new SteppedGame();
            var room = Open(game, hasWholeStock);
            // Frames that the new scene runs before the save is loaded must not affect the result.
            game.StepFrames(moment % 7);
            Resume(game, room, moment, save, seen);
        }
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 17)]
    public void Machines_continue_unchanged_after_loading_into_the_running_scene(bool hasWholeStock, int everyMoment)
    {
        var (seen, saves) = PlayThrough(hasWholeStock);
        using var game = new SteppedGame();
        var room = Open(game, hasWholeStock);
        foreach (var (moment, save) in saves.Where((_, index) => index % everyMoment == 0)
            .OrderBy(static save => save.Moment * 37 % Frames))
            Resume(game, room, moment, save, seen);
    }

    [LongFact]
    public void Machines_of_every_type_continue_unchanged_after_loading()
    {
        Machines_continue_unchanged_after_loading_into_a_new_scene(hasWholeStock: true, everyMoment: 1);
        Machines_continue_unchanged_after_loading_into_the_running_scene(hasWholeStock: true, everyMoment: 1);
    }

    [Fact]
    public void Machines_from_an_asset_bundle_behave_like_machines_created_in_code()
    {
        var (seen, saves) = PlayThrough(hasWholeStock: false);
        using var game = new SteppedGame();
        var builder = new ContentBuilder();
        builder.Bundle("machines").AddScene("Machines", MachineRoom.Build);
        builder.Write(game.Host.DataFolder);
        PackagedData.Initialize(game.Host.DataFolder);
        PackagedData.OpenBundle("AssetBundles/machines");
        game.StepFrames(1);
        Scenes.Load("Machines");
        game.StepFrames(5);
        Resume(game, new MachineRoom(), 0, saves[0].Save, seen);
    }

    private static (List<float[]> Seen, List<(int Moment, Snapshot Save)> Saves) PlayThrough(bool hasWholeStock)
    {
        using var game = new SteppedGame();
        var room = Open(game, hasWholeStock);
        var seen = new List<float[]>();
        var saves = new List<(int, Snapshot)>();
        for (var frame = 0; frame < Frames; frame++)
        {
            room.Act(frame);
            game.StepFrames(1);
            seen.Add([.. room.Look()]);
            if (frame % (Frames / Moments) == 0) saves.Add((frame, Snapshot.Take()));
        }

        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
        // Every part must have moved, or there would be nothing to compare.
        for (var i = 0; i < seen[0].Length; i++)
            Assert.True(seen.Max(look => look[i]) - seen.Min(look => look[i]) > 0.9f, $"Part {i} stood still.");
        return (seen, saves);
    }

    private static IMachineRoom Open(SteppedGame game, bool hasWholeStock)
    {
        Scenes.Build("Machines", hasWholeStock ? StockRoom.Build : MachineRoom.Build);
        // Waits until the start callbacks have run and the level's state has been loaded.
        game.StepFrames(4);
        return hasWholeStock ? new StockRoom() : new MachineRoom();
    }

    private static void Resume(SteppedGame game, IMachineRoom room, int moment, Snapshot save, List<float[]> seen)
    {
        room.Stand(moment);
        save.Load();
        Compare(room, seen, moment, moment);
        for (var frame = moment + 1; frame < Frames; frame++)
        {
            room.Act(frame);
            game.StepFrames(1);
            Compare(room, seen, moment, frame);
        }
    }

    private static void Compare(IMachineRoom room, List<float[]> seen, int moment, int frame)
    {
        var part = 0;
        foreach (var value in room.Look())
        {
            var isThere = false;
            for (var late = 0; late <= room.Lateness && late <= frame; late++)
                isThere |= MathF.Abs(value - seen[frame - late][part]) <= 0.001f;
            if (!isThere)
                Assert.Fail($"Saved in frame {moment}, part {part} is at {value} in frame {frame} instead of {seen[frame][part]}.");
            part++;
        }
    }
}
