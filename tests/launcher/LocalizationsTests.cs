/*
 * Passes delimited tables to Localizations.Create for one language and reads the texts back by
 * key. The first row is a header, the second names the culture of each column, and the others hold
 * a key and its texts. Lookups are static, so Create has to run first.
 */
using System.Globalization;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Quenby.Launcher.Tests;

public sealed class LocalizationsTests
{
    /// <summary>
    /// Commas, semicolons and tabs can separate cells. Blank lines and lines with # are skipped,
    /// except within quotes, where line breaks become CR LF. A pt column doesn't serve pt-BR, which
    /// gets English.
    /// </summary>
    [Theory]
    [InlineData("k;t\nc;en;da\nstart;Play, now;Spil", "da", "Spil")]
    [InlineData("k;t\nc;en;da\nstart;Play, now;Spil", "fr", "Play, now")]
    [InlineData("k,t\nc,en,da\nstart,Play,", "da", "Play")]
    [InlineData("k\tt\r\nc\ten\r\nstart\tPlay;x", "en", "Play;x")]
    [InlineData("\n# first\nk,t\n\nc,en\n# between\nstart,Play", "en", "Play")]
    [InlineData("k,t\nc,en\nstart,\"a \"\"b\"\", c\n\n# d\"", "en", "a \"b\", c\r\n\r\n# d")]
    [InlineData("k,t\nc,en\nstart, a b ", "en", " a b ")]
    [InlineData("k,t\nc,en\nstart,One\nstart,Two", "en", "Two")]
    [InlineData("k,t\nc,en,pt\nstart,Play,Jogar", "pt-BR", "Play")]
    [InlineData("k,t\nc,xx-nowhere,en\nstart,?,Play", "en", "Play")]
    [InlineData("k,t\nc,en\nstart,", "en", null)]
    [InlineData("k,t\nc\nstart,Play", "en", null)]
    public void Missing_translation_is_replaced_by_the_English_text(string table, string language, string? expected)
    {
        using var game = new SteppedGame();
        Assert.True(Localizations.Create(table, CultureInfo.GetCultureInfo(language)).IsCompletedSuccessfully);
        Assert.Equal(expected, Localizations.GetString("start"));
        Assert.Null(Localizations.GetString("missing"));
    }

    [Fact]
    public void Incomplete_row_in_a_text_table_does_not_affect_the_rows_above_it()
    {
        using var game = new SteppedGame();
        // Row b lacks its third cell, so Create fails there: a stays readable, but c is missing.
        Assert.NotNull(Localizations.Create("k,t\nc,en,da\na,A,A\nb,B\nc,C,C", CultureInfo.InvariantCulture).Exception);
        Assert.Equal(("A", null), (Localizations.GetString("a"), Localizations.GetString("c")));
        var content = Localizations.GetTextContent(["a", "b"]);
        Assert.Equal(("A", "", ""), (content.Header, content.Body, content.Footer));
    }
}
