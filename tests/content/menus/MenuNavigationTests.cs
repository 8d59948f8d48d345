using System.IO;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests the paths into and out of the menus, with each device alone.</summary>
public sealed class MenuNavigationTests
{
    public static TheoryData<string> Devices => ["keys", "pad", "mouse", "touch"];

    [Theory]
    [InlineData("keys")]
    [InlineData("pad")]
    [InlineData("mouse")]
    public void Back_button_on_the_first_menu_page_asks_whether_to_quit_the_game(string device)
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, device);
        hand.Cancel();
        Assert.True(Question.IsActiveAndEnabled);
        if (device == "pad") hand.Unplug();
        Assert.True(Question.IsActiveAndEnabled);
        // The back button must choose the safe answer to the question, and do nothing else.
        hand.Cancel();
        Assert.False(Question.IsActiveAndEnabled);
        Assert.Equal(["First page"], hand.OpenPages);

        hand.Cancel();
        hand.Choose("MENUITEM_POPUP_LEAVE");
        Assert.True(Application.HasQuit);
    }

    [Fact]
    public void Player_can_quit_the_game_in_right_to_left_languages()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, "keys");
        SaveManager.Configuration.Language.Value = Language.Arabic;
        SaveManager.Configuration.Language.Save();
        game.Step(0.5);
        hand.Cancel();
        Assert.True(Question.backNavigation.Transform.Position.x > Question.acceptNavigation.Transform.Position.x);
        hand.Choose("MENUITEM_POPUP_LEAVE");
        Assert.True(Application.HasQuit);
    }

    [Fact]
    public void Pause_menu_always_opens_with_Resume_selected()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Begin(game, "keys", "W01_L01");
        hand.Pause();
        // Moves the selection down to "Load checkpoint".
        hand.Press(Key.DownArrow);
        hand.Press(Key.DownArrow);
        hand.Back();
        hand.Pause();
        hand.Press(Key.Return);
        game.Step(0.2);
        Assert.Equal((false, false), (TimeManager.IsPaused, SceneManager.IsUnderWay));
    }

    private static PopupMenuComponent Question => SceneObject.Find("Main menu")!.GetInChildren<PopupMenuComponent>(includeInactive: true)!;

    [Theory]
    [MemberData(nameof(Devices))]
    public void Player_can_return_to_the_game_or_the_main_menu_from_the_pause_menu(string device)
    {
        using var game = new SteppedGame();
        WholeGame.Launch();
        var hand = MenuHand.PassTitle(game, device);
        hand.Choose("MENUITEM_NEWGAME");
        hand.Arrive();
        hand.Pause();
        Assert.Equal(["CONTROL_MENU_PAUSE"], hand.OpenPages);
        Assert.True(TimeManager.IsPaused);
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_SCREEN");
        Assert.Equal(["MENUITEM_SETTINGS", "MENUITEM_SCREEN"], hand.OpenPages);
        hand.Back();
        hand.Back();
        hand.Choose("MENUITEM_RESUME");
        Assert.Empty(hand.OpenPages);
        Assert.False(TimeManager.IsPaused);

        hand.Pause();
        hand.Choose("MENUITEM_RESTARTLEVEL");
        hand.Choose("MENUITEM_POPUP_PLAYON");
        Assert.Equal(["CONTROL_MENU_PAUSE"], hand.OpenPages);
        hand.Choose("MENUITEM_EXITTOMAINMENU");
        hand.Choose("MENUITEM_POPUP_LEAVE");
        hand = MenuHand.PassTitle(game, device, hand);

        // There is a saved game now, so the menu must ask before replacing it.
        hand.Choose("MENUITEM_NEWGAME");
        hand.Choose("MENUITEM_POPUP_KEEPSAVE");
        Assert.False(SceneManager.IsUnderWay);
        hand.Choose("MENUITEM_CONTINUE");
        hand.Arrive();
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));
    }

    /// <summary>A save in the middle of a fight would replace the checkpoint to which the hero returns after a death.</summary>
    [Fact]
    public void Game_left_during_a_fight_continues_at_the_last_checkpoint()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Begin(game, "keys", "W01_L01");
        var health = PlayerManager.Health!.Health;
        PlayerManager.Health.Health = 1;
        CombatManager.Instance!.AddCombatant(new Foe());
        hand.Pause();
        hand.Choose("MENUITEM_EXITTOMAINMENU");
        var question = SceneObject.Find("Pause menu")!.GetInChildren<PopupMenuComponent>()!;
        Assert.Equal(LocalizationManager.Get("MENUITEM_POPUP_EXITINFIGHT"), question.text.Text);
        hand.Choose("MENUITEM_POPUP_LEAVE");

        MenuHand.PassTitle(game, "keys", hand);
        hand.Choose("MENUITEM_CONTINUE");
        hand.Arrive();
        Assert.Equal(health, PlayerManager.Health!.Health);
    }

    [Fact]
    public void Question_before_the_main_menu_says_whether_the_game_could_be_saved()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Begin(game, "keys", "W01_L01");
        var reservation = Path.Combine(game.Host.DataFolder, "preferences.lock");
        File.Delete(reservation);
        var obstacle = Directory.CreateDirectory(reservation);
        SaveManager.Instance.Save(force: true);
        game.Step(1.0);
        Ask("MENUITEM_POPUP_EXITUNSAVED");
        obstacle.Delete();
        game.Step(10.0);
        Ask("MENUITEM_POPUP_EXITTOMENU");

        void Ask(string text)
        {
            hand.Pause();
            hand.Choose("MENUITEM_EXITTOMAINMENU");
            var question = SceneObject.Find("Pause menu")!.GetInChildren<PopupMenuComponent>()!;
            Assert.Equal(LocalizationManager.Get(text), question.text.Text);
            hand.Choose("MENUITEM_POPUP_PLAYON");
            hand.Choose("MENUITEM_RESUME");
        }
    }

    private sealed class Foe : ICombatant
    {
        public CombatantType CombatantType => CombatantType.Rat;
        public Transform Transform => PlayerManager.Transform!;
    }
}
