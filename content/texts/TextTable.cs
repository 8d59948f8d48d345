using System;
using System.Collections.Generic;
using System.IO;

namespace Vimbrel.Content;

/// <summary>The texts of one language, read from its file in this folder.</summary>
internal sealed class TextTable
{
    private readonly Dictionary<string, string[]> lines = new(StringComparer.Ordinal);

    private TextTable(Language language)
    {
        File = $"{language.ToString().ToLowerInvariant()}.tsv";
        using var stream = typeof(TextTable).Assembly.GetManifestResourceStream("texts/" + File)
            ?? throw new InvalidDataException($"The text table content/texts/{File} for {language} is missing.");
        using var reader = new StreamReader(stream);
        Columns = (reader.ReadLine() ?? "").Split('\t');
        while (reader.ReadLine() is { } line)
        {
            var cells = line.Split('\t');
            Ids.Add(cells[0]);
            if (!lines.TryAdd(cells[0], cells)) throw new InvalidDataException($"content/texts/{File} contains the ID {cells[0]} twice.");
        }
    }

    public string File { get; }
    public string[] Columns { get; }
    public List<string> Ids { get; } = [];

    public static TextTable Read(Language language) => new(language);

    public bool Contains(string id) => lines.ContainsKey(id);

    /// <summary>
    /// Returns a cell of the row with the given id, or an empty string if there is none. Column 1 contains the text, column 2 the available
    /// space, and column 3 a note.
    /// </summary>
    public string Cell(string id, int column) => lines.TryGetValue(id, out var cells) && column < cells.Length ? cells[column] : "";
}
