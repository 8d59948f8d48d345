using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;
using static DeveloperCheats;

namespace Vimbrel.Content.Tests;

public sealed class DeveloperCheatsTests
{
    [Fact]
    public void Cheat_code_adds_working_developer_items_to_the_inventory()
    {
        using var game = Start("cheats");
        var bag = InventoryManager.Instance!;
        // After a wrong key, the cheat code can be entered again from the start. Pauses between the keys don't matter.
        Press(game, Key.W, Key.S, Key.S);
        game.Step(2.0);
        Press(game, Key.W, Key.S, Key.W, Key.S, Key.A, Key.D, Key.A, Key.D, KeyFor(InputManager.GameAction.Use),
            KeyFor(InputManager.GameAction.Attack));
        Assert.Equal(Enumerable.Range(1, 13).Select(static place => -place), bag.Items.Select(static item => (int)item).OrderDescending());
        Assert.Equal(("Toggle FPS Counter", "5", "Give What You Need"), (NicifyCheatItem(-13), NicifyCheatItem(5), NicifyCheatItem(-7)));
        Assert.Equal((true, false), (IsCheatItem((InventoryItemType)(-99)), UseCheatItem(-99)));

        var options = SaveManager.Configuration;
        for (var round = 0; round < 2; round++)
        {
            foreach (var id in (int[])[-1, -4, -5, -6, -7, -8, -9, -10, -11, -12, -13]) Assert.True(UseCheatItem(id));
            game.StepFrames(3);
            Assert.Equal((round == 0, round == 0, round == 0, round == 0),
                (options.CheatsTeleport, options.CheatInvulnerability, options.CheatPerformanceMonitor, Time.Scale == 3f));
        }

        options.CheatItemsActive.Value = false;
        Assert.Empty(bag.Items);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    [Fact]
    public void Cheat_code_has_no_effect_unless_cheats_are_enabled()
    {
        using var game = Start();
        Press(game, Key.W, Key.S, Key.W, Key.S, Key.A, Key.D, Key.A, Key.D, KeyFor(InputManager.GameAction.Use),
            KeyFor(InputManager.GameAction.Attack));
        Assert.False(SaveManager.Configuration.CheatItemsActive);

        // There is no previous level, because the scene before the town square is the load screen.
        PreviousLevel();
        Assert.False(SceneManager.IsChangingScene);
        NextLevel();
        Assert.Equal(SceneIdentifier.W01_L01, SceneManager.CurrentSceneTransition!.To.ToSceneIdentifier());
    }

    [Fact]
    public void Cheats_can_be_used_from_the_pause_menu()
    {
        using var game = Start("cheats");
        IngameUIManager.PauseMenu!.ActivateMenu();
        game.Step(0.5);
        var screen = IngameUIManager.PauseMenu.GetInChildren<CheatUI>(includeInactive: true)!;
        Assert.False(screen.Object.ActiveSelf);
        IngameUIManager.PauseMenu.GetInChildren<MenuContainer>()!.GetInChildren<OnlyForDevelopers>()!.Get<Button>()!.Click();
        game.StepFrames(2);

        var buttons = new List<Button>();
        screen.buttonParent.GetAllInChildren(buttons);
        Assert.Equal(1 + 20 + 34, buttons.Count);
        var before = PlayerManager.Health!.XP;
        buttons.Find(static button => button.Name.StartsWith("GiveXP", System.StringComparison.Ordinal))!.Click();
        Assert.NotEqual(before, PlayerManager.Health.XP);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);
    }

    private static SteppedGame Start(params string[] words)
    {
        var game = new SteppedGame();
        WholeGame.Launch("W00_L00");
        game.Host.Arguments = ["vimbrel", "W00_L00", .. words];
        for (var frame = 0; frame < 600 && !PlayerManager.PlayerExists; frame++) game.StepFrames(1);
        game.Step(3.0);
        return game;
    }

    private static void Press(SteppedGame game, params Key[] keys)
    {
        foreach (var key in keys)
        {
            game.Host.FakeInput.Press(key);
            game.StepFrames(1);
            game.Host.FakeInput.Release(key);
            game.StepFrames(1);
        }
    }

    private static Key KeyFor(Engine.InputAction action) => action.Bindings.OfType<KeyBinding>().First().Key;
}
