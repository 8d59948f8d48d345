/*
 * Checks the parser and the writer of INI files, first line by line, then as a round trip through
 * text, and finally with invalid input. SetKey refuses what can't be stored and returns false,
 * while ParseINI logs a bad line and goes on. The tests that look at this log need a SteppedGame.
 */
using System.IO;
using QuenbyCore.Persistence;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Startup;

public sealed class INITests
{
    /// <summary>
    /// A comment sign counts after a space, so "a#b" stays whole, and the space before the comment
    /// remains part of the value. An empty section name or value is an error.
    /// </summary>
    [Theory]
    [InlineData("Brightness = 0.5", INI.LineType.Key, "Brightness", "0.5")]
    [InlineData("  Language=English ; note", INI.LineType.Key, "Language", "English ")]
    [InlineData("Url = a#b", INI.LineType.Key, "Url", "a#b")]
    [InlineData("Some_Key2 = -1", INI.LineType.Key, "Some_Key2", "-1")]
    [InlineData("Data = {} # {}", INI.LineType.Key, "Data", "{} ")]
    [InlineData(" [ Audio ] ; loud", INI.LineType.Section, "Audio", null)]
    [InlineData("[]", INI.LineType.Error, null, null)]
    [InlineData("[Audio] x", INI.LineType.Error, null, null)]
    [InlineData("Name =", INI.LineType.Error, null, null)]
    [InlineData("Name", INI.LineType.Error, null, null)]
    [InlineData("# Name = 1", INI.LineType.Whitespace, null, null)]
    [InlineData("   ", INI.LineType.Whitespace, null, null)]
    public void Keys_and_sections_of_an_INI_file_are_recognised(string line, INI.LineType type, string? name, string? value)
    {
        Assert.Equal(type, INI.TryParseLine(line, out var foundName, out var foundValue, out var section));
        // The expected name stands for a key or a section, depending on the type of the line.
        Assert.Equal((name, value), (foundName ?? section, foundValue));
    }

    /// <summary>
    /// Written as they are, these values would lose text at a comment sign, their outer spaces or
    /// quotes, or be split, since StringReader also ends a line at a carriage return.
    /// </summary>
    [Theory]
    [InlineData("-1")]
    [InlineData("a#b")]
    [InlineData("a # b")]
    [InlineData("; x")]
    [InlineData("  {\"a\": \"b\"} ")]
    [InlineData("\"quoted\"")]
    [InlineData("half\rway\r")]
    public void Values_written_to_an_INI_file_are_read_unchanged(string value)
    {
        using var game = new SteppedGame();
        var written = new INI();
        Assert.True(written.SetKey("Key_1", value));
        Assert.True(written.SetKey("Key", value, "My Section"));
        var read = new INI();
        read.ParseINI(new StringReader(written.ToINIString()));
        Assert.True(read.TryGetValue("Key_1", out var global) && read.TryGetValue("Key", "My Section", out var inSection)
            && global == inSection);
        Assert.Equal(value, global);
        // An empty log proves that no written line was rejected by the parser.
        Assert.Empty(game.Log);
    }

    [Fact]
    public void Invalid_INI_keys_and_values_are_rejected()
    {
        using var game = new SteppedGame();
        var settings = new INI();
        // Refused are a space or line break in the key, even at its end, an empty value, and a
        // line break in the value.
        Assert.False(settings.SetKey("a b", "1") || settings.SetKey("a\n", "1") || settings.SetKey("a", "")
            || settings.SetKey("a", "1\n2"));
        settings.ParseINI(new StringReader("?\nGood = 1"));
        // The key after the bad line must still be read.
        Assert.True(settings.HasKey("Good"));
        Assert.Equal("[INI] Could not parse \"?\"", game.Log[^1].Message);
    }
}
