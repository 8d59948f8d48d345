using System;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class BuiltInSaveTests
{
    /// <summary>
    /// Tests the saves that are part of the game. They replace old saves of players that have lost the inventory. If this test fails,
    /// content/README.md ("Built-in saves") explains whether these saves must be created again, or whether players' saves are damaged, too.
    /// </summary>
    [Fact]
    public void Game_resumes_in_the_furthest_room_reached_if_the_save_has_no_inventory()
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        game.StepFrames(5);
        foreach (var furthest in Enum.GetValues<SceneIdentifier>().Where(static level => SaveVersion3Utility.NameOf(level) is not null))
        {
            SaveManager.Instance.ClearMemory();
            Store(SaveChunkId.Global, (SaveChunkId)furthest);
            var reading = SaveManager.Instance.ReadFromDisk(SaveData.AUTOSAVE_IDENTIFIER);
            game.StepFrames(5);
            Assert.True(reading.Result);
            SaveManager.Instance.LoadGlobal();
            var goesOn = SceneManager.QueuedEntryPoint!.Value;
            Assert.Equal(furthest, SceneManager.GetScene(goesOn));

            var told = game.Log.Count;
            SceneManager.LoadScene(goesOn, SceneManager.LoadMode.DirectTransition, doSave: false);
            for (var frame = 0; frame < 900 && (SceneManager.IsUnderWay || Scenes.Active.Name != furthest.ToString()); frame++)
                game.StepFrames(1);
            Assert.True(PlayerManager.PlayerExists && SaveManager.Instance.CanSaveLevel);
            Assert.DoesNotContain(game.Log.Skip(told), static entry => entry.Level >= LogLevel.Warning);
        }
    }

    /// <summary>Stores a save of an earlier version whose parts are empty.</summary>
    private static void Store(params SaveChunkId[] parts)
    {
        var damaged = new MemoryStream();
        SaveStream.Write([.. parts.Select(static id => BinaryDataSaveChunk.ReadBinaryChunkFromChunk(new SaveChunk(id, 3)))], damaged);
        var store = SaveManager.Instance.SaveData!;
        Assert.True(store.SaveOverwriteAsync(new SaveDataHeader(store.AutoSaveIdentifier, "", store.GameName, store.DefaultUser, 3, ""),
            damaged).Result);
    }
}
