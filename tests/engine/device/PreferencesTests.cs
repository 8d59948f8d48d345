using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

public sealed class PreferencesTests
{
    [Fact]
    public void Preferences_are_still_available_after_a_restart()
    {
        using var game = new SteppedGame();
        var save = new string('ß', 3_000_000);
        Preferences.SetText("autosave", save);
        Preferences.SetText("empty", "");
        Preferences.SetInt("launches", -7);
        Preferences.SetInt("gone", 1);
        Preferences.Delete("gone");

        void Look()
        {
            Assert.Equal(save, Preferences.GetText("autosave"));
            Assert.Equal("", Preferences.GetText("empty", "default"));
            Assert.Equal(-7, Preferences.GetInt("launches"));
            Assert.False(Preferences.Has("gone"));
            // A value of another type counts as missing.
            Assert.Equal("default", Preferences.GetText("launches", "default"));
            Assert.Equal(5, Preferences.GetInt("autosave", 5));
        }

        Look();
        Preferences.Flush();
        GameLoop.Begin(game.Host);
        Look();
    }

    [Fact]
    public void Missing_data_folder_is_created_when_preferences_are_saved()
    {
        using var game = new SteppedGame();
        Preferences.SetInt("launches", 1);
        Directory.Delete(game.Host.DataFolder, recursive: true);
        Preferences.Flush();
        GameLoop.Begin(game.Host);
        Assert.Equal(1, Preferences.GetInt("launches"));
    }

    [Fact]
    public void Preferences_saved_by_two_running_copies_of_the_game_are_merged()
    {
        using var game = new SteppedGame();
        Preferences.SetText("both", "first");
        Preferences.SetText("gone", "soon");
        Preferences.Flush();

        var other = new PreferencesFile(Path.Combine(game.Host.DataFolder, "preferences"));
        var values = other.Read();
        values["both"] = new PreferenceValue("second", 0);
        values["save"] = new PreferenceValue("precious", 0);
        other.Write(values);

        Preferences.Delete("gone");
        Preferences.SetInt("mine", 1);
        Preferences.Flush();
        Assert.Equal(("second", "precious"), (Preferences.GetText("both"), Preferences.GetText("save")));
        Assert.Equal(["both", "mine", "save"], other.Read().Keys.Order());
    }

    [Fact]
    public void Previous_preferences_are_kept_if_the_disk_is_full()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "values");
        var old = Values("old");
        new PreferencesFile(path).Write(old);

        var size = (int)new FileInfo(path).Length;
        for (var room = 0; room < size; room++)
        {
            var full = new PreferencesFile(path, name => new FullDisk(name, room));
            Assert.Throws<IOException>(() => full.Write(Values("new")));
            Assert.Equal(old, new PreferencesFile(path).Read());
        }

        Assert.Equal([path, path + ".backup"], Directory.GetFiles(game.Host.DataFolder).Order());

        new PreferencesFile(path).Write(Values("new"));
        Assert.Equal(Values("new"), new PreferencesFile(path).Read());
    }

    [Fact]
    public void Damaged_preferences_file_is_renamed_and_its_backup_is_read()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "values");
        new PreferencesFile(path).Write(Values("good"));
        var whole = File.ReadAllBytes(path);

        byte[][] damages = [[], "no preferences at all, but long enough"u8.ToArray(), whole[..^1], [.. whole, 0],
            [.. whole[..30], (byte)~whole[30], .. whole[31..]]];
        foreach (var damaged in damages)
        {
            File.WriteAllBytes(path, damaged);
            var file = new PreferencesFile(path);
            Assert.Equal(Values("good"), file.Read());
            // The backup is still available if the game ends before it writes the file again.
            Assert.Equal(Values("good"), new PreferencesFile(path).Read());
            file.Write(Values("next"));
            Assert.Equal(Values("next"), file.Read());
        }

        File.Delete(path);
        File.WriteAllBytes(path + ".backup", []);
        Assert.Empty(new PreferencesFile(path).Read());
        damages = [.. damages, []];
        Assert.Equal(damages.Length, game.Log.Count(entry => entry.Level == LogLevel.Error));
        Assert.Equal(damages.Select(Convert.ToHexString).Order(),
            Directory.GetFiles(game.Host.DataFolder, "values.unreadable-*").Select(File.ReadAllBytes).Select(Convert.ToHexString).Order());
    }

    [Fact]
    public void Backup_of_the_preferences_is_renewed_after_some_minutes()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "values");
        var (backup, isFull) = (path + ".backup", false);
        var file = new PreferencesFile(path, name => isFull && name.StartsWith(backup, StringComparison.Ordinal)
            ? throw new IOException("The disk is full.") : File.Create(name));
        void Expect(string generation) => Assert.Equal(Values(generation), new PreferencesFile(backup).Read());

        file.Write(Values("first"));
        file.Write(Values("second"));
        Expect("first");
        File.SetLastWriteTimeUtc(backup, DateTime.UtcNow.AddMinutes(-6.0));
        isFull = true;
        file.Write(Values("third"));
        Assert.Equal(Values("third"), new PreferencesFile(path).Read());
        Expect("first");
        isFull = false;
        file.Write(Values("fourth"));
        Expect("fourth");
    }

    [Fact]
    public void Saving_preferences_is_retried_while_another_program_locks_the_file()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "values");
        new PreferencesFile(path).Write(Values("old"));
        var refusals = 0;
        var file = new PreferencesFile(path,
            open: name => refusals++ % 5 < 4 ? throw new IOException("This is a test exception.") : File.OpenRead(name),
            move: (from, to) =>
            {
                if (refusals++ % 5 < 4) throw new UnauthorizedAccessException("This is a test exception.");
                File.Move(from, to, overwrite: true);
            });
        Assert.Equal(Values("old"), file.Read());
        file.Write(Values("new"));
        Assert.Equal(10, refusals);
        Assert.Equal(Values("new"), new PreferencesFile(path).Read());
        Assert.Equal([path, path + ".backup"], Directory.GetFiles(game.Host.DataFolder).Order());
    }

    [Fact]
    public void Backup_is_also_read_if_the_damaged_file_was_locked_at_the_start()
    {
        using var game = new SteppedGame();
        Preferences.SetText("save", "precious");
        Preferences.Flush();
        var path = Path.Combine(game.Host.DataFolder, "preferences");
        File.WriteAllBytes(path, new byte[100]);
        GameLoop.Begin(game.Host);
        WholeFile.Patience = 0.05;
        using (new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None)) Preferences.SetInt("launches", 1);
        Preferences.Flush();
        GameLoop.Begin(game.Host);
        Assert.Equal(("precious", 1), (Preferences.GetText("save"), Preferences.GetInt("launches")));
    }

    [Fact]
    public void Backup_is_also_read_if_the_disk_cannot_read_a_part_of_the_file()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "values");
        new PreferencesFile(path).Write(Values("good"));
        WholeFile.Patience = 0.05;
        var file = new PreferencesFile(path, open: name => name == path && File.Exists(path) ? new DamagedDisk() : File.OpenRead(name));
        Assert.Equal(Values("good"), file.Read());
        file.Write(Values("next"));
        Assert.Equal(Values("next"), new PreferencesFile(path).Read());
    }

    /// <summary>With a loose cable, for example, the disk may be able to read both files again later.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Preferences_are_kept_while_the_disk_cannot_read_them_or_their_backup(bool isBackupDamaged)
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "values");
        new PreferencesFile(path).Write(Values("old"));
        new PreferencesFile(path).Write(Values("new"));
        if (isBackupDamaged) File.WriteAllBytes(path + ".backup", new byte[100]);
        WholeFile.Patience = 0.01;
        var isBroken = true;
        var file = new PreferencesFile(path,
            open: name => isBroken && (name == path || !isBackupDamaged) ? new DamagedDisk() : File.OpenRead(name));
        Assert.Throws<IOException>(file.Read);
        isBroken = false;
        Assert.Equal(Values("new"), file.ReadNews());
    }

    /// <summary>The disk may never be able to read the old game again. Without this, the player would also lose each new one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void New_game_can_be_saved_if_the_disk_cannot_read_the_old_one(bool hasBackup)
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "values");
        new PreferencesFile(path).Write(Values("old"));
        if (!hasBackup) File.Delete(path + ".backup");
        WholeFile.Patience = 0.01;
        var file = new PreferencesFile(path, open: name => File.Exists(name) ? new DamagedDisk() : File.OpenRead(name));
        Assert.Throws<IOException>(file.Read);
        Assert.Null(file.ReadNews(replacesUnreadable: true));
        file.Write(Values("new"));
        Assert.Equal(Values("new"), new PreferencesFile(path).Read());
        Assert.Equal(Values("old"), new PreferencesFile(path + ".unreadable-1").Read());
    }

    [Fact]
    public void Preferences_file_that_cannot_be_read_is_not_overwritten()
    {
        using var game = new SteppedGame();
        Preferences.SetText("save", "precious");
        Preferences.Flush();
        GameLoop.Begin(game.Host);
        WholeFile.Patience = 0.05;
        using (new FileStream(Path.Combine(game.Host.DataFolder, "preferences"), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.False(Preferences.Has("save"));
            Preferences.SetInt("launches", 1);
            Assert.Throws<IOException>(Preferences.Flush);
            Assert.False(Preferences.AreKnown());
        }

        Assert.True(Preferences.AreKnown());
        Preferences.Flush();
        GameLoop.Begin(game.Host);
        Assert.Equal(("precious", 1), (Preferences.GetText("save"), Preferences.GetInt("launches")));
    }

    [Fact]
    public void Preferences_are_awaited_if_their_disk_is_unplugged_before_they_could_be_read()
    {
        using var game = new SteppedGame();
        Preferences.SetText("save", "precious");
        Preferences.Flush();
        using (game.BeginWithHeldPreferences()) Assert.True(Preferences.AreMissing);
        var (folder, elsewhere) = (game.Host.DataFolder, game.Host.DataFolder + "-unplugged");
        Directory.Move(folder, elsewhere);
        Preferences.SetInt("launches", 1);
        // This creates the folder again, as in an empty mount point.
        Assert.ThrowsAny<IOException>(Preferences.Flush);
        Assert.False(Preferences.AreKnown());
        Directory.Delete(folder, recursive: true);
        Directory.Move(elsewhere, folder);
        Assert.True(Preferences.AreKnown());
        Assert.Equal(("precious", 1), (Preferences.GetText("save"), Preferences.GetInt("launches")));
    }

    /// <summary>When a disk is unplugged, it first reports errors. A moment later, its files are missing.</summary>
    [Fact]
    public void Preferences_are_awaited_if_their_disk_is_unplugged_while_they_are_being_read()
    {
        using var game = new SteppedGame();
        var path = Path.Combine(game.Host.DataFolder, "values");
        new PreferencesFile(path).Write(Values("old"));
        var (attempts, isUnplugged) = (0, true);
        var file = new PreferencesFile(path, open: name => !isUnplugged ? File.OpenRead(name)
            : attempts++ == 0 ? new DamagedDisk() : throw new FileNotFoundException());
        Assert.Throws<FileNotFoundException>(file.Read);
        isUnplugged = false;
        Assert.Equal(Values("old"), file.ReadNews());
    }

    private static Dictionary<string, PreferenceValue> Values(string generation) => new()
    {
        ["name"] = new PreferenceValue(generation, 0),
        ["count"] = new PreferenceValue(null, generation.Length),
        ["save"] = new PreferenceValue(string.Concat(Enumerable.Repeat(generation, 20)), 0),
    };

    /// <summary>A file whose content the disk can't read.</summary>
    private sealed class DamagedDisk() : MemoryStream(new byte[100])
    {
        public override int Read(Span<byte> buffer) => throw new IOException("Input/output error", 5);
    }

    /// <summary>A file on a disk that has only the given number of bytes left.</summary>
    private sealed class FullDisk(string name, int room) : MemoryStream
    {
        public override void Write(byte[] buffer, int offset, int count)
        {
            File.WriteAllBytes(name, buffer.AsSpan(offset, Math.Min(room, count)));
            if (count > room) throw new IOException("The disk is full.");
        }
    }
}
