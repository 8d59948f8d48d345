using System;
using System.IO;

/// <summary>Writes tables. Fields are quoted only if necessary.</summary>
public sealed partial class CSV
{
    public string WriteString()
    {
        var writer = new StringWriter();
        Write(writer);
        return writer.ToString();
    }

    public void Write(Stream stream, char textDelimiter = DEFAULT_TEXT_DELIMITER, char fieldDelimiter = DEFAULT_FIELD_DELIMITER) =>
        Write(stream, includeHeader: true, textDelimiter, fieldDelimiter);

    /// <summary>Writes the table to a stream and leaves the stream open.</summary>
    public void Write(Stream stream, bool includeHeader, char textDelimiter = DEFAULT_TEXT_DELIMITER,
        char fieldDelimiter = DEFAULT_FIELD_DELIMITER, bool forceTextDelimiter = false) =>
        Write(new StreamWriter(stream), includeHeader, textDelimiter, fieldDelimiter, forceTextDelimiter);

    public void Write(TextWriter writer, char textDelimiter = DEFAULT_TEXT_DELIMITER, char fieldDelimiter = DEFAULT_FIELD_DELIMITER) =>
        Write(writer, includeHeader: true, textDelimiter, fieldDelimiter);

    /// <summary>Writes the table without a final line break.</summary>
    public void Write(TextWriter writer, bool includeHeader, char textDelimiter = DEFAULT_TEXT_DELIMITER,
        char fieldDelimiter = DEFAULT_FIELD_DELIMITER, bool forceTextDelimiter = false)
    {
        CheckDelimiters(textDelimiter, fieldDelimiter);
        if (includeHeader) WriteRow(writer, header, textDelimiter, fieldDelimiter, forceTextDelimiter);
        for (var i = 0; i < rows.Count; i++)
        {
            if (i > 0 || includeHeader) writer.Write('\n');
            WriteRow(writer, rows[i], textDelimiter, fieldDelimiter, forceTextDelimiter);
        }

        writer.Flush();
    }

    public static void WriteRow(TextWriter writer, string[] row, char textDelimiter, char fieldDelimiter, bool forceTextDelimiter)
    {
        CheckDelimiters(textDelimiter, fieldDelimiter);
        for (var i = 0; i < row.Length; i++)
        {
            if (i > 0) writer.Write(fieldDelimiter);
            WriteField(writer, row[i], textDelimiter, fieldDelimiter, forceTextDelimiter);
        }
    }

    public static void WriteField(TextWriter writer, string? field, char textDelimiter, char fieldDelimiter, bool forceTextDelimiter)
    {
        field ??= "";
        var twice = $"{textDelimiter}{textDelimiter}";
        // A field that contains quotes can be written without enclosing quotes, unless it starts with a quote, has an odd number of quotes,
        // or contains two adjacent ones. Only in these cases would it be read back differently.
        var isQuoted = forceTextDelimiter || field.AsSpan().IndexOfAny(fieldDelimiter, '\n', '\r') >= 0 || field.StartsWith(textDelimiter)
            || CharacterCount(field, textDelimiter) % 2 != 0 || field.Contains(twice, StringComparison.Ordinal);
        if (isQuoted) field = $"{textDelimiter}{field.Replace($"{textDelimiter}", twice, StringComparison.Ordinal)}{textDelimiter}";
        writer.Write(field);
    }

    public static bool ContainsCharacter(string value, char c) => value.Contains(c, StringComparison.Ordinal);
}
