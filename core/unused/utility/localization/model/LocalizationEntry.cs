using System;
using Engine;

namespace QuenbyCore.Localization.ObjectModel;

/// <summary>A translation, as stored in a localization file.</summary>
[Serializable]
public struct LocalizationEntry(string? language, string? value)
{
    [Serialized] private string? language = language;
    [Serialized] private string? value = value;

    public readonly string? Language => language;
    public readonly string? Value => value;
}
