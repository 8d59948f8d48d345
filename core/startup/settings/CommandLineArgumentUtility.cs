/*
 * Finds switches in the argument list and converts a later argument to the type the caller asks
 * for. The list is read on first use and kept in a static field until CleanStart runs the callback
 * that drops it. Lookups by switch name end in one array search, whose index the value methods
 * offset before they parse the text with the invariant culture.
 */
using System;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Engine;
using QuenbyCore.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Reads the program's command-line switches, ignoring case. A switch's value is the argument after it.</summary>
public static class CommandLineArgumentUtility
{
    private static string[]? arguments;

    static CommandLineArgumentUtility() => CleanStart.Register(static () => arguments = null);

    public static string[] Arguments => arguments ??= Read();

    public static bool ContainsArgument(string argument) => TryGetArgumentIndex(argument, out _);
    public static bool TryGetArgumentIndex(string argument, out int index) => ContainsArgument(Arguments, argument, out index);

    public static bool ContainsArgument(string[] arguments, string argumentToFind, out int index)
    {
        // FindIndex gives -1 when nothing matches, and the first match wins if a switch is
        // repeated.
        index = Array.FindIndex(arguments, argument => IsArgument(argument, argumentToFind));
        return index >= 0;
    }

    public static bool IsArgument(string? argument, string? validArgument) =>
        string.Equals(argument, validArgument, StringComparison.OrdinalIgnoreCase);

    public static bool TryGetValueAfterArgument<T>(string argument, [MaybeNullWhen(false)] out T result) =>
        TryGetValueAtIndexAfterArgument(argument, 1, out result);

    /// <summary>
    /// Reads the argument at the given distance after a switch as a Boolean, character, number or text. Returns false if there is no valid
    /// argument.
    /// </summary>
    public static bool TryGetValueAtIndexAfterArgument<T>(string argument, int argumentsForward, [MaybeNullWhen(false)] out T result)
    {
        result = default;
        // For "-port 80" the index is 0, and 0 + 1 is below the length 2, so "80" is read. A
        // switch at the very end has nothing after it and gives false.
        if (!TryGetArgumentIndex(argument, out var index) || index + argumentsForward >= Arguments.Length) return false;
        var text = Arguments[index + argumentsForward];
        if (string.IsNullOrEmpty(text)) return false;
        var culture = CultureInfo.InvariantCulture;
        if (typeof(T) == typeof(bool)) return Take(bool.TryParse(text, out var truth), truth, out result);
        if (typeof(T) == typeof(char)) return Take(char.TryParse(text, out var character), character, out result);
        if (typeof(T) == typeof(int)) return Take(int.TryParse(text, NumberStyles.Integer, culture, out var number), number, out result);
        if (typeof(T) == typeof(long)) return Take(long.TryParse(text, NumberStyles.Integer, culture, out var wide), wide, out result);
        if (typeof(T) == typeof(float))
            return Take(float.TryParse(text, NumberStyles.Float, culture, out var measure), measure, out result);
        if (typeof(T) == typeof(double))
            return Take(double.TryParse(text, NumberStyles.Float, culture, out var precise), precise, out result);
        // A type without a parser above gives false, with the result still at the default set in
        // the first line.
        return typeof(T) == typeof(string) && Take(true, text, out result);
    }

    private static bool Take<TParsed, T>(bool parsed, TParsed value, [MaybeNullWhen(false)] out T result)
    {
        // The callers compare typeof(T) with the parsed type first, so both type parameters are
        // the same type here, which the compiler can't see.
        result = parsed ? ReflectionUtility.SpecializeTypeUnsafe<TParsed, T>(value) : default;
        return parsed;
    }

    private static string[] Read()
    {
        try
        {
            return [.. DeviceInfo.CommandLine];
        }
        catch (NotSupportedException)
        {
            EngineLog.Warning("Platform not supported for commandline arguments");
            // The empty array is cached like a real list, so the warning isn't repeated on each
            // lookup.
            return [];
        }
    }
}
