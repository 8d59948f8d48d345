/*
 * Checks CSV from single lines to whole tables: splitting a line, writing and reading back, and
 * the treatment of bad input.
 */
using System;
using System.IO;
using System.Linq;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Vimbrel.Tests;

public sealed class CSVTests
{
    /// <summary>
    /// A doubled delimiter inside a delimited field stands for one, a delimiter in the middle of a
    /// plain field is ordinary text, and text after a closing delimiter is added to the field.
    /// </summary>
    [Theory]
    [InlineData("a;'b;c';d", "a|b;c|d")]
    [InlineData("a;'say ''hi''';c", "a|say 'hi'|c")]
    [InlineData("a;b'c;d", "a|b'c|d")]
    [InlineData("a;'b'x;c", "a|bx|c")]
    [InlineData("", "")]
    public void CSV_line_is_split_into_fields(string line, string fields) =>
        Assert.Equal(fields, string.Join('|', CSV.ParseLine(line, '\'', ';')!));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CSV_data_is_unchanged_after_writing_and_reading_it(bool forceTextDelimiter)
    {
        string[][] rows = [["plain", "a \"word\"", "both, \"these\""], ["\"first\"", "two\nlines", "ends on\ntwo"], ["", ",", "\""],
            ["a 5\" pipe", "x\"\"y", "z"], ["the", "last", "row"]];
        using var stream = new MemoryStream();
        new CSV(["a", "b", "c"], rows).Write(stream, includeHeader: true, forceTextDelimiter: forceTextDelimiter);
        // ToArray works even on a closed MemoryStream, so it doesn't matter whether Write closes
        // it.
        var read = CSV.Read(stream.ToArray());
        Assert.Equal(["a", "b", "c"], read.Header);
        Assert.Equal(rows, read.Select(row => row.ToArray()));
    }

    [Fact]
    public void CSV_rows_of_the_wrong_length_are_skipped_and_reported()
    {
        using var game = new SteppedGame();
        var table = CSV.Read("a,b\n1,2\n1,2,3\n3,4");
        Assert.Equal(["\"1\",\"2\"", "\"3\",\"4\""], table.Select(row => row.ToString()));
        // Rows are counted from zero after the header, so the row with three fields is number 1.
        Assert.Equal("Could not parse line 1", Assert.Single(game.Log).Message);
        // Read skips a row of the wrong length, but AddRow throws.
        Assert.Throws<CSV.InvalidRowLengthException>(() => table.AddRow(["1"]));
        Assert.Throws<CSV.EqualDelimitersException>(() => CSV.Read("a", ',', ','));
        // An empty text has no header row, so Read throws here and doesn't return an empty table.
        Assert.Equal("Row is null", Assert.ThrowsAny<Exception>(() => CSV.Read("")).Message);
    }
}
