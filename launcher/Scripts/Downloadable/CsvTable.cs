/*
 * Splits text into rows of cells. Read and ReadRow share one StringReader, so a quoted cell can
 * take further lines and Read continues after them.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Text;

namespace Quenby.Launcher;

/// <summary>
/// Reads a CSV file. The first line only serves to detect the separator. Quoted cells can contain separators and line breaks.
/// </summary>
internal static class CsvTable
{
    public static List<List<string>> Read(string text)
    {
        var lines = new StringReader(text);
        var rows = new List<List<string>>();
        char? separator = null;
        while (lines.ReadLine() is { } line)
        {
            // Applies only where a row begins. Inside a quoted cell, ReadRow fetches the lines
            // itself and keeps empty ones and those with '#'.
            if (line.Length == 0 || line[0] == '#') continue;
            // The earliest tab or semicolon wins, and a line with neither means a comma. That line
            // isn't added to the rows.
            if (separator is { } known) rows.Add(ReadRow(line, known, lines));
            else separator = line.IndexOfAny(['\t', ';']) is >= 0 and var at ? line[at] : ',';
        }

        return rows;
    }

    private static List<string> ReadRow(string line, char separator, StringReader further)
    {
        var cells = new List<string>();
        var cell = new StringBuilder();
        bool isQuoted = false, isAtStart = true;
        for (var at = 0; ; at++)
        {
            if (at == line.Length)
            {
                // Only quoted cells can continue on the next line.
                if (!isQuoted || further.ReadLine() is not { } next) break;
                // ReadLine removes the line ending, so each break in a cell becomes CR LF. The
                // index restarts at -1 because the loop's increment follows.
                cell.Append("\r\n");
                (line, at) = (next, -1);
                continue;
            }

            var sign = line[at];
            // Must be tested before the single quote, which would end the quoting. The cell "a""b"
            // yields a"b.
            if (sign == '"' && isQuoted && at + 1 < line.Length && line[at + 1] == '"')
            {
                cell.Append(sign);
                at++;
            }
            else if (sign == '"' && (isQuoted || isAtStart))
            {
                isQuoted = !isQuoted;
            }
            else if (sign == separator && !isQuoted)
            {
                cells.Add(cell.ToString());
                cell.Clear();
                isAtStart = true;
                continue;
            }
            else
            {
                cell.Append(sign);
            }

            isAtStart = false;
        }

        // No separator follows the last cell, so it is added here. A line that ends with a
        // separator gets an empty last cell.
        cells.Add(cell.ToString());
        return cells;
    }
}
