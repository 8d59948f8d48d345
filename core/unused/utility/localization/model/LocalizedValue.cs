/*
 * Carries one text of a values file before any check. FromObjectModel rejects it if the name, type
 * or entries are missing, while the group and description may be null and are passed on unchanged.
 */
using System;
using Engine;

namespace QuenbyCore.Localization.ObjectModel;

[Serializable]
public struct LocalizedValue(string? name, string? type, string? group, string? description, LocalizationEntry[]? entries)
{
    [Serialized] private string? name = name;
    [Serialized] private string? type = type;
    [Serialized] private string? group = group;
    [Serialized] private string? description = description;
    [Serialized] private LocalizationEntry[]? entries = entries;

    public readonly string? Name => name;
    public readonly string? Type => type;
    public readonly string? Group => group;
    public readonly string? Description => description;
    public readonly LocalizationEntry[]? Entries => entries;
}
