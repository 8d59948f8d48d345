/*
 * Checks the launcher's helpers for languages, links, colours, YAML and the remote setting, mostly
 * with tables of input and expected result. Most are called directly; only opening links and
 * creating the remote setting run inside a stepped game, whose host records opened addresses and
 * whose log is inspected.
 */
using System;
using System.Globalization;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Quenby.Launcher.Tests;

public sealed class UtilsTests
{
    /// <summary>
    /// "Danish" wins over "da", and "dan" over "da", so a longer form of the language is preferred
    /// to the two-letter code. Case doesn't matter, "pt-BR" finds plain "Portuguese", and without a
    /// match the first language in the list is taken, or an empty text if there is none.
    /// </summary>
    [Theory]
    [InlineData("da", new[] { "da", "Danish" }, "Danish")]
    [InlineData("da", new[] { "en", "dan", "da" }, "dan")]
    [InlineData("da", new[] { "en", "DA" }, "DA")]
    [InlineData("pt-BR", new[] { "English", "Portuguese" }, "Portuguese")]
    [InlineData("da", new[] { "English", "French" }, "English")]
    [InlineData("da", new string[0], "")]
    public void Closest_available_language_is_selected(string player, string[] languages, string expected) =>
        Assert.Equal(expected, Utils.GetBestLanguage(languages, CultureInfo.GetCultureInfo(player)));

    /// <summary>
    /// The result is a percentage: "book" to "back" takes 2 edits in 4 letters, hence 50, and 1
    /// edit in 7 letters gives 14, rounded from 14.3. If one text is empty, the result is the
    /// other's plain length instead, here 3.
    /// </summary>
    [Theory]
    [InlineData("book", "back", 50)]
    [InlineData("abcdefg", "abcdefx", 14)]
    [InlineData("same", "same", 0)]
    [InlineData("", "abc", 3)]
    [InlineData("abc", "", 3)]
    public void Levenshtein_distance_is_correct(string origin, string destination, int expected) =>
        Assert.Equal(expected, Utils.LevenshteinDistance(origin, destination));

    [Theory]
    [InlineData("https://example.org/a.MP4", LinkType.EmbeddedVideo, "video")]
    [InlineData("market://details.webm", LinkType.EmbeddedVideo, "video")]
    [InlineData("market://details?id=x", LinkType.Browser, "play-store")]
    [InlineData("itms-apps://x", LinkType.Browser, "app-store")]
    [InlineData("https://store.steampowered.com/app/1", LinkType.Browser, "steam")]
    [InlineData("http://store.steampowered.com/app/1", LinkType.Browser, "link")]
    [InlineData("https://example.org", LinkType.Browser, "link")]
    [InlineData(null, LinkType.Browser, "link")]
    public void Type_of_a_link_is_detected(string? link, LinkType type, string icon)
    {
        var parsed = new DefaultLinkParser().Parse(link);
        Assert.Equal((type, icon), (parsed.Type, parsed.Icon));
    }

    /// <summary>Links come from a server, so they must not be able to start programs on the player's machine.</summary>
    [Theory]
    [InlineData("https://example.org/news", true)]
    [InlineData("market://details/?id=x", true)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("calc.exe", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("ms-settings:", false)]
    [InlineData("", false)]
    public void Link_can_never_start_a_program_on_the_players_computer(string link, bool isOpened)
    {
        using var game = new SteppedGame();
        new DefaultLinkParser().Parse(link).Open();
        // The pattern only matches if exactly one address was opened, and it must be the unchanged
        // link.
        Assert.Equal(isOpened, game.Host.OpenedAddresses is [var opened] && opened == link);
        Assert.Equal(!isOpened, game.Log.Any(static entry => entry.Message.Contains("can't be opened", StringComparison.Ordinal)));
    }

    /// <summary>
    /// Short forms double each digit, so the 8 in "#0f08" becomes hexadecimal 88, which is 136.
    /// Without alpha digits the colour is opaque.
    /// </summary>
    [Theory]
    [InlineData("#f00", 255, 0, 0, 255)]
    [InlineData("#0f08", 0, 255, 0, 136)]
    [InlineData("#102030", 16, 32, 48, 255)]
    [InlineData("#10203040", 16, 32, 48, 64)]
    [InlineData("GoldenRod", 218, 165, 32, 255)]
    public void HTML_colour_codes_and_names_are_parsed(string text, int r, int g, int b, int a) =>
        Assert.Equal(new Color32((byte)r, (byte)g, (byte)b, (byte)a), (Color32)HtmlColor.Parse(text)!.Value);

    /// <summary>
    /// "#12" has too few digits, "#gggggg" has the right length but no hexadecimal digits, and
    /// "ButtonFace" is a system colour in .NET, not a web colour.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("#12")]
    [InlineData("#gggggg")]
    [InlineData("no colour")]
    [InlineData("ButtonFace")]
    public void Parsing_an_invalid_colour_returns_null(string? text) => Assert.Null(HtmlColor.Parse(text));

    [Fact]
    public void Unknown_YAML_fields_are_ignored()
    {
        // The second entry merges the first through its anchor, so it inherits uri and text and
        // adds its own tag, while the unknown field "later" is skipped.
        var entries = Utils.Deserialize<RawData[]>("- &a {uri: x, text: [h, b], later: 1}\n- {<<: *a, tag: away}\n");
        Assert.Equal(("x", "b", "away"), (entries![1].uri, entries[1].text![1], entries[1].tag));
        Assert.False(Utils.TryDeserialize<RawData[]>("no list", out _));
        Assert.False(Utils.TryDeserialize<RawData[]>("", out _));
    }

    [Fact]
    public void Remote_setting_is_created_only_once()
    {
        using var game = new SteppedGame();
        var first = RemoteSetting.Create(fallbackPath: "http://one");
        Assert.True(first.IsCompleted);
        // The second call returns the same task, so its different fallback path has no effect.
        Assert.Same(first, RemoteSetting.Create(fallbackPath: "http://two"));
        Assert.Equal("[RemoteSetting] Attempt: 2", game.Log[3].Message);
    }
}
