using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class SavesOfTheGameTests
{
    [Theory]
    [InlineData(SceneIdentifier.W00_L00)]
    [InlineData(SceneIdentifier.W02_L03)]
    [InlineData(SceneIdentifier.W03_L03)]
    public void Whose_save_has_lost_its_bag_goes_on_in_the_furthest_room_that_he_had_reached(SceneIdentifier furthest)
    {
        using var game = new SteppedGame();
        WholeGame.LaunchWithoutLevel(game);
        game.StepFrames(5);
        var damaged = new MemoryStream();
        SaveStream.Write([.. new[] { SaveChunkId.Global, (SaveChunkId)furthest }
            .Select(static id => BinaryDataSaveChunk.ReadBinaryChunkFromChunk(new SaveChunk(id, 3)))], damaged);
        var store = SaveManager.Instance.SaveData!;
        Assert.True(store.SaveOverwriteAsync(new SaveDataHeader(store.AutoSaveIdentifier, "", store.GameName, store.DefaultUser, 3, ""),
            damaged).Result);

        var reading = SaveManager.Instance.ReadFromDisk(store.AutoSaveIdentifier);
        game.StepFrames(5);
        Assert.True(reading.Result);
        SaveManager.Instance.LoadGlobal();
        var goesOn = SceneManager.QueuedEntryPoint!.Value;
        Assert.Equal(furthest, SceneManager.GetScene(goesOn));
        SceneManager.LoadScene(goesOn, SceneManager.LoadMode.DirectTransition, doSave: false);
        for (var frame = 0; frame < 900 && (SceneManager.IsUnderWay || Scenes.Active.Name != furthest.ToString()); frame++)
            game.StepFrames(1);
        Assert.True(PlayerManager.PlayerExists && SaveManager.Instance.LevelCounts);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }
}
