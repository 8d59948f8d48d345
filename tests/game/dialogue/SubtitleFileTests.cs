/*
 * Feeds the subtitle parser valid, malformed and randomly damaged text, and tests its helpers for
 * formatting tags and colours. Valid entries are also written out and read back. A rejected text
 * yields null and a chain of log messages, from the exact cause outwards to the entry and its
 * file. Damage repeats this with random edits and checks that result and log agree.
 */
using System;
using System.Linq;
using System.Text;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests.Dialogue;

public sealed class SubtitleFileTests
{
    /// <summary>
    /// Mixes both kinds of line ending, leaves out the end time of the second entry, and has text
    /// after END that must be ignored. The time 0:90:00,000 is valid and means 5400 seconds.
    /// </summary>
    private const string File =
        "1\n00:00:01,500 --> 00:00:03,000\n[RatEvent]\nHELLO\n\n"
        + "2\r\n0:90:00,000\r\n  [SpiderlingEvent]\r\n[ RatEvent]\r\n\r\n\r\nEND\nnotes";

    [Fact]
    public void Texts_and_times_of_a_subtitle_file_are_parsed()
    {
        var entries = Srt.Parser.ReadGroup("Song", File)!.Entries;
        Assert.Equal([(1, 1.5f, 3f), (2, 5400f, null)], entries.Select(static entry => (entry.Index, entry.From, entry.To)));
        Assert.Equal(["HELLO"], entries[0].Strings);
        // Spaces before the bracket are allowed for an event, but a space inside it makes the line
        // ordinary text.
        Assert.Equal(["[ RatEvent]"], entries[1].Strings);
        Assert.Equal([DialogueEvent.SpiderlingEvent], entries[1].Events);
        Assert.True(entries[0].Contains(DialogueEvent.RatEvent) && !entries[1].Contains(DialogueEvent.RatEvent));

        // Written entries must be readable again.
        var copy = Srt.Parser.ReadGroup("Copy", string.Concat(entries.Select(static entry => entry.ToSRTEntry())))!.Entries;
        Assert.Equal(entries.Select(static entry => entry.ToSRTEntry()), copy.Select(static entry => entry.ToSRTEntry()));
        // 90000 seconds are 25 hours, and hours do not roll over into days.
        Assert.StartsWith("7\r\n25:00:00,000\r\n", new Srt.Entry(7, 90000f, null, [], []).ToSRTEntry(), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("", 0)]
    [InlineData(" \n\t\n", 0)]
    [InlineData("END\n1", 0)]
    [InlineData("1\n0:0:1,5\n\n\n", 1)]
    [InlineData("1\n0:0:1,5-->0:0:2,0\nA", 1)]
    [InlineData("1 \n0:0:1,5\nA", null, "Error parsing integer at line: 1", "Error parsing entry line: 1 from Song")]
    [InlineData("\n1\n0:0:1.5\nA", null, "Expected timespan", "Error parsing time range at line: 3",
        "Error parsing entry line: 2 from Song")]
    [InlineData("1\n0:0:1,5 0:0:2,0\nA", null, "Expected -->", "Error parsing time range at line: 2",
        "Error parsing entry line: 1 from Song")]
    [InlineData("1\n0:0:1,5 --> 0:0:2,0 \nA", null, "Error parsing time range at line: 2", "Error parsing entry line: 1 from Song")]
    [InlineData("1\n2147483647:0:0,0\nA", null, "Expected timespan", "Error parsing time range at line: 2",
        "Error parsing entry line: 1 from Song")]
    [InlineData("1\n0:0:1,5", null, "Arguments are out of range.", "Error parsing entry line: 1 from Song")]
    public void Invalid_subtitle_entry_is_reported_with_its_position(string text, int? entries, params string[] messages)
    {
        using var game = new SteppedGame();
        Assert.Equal(entries, Srt.Parser.ReadGroup("Song", text)?.Entries.Count);
        // Compares the complete log in order, so accepted texts must log nothing.
        Assert.Equal(messages, game.Log.Select(static entry => entry.Message));
    }

    [Fact]
    public void Damaged_subtitle_file_never_causes_an_exception() => Damage(4_000);

    [LongFact]
    public void Millions_of_damaged_subtitle_files_cause_no_exception() => Damage(10_000_000);

    [Fact]
    public void Formatting_tags_in_subtitles_are_parsed()
    {
        using var game = new SteppedGame();
        var at = 0;
        bool isBold = false, isItalic = false, isUnderlined = false;
        Color? color = null;
        Assert.True(Srt.Parser.ParseSrtSubStringBeginXml("< font color = \"red\" >x", ref at, out var tag, ref isBold, ref isItalic,
            ref isUnderlined, ref color));
        // The position has moved just behind the closing bracket, to the x at index 22. Spaces
        // within the tag are accepted.
        Assert.Equal((22, "font", new Color(1f, 0f, 0f)), (at, tag, color!.Value));
        Assert.False(Srt.Parser.ParseSrtSubStringBeginXml("<h>", ref at, out _, ref isBold, ref isItalic, ref isUnderlined, ref color));
        at = 1;
        Assert.True(Srt.Parser.ParseSrtSubStringEndXml("x</ b >", ref at, "b"));
        Assert.Equal(7, at);
        // Alpha comes last: hexadecimal 33 is 51, and 51 / 255 is 0.2.
        Assert.Equal(new Color(1f, 128 / 255f, 0f, 0.2f), Srt.Parser.ParseColor("#FF800033"));
        Assert.Empty(game.Log);
        Assert.Null(Srt.Parser.ParseColor("#FF80"));
        // Four digits give no colour at all, whereas seven still give one, although the format is
        // reported.
        Assert.NotNull(Srt.Parser.ParseColor("#FF80001"));
        Assert.Equal(["Could not parse color #FF80", "Color #FF80001 is in an incorrect format"],
            game.Log.Select(static entry => entry.Message));
    }

    private static void Damage(int files)
    {
        // The fixed seed makes a failure repeatable.
        var random = new Random(8101);
        var told = 0;
        EngineLog.Written += Count;
        try
        {
            var text = new StringBuilder();
            for (var i = 0; i < files; i++)
            {
                text.Clear().Append(File);
                // One to four edits per file, since the upper bound is exclusive.
                for (var wounds = random.Next(1, 5); wounds > 0; wounds--)
                {
                    var at = random.Next(text.Length);
                    // Removes at most 8 characters and never reaches past the end. Otherwise one
                    // character is inserted, either any UTF-16 unit, including half of a surrogate
                    // pair, or one from the valid file, which is likelier to disturb its
                    // structure.
                    if (random.Next(3) == 0) text.Remove(at, random.Next(Math.Min(text.Length - at, 9)));
                    else text.Insert(at, random.Next(2) == 0 ? (char)random.Next(0x10000) : File[random.Next(File.Length)]);
                }

                told = 0;
                var group = Srt.Parser.ReadGroup("Song", text.ToString());
                // A rejected file must log exactly one closing message, and an accepted file none.
                Assert.Equal(group is null ? 1 : 0, told);
            }
        }
        finally
        {
            // The event is static, so a handler left behind would go on counting in later tests.
            EngineLog.Written -= Count;
        }

        // Counts just the outermost message, which names the file. The more detailed ones before
        // it vary in number.
        void Count(LogEntry entry) => told += entry.Message.EndsWith("from Song", StringComparison.Ordinal) ? 1 : 0;
    }
}
