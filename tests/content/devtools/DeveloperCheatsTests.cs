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
        // The screen closes together with the pause menu.
        screen.HandleCheatsChanged(true);
        IngameUIManager.PauseMenu.ResumeGame();
        game.StepFrames(2);
        Assert.False(screen.Object.ActiveSelf);
        IngameUIManager.PauseMenu.ActivateMenu();
        game.Step(0.5);
        IngameUIManager.PauseMenu.GetInChildren<MenuContainer>()!.GetInChildren<OnlyForDevelopers>()!.Get<Button>()!.Click();
        game.StepFrames(2);

        var buttons = new List<Button>();
        screen.buttonParent.GetAllInChildren(buttons);
        Assert.Equal(1 + 21 + 34, buttons.Count);
        var before = PlayerManager.Health!.XP;
        Click("GiveXP");
        Assert.NotEqual(before, PlayerManager.Health.XP);

        PlayerManager.Health.Object.Check();
        Assert.Empty(game.ShownLines);
        Click("ToggleDebugLines");
        PlayerManager.Health.Object.Check();
        Assert.NotEmpty(game.ShownLines);
        var wasShown = IngameUIManager.UIEnabled;
        Click("ToggleUI");
        Assert.NotEqual(wasShown, IngameUIManager.UIEnabled);
        Assert.DoesNotContain(game.Log, static entry => entry.Level == LogLevel.Error);

        void Click(string cheat) => buttons.Find(button => button.Name.StartsWith(cheat, System.StringComparison.Ordinal))!.Click();
    }

    [Fact]
    public void Teleport_cheat_moves_the_hero_to_the_clicked_position()
    {
        using var game = Start("cheats");
        ToggleTeleport();
        var target = PlayerManager.Position + new Vector3(1.5f, 0f, 0.5f);
        game.Host.FakeInput.MoveMouse(Camera.Main!.WorldToScreen(target));
        game.Host.FakeInput.Press(MouseControl.LeftButton);
        game.StepFrames(2);
        Assert.InRange(Vector3.Distance(PlayerManager.Position, target), 0f, 0.1f);

        // In the pause menu, a click is meant for the menu.
        game.Host.FakeInput.Release(MouseControl.LeftButton);
        IngameUIManager.PauseMenu!.ActivateMenu();
        game.Step(0.5);
        game.Host.FakeInput.MoveMouse(Camera.Main!.WorldToScreen(target + Vector3.Right));
        game.Host.FakeInput.Press(MouseControl.LeftButton);
        game.StepFrames(2);
        Assert.InRange(Vector3.Distance(PlayerManager.Position, target), 0f, 0.1f);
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
