using System;

namespace QuenbyCore.Versioning.Git;

/// <summary>Converts between file states and the symbols of git status.</summary>
public static class GitFileStatusUtility
{
    private static readonly string[] SYMBOLS = ["\uFFFD", "M", "A", "D", "R", "C", "??"];

    public static string? ToSymbol(FileStatus status) => (uint)status < SYMBOLS.Length ? SYMBOLS[(int)status] : null;
    public static FileStatus FromSymbol(string symbol) => (FileStatus)Math.Max(Array.IndexOf(SYMBOLS, symbol), 0);
}
