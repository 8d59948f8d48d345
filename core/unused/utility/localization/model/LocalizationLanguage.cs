/*
 * Carries one language as raw strings, which may be null; FromObjectModel checks them and parses
 * the system language into a DeviceLanguage.
 */
using System;
using Engine;

namespace QuenbyCore.Localization.ObjectModel;

[Serializable]
public struct LocalizationLanguage(string? name, string? code, string? systemLanguage)
{
    [Serialized] private string? name = name;
    [Serialized] private string? code = code;
    [Serialized] private string? systemLanguage = systemLanguage;

    public readonly string? Name => name;
    public readonly string? Code => code;
    public readonly string? SystemLanguage => systemLanguage;
}
