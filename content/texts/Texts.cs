using System;
using System.IO;
using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>Everything that the game says. Levels and menus name a text by its id.</summary>
public static class Texts
{
    public static Text[] All => [.. ActionTexts.All, .. ControlTexts.All];

    public static void Add(Workshop workshop)
    {
        var source = DataAsset.Create<LanguageSource>();
        foreach (var text in All)
        {
            if (source.Contains(text.Id)) throw new InvalidDataException($"Two texts are called {text.Id}. Rename one of them in content/texts.");
            foreach (var language in Enum.GetValues<Language>()) source.Set(text.Id, LocalizationManager.LanguageToString(language), text.In(language));
        }

        workshop.Resources.Add("Localization/Texts", source);
    }
}
