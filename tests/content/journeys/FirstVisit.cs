using System.Collections.Generic;
using System.IO;
using Engine;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Opens rooms as the hero finds them on his first visit, with the items and the story of the built-in saves.</summary>
internal static class FirstVisit
{
    /// <summary>The entrances through which the hero first comes into a room, each with the built-in save closest to that moment.</summary>
    public static readonly Dictionary<SceneEntryPoint, SceneIdentifier> Saves = new()
    {
        [SceneEntryPoint.W00_L01_E01] = SceneIdentifier.W00_L01, [SceneEntryPoint.W00_L00_E01] = SceneIdentifier.W00_L00,
        [SceneEntryPoint.W01_L01_E01] = SceneIdentifier.W01_L01, [SceneEntryPoint.W01_L02_E01] = SceneIdentifier.W01_L02,
        [SceneEntryPoint.W01_L05_E01] = SceneIdentifier.W01_L05, [SceneEntryPoint.W01_L03_E01] = SceneIdentifier.W01_L05,
        [SceneEntryPoint.W01_L04_E01] = SceneIdentifier.W01_L05, [SceneEntryPoint.W01_L06_E01] = SceneIdentifier.W01_L06,
        [SceneEntryPoint.W00_L00_E02] = SceneIdentifier.W01_L06, [SceneEntryPoint.W02_L01_E01] = SceneIdentifier.W02_L01,
        [SceneEntryPoint.W02_L02_E01] = SceneIdentifier.W02_L02, [SceneEntryPoint.W02_L03_E01] = SceneIdentifier.W02_L03,
        [SceneEntryPoint.W02_L04_E01] = SceneIdentifier.W02_L04, [SceneEntryPoint.W02_L05_E01] = SceneIdentifier.W02_L05,
        [SceneEntryPoint.W02_L06_E01] = SceneIdentifier.W02_L06, [SceneEntryPoint.W00_L00_E03] = SceneIdentifier.W02_L06,
        [SceneEntryPoint.W03_L01_E01] = SceneIdentifier.W03_L01, [SceneEntryPoint.W03_L02_E01] = SceneIdentifier.W03_L02,
        [SceneEntryPoint.W03_L03_E01] = SceneIdentifier.W03_L03, [SceneEntryPoint.W00_L00_E04] = SceneIdentifier.W03_L03,
    };

    /// <summary>Starts the game and lets the hero enter a room for the first time.</summary>
    public static void Begin(SteppedGame game, SceneEntryPoint entry)
    {
        WholeGame.LaunchWithoutLevel(game);
        game.StepFrames(5);
        Load(game, Saves[entry]);
        Enter(game, entry);
    }

    public static void Enter(SteppedGame game, SceneEntryPoint entry)
    {
        SceneManager.LoadScene(entry, SceneManager.LoadMode.DirectTransition, doSave: true);
        for (var frames = 0; frames < 1800 && (SceneManager.EntryPoint != entry || SceneManager.IsUnderWay); frames++) game.StepFrames(1);
    }

    private static void Load(SteppedGame game, SceneIdentifier room)
    {
        var container = Resources.Get<TextAsset>(SaveVersion3Utility.NameOf(room)!)!.Bytes;
        var stream = NamedStreamSaveData.Load(new MemoryStream(container))!;
        var data = stream.ToArray()[(int)stream.Position..^NamedStreamSaveData.CRC_SIZE];
        var header = NamedStreamSaveData.ReadHeader(new MemoryStream(container))!;
        Assert.True(SaveManager.Instance.SaveData!.SaveOverwriteAsync(header, new MemoryStream(data)).Result);
        var reading = SaveManager.Instance.ReadFromDisk(header.Identifier!);
        game.StepUntil(() => reading.IsCompleted);
        Assert.True(reading.Result);
        SaveManager.Instance.LoadGlobal();
    }
}
