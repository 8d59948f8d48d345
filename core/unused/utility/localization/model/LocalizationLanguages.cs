/*
 * Forms the root object of the language file; FromObjectModel treats a null array like an empty
 * one.
 */
using System;
using Engine;

namespace QuenbyCore.Localization.ObjectModel;

/// <summary>The contents of the language file.</summary>
[Serializable]
public struct LocalizationLanguages(LocalizationLanguage[]? languages)
{
    [Serialized] private LocalizationLanguage[]? languages = languages;

    public readonly LocalizationLanguage[]? Languages => languages;
}
