using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Content.W00;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// After a curious player has used everything in any order, and has been interrupted at any moment, each stage of the story can still be
/// finished.
/// </summary>
public sealed class MeddledRoomsRehearsal
{
    /// <summary>Longest time in seconds in which a random player must finish a stage.</summary>
    private const double LongestFinish = 1500.0;

    private static readonly Dictionary<string, Stage> Stages = new()
    {
        ["attic"] = new(SceneEntryPoint.W00_L01_E01, SceneIdentifier.W00_L00) { Solution = Solutions.Attic },
        ["evening"] = new(SceneEntryPoint.W00_L00_E01, SceneIdentifier.W01_L01),
        ["orchard"] = new(SceneEntryPoint.W01_L01_E01, SceneIdentifier.W01_L02),
        ["burrows"] = new(SceneEntryPoint.W01_L02_E01, SceneIdentifier.W01_L05),
        ["pond"] = new(SceneEntryPoint.W01_L05_E01, SceneIdentifier.W01_L03),
        ["mill hill"] = new(SceneEntryPoint.W01_L03_E01, SceneIdentifier.W01_L05)
        {
            IsSolved = static () => Has(InventoryItemType.NUT),
            Solution = Solutions.MillHill,
        },
        ["rain"] = new(SceneEntryPoint.W01_L05_E01, SceneIdentifier.W01_L06) { Before = (SceneEntryPoint.W01_L04_E01, TakeAcorns) },
        ["flower clock"] = new(SceneEntryPoint.W01_L04_E01, SceneIdentifier.W01_L05)
        {
            IsSolved = static () => Has(InventoryItemType.NUT),
            Solution = Solutions.FlowerClock,
        },
        ["loom"] = new(SceneEntryPoint.W01_L06_E01, SceneIdentifier.W00_L00) { Solution = Script(LoomRehearsal.Play) },
        ["station"] = new(SceneEntryPoint.W02_L01_E01, SceneIdentifier.W02_L02),
        ["gear street"] = new(SceneEntryPoint.W02_L02_E01, SceneIdentifier.W02_L03),
        ["lamp works"] = new(SceneEntryPoint.W02_L03_E01, SceneIdentifier.W02_L02)
        {
            IsSolved = static () => VariableManager.Get(Variable.W02_TrainManPositionID) == 5,
            Solution = Solutions.LampWorks,
        },
        ["ride home"] = new(SceneEntryPoint.W02_L02_E02, SceneIdentifier.W02_L01)
        {
            Before = (SceneEntryPoint.W02_L03_E01, static () => VariableManager.Set(Variable.W02_TrainManPositionID, 5)),
            Solution = Solutions.RideHome,
        },
        ["lock"] = new(SceneEntryPoint.W02_L04_E01, SceneIdentifier.W02_L05) { Solution = Solutions.Lock },
        ["weigh house"] = new(SceneEntryPoint.W02_L05_E01, SceneIdentifier.W02_L06)
        {
            Solution = Solutions.WeighHouse,
            PictureSolution = Solutions.WeighHousePicture,
        },
        ["chimney"] = new(SceneEntryPoint.W02_L06_E01, SceneIdentifier.W00_L00),
        ["stair"] = new(SceneEntryPoint.W03_L01_E01, SceneIdentifier.W03_L02),
        ["lake"] = new(SceneEntryPoint.W03_L02_E01, SceneIdentifier.W03_L03) { Solution = Solutions.Lake },
        ["curtain call"] = new(SceneEntryPoint.W00_L00_E04, SceneIdentifier.W00_L00)
        {
            Before = (SceneEntryPoint.W03_L03_E01, static () => VariableManager.Set(Variable.PhoneDefeatState, 1)),
            IsSolved = static () => VariableManager.Get(Variable.PhoneDefeatState) == CurtainCall.Over,
        },
        ["last stage"] = new(SceneEntryPoint.W03_L03_E01, SceneIdentifier.W00_L00)
        {
            Solution = Solutions.LastStage,
            PictureSolution = Solutions.LastStage,
        },
    };

    public static TheoryData<string> Names => [.. Stages.Keys];

    /// <summary>Plays a few stages for a short time, above all those with machines that several rooms share.</summary>
    [Theory]
    [InlineData("mill hill")]
    [InlineData("gear street")]
    [InlineData("lamp works")]
    [InlineData("ride home")]
    public void Room_can_still_be_finished_after_its_objects_have_been_used_at_random(string name) =>
        Play(name, SteppedGame.Seed, seconds: 60.0);

    [LongTheory]
    [MemberData(nameof(Names))]
    public void Room_can_be_finished_with_all_pictures_after_its_objects_have_been_used_at_random(string name)
    {
        var faults = new List<string>();
        foreach (var seed in SteppedGame.ManySeeds)
        {
            try
            {
                Play(name, seed, seconds: 300.0, findsPictures: true);
            }
            catch (Exception fault)
            {
                faults.Add(fault.Message);
            }
        }

        Assert.True(faults.Count == 0, string.Join("\n\n", faults));
    }

    /// <param name="seconds">Seconds of random use before the player tries to finish the stage.</param>
    private static void Play(string name, int seed, double seconds, bool findsPictures = false)
    {
        var stage = Stages[name];
        using var game = new SteppedGame();
        FirstVisit.Begin(game, stage.Before?.Entry ?? stage.Entry);
        if (stage.Before is var (_, change))
        {
            change();
            FirstVisit.Enter(game, stage.Entry);
            // Until the game has been written to disk, a power failure would undo the change.
            game.Step(1.0);
        }

        SharedRandom.Seed(seed);
        // The last picture only appears at the end of the story.
        CollectibleType[] pictures = [.. from picture in Arena.All<CollectiblePingable>()
            where findsPictures && picture.pickUpAble && picture.collectible != CollectibleType.Babby select picture.collectible];
        var meddler = new Meddler(game, stage.Entry, stage.Next, seed) { IsReady = stage.IsSolved };
        if (stage.Solution is { } solution) meddler.Solution = () => solution(meddler.Player);
        try
        {
            var isDone = meddler.Play(IsDone, seconds);
            meddler.IsRestless = false;
            if (!isDone && !meddler.Play(IsDone, LongestFinish)) throw new TimeoutException("The stage can't be finished.");
            // He comes back for the pictures that he has missed.
            meddler.IsReady = static () => false;
            meddler.Solution = () => stage.PictureSolution?.Invoke(meddler.Player) == true;
            if (!HasPictures() && !meddler.Play(HasPictures, LongestFinish))
                throw new TimeoutException($"These pictures can't all be found: {string.Join(", ", pictures)}");
        }
        catch (Exception fault)
        {
            throw new InvalidOperationException($"""
                {name}, seed {seed}, after {meddler.Seconds / 60.0:0.0} minutes in {SceneManager.Scene}: {fault.Message}
                {string.Join('\n', meddler.Deeds)}
                """, fault);
        }

        bool HasPictures() => Array.TrueForAll(pictures, CollectibleManager.HasCollectible);
        bool IsDone() => SceneManager.Scene == stage.Next && stage.IsSolved();
    }

    /// <summary>Returns a solution that plays the whole script of a room. The script must be able to begin anywhere.</summary>
    private static Func<Rehearsal, bool> Script(Action<Rehearsal, Action<string>> plays) => player =>
    {
        plays(player, static _ => { });
        return true;
    };

    private static void TakeAcorns()
    {
        for (var i = 0; i < 2; i++) InventoryManager.Instance!.AddInventoryItem(InventoryItemType.NUT, silent: true);
    }

    private static bool Has(InventoryItemType item) => InventoryManager.Instance?.publicInventoryItems.Contains(item) == true;

    /// <summary>A part of the story that takes place in one room.</summary>
    /// <param name="Entry">The entrance through which the hero comes.</param>
    /// <param name="Next">The room to which the stage leads.</param>
    private sealed record Stage(SceneEntryPoint Entry, SceneIdentifier Next)
    {
        /// <summary>Whether he has what he came for.</summary>
        public Func<bool> IsSolved { get; init; } = static () => true;

        /// <summary>The room that he has finished before, and how this changes the story. Null if this is his first visit.</summary>
        public (SceneEntryPoint Entry, Action Change)? Before { get; init; }

        /// <summary>Takes the next step of the solution. Null if chance is enough.</summary>
        public Func<Rehearsal, bool>? Solution { get; init; }

        /// <summary>Like <see cref="Solution"/>, but for the room's picture.</summary>
        public Func<Rehearsal, bool>? PictureSolution { get; init; }
    }
}
