using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Signals;

/// <summary>A whole machine of levers, gates, delays and movers, saved and loaded at any moment.</summary>
public sealed class MachineRoomTests
{
    private const int Frames = 600;
    private const int Moments = 200;

    [Fact]
    public void A_loaded_game_plays_on_like_the_saved_one_to_the_last_frame()
    {
        var (seen, saves) = PlayThrough();
        foreach (var (moment, save) in saves)
        {
            using var game = new SteppedGame();
            var room = Open(game);
            // What the fresh scene may already have begun must not matter.
            game.StepFrames(moment % 7);
            Resume(game, room, moment, save, seen);
        }
    }

    [Fact]
    public void A_save_applied_to_the_living_scene_plays_on_the_same()
    {
        var (seen, saves) = PlayThrough();
        using var game = new SteppedGame();
        var room = Open(game);
        foreach (var (moment, save) in saves.OrderBy(static save => save.Moment * 37 % Frames)) Resume(game, room, moment, save, seen);
    }

    [Fact]
    public void A_machine_comes_out_of_its_bundle_as_it_was_built()
    {
        var (seen, saves) = PlayThrough();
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

    private static (List<float[]> Seen, List<(int Moment, Snapshot Save)> Saves) PlayThrough()
    {
        using var game = new SteppedGame();
        var room = Open(game);
        var seen = new List<float[]>();
        var saves = new List<(int, Snapshot)>();
        for (var frame = 0; frame < Frames; frame++)
        {
            room.Act(frame);
            game.StepFrames(1);
            seen.Add([.. room.Look()]);
            if (frame % (Frames / Moments) == 0) saves.Add((frame, Snapshot.Take()));
        }

        Assert.DoesNotContain(game.Log, static entry => entry.Level != LogLevel.Info);
        // Everything has moved, or there would be nothing to compare.
        for (var i = 0; i < seen[0].Length; i++) Assert.True(seen.Max(look => look[i]) - seen.Min(look => look[i]) > 0.9f, $"Part {i} stood still.");
        return (seen, saves);
    }

    private static MachineRoom Open(SteppedGame game)
    {
        Scenes.Build("Machines", MachineRoom.Build);
        // Starts, and the load with which a level begins.
        game.StepFrames(4);
        return new MachineRoom();
    }

    private static void Resume(SteppedGame game, MachineRoom room, int moment, Snapshot save, List<float[]> seen)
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

    private static void Compare(MachineRoom room, List<float[]> seen, int moment, int frame)
    {
        var part = 0;
        foreach (var value in room.Look())
        {
            if (MathF.Abs(value - seen[frame][part]) > 0.001f) Assert.Fail($"Saved in frame {moment}, part {part} is at {value} in frame {frame} instead of {seen[frame][part]}.");
            part++;
        }
    }
}
