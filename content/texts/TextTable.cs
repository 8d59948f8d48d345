using System;
using System.Collections.Generic;
using System.IO;

namespace Vimbrel.Content;

/// <summary>The texts of one language, as its file in this folder has them.</summary>
internal sealed class TextTable
{
    private readonly Dictionary<string, string[]> lines = new(StringComparer.Ordinal);

    private TextTable(Language language)
    {
        File = $"{language.ToString().ToLowerInvariant()}.tsv";
        using var stream = typeof(TextTable).Assembly.GetManifestResourceStream("texts/" + File)
            ?? throw new InvalidDataException($"There is no content/texts/{File}, and so no text in {language}.");
        using var reader = new StreamReader(stream);
        Columns = (reader.ReadLine() ?? "").Split('\t');
        while (reader.ReadLine() is { } line)
        {
            var cells = line.Split('\t');
            Ids.Add(cells[0]);
            if (!lines.TryAdd(cells[0], cells)) throw new InvalidDataException($"Two texts in content/texts/{File} are called {cells[0]}.");
        }
    }

    public string File { get; }
    public string[] Columns { get; }
    public List<string> Ids { get; } = [];

    public static TextTable Read(Language language) => new(language);

    public bool Contains(string id) => lines.ContainsKey(id);

    /// <summary>The text, the room and the note stand in the second column and those after it; what is missing is empty.</summary>
    public string Cell(string id, int column) => lines.TryGetValue(id, out var cells) && column < cells.Length ? cells[column] : "";
}
