/*
 * Splits a status line such as " M a b.txt" into symbol and path, and lets GitFileStatusUtility
 * convert the symbol. A line without both parts throws a ParseException, whereas an unknown symbol
 * such as "MM" gives the status with value 0.
 */
using System;
using System.Text.RegularExpressions;

namespace QuenbyCore.Versioning.Git;

/// <summary>A changed file, parsed from the output of git status.</summary>
public readonly partial record struct GitFileStatusRecord(string FilePath, FileStatus Status)
{
    /// <summary>
    /// The path may contain spaces, but no tabs.
    /// </summary>
    [GeneratedRegex(@"^\s*(?<SYMBOL>[a-z\?]+)\s+(?<FILE>[\S ]+)\s*$", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex REGEX { get; }

    public static GitFileStatusRecord Parse(string line) => REGEX.Match(line) is { Success: true } match
        ? new GitFileStatusRecord(match.Groups["FILE"].Value, GitFileStatusUtility.FromSymbol(match.Groups["SYMBOL"].Value))
        : throw new ParseException(line);

    public FileRecord ToFileRecord() => new(FilePath, Status);
    /// <summary>
    /// Pads the symbol to two characters, the width of "??", so that paths line up.
    /// </summary>
    public override string ToString() => $"{GitFileStatusUtility.ToSymbol(Status),-2} {FilePath}";

    /// <summary>Thrown when a line doesn't describe a file.</summary>
    public sealed class ParseException(string line) : Exception($"Could not parse line: '{line}'");
}
