using System;
using System.Text;
using QuenbyCore.Utility;

namespace QuenbyCore.Localization;

/// <summary>A language of the string tables. Languages are sorted by name.</summary>
public sealed class Language(string name, string code, DeviceLanguage systemLanguage) : IComparable<Language>, IEquatable<Language>,
    IErrorCheck
{
    public string Name { get; } = name;

    /// <summary>The key of this language's translations.</summary>
    public string Code { get; } = code;

    /// <summary>The corresponding language of the operating system, or -1 if there is none.</summary>
    public DeviceLanguage SystemLanguage { get; } = systemLanguage;

    public int CompareTo(Language? other) => other is null ? 1 : string.Compare(Name, other.Name, StringComparison.CurrentCulture);
    public bool Equals(Language? other) =>
        other is not null && other.Name == Name && other.Code == Code && other.SystemLanguage == SystemLanguage;
    public override bool Equals(object? other) => Equals(other as Language);
    public override int GetHashCode() => HashCode.Combine(Name, Code, SystemLanguage);

    public StringBuilder? ErrorCheck(StringBuilder? builder) =>
        builder.AddToBuilderNotNullOrEmpty(Name, nameof(Name)).AddToBuilderNotNullOrEmpty(Code, nameof(Code))
            .AddToBuilderEnum(SystemLanguage);

    public override string ToString() => Name;
}
