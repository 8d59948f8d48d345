using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests what every player does: starting the game, playing, dying, quitting and continuing.</summary>
public sealed class ContinueGameTests
{
    [Fact]
    public void Starting_a_level_directly_does_not_overwrite_the_players_save()
    {
        using var game = new SteppedGame();
        WholeGame.Launch("W00_L01");
        StepUntil(game, static () => SceneManager.IsLevelInGameWorld() && SaveManager.Instance.CanSaveLevel);
        game.StepFrames(10);
        SaveManager.Instance.Save(force: true);
        game.StepFrames(2);
        Application.Quit();
        game.StepFrames(1);
        Assert.True(Preferences.Has("trial-autosave"));
        Assert.False(Preferences.Has("autosave"));
    }

    [Fact]
    public void Game_can_be_continued_after_the_heros_death_and_after_a_restart()
    {
        using var game = new SteppedGame();
        WholeGame.Launch();
        MenuHand.PassTitle(game, "keys").Choose("MENUITEM_NEWGAME");
        StepUntil(game, static () => SceneManager.IsLevelInGameWorld() && !SceneManager.IsUnderWay);
        Assert.True(SaveManager.CanRestart);

        VariableManager.Set(Variable.PhoneDefeatState, 1);
        var place = PlayerManager.Position;
        SaveManager.Instance.Save(force: true);
        game.StepFrames(2);
        VariableManager.Set(Variable.PhoneDefeatState, 2);
        PlayerManager.Position = place + Vector3.Right;

        var shown = PlayerManager.Renderers.Where(static renderer => renderer.Enabled).ToArray();
        var health = PlayerManager.Health!;
        health.Hit(3);
        health.Hit(health.Health, overrideDamageTime: true);
        Assert.True(SceneManager.IsUnderWay);
        Assert.False(SceneManager.SetBack(Way.LoadCheckpoint));
        // An orb that reaches the hero while the screen is black must have no effect.
        health.Heal(2);
        health.XP = 100;
        Assert.Equal(0, health.Health);
        StepUntil(game, static () => !SceneManager.IsUnderWay);
        game.StepFrames(2);
        Assert.Equal((5, 0, PlayerState.None), (health.Health, health.XP, PlayerManager.State));
        Assert.False(health.CanBeHit);
        Assert.All(shown, static renderer => Assert.True(renderer.Enabled));
        game.Host.FakeInput.Press(Key.D);
        game.StepFrames(30);
        game.Host.FakeInput.Release(Key.D);
        Assert.InRange(PlayerManager.Position.x - place.x, 0.5f, 2.5f);
        PlayerManager.Position = place;
        Assert.Equal(1, VariableManager.Get(Variable.PhoneDefeatState));
        Assert.Equal(place, PlayerManager.Position);

        VariableManager.Set(Variable.PhoneDefeatState, 3);
        Application.Quit();
        game.StepFrames(1);
        GameLoop.Begin(game.Host);
        WholeGame.Launch();
        MenuHand.PassTitle(game, "pad").Choose("MENUITEM_CONTINUE");
        StepUntil(game, static () => SceneManager.State == SceneManager.SceneState.TargetSceneReady);
        game.Host.FakeInput.Press(Key.Return);
        StepUntil(game, static () => SceneManager.IsLevelInGameWorld() && !SceneManager.IsUnderWay);
        Assert.Equal(3, VariableManager.Get(Variable.PhoneDefeatState));
        Assert.DoesNotContain(game.Log, static entry => entry.Level != LogLevel.Info);
    }

    [Fact]
    public void Game_continues_on_the_square_after_the_last_fight_but_only_once()
    {
        using var game = new SteppedGame();
        WholeGame.Launch();
        MenuHand.PassTitle(game, "pad").Choose("MENUITEM_NEWGAME");
        WholePlayTests.Arrive(game, "W00_L01");
        VariableManager.Set(Variable.PhoneDefeatState, 1);
        ContinueIn("W00_L00").Enter(SceneEntryPoint.W01_L01_E01);
        game.StepFrames(10);
        ContinueIn("W01_L01");

        Rehearsal ContinueIn(string room)
        {
            Application.Quit();
            game.StepFrames(1);
            GameLoop.Begin(game.Host);
            WholeGame.Launch();
            MenuHand.PassTitle(game, "pad").Choose("MENUITEM_CONTINUE");
            WholePlayTests.Arrive(game, room);
            return new Rehearsal(game);
        }
    }

    /// <summary>Runs frames until a condition is true, for at most ten seconds, by which every scene transition must end.</summary>
    private static void StepUntil(SteppedGame game, Func<bool> isTrue)
    {
        for (var frames = 0; frames < 600; frames++)
        {
            if (isTrue()) return;
            game.StepFrames(1);
        }

        throw new TimeoutException(
            $"The condition isn't true after ten seconds. Scene: {Scenes.Active}, state: {SceneManager.State}, "
            + $"transition: {SceneManager.CurrentWay}. Log:\n{string.Join('\n', game.Log.TakeLast(5))}");
    }
}
