using System;
using System.Linq;
using QuenbyCore.Assets;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Tests that the state of each level fits into the space that a save reserves for it. A larger level can't be saved at all.
/// </summary>
public sealed class LevelSaveSizeTests
{
    public static TheoryData<string> Levels => [.. Enum.GetNames<SceneIdentifier>().Where(SceneManager.IsLevelInGameWorld)];

    [Theory]
    [MemberData(nameof(Levels))]
    public void Save_of_a_level_uses_at_most_half_of_the_reserved_space(string level)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(level);
        // Not all levels exist yet.
        if (AssetManager.GetAssetBundle(level) is null) return;
        for (var i = 0; i < 300 && !(SaveManager.Instance.CanSaveLevel && !SaveManager.Instance.NeedsSnapshot); i++) game.StepFrames(1);
        Assert.InRange(SaveManager.Instance.LevelSize, 1, SaveChunk.MostBytes / 2);
    }
}
