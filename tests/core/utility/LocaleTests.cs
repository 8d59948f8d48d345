/*
 * Feeds localisation files as JSON text into Resources and reads the result through the static
 * Locale members. Each test provides its files before it first touches Locale. Broken definitions
 * are mixed in with good ones to show that they set the faulty flags and reach the log without
 * stopping the rest from loading.
 */
using System.Linq;
using Engine;
using Vimbrel.Tests.Kit;
using Xunit;

namespace QuenbyCore.Tests.Utility;

// Inside the namespace, so that the imported types take precedence over a type of the game with the same name.
using QuenbyCore.Localization;

public sealed class LocaleTests
{
    [Fact]
    public void Text_is_returned_in_the_requested_language()
    {
        using var game = new SteppedGame();
        Provide("languages",
            """
            {"languages": [{"name": "English", "code": "en", "systemLanguage": "English"},
                           {"name": "Deutsch", "code": "de", "systemLanguage": "german"}]}
            """);
        // The type is accepted in any letter case or as a number. The third value has no name and
        // the fourth defines German twice, so both are left out.
        Provide("values/menu", """
            {"values": [
              {"name": "start", "type": "text", "group": "b",
               "entries": [{"language": "en", "value": "Start"}, {"language": "de", "value": "Los"}]},
              {"name": "end", "type": "0", "group": "a", "entries": [{"language": "en", "value": "End"}]},
              {"type": "Text", "entries": []},
              {"name": "twice", "type": "Text", "entries": [{"language": "de", "value": "a"}, {"language": "de", "value": "b"}]}]}
            """);
        // Both values share the name x, and neither appears in the list below.
        Provide("values/same",
            """{"values": [{"name": "x", "type": "Text", "entries": []}, {"name": "x", "type": "Text", "entries": []}]}""");
        Provide("values/torn", "{");

        // Valid languages come back sorted by name, not in file order, so index 0 is German from
        // here on.
        Assert.Equal(["Deutsch", "English"], Locale.Languages.Select(language => language.Name));
        Assert.Equal(DeviceLanguage.German, Locale.Languages[0].SystemLanguage);
        Assert.False(Locale.IsLanguagesFaulty);
        Assert.Equal(["end", "start"], Locale.Values.Select(value => value.Name));
        Assert.Equal(["a", "b"], Locale.Groups);
        // A value without an entry for the language gives null. There is no fallback to the
        // English "End".
        Assert.Equal(("Los", null), (Locale.Values[1].Get(Locale.Languages[0]), Locale.Values[0].Get("de")));
        Assert.True(Locale.IsValuesFaulty);
        Assert.Contains(game.Log, entry => entry.Message == "Could not deserialize value file: torn.");
        // Both problems of the menu file must be found in one and the same log entry.
        Assert.Contains(game.Log, entry => entry.Message.Contains("Name must be not empty")
            && entry.Message.Contains("Multiple defines for language de"));
    }

    [Fact]
    public void Language_with_an_invalid_definition_is_still_listed()
    {
        using var game = new SteppedGame();
        Provide("languages",
            """
            {"languages": [{"name": "English", "code": "en", "systemLanguage": "Elvish"},
                           {"name": "British", "code": "en", "systemLanguage": "English"}]}
            """);
        // Unlike above, the order is that of the file: British would come first if the list were
        // sorted.
        Assert.Equal(["English", "British"], Locale.Languages.Select(language => language.Name));
        Assert.True(Locale.IsLanguagesFaulty);
        // The unknown system language and the shared code "en" are reported together in a single
        // message.
        Assert.Equal("Error in object model:\nInvalid System Language: Elvish\nEnglish, British has property en",
            Assert.Single(game.Log).Message.ReplaceLineEndings("\n"));
    }

    private static void Provide(string path, string json) => Resources.Provide("Localization/" + path, new TextAsset(json));
}
