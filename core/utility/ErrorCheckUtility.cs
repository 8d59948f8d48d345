/*
 * Collects validation messages in a chain of extension methods, so that one pass reports all
 * problems instead of stopping at the first. Each check returns the builder unchanged on success
 * and otherwise goes through AddToBuilderFormat, which creates the builder if needed and separates
 * messages by line breaks. A null result at the end of a chain that began with null thus means
 * that no check failed. The duplicate check groups elements by key first and reports afterwards.
 */
using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using Engine;
using QuenbyCore.Utility.EnumeratorExtensions;

namespace QuenbyCore.Utility;

/// <summary>
/// Checks single conditions and appends a message for each that fails. The builder stays null until the first message, so callers must
/// continue with the returned one.
/// </summary>
public static class ErrorCheckUtility
{
    /// <summary>
    /// The messages are composite format strings: {0} takes the name of the checked thing, and {1}
    /// a second detail. Changing the placeholders requires changing the arguments at each use.
    /// </summary>
    public const string MISSING_TYPE_FORMAT = "Missing {0}";
    public const string INVALID_TYPE_FORMAT = "Invalid {0}";
    public const string NOT_EMPTY = "{0} must be not empty";
    public const string MUST_BE_POSITIVE_FORMAT = "{0} must be positve";
    public const string HAS_PROPERTY = "{0} has property {1}";
    public const string MUST_HAVE_ENTRY = "{0} must have at least one entry";
    public const string HAS_NULL_ENTRY = "One or more entries of {0} is null";
    public const string MUST_BE_TYPE = "{0} is not assignable from {1}";

    /// <summary>
    /// The line break goes before each message but the first, so the text has no trailing one.
    /// Because the builder may be created here, an ignored return value can lose the message.
    /// </summary>
    public static StringBuilder AddToBuilderFormat(this StringBuilder? builder, string format, params ReadOnlySpan<object?> args)
    {
        builder = builder is null ? new StringBuilder() : builder.AppendLine();
        return builder.AppendFormat(CultureInfo.InvariantCulture, format, args);
    }

    /// <summary>
    /// Merges the messages of a separate check. If there are none so far, the other builder itself
    /// is returned rather than a copy, so later messages are appended to it.
    /// </summary>
    public static StringBuilder? AddToBuilder(this StringBuilder? builder, StringBuilder? value)
    {
        if (value is not { Length: > 0 }) return builder;
        return builder is { Length: > 0 } ? builder.AppendLine().Append(value) : value;
    }

    /// <summary>
    /// Destroyed objects count as missing too. Without a name, the message uses the name of the
    /// static type T, since a missing value has no runtime type.
    /// </summary>
    public static StringBuilder? AddToBuilderNotNull<T>(this StringBuilder? builder, T? value, string? name = null) =>
        IsNull(value) ? builder.AddToBuilderFormat(MISSING_TYPE_FORMAT, name ?? ToDisplayName(typeof(T))) : builder;

    /// <summary>Appends the object's own error messages, or a message that the object is missing.</summary>
    public static StringBuilder? AddToBuilder<T>(this StringBuilder? builder, T? errorCheck) where T : IErrorCheck =>
        IsNull(errorCheck) ? builder.AddToBuilderNotNull(errorCheck) : errorCheck.ErrorCheck(builder);

    /// <summary>
    /// Text of nothing but white space is reported like null or empty text.
    /// </summary>
    public static StringBuilder? AddToBuilderNotNullOrEmpty(this StringBuilder? builder, string? value, string name) =>
        value.IsNullOrWhiteSpace() ? builder.AddToBuilderFormat(NOT_EMPTY, name) : builder;

    /// <summary>
    /// Types that aren't enums pass. Testing this first also keeps EnumUtility from logging an
    /// error for them.
    /// </summary>
    public static StringBuilder? AddToBuilderEnum<T>(this StringBuilder? builder, T value) where T : struct =>
        typeof(T).IsEnum && !EnumUtility.IsValid(value)
            ? builder.AddToBuilderFormat(INVALID_TYPE_FORMAT, ToDisplayName(typeof(T))) : builder;

    public static StringBuilder? AddToBuilderPositive(this StringBuilder? builder, float value, string name) =>
        MathUtility.IsPositive(value) ? builder : builder.AddToBuilderFormat(MUST_BE_POSITIVE_FORMAT, name);

    /// <summary>
    /// Zero is accepted before the stricter check sees the value.
    /// </summary>
    public static StringBuilder? AddToBuilderPositiveOrZero(this StringBuilder? builder, float value, string name) =>
        value == 0f ? builder : builder.AddToBuilderPositive(value, name);

    public static StringBuilder? AddToBuilderPositiveOrZero(this StringBuilder? builder, int value, string name) =>
        value >= 0 ? builder : builder.AddToBuilderFormat(MUST_BE_POSITIVE_FORMAT, name);

    /// <summary>
    /// Null and destroyed entries don't count, so an array that holds nothing else fails just as a
    /// null or empty one does.
    /// </summary>
    public static StringBuilder? AddToBuilderHasEntry<T>(this StringBuilder? builder, T[]? array, string name) =>
        array is not null && Array.Exists(array, static entry => !IsNull(entry))
            ? builder : builder.AddToBuilderFormat(MUST_HAVE_ENTRY, name);

    /// <summary>
    /// A null or empty array passes, because it has no missing entry. Combine this with
    /// AddToBuilderHasEntry if entries are required.
    /// </summary>
    public static StringBuilder? AddToBuilderNoMissingEntry<T>(this StringBuilder? builder, T[]? array, string name) =>
        array is not null && Array.Exists(array, static entry => IsNull(entry))
            ? builder.AddToBuilderFormat(HAS_NULL_ENTRY, name) : builder;

    public static StringBuilder? AddToBuilderTypeAssignableFrom(this StringBuilder? builder, Type? variableType, Type? valueType)
    {
        // Gathers the messages separately, then merges them. Two missing types give two lines, and
        // assignability is tested only when both types are known.
        StringBuilder? problems = null;
        if (variableType is null) problems = problems.AddToBuilderFormat(MISSING_TYPE_FORMAT, ToDisplayName(typeof(Type)));
        if (valueType is null) problems = problems.AddToBuilderFormat(MISSING_TYPE_FORMAT, ToDisplayName(typeof(Type)));
        if (variableType is not null && valueType is not null && !variableType.IsAssignableFrom(valueType))
            problems = problems.AddToBuilderFormat(MUST_BE_TYPE, ToDisplayName(variableType), ToDisplayName(valueType));
        return builder.AddToBuilder(problems);
    }

    /// <summary>
    /// Starts a new chain, for callers that have no builder yet.
    /// </summary>
    public static StringBuilder? AddToBuilderUnique<T, TKey>(IEnumerable<T> elements, Func<T, TKey> selector) where TKey : notnull =>
        AddToBuilderUnique(null, elements, selector);

    /// <summary>Appends a line for each key that several elements share.</summary>
    public static StringBuilder? AddToBuilderUnique<T, TKey>(this StringBuilder? builder, IEnumerable<T> elements, Func<T, TKey> selector)
        where TKey : notnull
    {
        if (IsUnique(elements, selector, out var groups)) return builder;
        // Groups with a single element are in the dictionary as well and must be skipped. Each
        // remaining group gives one line with its elements, followed by the shared key.
        foreach (var (key, sharing) in groups)
            if (sharing.Count > 1) builder = builder.AddToBuilderFormat(HAS_PROPERTY, sharing.ToElementString(), key);
        return builder;
    }

    /// <summary>
    /// Groups the elements by key and is true if no key occurs twice. An empty sequence is unique
    /// and leaves the groups null.
    /// </summary>
    public static bool IsUnique<T, TKey>(IEnumerable<T> elements, Func<T, TKey> selector,
        [NotNullWhen(false)] out Dictionary<TKey, List<T>>? groups) where TKey : notnull
    {
        groups = null;
        var unique = true;
        // The operator &= evaluates its right side even after a duplicate was found. With && the
        // later elements would be missing from the groups.
        foreach (var element in elements) unique &= AddToChecks(element, ref groups, selector);
        return unique;
    }

    /// <summary>Adds an element to the group of its key. Returns false if the group already had elements.</summary>
    public static bool AddToChecks<T, TKey>(T element, [NotNull] ref Dictionary<TKey, List<T>>? groups, Func<T, TKey> selector)
        where TKey : notnull
    {
        // The dictionary is created with the first element, so callers can start with null and
        // pass the same variable for each element.
        groups ??= [];
        var key = selector(element);
        if (!groups.TryGetValue(key, out var sharing)) groups.Add(key, sharing = []);
        sharing.Add(element);
        // The element has already been added, so a count of 1 means that it is the first. The keys
        // a, b, a return true, true, false.
        return sharing.Count < 2;
    }

    public static StringBuilder? AddToBuilder(this StringBuilder? builder, ExtendedCurve extendedCurve)
    {
        // An easing function has no keyframes to check.
        if (!extendedCurve.useAnimationCurve) return builder;
        var curve = extendedCurve.animationCurve;
        // With stretched time, the range from 0 to 1 is mapped onto the span between the first and
        // last key, so any span will do and one key is enough.
        if ((extendedCurve.animationCurveSettings & ExtendedCurve.AnimationCurveSettings.StretchTime) != 0)
            return builder.ErrorCheck(curve);
        if (curve is null || curve.KeyCount < 2)
            return builder.AddToBuilderFormat("Add least two keyframes are required without time stretching.");
        // Without stretching, the curve is read directly at times from 0 to 1. Keys from 0.2 to 1
        // fail because the start is uncovered; keys from -1 to 2 pass.
        return curve[0].time > 0f || curve[curve.KeyCount - 1].time < 1f
            ? builder.AddToBuilderFormat("Keyframes must cover time from zero to one without time stretching.")
            : builder;
    }

    public static StringBuilder? ErrorCheck(this StringBuilder? builder, Curve? curve) =>
        curve is { KeyCount: > 0 } ? builder : builder.AddToBuilderFormat("Animation Curve needs at least one key.");

    public static string ToDisplayName(Type type) => type.Name;

    /// <summary>Returns whether the object is null or destroyed.</summary>
    public static bool IsNull([NotNullWhen(false)] object? obj) => !Liveness.IsAlive(obj);

    /// <summary>
    /// The cast makes negative values too large to pass. A negative length counts as 0; cast
    /// directly, -1 would become 4294967295 and admit each index from 0 on.
    /// </summary>
    public static bool InIndexRange(int value, int length) => (uint)value < (uint)Math.Max(length, 0);
}
