using System.Collections.Generic;
using System.IO;
using System.Text;

/// <summary>
/// Reads tables tolerantly: quoted fields can contain line breaks, and records with a wrong number of fields are skipped.
/// </summary>
public sealed partial class CSV
{
    public static CSV Read(byte[] bytes, char textDelimiter = DEFAULT_TEXT_DELIMITER, char fieldDelimiter = DEFAULT_FIELD_DELIMITER) =>
        Read(new MemoryStream(bytes), textDelimiter, fieldDelimiter);

    public static CSV Read(byte[] bytes, string[] header, char textDelimiter = DEFAULT_TEXT_DELIMITER,
        char fieldDelimiter = DEFAULT_FIELD_DELIMITER) =>
        Read(new MemoryStream(bytes), header, textDelimiter, fieldDelimiter);

    public static CSV Read(string text, char textDelimiter = DEFAULT_TEXT_DELIMITER, char fieldDelimiter = DEFAULT_FIELD_DELIMITER) =>
        Read(new StringReader(text), textDelimiter, fieldDelimiter);

    public static CSV Read(string text, string[] header, char textDelimiter = DEFAULT_TEXT_DELIMITER,
        char fieldDelimiter = DEFAULT_FIELD_DELIMITER) =>
        Read(new StringReader(text), header, textDelimiter, fieldDelimiter);

    public static CSV Read(Stream stream, char textDelimiter = DEFAULT_TEXT_DELIMITER, char fieldDelimiter = DEFAULT_FIELD_DELIMITER) =>
        Read(new StreamReader(stream), textDelimiter, fieldDelimiter);

    public static CSV Read(Stream stream, string[] header, char textDelimiter = DEFAULT_TEXT_DELIMITER,
        char fieldDelimiter = DEFAULT_FIELD_DELIMITER) =>
        Read(new StreamReader(stream), header, textDelimiter, fieldDelimiter);

    /// <summary>Reads a table whose first record is the header.</summary>
    public static CSV Read(TextReader reader, char textDelimiter = DEFAULT_TEXT_DELIMITER, char fieldDelimiter = DEFAULT_FIELD_DELIMITER)
    {
        CheckDelimiters(textDelimiter, fieldDelimiter);
        var first = ReadLine(reader, textDelimiter) ?? throw new InvalidDataException("Row is null");
        return Read(reader, ParseLine(first, textDelimiter, fieldDelimiter)
            ?? throw new InvalidRowException(), textDelimiter, fieldDelimiter);
    }

    public static CSV Read(TextReader reader, string[] header, char textDelimiter = DEFAULT_TEXT_DELIMITER,
        char fieldDelimiter = DEFAULT_FIELD_DELIMITER)
    {
        CheckDelimiters(textDelimiter, fieldDelimiter);
        var table = new CSV(header);
        for (var record = 0; ReadLine(reader, textDelimiter) is { } line; record++)
        {
            if (ParseLine(line, textDelimiter, fieldDelimiter, header.Length) is { } row && row.Length == header.Length) table.AddRow(row);
            else LogWarning("Could not parse line {0}", record);
        }

        return table;
    }

    /// <summary>Reads the next record, which can extend over several lines.</summary>
    public static string? ReadLine(TextReader reader, char textDelimiter)
    {
        var line = reader.ReadLine();
        if (line is null || CharacterCount(line, textDelimiter) % 2 == 0) return line;
        var record = new StringBuilder(line);
        for (var isOpen = true; isOpen && reader.ReadLine() is { } next;)
        {
            record.Append('\n').Append(next);
            isOpen = CharacterCount(next, textDelimiter) % 2 == 0;
        }

        return record.ToString();
    }

    /// <summary>
    /// Returns the fields of a record. A quote inside an unquoted field is part of the text, and two consecutive quotes stand for one.
    /// </summary>
    public static string[]? ParseLine(string? line, char textDelimiter, char fieldDelimiter, int defaultSize = 0)
    {
        if (line is null) return null;
        CheckDelimiters(textDelimiter, fieldDelimiter);
        var fields = new List<string>(defaultSize);
        var field = new StringBuilder();
        var isQuoted = false;
        var isFieldStart = true;
        for (var i = 0; i < line.Length; i++)
        {
            var character = line[i];
            if (character == fieldDelimiter && !isQuoted)
            {
                fields.Add(field.ToString());
                field.Clear();
                isFieldStart = true;
                continue;
            }

            if (character != textDelimiter) field.Append(SafeChar(character));
            else if (isFieldStart) isQuoted = true;
            else if (i + 1 < line.Length && line[i + 1] == textDelimiter)
            {
                field.Append(textDelimiter);
                i++;
            }
            else
            {
                if (!isQuoted) field.Append(SafeChar(character));
                isQuoted = false;
            }

            isFieldStart = false;
        }

        fields.Add(field.ToString());
        return [.. fields];
    }

    public static int CharacterCount(string line, char c)
    {
        var count = 0;
        foreach (var character in line)
            if (character == c) count++;
        return count;
    }

    /// <summary>Replaces typographic quotes, which word processors insert, with plain ones.</summary>
    public static char SafeChar(char c) => c is '\u201C' or '\u201D' ? '"' : c;

    public static void LogWarning(string format, params object?[] args) => Log.WarningNoContext(format, args);

    private static void CheckDelimiters(char textDelimiter, char fieldDelimiter)
    {
        if (textDelimiter == fieldDelimiter) throw new EqualDelimitersException();
    }
}
