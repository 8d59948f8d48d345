using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Content.Tests;

public sealed class MainMenuTests
{
    private static readonly string[] Leaves = ["MENUITEM_LANGUAGE", "MENUITEM_AUDIO", "MENUITEM_CONTROLS", "MENUITEM_VIDEO",
        "MENUITEM_SCREEN"];

    /// <summary>The devices with which each menu item must be reachable.</summary>
    public static TheoryData<string> Devices => ["keys", "pad", "mouse", "touch"];

    [Theory]
    [MemberData(nameof(Devices))]
    public void Every_menu_page_can_be_reached_with_any_input_device(string device)
    {
        using var game = new SteppedGame();
        var hand = MenuHand.Open(game, device);
        hand.Choose("MENUITEM_SETTINGS");
        foreach (var leaf in Leaves)
        {
            hand.Choose(leaf);
            Assert.Equal(["MENUITEM_SETTINGS", leaf], hand.OpenPages);
            hand.ReachAllRows();
            hand.Back();
            Assert.Equal(["MENUITEM_SETTINGS"], hand.OpenPages);
        }

        hand.Back();
        Assert.Equal(["First page"], hand.OpenPages);
        Assert.Equal("", string.Join('\n', game.Log.Where(static entry => entry.Level != LogLevel.Info)));
    }

    /// <summary>Also checks that the main menu opens first, because only the player may decide to replace the saved game.</summary>
    [Theory]
    [InlineData("W01_L03", SceneEntryPoint.W01_L03_E01)]
    [InlineData("w01_l02_e02", SceneEntryPoint.W01_L02_E02)]
    public void New_game_starts_at_the_place_given_with_the_load_option(string place, SceneEntryPoint expected)
    {
        using var game = new SteppedGame();
        game.Host.Arguments = ["vimbrel", "-load", place];
        WholeGame.Launch();
        MenuHand.PassTitle(game, "keys").Choose("MENUITEM_NEWGAME");
        WholePlayTests.Arrive(game);
        Assert.Equal((expected, true), (SceneManager.EntryPoint, PlayerManager.PlayerExists));
    }

    [Fact]
    public void Menu_texts_fit_on_a_screen_with_a_low_resolution() =>
        LookAtAllPages([(1024, 768)], [Language.German, Language.Arabic, Language.Japanese, Language.Ukrainian]);

    /// <summary>All texts must fit on a phone, where everything is larger and a notch hides part of the screen.</summary>
    [Fact]
    public void Menu_texts_fit_on_a_phone_screen() =>
        LookAtAllPages([(800, 360)], [Language.English, Language.Turkish, Language.Farsi, Language.Korean], isPhone: true);

    /// <summary>Saves images of all pages, to be judged by eye.</summary>
    [LongFact]
    public void Menu_texts_fit_in_every_language_and_resolution()
    {
        LookAtAllPages([(1280, 720), (3840, 2160), (1024, 768), (2560, 1080)], Enum.GetValues<Language>());
        LookAtAllPages([(1280, 720)], [Language.English, Language.German, Language.Arabic, Language.Japanese], takesPictures: true);
        LookAtAllPages([(1024, 768)], [Language.Russian], takesPictures: true);
        LookAtAllPages([(1680, 720)], [Language.French], takesPictures: true);
    }

    /// <summary>Goes through all pages and questions of the main and pause menus, in each language and at each screen size.</summary>
    private static void LookAtAllPages((int Width, int Height)[] screens, Language[] languages, bool takesPictures = false,
        bool isPhone = false)
    {
        var faults = new List<string>();
        foreach (var isPaused in (bool[])[false, true])
        {
            var (width, height) = screens[0];
            var window = isPhone ? new OtherScreen(width, height) { Density = 140f, Notch = 30f }
                : takesPictures ? new OtherScreen(width, height) : null;
            using var game = new SteppedGame(window);
            // A gamepad shows the most icons next to the texts.
            var hand = isPaused ? MenuHand.Begin(game, "pad", "W01_L01") : MenuHand.Open(game, "pad");
            if (isPaused) hand.Pause();
            foreach (var screen in screens)
            {
                (width, height) = screen;
                Display.SetResolution(width, height, fullScreen: false);
                foreach (var language in languages)
                {
                    SaveManager.Configuration.Language.Value = language;
                    SaveManager.Configuration.Language.Save();
                    game.Step(0.2);
                    VisitAll(hand, isPaused, page =>
                    {
                        faults.AddRange(TextPlaces.FindFaults().Select(fault => $"{language}, {width} x {height}, {page}: {fault}"));
                        if (!takesPictures || window is null) return;
                        window.IsLookedAt = true;
                        game.StepFrames(1);
                        Picture.OfScreen().Save($"menu-{width}-{language}-{page}");
                        window.IsLookedAt = false;
                    });
                }
            }
        }

        Assert.True(faults.Count == 0, string.Join((char)10, faults.Distinct()));
    }

    private static void VisitAll(MenuHand hand, bool isPaused, Action<string> look)
    {
        look(isPaused ? "Pause" : "First page");
        if (isPaused)
        {
            Question("MENUITEM_RESTARTLEVEL", "MENUITEM_POPUP_PLAYON");
            Question("MENUITEM_EXITTOMAINMENU", "MENUITEM_POPUP_PLAYON");
        }
        else
        {
            NewGameMenuComponent.HasSaveGame = true;
            Question("MENUITEM_NEWGAME", "MENUITEM_POPUP_KEEPSAVE");
            hand.Choose("MENUITEM_CREDITS");
            look("Credits");
            hand.Back();
        }

        hand.Choose("MENUITEM_SETTINGS");
        foreach (var leaf in Leaves)
        {
            hand.Choose(leaf);
            look(leaf["MENUITEM_".Length..]);
            hand.Back();
        }

        hand.Back();

        void Question(string row, string mild)
        {
            hand.Choose(row);
            look("Question " + row["MENUITEM_".Length..]);
            hand.Choose(mild);
        }
    }
}
