using System;
using System.IO;
using System.Linq;
using Engine;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.State;

public sealed class NamedStreamTests
{
    [Fact]
    public void Text_is_stored_in_a_file_with_the_given_name()
    {
        using var game = new SteppedGame();
        QuenbyCore.LegacyManagers.ThreadManager.EnsureExistence();
        var folder = game.Host.DataFolder;
        var files = new FileSystemPathNamedStreamPersistence(folder);
        Assert.True(files.WriteString("Notes/Today.txt", "grüß Gott"));
        Assert.Equal([0xEF, 0xBB, 0xBF], File.ReadAllBytes(Path.Combine(folder, "notes", "today.txt")).Take(3));
        Assert.Equal("grüß Gott", files.ReadString("notes/today.txt"));
        Assert.False(files.WriteBytes("Notes/Today.txt", [1], overwrite: false));
        Assert.True(files.WriteBytes("Notes/Today.txt", [1]));
        Assert.Equal([1], files.ReadBytes("Notes/Today.txt"));

        var name = files.WriteJsonObject(new Note { text = "hello" }, "note-");
        Assert.Equal("hello", files.ReadJsonObject<Note>(name!)!.text);
        Assert.Equal(name, Assert.Single(files.TryGetIdentifiers(null, ".json", StringComparison.Ordinal)!));
        Assert.True(files.TryDelete(name!));
        Assert.False(files.TryDelete(name!));
        Assert.Null(files.ReadString(name!));
        Assert.Equal(2, game.Log.Count(entry => entry.Level == LogLevel.Error));
    }

    [Theory]
    [InlineData("plain/$path$$")]
    [InlineData("with\0zero")]
    public void Path_is_unchanged_after_escaping_and_unescaping(string path)
    {
        var escaped = FileSystemNamedStreamPersistence.EscapePath(path);
        Assert.DoesNotContain('\0', escaped);
        Assert.Equal(path, FileSystemNamedStreamPersistence.UnescapePath(escaped));
    }

    [Serializable]
    private sealed class Note
    {
        public string text = "";
    }
}
