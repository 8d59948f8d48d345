/*
 * Checks that a change of language reaches the texts, fonts and fallbacks of the game. The tests
 * on visible texts open a BuiltTexts folder, show texts by ID, change the language through Choose
 * or ChooseAndWait and compare the text, font and state of the components after some frames. The
 * others fill a translation table in code, or read the obsolete table, without showing anything.
 * Language and listeners are reached through the static LocalizationManager, so the tests create
 * their own game or folder before they use it.
 */
using System;
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class LocalizationTests
{
    [Fact]
    public void Texts_and_fonts_follow_the_selected_language()
    {
        using var folder = new BuiltTexts();
        var title = folder.Show("START", TextType.Header);
        var line = folder.Show("INTRO", TextType.Body);
        // The texts need some frames before their content and font can be compared.
        folder.Game.StepFrames(5);
        Assert.Equal(("Start", "latin-header"), (title.Text, title.Font!.Name));

        ChooseAndWait(folder.Game, Language.ChineseTraditional);
        // The Chinese font set has no body font, so this text keeps its previous font.
        Assert.Equal(("開始", "chinese-header", true), (title.Text, title.Font!.Name, title.Enabled));
        Assert.Equal(("從前", "latin-body", true), (line.Text, line.Font!.Name, line.Enabled));
        // The missing Chinese body font must be reported, but only once, although the text stays
        // on screen for several frames.
        Assert.Single(folder.Game.Log, entry => entry.Message.Contains("font of a text", StringComparison.Ordinal));

        ChooseAndWait(folder.Game, Language.Arabic);
        // Arabic has no header font of its own here, so the title goes back from the Chinese font
        // to the Latin one and is only switched to right-to-left.
        Assert.Equal(("ابدأ", "latin-header", true), (title.Text, title.Font!.Name, title.RightToLeft));
        // Texts without a translation are shown in English.
        Assert.Equal("Once upon a time", line.Text);
    }

    [Fact]
    public void Only_the_last_of_two_quick_language_changes_takes_effect()
    {
        using var folder = new BuiltTexts();
        var title = folder.Show("START", TextType.Header);
        folder.Game.StepFrames(5);
        var changes = 0;
        LocalizationManager.OnLanguageChanged += () => changes++;
        // No frame runs between the two choices, so the second replaces the first while it is
        // still pending. English was active before, which is why the listener must count 0 changes
        // rather than 2.
        Choose(Language.ChineseSimplified);
        Choose(Language.English);
        folder.Game.StepFrames(10);
        Assert.Equal((Language.English, "Start", "latin-header", 0), (LocalizationManager.Language, title.Text, title.Font!.Name, changes));
    }

    [Fact]
    public void Font_that_finishes_loading_late_does_not_replace_a_newer_one()
    {
        using var folder = new BuiltTexts();
        var title = folder.Show("START", TextType.Header);
        folder.Game.StepFrames(5);
        var fonts = title.Get<SetTextFontByLanguage>()!;
        // The text is hidden while the Chinese font is loading. Going back to English shows it at
        // once, without waiting for a frame.
        fonts.SetFontByLanguage(Language.ChineseSimplified);
        Assert.False(title.Enabled);
        fonts.SetFontByLanguage(Language.English);
        Assert.True(title.Enabled);
        // These frames give the abandoned Chinese font time to finish loading. If its result were
        // still applied, the title would end with the wrong font.
        folder.Game.StepFrames(10);
        Assert.Equal(("latin-header", true), (title.Font!.Name, title.Enabled));
    }

    [Fact]
    public void Exception_in_a_language_listener_does_not_prevent_the_language_change()
    {
        using var game = new SteppedGame();
        SaveManager.Configuration.Language.Value = Language.Danish;
        Assert.Equal(Language.Danish, LocalizationManager.Language);
        // The exception is thrown inside the assignment below. It must end up as the single error
        // in the log instead of reaching the caller, and the new language must stay set.
        LocalizationManager.OnLanguageChanged += static () => throw new InvalidOperationException("This is a test exception.");
        LocalizationManager.Language = Language.Polish;
        Assert.Equal(Language.Polish, LocalizationManager.Language);
        Assert.Contains("This is a test exception.", Assert.Single(game.Log, entry => entry.Level == LogLevel.Error).Message,
            StringComparison.Ordinal);
    }

    [Fact]
    public void Text_is_found_even_if_its_category_is_omitted()
    {
        using var game = new SteppedGame();
        var texts = DataAsset.Create<LanguageSource>();
        texts.Set("EMPTY", "English [en-US]", "nothing");
        // This is a verbatim string, so the table holds a backslash followed by an n. Get turns
        // the two characters into a real line break, which the expected value below contains.
        texts.Set("Songs/SPIDER", "English [en-US]", @"Hello\nWorld");
        Resources.Provide(Translations.ResourcePath, texts);
        Assert.Equal(("nothing", ""), (LocalizationManager.Get(""), LocalizationManager.GetCategory("")));
        Assert.Equal(("Hello\nWorld", "Songs"), (LocalizationManager.Get("SPIDER"), LocalizationManager.GetCategory("SPIDER")));
        // The unknown ID is looked up four times, twice for its text and twice for its category,
        // yet the message may appear in the log only once.
        for (var time = 0; time < 2; time++)
            Assert.Equal(("", ""), (LocalizationManager.Get("MISSING"), LocalizationManager.GetCategory("MISSING")));
        Assert.Single(game.Log, static entry => entry.Message == "Unknown text ID: MISSING.");

        // The category is omitted here as well, so the translations must be added to the existing
        // term Songs/SPIDER. The second call creates a new term, which must be found by its short
        // ID right away.
        LocalizationManager.AddOrUpdateTerm("SPIDER", [(Language.German, "Hallo"), (Language.Farsi, "سلام")]);
        LocalizationManager.AddOrUpdateTerm("News/TODAY", [(Language.English, "Fog")]);
        Assert.Equal("Fog", LocalizationManager.Get("TODAY"));
        Assert.Equal(("Hallo", "سلام"),
            (LocalizationManager.Get("SPIDER", Language.German), LocalizationManager.Get("SPIDER", Language.Farsi)));
    }

    [Fact]
    public void Languages_with_the_same_alphabet_share_their_fonts()
    {
        var fonts = new LanguageToFonts { languages = [new() { language = Language.ChineseSimplified },
            new() { language = Language.ChineseTraditional }, new() { language = Language.Russian }] };
        // Both Chinese entries cover the same alphabet, and the later one in the list wins, so
        // Simplified Chinese gets the entry at index 1. Ukrainian has no entry and takes the
        // Russian one; Farsi matches none and gets the default font.
        Assert.Same(fonts.languages[1], fonts.LanguageMaps[Language.ChineseSimplified]);
        Assert.Same(fonts.languages[2], fonts.LanguageMaps[Language.Ukrainian]);
        Assert.Same(fonts.defaultFont, fonts.LanguageMaps[Language.Farsi]);
    }

    [Fact]
    public void Obsolete_localization_table_returns_UNAVAILABLE_instead_of_a_text()
    {
        using var game = new SteppedGame();
        // The first and last IDs are fixed at 0 and 1749, and the map has 1750 entries, one for
        // each number in this range. Inserting or removing an ID makes this fail.
        Assert.Equal((0, 1749, 1750),
            ((int)LocalizationID.EMPTY, (int)LocalizationID.MENUITEM_MIRRORCONTROLS, LocalizationIdUtility.MAP.Count));
        Assert.Equal(Enumerable.Repeat("UNAVAILABLE", 19), Locale.Instance.GetForAllLanguages(LocalizationID.ACTION_USE));
        Assert.Equal(103, Locale.Instance.GetUsedCharacters().Length);
        // Asking for a Boolean yields false and writes the only log entry of this test, so the
        // lookups above must not log anything.
        Assert.False(LocalizationManager.GetBool(LocalizationID.ACTION_USE));
        Assert.StartsWith("[Locale] No Boolean available for \"ACTION_USE\"", game.Log.Single().Message);
    }

    /// <summary>
    /// Selects a language and runs frames until it is active. No further frames are run, because all texts must have changed in the same
    /// frame as the language.
    /// </summary>
    private static void ChooseAndWait(SteppedGame game, Language language)
    {
        Choose(language);
        // The limit of 20 frames keeps a language that never becomes active from blocking the test
        // run; the caller's assertions fail instead.
        for (var frames = 0; frames < 20 && LocalizationManager.Language != language; frames++) game.StepFrames(1);
    }

    /// <summary>
    /// Sets the option and saves it, but runs no frames, so that a test can make several choices
    /// within one frame.
    /// </summary>
    private static void Choose(Language language)
    {
        SaveManager.Configuration.Language.Value = language;
        SaveManager.Configuration.Language.Save();
    }
}
