/*
 * Splits typed paths into cleaned names and builds the other path operations on that. Split does
 * the parsing and capitalizing; Combine joins its results again, and GetName, GetRoot, GetParent
 * and IsRoot pick from them by pattern. A null path gives null, or false from IsRoot, while a path
 * without any names gives an empty text.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

/// <summary>
/// Handles paths of scene objects as people type them: names separated by slashes or backslashes, in any case and spacing. The normalized
/// form is "First name/Second name".
/// </summary>
public static class SceneObjectPath
{
    public const char PATH_SEPERATOR = '/';
    public const char ALT_PATH_SEPERATOR = '\\';

    [return: NotNullIfNotNull(nameof(path))]
    public static string[]? Split(string? path)
    {
        if (path is null) return null;
        // Names are trimmed before empty ones are removed, so " door / / LEFT hinge" gives two
        // names, "Door" and "Left hinge".
        var names = path.Split([PATH_SEPERATOR, ALT_PATH_SEPERATOR],
            StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        // Capitals inside a name are lost: "LeftDoor" becomes "Leftdoor". Compare results only
        // with names that were normalized too.
        return Array.ConvertAll(names, static name => Capitalize(name));
    }

    [return: NotNullIfNotNull(nameof(paths))]
    public static string? Combine(params string?[]? paths)
    {
        if (paths is null) return null;
        var names = new List<string>();
        foreach (var path in paths)
            if (path is not null) names.AddRange(Split(path));
        // Null paths are skipped, and each path may itself hold several names: "a/b" and "c" give
        // "A/B/C".
        return string.Join(PATH_SEPERATOR, names);
    }

    [return: NotNullIfNotNull(nameof(path))]
    public static string? Normalize(string? path) => path is null ? null : Combine(path);

    [return: NotNullIfNotNull(nameof(path))]
    public static string? GetName(string? path) => path is null ? null : Split(path) is [.., var last] ? last : "";

    [return: NotNullIfNotNull(nameof(path))]
    public static string? GetRoot(string? path) => path is null ? null : Split(path) is [var first, ..] ? first : "";

    /// <summary>
    /// A single name has nothing above it, so its parent is an empty text, not null.
    /// </summary>
    [return: NotNullIfNotNull(nameof(path))]
    public static string? GetParent(string? path) =>
        path is null ? null : Split(path) is [.. var above, _] ? string.Join(PATH_SEPERATOR, above) : "";

    /// <summary>
    /// True for exactly one name, even with stray separators, as in "/door/".
    /// </summary>
    public static bool IsRoot(string? path) => Split(path) is [_];

    /// <summary>Converts the first letter to upper case and all others to lower case.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? Capitalize(string? text) =>
        string.IsNullOrEmpty(text) ? text : char.ToUpperInvariant(text[0]) + text[1..].ToLowerInvariant();

    public static bool IsSeperator(char character) => character is PATH_SEPERATOR or ALT_PATH_SEPERATOR;
    public static bool IsWhiteSpace(char character) => char.IsWhiteSpace(character);
    public static bool IsSeperatorOrWhiteSpace(char character) => IsSeperator(character) || IsWhiteSpace(character);
}
