/*
 * Fills a static table from CSV text and looks texts up in it. Create sets the language, lets
 * CsvTable parse the text and passes the rows to Fill. The returned instance holds no data of its
 * own: disposing it empties the table for all users.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine;

namespace Quenby.Launcher;

/// <summary>
/// All texts of the launcher by key, in the player's language or else in English. The table is shared by the whole launcher.
/// </summary>
public sealed partial class Localizations : IDisposable
{
    private const int MostCultures = 1000;

    private static readonly CultureInfo _englishFallback = CultureInfo.GetCultureInfo("en");
    private static readonly Dictionary<string, Localization> _data = [];
    private static CultureInfo? _currentLanguage;

    static Localizations() => CleanStart.Register(Forget);

    private Localizations()
    {
    }

    /// <summary>The first row contains the culture of each column, the first column the keys.</summary>
    public static async Task<Localizations> Create(string csv, CultureInfo language)
    {
        _currentLanguage = language;
        Fill(await Utils.Beside(() => CsvTable.Read(csv)));
        return new Localizations();
    }

    public static string? GetString(string key)
    {
        if (!_data.TryGetValue(key, out var row)) return null;
        var texts = row.Localizations;
        // Cultures must match exactly: with "de-AT" as the language, a "de" column isn't used and
        // the English text is returned, or null if there is none.
        return _currentLanguage is not null && texts.TryGetValue(_currentLanguage, out var text) ? text
            : texts.GetValueOrDefault(_englishFallback);
    }

    /// <summary>
    /// Evaluated lazily, so each enumeration looks the keys up again in the table as it is then.
    /// </summary>
    public static IEnumerable<string?> GetStrings(IEnumerable<string> keys) => keys.Select(GetString);
    public static TextContent GetTextContent(IEnumerable<string> keys) => new(GetStrings(keys));
    public void Dispose() => Forget();

    private static void Fill(List<List<string>> rows)
    {
        // CsvTable has already dropped the separator line, so the first row here is the second one
        // of the text.
        if (rows.Count == 0) throw new InvalidDataException("The launcher's text table has no second row, which must list the languages.");
        // The key column counts too, so at most 999 languages pass.
        if (rows[0].Count > MostCultures) throw new InvalidDataException(
            "The text table has more language columns than there are languages.");
        // An unknown code stays in the array as null, which keeps each culture aligned with its
        // cell at i + 1.
        var cultures = rows[0].Skip(1).Select(FindCulture).ToArray();
        if (cultures.Length == 0) return;
        foreach (var cells in rows.Skip(1))
        {
            // Two languages need three cells, including the key. Surplus cells are ignored.
            if (cells.Count <= cultures.Length)
                throw new InvalidDataException($"The text \"{cells[0]}\" has {cells.Count - 1} translations, expected {cultures.Length}.");
            var row = new Localization(cells[0]);
            for (var i = 0; i < cultures.Length; i++)
                if (cultures[i] is { } culture) row.AddLocalization(culture, cells[i + 1]);
            // A later row with the same key replaces the earlier one.
            _data[row.Key] = row;
        }
    }

    private static CultureInfo? FindCulture(string code)
    {
        try
        {
            // Without predefinedOnly, some platforms accept made-up codes instead of throwing.
            return CultureInfo.GetCultureInfo(code, predefinedOnly: true);
        }
        catch (CultureNotFoundException error)
        {
            Utils.Log(error.Message);
            return null;
        }
    }

    private static void Forget()
    {
        _data.Clear();
        _currentLanguage = null;
    }
}
