using System;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.State;

public sealed class SaveGameTests
{
    private static readonly byte[] Played = [1, 2, 3, 200];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Saved_game_is_loaded_unchanged(bool compressed)
    {
        using var game = new SteppedGame();
        SaveData store = compressed ? new PreferencesCompressedSaveData("Vimbrel", 7) : new PreferencesSaveData("Vimbrel", 7);
        Assert.True(store.SaveOverwriteAsync(MakeStream([9])).Result);
        Assert.True(store.SaveOverwriteAsync(MakeStream(Played)).Result);

        SaveData next = compressed ? new PreferencesCompressedSaveData("Vimbrel", 8) : new PreferencesSaveData("Vimbrel", 8);
        Assert.Equal(Played, next.LoadAsync().Result!.ToArray());
        Assert.Null(next.LoadAsync("other").Result);
        var header = next.GetHeadersAsync().Result!.Single();
        Assert.Equal(("autosave", "autosave", "Vimbrel", "default_user", 7, ""),
            (header.Identifier, header.Name, header.GameName, header.User, header.Version, header.Description));
    }

    [Fact]
    public void Stored_format_of_a_saved_game_has_not_changed()
    {
        using var game = new SteppedGame();
        var header = new SaveDataHeader("one", "One", "Game", "default_user", 7, "", new DateTime(2026, 1, 2));
        Assert.True(new PreferencesSaveData("Game", 7).SaveOverwriteAsync(header, MakeStream([.. "card"u8])).Result);
        Assert.Equal("Y2FyZA==", Preferences.GetText("one"));
        Assert.Equal("AQAAAANvbmUDT25lBEdhbWUMZGVmYXVsdF91c2VyBwAAAAAAwGHfkUneCA==", Preferences.GetText("SaveDataHeaders"));
    }

    [Fact]
    public void Reason_for_a_failed_save_is_reported_until_a_save_succeeds()
    {
        using var game = new SteppedGame();
        var store = new PreferencesSaveData("Vimbrel", 7);
        var obstacle = Directory.CreateDirectory(Path.Combine(game.Host.DataFolder, "preferences.lock"));
        Assert.False(store.SaveOverwriteAsync(MakeStream(Played)).Result);
        Assert.Contains(obstacle.FullName, store.WriteError);
        obstacle.Delete();
        Assert.True(store.SaveOverwriteAsync(MakeStream(Played)).Result);
        Assert.Null(store.WriteError);
    }

    [Fact]
    public void Game_continues_while_a_save_is_being_written()
    {
        using var game = new SteppedGame();
        var store = PersistenceManager.SaveData.Result!;
        var saving = store.SaveNewAsync(MakeStream(Played), user: "Ada");
        game.StepUntil(() => saving.IsCompleted);
        Assert.True(saving.Result);
        var header = store.GetHeadersAsync("Ada").Result!.Single();
        Assert.Equal(header.Identifier, header.Name);
        Assert.Equal(Played, store.LoadAsync(header.Identifier!).Result!.ToArray());
    }

    [Fact]
    public void Deleting_the_saves_of_one_user_does_not_affect_other_users()
    {
        using var game = new SteppedGame();
        var store = new PreferencesSaveData("Vimbrel", 1);
        store.SaveOverwriteAsync(MakeStream([1]), "mine");
        store.SaveOverwriteAsync(MakeStream(Played), "hers", user: "Ada");
        // Deletes through a store that hasn't read the existing saves yet.
        Assert.True(PersistenceManager.DeleteAllSaveData().Result);
        PersistenceManager.UnloadSaveData();
        var after = PersistenceManager.SaveData.Result!;
        Assert.False(after.ExistsAsync("mine").Result);
        Assert.False(Preferences.Has("mine"));
        Assert.Equal(Played, after.LoadAsync("hers").Result!.ToArray());
    }

    [Fact]
    public void Damaged_entry_in_the_list_of_saves_does_not_hide_other_saves()
    {
        using var game = new SteppedGame();
        var table = new MemoryStream();
        var writer = new BinaryWriter(table);
        writer.Write(int.MaxValue);
        MakeHeader("a", "old").Write(table);
        MakeHeader("b", "other").Write(table);
        MakeHeader("a", "new").Write(table);
        writer.Write([0xFF, 0xFF, 0xFF]);
        Preferences.SetText(PreferencesSaveData.HEADERS, Convert.ToBase64String(table.ToArray()));
        var store = new PreferencesSaveData("Vimbrel", 1);
        Assert.Equal(["new", "other"], store.GetHeadersAsync().Result!.Select(header => header.Name));
        Assert.Single(game.Log, entry => entry.Message == "[PreferencesGameData] Could not load header");
    }

    [Fact]
    public void Unreadable_save_is_copied_before_it_is_overwritten()
    {
        using var game = new SteppedGame();
        new PreferencesSaveData("Vimbrel", 7).SaveOverwriteAsync(MakeStream(Played));
        var kept = Preferences.GetText(SaveData.AUTOSAVE_IDENTIFIER);
        Preferences.SetText(PreferencesSaveData.HEADERS, "nonsense");
        var store = new PreferencesSaveData("Vimbrel", 7);
        Assert.Null(store.GetHeaderAsync(SaveData.AUTOSAVE_IDENTIFIER).Result);
        Assert.True(store.ExistsAsync(SaveData.AUTOSAVE_IDENTIFIER).Result);

        store.SaveOverwriteAsync(MakeStream([9]));
        store.SaveOverwriteAsync(MakeStream([10]));
        Assert.Equal(kept, Preferences.GetText(SaveData.AUTOSAVE_IDENTIFIER + "-unreadable"));
        Assert.Equal([10], store.LoadAsync().Result!.ToArray());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Save_on_a_disk_that_is_connected_later_is_copied_before_it_is_overwritten(bool settingsAreSavedFirst)
    {
        using var game = new SteppedGame();
        new PreferencesSaveData("Vimbrel", 1).SaveOverwriteAsync(MakeStream(Played));
        var kept = Preferences.GetText(SaveData.AUTOSAVE_IDENTIFIER);
        var path = Path.Combine(game.Host.DataFolder, "preferences");
        var disk = File.ReadAllBytes(path);
        File.Delete(path);
        File.Delete(path + ".backup");
        GameLoop.Begin(game.Host);
        var store = new PreferencesSaveData("Vimbrel", 1);
        store.SaveOverwriteAsync(MakeStream([8]));

        File.WriteAllBytes(path, disk);
        if (settingsAreSavedFirst)
        {
            Preferences.SetInt("volume", 3);
            Preferences.Flush();
        }

        store.SaveOverwriteAsync(MakeStream([9]));
        store.SaveOverwriteAsync(MakeStream([10]));
        Assert.Equal([10], store.LoadAsync().Result!.ToArray());
        // The same happens again, but now the other story has only just begun.
        new PreferencesSaveData("Vimbrel", 1).SaveOverwriteAsync(MakeStream([11]));
        Assert.Equal(kept, Preferences.GetText(SaveData.AUTOSAVE_IDENTIFIER + "-unreadable"));
    }

    [Fact]
    public void Failed_save_does_not_damage_the_previous_save()
    {
        using var game = new SteppedGame();
        var store = new PreferencesSaveData("Vimbrel", 1);
        store.SaveOverwriteAsync(MakeHeader("autosave", "good"), MakeStream(Played));
        Assert.False(store.SaveOverwriteAsync(new SaveDataHeader { Identifier = "autosave" }, MakeStream([1])).Result);
        Assert.Equal(Played, store.LoadAsync().Result!.ToArray());
        Assert.Equal("good", store.GetHeaderAsync("autosave").Result!.Name);
    }

    [Fact]
    public void Two_running_copies_of_the_game_cannot_use_the_same_saves()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "preferences");
        var first = new PreferencesSaveData("Vimbrel", 1);
        first.SaveOverwriteAsync(MakeStream(Played));
        var newest = File.ReadAllBytes(path);
        first.SaveOverwriteAsync(MakeStream([1]));
        GameLoop.Begin(game.Host);
        var second = new PreferencesSaveData("Vimbrel", 1);
        using (new FileStream(Path.Combine(game.Host.DataFolder, "games.claim"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            second.GetHeaderAsync(SaveData.AUTOSAVE_IDENTIFIER);
            Assert.True(second.IsHeld && second.IsOpenElsewhere);
            Assert.False(second.SaveOverwriteAsync(MakeStream([2])).Result);
            Assert.False(second.DeleteAsync(SaveData.AUTOSAVE_IDENTIFIER).Result);
            // Simulates that the other running copy of the game saves once more before it quits.
            File.WriteAllBytes(path, newest);
        }

        Assert.NotNull(second.GetHeaderAsync(SaveData.AUTOSAVE_IDENTIFIER).Result);
        Assert.False(second.IsHeld || second.IsOpenElsewhere);
        Assert.Equal(Played, second.LoadAsync().Result!.ToArray());
    }

    /// <summary>
    /// The running game locks a file, so that a second running copy doesn't use the same saves. Locking also fails if a backup program
    /// reads this file or the disk is read-only. This must not be mistaken for a second copy.
    /// </summary>
    [Fact]
    public void Lock_file_opened_by_a_backup_program_does_not_prevent_saving()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "games.claim");
        File.WriteAllBytes(path, []);
        using var reader = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read);
        var store = new PreferencesSaveData("Vimbrel", 1);
        Assert.True(store.SaveOverwriteAsync(MakeStream(Played)).Result);
        Assert.False(store.IsHeld || store.IsOpenElsewhere);
    }

    [Fact]
    public void Save_header_format_has_not_changed()
    {
        var header = new SaveDataHeader("id", "é", "g", "u", 258, "", new DateTime(0x0102030405060708));
        var stream = new MemoryStream();
        header.Write(stream);
        byte[] expected = [2, (byte)'i', (byte)'d', 2, 0xC3, 0xA9, 1, (byte)'g', 1, (byte)'u', 2, 1, 0, 0, 0, 8, 7, 6, 5, 4, 3, 2, 1];
        Assert.Equal(expected, stream.ToArray());

        stream.Position = 0;
        Assert.True(SaveDataHeader.TryRead(stream, out var read));
        Assert.Equal(header.TimeCreated, read.TimeCreated);
        for (var length = 0; length < expected.Length; length++)
        {
            Assert.False(SaveDataHeader.TryRead(new MemoryStream(expected, 0, length), out read));
            Assert.Null(read);
        }

        expected[^1] = 0xFF;
        Assert.False(SaveDataHeader.TryRead(new MemoryStream(expected), out read));
    }

    private static SaveDataHeader MakeHeader(string identifier, string name) =>
        new(identifier, name, "Vimbrel", SaveData.DEFAULT_USER, 1, "");

    private static MemoryStream MakeStream(byte[] bytes)
    {
        var stream = new MemoryStream();
        stream.Write(bytes);
        stream.Position = 0;
        return stream;
    }
}
