using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>Tests changes of the device, language or screen while a menu waits for an answer.</summary>
public sealed class MenuInterruptionTests
{
    public static TheoryData<string> Troubles => ["plug", "language", "screen"];

    [Theory]
    [MemberData(nameof(Troubles))]
    public void Confirmation_dialog_stays_open_when_the_language_or_gamepad_changes(string trouble)
    {
        using var game = new SteppedGame(new OtherScreen(640, 360));
        var hand = MenuHand.Open(game, "pad");
        hand.Cancel();
        var question = SceneObject.Find("Question")!.Get<PopupMenuComponent>()!;
        Happen(trouble, game, hand);
        Assert.Equal((true, LocalizationManager.Get("MENUITEM_POPUP_EXITGAME")), (question.IsActiveAndEnabled, question.text.Text));
        hand.Cancel();
        Assert.False(question.IsActiveAndEnabled);
        hand.ReachAllRows();
    }

    [Theory]
    [MemberData(nameof(Troubles))]
    [InlineData("touch")]
    public void Controls_menu_stays_usable_after_a_key_assignment_is_interrupted(string trouble)
    {
        using var game = new SteppedGame(new OtherScreen(640, 360));
        var hand = MenuHand.Open(game, "pad");
        hand.Choose("MENUITEM_SETTINGS");
        hand.Choose("MENUITEM_CONTROLS");
        hand.Choose("CONTROL_PLAYER_USE");
        Happen(trouble, game, hand);
        if (trouble != "touch") hand.Cancel();
        game.Host.FakeInput.Press(Key.F7);
        game.Step(0.4);
        var rows = new List<MenuComponent>();
        SceneObject.Find("MENUITEM_CONTROLS")!.GetAllInChildren(rows);
        Assert.Equal(9, rows.Count);
        Assert.DoesNotContain(rows, static row => !row.IsInteractable);
    }

    [Fact]
    public void Pause_menu_stays_open_when_the_player_touches_the_screen()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Begin(game, "keys", "W01_L01");
        hand.Pause();
        game.Host.FakeInput.Touch(1, MenuHand.MiddleOf(MenuHand.Find("MENUITEM_SETTINGS")));
        for (var frame = 0; frame < 30; frame++)
        {
            if (frame == 4) game.Host.FakeInput.EndTouch(1, default);
            game.StepFrames(1);
            Assert.True(TimeManager.IsPaused);
        }

        Assert.Equal(IngameUIManager.UIType.Touch, IngameUIManager.CurrentUIType);
        Assert.Equal(["CONTROL_MENU_PAUSE"], hand.OpenPages);
        hand.Press(Key.F7);
        game.Step(0.5);
        Assert.True(TimeManager.IsPaused);
        hand.Choose("MENUITEM_RESUME");
        Assert.False(TimeManager.IsPaused);

        // Goes back to the main menu, which must not create the HUD of a level.
        hand.Pause();
        hand.Choose("MENUITEM_EXITTOMAINMENU");
        hand.Choose("MENUITEM_POPUP_LEAVE");
        MenuHand.PassTitle(game, "keys", hand);
        game.Host.FakeInput.Touch(1, new Vector2(10f, 10f));
        game.StepFrames(4);
        game.Host.FakeInput.EndTouch(1, new Vector2(10f, 10f));
        game.Step(0.5);
        Assert.Null(SceneObject.FindFirst<IngameUIManager>());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Pause_button_pressed_while_the_hero_dies_opens_the_menu_afterwards(bool changesDevice)
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Begin(game, "keys", "W01_L01");
        if (changesDevice) Happen("touch", game, hand);
        PlayerManager.Health!.Hit(PlayerManager.Health.Health);
        game.Step(1.0);
        hand.Pause();
        Assert.Equal(["CONTROL_MENU_PAUSE"], hand.OpenPages);
        Assert.True(TimeManager.IsPaused);
    }

    /// <summary>The first row loads the checkpoint, which closes the menu. The second one must not leave a question open in it.</summary>
    [Fact]
    public void Pause_menu_still_works_after_mouse_and_keyboard_activate_two_rows_at_once()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Begin(game, "keys", "W01_L01");
        hand.Pause();
        var input = game.Host.FakeInput;
        input.MoveMouse(MenuHand.MiddleOf(MenuHand.Find("MENUITEM_LOADCHECKPOINT")));
        game.StepFrames(3);
        input.Press(MouseControl.LeftButton);
        game.StepFrames(2);
        hand.Press(Key.DownArrow);
        Assert.Equal("MENUITEM_RESTARTLEVEL", Selection.Current!.Name);
        input.Release(MouseControl.LeftButton);
        hand.Press(Key.Return);
        Assert.True(SceneManager.IsUnderWay);
        game.Step(1.0);
        hand.Pause();
        hand.ReachAllRows();
        hand.Choose("MENUITEM_RESUME");
        Assert.False(TimeManager.IsPaused);
    }

    [Fact]
    public void Selected_menu_row_is_indented_from_the_right_in_Arabic()
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, "keys");
        var card = Selection.Current!.Get<MenuRow>()!.card;
        var before = card.OffsetMin.x;
        Assert.True(before > 0f);
        Speak(Language.Arabic);
        game.Step(0.5);
        Assert.Equal(-before, card.OffsetMin.x);
        Assert.Equal(["First page"], hand.OpenPages);
    }

    private static void Happen(string trouble, SteppedGame game, MenuHand hand)
    {
        switch (trouble)
        {
            case "plug": hand.Unplug(); break;
            case "language": Speak(Language.Japanese); break;
            case "screen": Display.SetResolution(480, 360, fullScreen: false); break;
            default:
                game.Host.FakeInput.Touch(1, new Vector2(5f, 5f));
                game.StepFrames(4);
                game.Host.FakeInput.EndTouch(1, new Vector2(5f, 5f));
                break;
        }

        game.Step(0.5);
    }

    private static void Speak(Language language)
    {
        SaveManager.Configuration.Language.Value = language;
        SaveManager.Configuration.Language.Save();
    }
}
