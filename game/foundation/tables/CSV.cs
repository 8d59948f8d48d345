/*
 * Holds a text table in memory as one header array and a list of row arrays. AddRow, which the
 * constructor also uses, SetRow and SetHeader pass their input through Checked, so that rows keep
 * the header's length, and copy the fields, so that callers don't share the stored arrays. Reading
 * doesn't copy: Header, the indexer and the enumerator wrap the stored arrays in Row views, which
 * have no setter. The Write methods turn the same arrays into delimited text.
 */
using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;

/// <summary>A table of text fields with a header and rows of the same length.</summary>
public sealed partial class CSV : IEnumerable<CSV.Row>
{
    public const char DEFAULT_TEXT_DELIMITER = '"';
    public const char DEFAULT_FIELD_DELIMITER = ',';

    private readonly string[] header;
    private readonly List<string[]> rows = [];

    public CSV(string[] header) : this(header, [])
    {
    }

    /// <summary>Creates a table with copies of the header and rows.</summary>
    public CSV(string[] header, IEnumerable<string[]> rows)
    {
        ArgumentNullException.ThrowIfNull(header);
        ArgumentNullException.ThrowIfNull(rows);
        this.header = [.. header];
        // The header must be set before this loop, because AddRow compares lengths with it. With a
        // header of two fields, a row of three throws InvalidRowLengthException.
        foreach (var row in rows) AddRow(row);
    }

    public Row Header => new(header);
    public int Count => rows.Count;

    /// <summary>Returns a view of a row, which shows later changes to the table.</summary>
    public Row this[int index] => new(rows[index]);

    public void AddRow(string[] row) => rows.Add([.. Checked(row)]);
    /// <summary>
    /// Overwrites the stored array instead of replacing it, so that a Row taken earlier shows the
    /// new fields.
    /// </summary>
    public void SetRow(int index, string[] row) => Checked(row).CopyTo(rows[index], 0);
    public void SetHeader(string[] header) => Checked(header).CopyTo(this.header, 0);
    public void RemoveRow(int index) => rows.RemoveAt(index);

    public IEnumerator<Row> GetEnumerator() => rows.Select(static row => new Row(row)).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private string[] Checked(string[]? row)
    {
        if (row is null) throw new ArgumentException("Row is null");
        return row.Length == header.Length ? row : throw new InvalidRowLengthException();
    }

    public readonly struct Row(string[] row) : IEnumerable<string>
    {
        public int Length => row.Length;
        public string this[int index] => row[index];
        public string[] ToArray() => [.. row];
        public IEnumerator<string> GetEnumerator() => ((IEnumerable<string>)row).GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
        public override string ToString() => string.Join(',', row.Select(static field => $"\"{field}\""));
    }

    public sealed class InvalidRowLengthException() : Exception("Row length is invalid.");

    public sealed class InvalidRowException() : Exception("Row is invalid");

    public sealed class EqualDelimitersException() : Exception("Delimiters may not be the same.");
}
