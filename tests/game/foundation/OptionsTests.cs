/*
 * Checks how options are found, stored, restored and preset, and how the first language and the
 * native resolution are chosen. A restart is simulated either by creating a new
 * VimbrelConfiguration, which reads what the previous one saved, or by starting the game again and
 * fetching SaveManager.Configuration anew. Values must be saved explicitly to survive this. The
 * remaining tests call static helpers with prepared input and need no running game.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;
using Version = QuenbyCore.Versioning.Version;

namespace Vimbrel.Tests;

public sealed class OptionsTests
{
    [Fact]
    public void Options_are_restored_after_a_restart()
    {
        using var game = new SteppedGame();
        var options = SaveManager.Configuration;
        // The name is found regardless of case, but it must be complete, and the requested type
        // must match: Language is no float option, and "Bloo" is only the start of a name.
        Assert.Same(options.Bloom, options.GetConfig<bool>("bloom"));
        Assert.Null(options.GetConfig<float>("Language"));
        Assert.Null(options.GetConfig("Bloo"));

        options.VibrationLevel.Value = 0.555f;
        options.Language.Value = Language.Farsi;
        options.CheatPiper.Value = true;
        // The quality is saved without having been changed, which must not count as a saved value
        // below. CheatPiper is changed but not saved, so it is false again after the restart.
        foreach (var option in (IValueStore[])[options.VibrationLevel, options.Language, options.GraphicsQuality]) option.Save();
        var next = new VimbrelConfiguration();
        // The vibration level is stored less precisely than it was set: 0.555 comes back as 0.55.
        Assert.Equal((0.55f, Language.Farsi, false), (next.VibrationLevel.Value, next.Language.Value, next.CheatPiper.Value));

        // A new default quality must only replace a value that the player hasn't saved.
        Assert.False(next.GraphicsQuality.HasSavedValue);
        next.GraphicsQuality.Value = 1f;
        // The same call is made twice with a quality of 1. It raises the value to 2 while nothing
        // is saved, and leaves it alone once the player has saved 1.
        next.RemoteSettingsUpdated(true, true, 200);
        Assert.Equal(2f, next.GraphicsQuality.Value);
        next.GraphicsQuality.Value = 1f;
        next.GraphicsQuality.Save();
        next.RemoteSettingsUpdated(true, true, 200);
        Assert.Equal(1f, next.GraphicsQuality.Value);
    }

    /// <summary>
    /// A backup program or a virus scanner can lock the options file when the game starts. The saved options must then be loaded later, not
    /// overwritten.
    /// </summary>
    [Fact]
    public void Options_file_locked_by_another_program_is_loaded_later()
    {
        using var game = new SteppedGame();
        var options = SaveManager.Configuration;
        (options.VolumeMusic.Value, options.VolumeSFX.Value, options.Language.Value) = (0.2f, 0.3f, Language.Farsi);
        foreach (var option in (IValueStore[])[options.VolumeMusic, options.VolumeSFX, options.Language]) option.Save();
        game.StepFrames(1);
        var languages = new List<Language>();
        using (game.BeginWithHeldPreferences())
        {
            // The game has started anew, so the options must be fetched again; the earlier object
            // belongs to the previous run.
            options = SaveManager.Configuration;
            options.Language.OnValueSaved += languages.Add;
            // The stored 0.2 can't be read yet, so the default of 1 is in use.
            Assert.Equal(1f, options.VolumeMusic.Value);
            options.VolumeSFX.Value = 0.5f;
            // The menu saves all options of a page at once, not only changed ones.
            foreach (var option in (IValueStore[])[options.VolumeMusic, options.VolumeSFX]) option.Save();
            game.StepFrames(2);
        }

        Assert.True(Preferences.AreKnown());
        game.StepFrames(2);
        // Once the file can be read, the stored music volume replaces the default, although that
        // default was saved in the meantime. The sound volume was really changed, so 0.5 wins over
        // the stored 0.3. The language arrives late, and its listener must hear of it exactly
        // once.
        Assert.Equal((0.2f, 0.5f, Language.Farsi), (options.VolumeMusic.Value, options.VolumeSFX.Value, Assert.Single(languages)));

        // Another start shows that the merged values were written to the file and not only held in
        // memory.
        GameLoop.Begin(game.Host);
        options = SaveManager.Configuration;
        Assert.Equal((0.2f, 0.5f, Language.Farsi), (options.VolumeMusic.Value, options.VolumeSFX.Value, options.Language.Value));
        Assert.Contains(nameof(options.Language), PersistenceManager.RoamingStorage.GetKeys());
    }

    [Theory]
    [InlineData("CheatsTeleport")]
    [InlineData("CheatItemsActive")]
    [InlineData("CheatPiper")]
    [InlineData("CheatInvulnerability")]
    [InlineData("CheatPerformanceMonitor")]
    public void Cheat_options_are_never_stored(string name)
    {
        using var game = new SteppedGame();
        var cheat = SaveManager.Configuration.GetConfig<bool>(name)!;
        cheat.Value = true;
        cheat.Save();
        // Neither storage may contain the key, even though Save was called on a changed value.
        Assert.False(PersistenceManager.LocalStorage.HasKey(name) || PersistenceManager.RoamingStorage.HasKey(name));
    }

    [Theory]
    [InlineData("vorlip", true, Language.ChineseSimplified, true)]
    [InlineData("LowViolence", true, Language.English, true)]
    [InlineData("LowViolence", false, Language.English, false)]
    public void Options_can_be_preset_in_the_build_or_on_the_command_line(string key, bool value, Language language, bool isLowViolence)
    {
        using var game = new SteppedGame();
        // The arguments and the version record must be in place before the configuration is
        // created, because it takes its presets from them.
        game.Host.Arguments = ["vimbrel", "-PerfMon"];
        var metadata = new Metadata();
        metadata.Lookup[key] = MetadataBase.Data.Of(value);
        var record = new Version();
        record.SetVersion(null, null, null, null, null, null, null, null, null, default, "host", metadata);
        Resources.Provide(Version.VERSION_RESOURCE_PATH, record);
        var options = new VimbrelConfiguration();
        // The performance monitor is expected in all rows, since the command line is the same for
        // them. The metadata key decides only the other two values.
        Assert.Equal((language, isLowViolence, true),
            (options.Language.Value, options.LowViolence.Value, options.CheatPerformanceMonitor.Value));
    }

    [Theory]
    [InlineData("da-DK", Language.English)]
    [InlineData("pt-BR", Language.Portuguese)]
    [InlineData("uk-UA", Language.Ukrainian)]
    [InlineData("zh-CN", Language.ChineseSimplified)]
    [InlineData("zh-TW", Language.ChineseTraditional)]
    [InlineData("fa-IR", Language.Farsi)]
    [InlineData("ms-MY", Language.Malay)]
    [InlineData("", Language.English)]
    public void Game_starts_in_the_language_of_the_device(string locale, Language expected)
    {
        // The parent of a regional culture is its neutral language, so pt-BR becomes "Portuguese".
        // The locale is passed along as well.
        var language = CultureInfo.GetCultureInfo(locale).Parent.EnglishName;
        Assert.Equal(expected, VimbrelConfiguration.GetLanguage(language, locale));
        Assert.Equal(locale.StartsWith("zh", StringComparison.Ordinal), CultureUtility.IsOriental(language));
    }

    /// <summary>
    /// Spaces around the numbers are ignored. If a part is missing or isn't a number, the whole
    /// result is zero: "1920,wide,60" doesn't keep its two valid numbers.
    /// </summary>
    [Theory]
    [InlineData(" 1920, 1080 ,60 ", 1920, 1080, 60)]
    [InlineData("1920,1080", 0, 0, 0)]
    [InlineData("1920,wide,60", 0, 0, 0)]
    [InlineData(null, 0, 0, 0)]
    public void Stored_screen_resolution_is_parsed(string? text, int width, int height, int rate) =>
        Assert.Equal(new DisplayMode(width, height, rate), ResolutionWrapper.FromString(text));

    [Fact]
    public void Display_mode_with_the_highest_resolution_counts_as_native()
    {
        DisplayMode[] modes = [new(1920, 1080, 60), new(1280, 1440, 144), new(1920, 1080, 50)];
        // The number of pixels decides: 1920 × 1080 is 2,073,600, while 1280 × 1440 is only
        // 1,843,200, despite its greater height and refresh rate. Between equal sizes, 60 Hz beats
        // 50 Hz.
        Assert.Equal("1920,1080,60", new ResolutionWrapper(VimbrelConfiguration.GetNativeResolution(modes, default)).ToString());
        // Without any modes, the second argument is returned.
        Assert.Equal(modes[1], VimbrelConfiguration.GetNativeResolution([], modes[1]));
    }
}
