/*
 * Keeps the translations of a text by language code and returns null for a missing one. Sorting
 * compares names by the current culture, whereas equality compares them exactly and includes the
 * translations, for which it may load the languages through Locale.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using QuenbyCore.Utility;

namespace QuenbyCore.Localization;

/// <summary>A text with its translations. A missing translation has no fallback.</summary>
public sealed class Value(string name, ValueType type, string? group, string? description, Dictionary<string, string> translations)
    : IComparable<Value>, IEquatable<Value>, IErrorCheck
{
    /// <summary>
    /// This is the dictionary passed in, not a copy, so later changes by its owner show here. The
    /// copy constructor creates a separate one.
    /// </summary>
    private readonly Dictionary<string, string> entries = translations;

    public Value(Value other) : this(other.Name, other.Type, other.Group, other.Description, new Dictionary<string, string>(other.entries))
    {
    }

    public string Name { get; } = name;
    public ValueType Type { get; } = type;
    public string? Group { get; } = group;
    public string? Description { get; } = description;

    public string? Get(Language language) => Get(entries, language);
    public string? Get(string code) => Get(entries, code);
    public static string? Get(Dictionary<string, string>? translations, Language language) => Get(translations, language.Code);
    public static string? Get(Dictionary<string, string>? translations, string code) => translations?.GetValueOrDefault(code);

    public int CompareTo(Value? other) => other is null ? 1 : string.Compare(Name, other.Name, StringComparison.CurrentCulture);

    /// <summary>
    /// Translations are compared for the languages in Locale.Languages; others matter through their
    /// count alone. If en is the sole language, {en: Hi, xx: A} equals {en: Hi, xx: B}.
    /// </summary>
    public bool Equals(Value? other) =>
        ReferenceEquals(this, other)
        || (other is not null && other.Name == Name && other.Type == Type && other.Description == Description && other.Group == Group
            && other.entries.Count == entries.Count
            && Locale.Languages.All(language => Get(language) == other.Get(language)));

    public override bool Equals(object? other) => Equals(other as Value);
    /// <summary>
    /// Translations may be left out, because equal values still get equal hashes.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(Name, Type, Group, Description);
    public StringBuilder? ErrorCheck(StringBuilder? builder) => builder.AddToBuilderNotNullOrEmpty(Name, "name").AddToBuilderEnum(Type);
}
