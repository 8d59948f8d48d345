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

    /// <summary>How each device goes to a row, chooses it and goes back.</summary>
    public static TheoryData<string> Devices => ["keys", "pad", "mouse", "touch"];

    [Theory]
    [MemberData(nameof(Devices))]
    public void Every_page_is_reached_and_left_with_each_device_alone(string device)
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

    [Fact]
    public void Every_word_has_its_place() =>
        LookAtAllPages([(1024, 768)], Language.German, Language.Arabic, Language.Japanese, Language.Ukrainian);

    /// <summary>Leaves pictures of all pages behind, to be looked at.</summary>
    [LongFact]
    public void Every_word_has_its_place_in_every_language_on_every_screen()
    {
        LookAtAllPages([(1280, 720), (3840, 2160), (1024, 768), (2560, 1080)], Enum.GetValues<Language>());
        LookAtAllPages([(1280, 720)], [Language.English, Language.German, Language.Arabic, Language.Japanese, Language.Russian],
            takesPictures: true);
    }

    private static void LookAtAllPages((int Width, int Height)[] screens, Language[] languages, bool takesPictures)
    {
        using var game = new SteppedGame(takesPictures ? new SdlWindow("Menu", new Vector2Int(screens[0].Width, screens[0].Height)) : null);
        var hand = MenuHand.Open(game, "keys");
        var faults = new List<string>();
        foreach (var (width, height) in screens)
        {
            Display.SetResolution(width, height, fullScreen: false);
            foreach (var language in languages)
            {
                SaveManager.Configuration.Language.Value = language;
                SaveManager.Configuration.Language.Save();
                game.Step(0.2);
                Look();
                hand.Choose("MENUITEM_SETTINGS");
                foreach (var leaf in Leaves)
                {
                    hand.Choose(leaf);
                    Look();
                    hand.Back();
                }

                hand.Back();

                void Look()
                {
                    faults.AddRange(TextPlaces.FindFaults()
                        .Select(fault => $"{language}, {width} x {height}, {string.Join(' ', hand.OpenPages)}: {fault}"));
                    if (takesPictures) Picture.OfScreen().Save($"menu-{language}-{hand.OpenPages[^1]}");
                }
            }
        }

        Assert.Empty(faults.Distinct());
    }

    private static void LookAtAllPages((int Width, int Height)[] screens, params Language[] languages) =>
        LookAtAllPages(screens, languages, takesPictures: false);
}
