using System;
using System.Collections.Generic;
using System.Globalization;
using Engine;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Startup;

public sealed class SettingsTests
{
    [Fact]
    public void Settings_are_restored_even_if_the_system_language_uses_decimal_commas()
    {
        var culture = CultureInfo.CurrentCulture;
        using var game = new SteppedGame();
        try
        {
            CultureInfo.CurrentCulture = new CultureInfo("de-DE");
            var options = new Options();
            options.Volume.Value = 0.5f;
            options.Subtitles.Value = true;
            options.Quality.Value = 3;
            options.Day.Value = DayOfWeek.Friday;
            options.Name.Value = "Ä b";
            options.Window.Value = new Window { width = 800, title = "x" };
            foreach (var option in options.All) option.Save();

            // Simulates a restart of the game on the same machine.
            GameLoop.Begin(game.Host);
            var next = new Options();
            Assert.Equal((0.5f, true, 3, DayOfWeek.Friday, "Ä b"),
                (next.Volume.Value, next.Subtitles.Value, next.Quality.Value, next.Day.Value, next.Name.Value));
            Assert.Equal((800, "x"), (next.Window.Value.width, next.Window.Value.title));
            Assert.Equal("0.5", Preferences.GetText("Roaming/Volume"));
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
    }

    [Fact]
    public void Settings_are_stored_with_at_most_two_decimal_places()
    {
        using var game = new SteppedGame();
        var storage = new PreferencesStorage(DataLocality.Local);
        string Stored(float value)
        {
            new ValueStore<float>("Number", storage) { Value = value }.Save();
            return storage.GetString("Number")!;
        }

        Assert.Equal(["0.53", "0.52", "0.25", "-1.5"], [Stored(0.537f), Stored(0.53f), Stored(0.25f), Stored(-1.509f)]);
    }

    [Fact]
    public void Unchanged_setting_adopts_a_new_default_value()
    {
        using var game = new SteppedGame();
        var storage = new PreferencesStorage(DataLocality.Local);
        var quality = new ValueStore<int>("Quality", 2, storage, writeDefaults: false) { Value = 3 };
        quality.Save();
        Assert.Equal(["Quality"], storage.GetKeys());
        quality.ResetToDefaultValue(save: true);
        Assert.Empty(storage.GetKeys());
        Assert.Equal(5, new ValueStore<int>("Quality", 5, storage).Value);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Changing_or_saving_a_setting_raises_an_event()
    {
        using var game = new SteppedGame();
        var heard = new List<string>();
        IValueStore store = new ValueStore<int>("Number", 1, SessionStorage.Instance);
        ((ValueStore<int>)store).OnValueChanged += value => heard.Add($"changed {value}");
        ((ValueStore<int>)store).OnValueSaved += value => heard.Add($"saved {value}");
        store.OnValueChangedOrSaved += () => heard.Add("either");
        Assert.True(store.SetValueAsObject(1));
        Assert.False(store.SetValueAsObject("2"));
        Assert.False(store.SetValueAsObject(null));
        Assert.True(store.SetValueAsObject(2));
        Assert.True(store.DiffersFromSavedValue);
        store.Save();
        Assert.False(store.DiffersFromSavedValue);
        Assert.Equal(["changed 2", "either", "saved 2", "either"], heard);
        Assert.Equal("[Number] [Value: 2] [Default: 1]", store.ToString());
    }

    [Fact]
    public void Setting_counts_as_unsaved_after_a_failed_save()
    {
        using var game = new SteppedGame();
        var store = new ValueStore<int>("Number", new RemoteSettingsStorage()) { Value = 4 };
        store.Save();
        Assert.True(store.DiffersFromSavedValue);
        Assert.Contains(game.Log, entry => entry.Message == "The setting Number could not be saved.");
    }

    [Fact]
    public void Deleting_all_settings_does_not_delete_saved_games()
    {
        using var game = new SteppedGame();
        Preferences.SetText("SaveGame", "precious");
        var roaming = new PreferencesStorage(DataLocality.Roaming);
        new PreferencesStorage(DataLocality.Local).SetInt("Other", 1);
        roaming.SetString("VolumeMaster", "1");
        roaming.SetString("Volume", "1");
        Assert.Equal("___VolumeMaster___Volume", Preferences.GetText("Roaming/__KEYS"));
        Assert.True(roaming.TryDeleteKey("Volume"));
        Assert.Equal(["VolumeMaster"], roaming.GetKeys());
        Assert.True(roaming.DeleteAll());
        Assert.False(roaming.HasKey("VolumeMaster"));
        Assert.Equal(("precious", 1),
            (Preferences.GetText("SaveGame"), new ValueStore<int>("Other", new PreferencesStorage(DataLocality.Local)).Value));
    }

    [Theory]
    [InlineData("1", true, true)]
    [InlineData(" 7 ", true, true)]
    [InlineData("0", true, false)]
    [InlineData("True", false, false)]
    [InlineData(null, false, false)]
    public void Boolean_setting_stored_as_anything_but_a_number_is_rejected(string? text, bool found, bool expected)
    {
        using var game = new SteppedGame();
        if (text is not null) SessionStorage.Instance.SetString("Flag", text);
        Assert.Equal((found, expected), (SessionStorage.Instance.TryGetBool("Flag", out var value), value));
    }

    private sealed class Options
    {
        private static readonly Storage Storage = new PreferencesStorage(DataLocality.Roaming);
        public ValueStore<float> Volume { get; } = new("Volume", 1f, Storage);
        public ValueStore<bool> Subtitles { get; } = new("Subtitles", Storage);
        public ValueStore<int> Quality { get; } = new("Quality", 2, Storage);
        public ValueStore<DayOfWeek> Day { get; } = new("Day", Storage);
        public ValueStore<string> Name { get; } = new("Name", "", Storage);
        public ValueStore<Window> Window { get; } = new("Window", new Window(), Storage);
        public IEnumerable<IValueStore> All => [Volume, Subtitles, Quality, Day, Name, Window];
    }

    [Serializable]
    public sealed class Window
    {
        public int width = 1;
        public string title = "";
    }
}
