using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using Engine;

namespace Vimbrel.Content;

/// <summary>All texts of the game, from the tables in this folder. Levels and menus refer to a text by its id.</summary>
public static class Texts
{
    private static readonly Dictionary<Language, TextTable> Tables = Enum.GetValues<Language>()
        .ToDictionary(static language => language, TextTable.Read);

    /// <summary>The ids of all texts, ordered by when the texts can first appear in the game.</summary>
    public static IReadOnlyList<string> Ids => English.Ids;

    internal static TextTable English => Tables[Language.English];

    /// <summary>Returns whether the game finds a text with this id, which may omit its category.</summary>
    public static bool Contains(string id) =>
        id is "" or "EMPTY" || English.Contains(id)
            || Ids.Any(known => known.EndsWith(id, StringComparison.Ordinal) && known.Length > id.Length && known[^(id.Length + 1)] == '/');

    public static string In(Language language, string id) => Tables[language].Cell(id, 1);

    public static void Add(Workshop workshop)
    {
        if (FindFaults().ToArray() is { Length: > 0 } faults) throw new InvalidDataException(string.Join('\n', faults));
        var source = DataAsset.Create<LanguageSource>();
        foreach (var id in Ids)
            foreach (var language in Tables.Keys) source.Set(id, LocalizationManager.LanguageToString(language), In(language, id));
        workshop.Resources.Add("Localization/Texts", source);
    }

    /// <summary>Returns the ids of the texts that neither the code nor a component refers to.</summary>
    /// <param name="shown">The text ids that components contain. Some are composed at run time, so they aren't string literals in the
    /// code.</param>
    internal static IEnumerable<string> FindUnused(IEnumerable<string> shown)
    {
        var used = shown.Concat(LiteralsOf(typeof(LocalizationManager))).Concat(LiteralsOf(typeof(Texts)))
            .ToHashSet(StringComparer.Ordinal);
        return Ids.Where(id =>
        {
            var name = id[(id.IndexOf('/', StringComparison.Ordinal) + 1)..];
            // A text also counts as used if the code contains its id without the last digit, because the digit of numbered texts is
            // appended at run time. The texts of achievements count as used because the stores show them.
            return !used.Contains(name) && !used.Contains(name[..^1]) && !name.StartsWith("ACHIEVEMENT_", StringComparison.Ordinal);
        });
    }

    /// <summary>Returns all string literals in the module that contains a type.</summary>
    private static IEnumerable<string> LiteralsOf(Type type)
    {
        using var module = new PEReader(File.OpenRead(type.Assembly.Location));
        var metadata = module.GetMetadataReader();
        for (var at = metadata.GetNextHandle(default(UserStringHandle)); !at.IsNil; at = metadata.GetNextHandle(at))
            yield return metadata.GetUserString(at);
    }

    private static IEnumerable<string> FindFaults()
    {
        foreach (var (language, table) in Tables)
        {
            if (table.Columns.Length < 2 || table.Columns[0] != "id" || table.Columns[1] != language.ToString())
                yield return $"content/texts/{table.File}: the first line must start with the columns \"id\" and \"{language}\".";
            foreach (var id in Ids)
                if (string.IsNullOrWhiteSpace(table.Cell(id, 1))) yield return $"content/texts/{table.File}: the text {id} is missing.";
            foreach (var id in table.Ids)
                if (!English.Contains(id)) yield return $"content/texts/{table.File}: the text {id} doesn't exist in english.tsv.";
        }
    }
}
