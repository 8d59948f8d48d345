using System;
using System.Linq;
using Engine;
using QuenbyCore.Assets;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class EarsTests
{
    public static TheoryData<string> Levels => [.. Enum.GetNames<SceneIdentifier>().Where(SceneManager.IsLevelInGameWorld)];

    [Theory]
    [MemberData(nameof(Levels))]
    public void One_hears_where_the_hero_is_from_his_first_step_on(string level)
    {
        using var game = new SteppedGame();
        WholeGame.Launch(level);
        if (AssetManager.GetAssetBundle(level) is null) return;
        game.StepUntil(static () => PlayerManager.PlayerExists);
        // The engine's ears follow with the next step of physics.
        game.StepFrames(3);
        for (var i = 0; i < 60; i++)
        {
            Assert.InRange(Vector3.Distance(AudioListenerManager.Position, PlayerManager.Position), 0f, 5f);
            game.StepFrames(1);
        }
    }
}
