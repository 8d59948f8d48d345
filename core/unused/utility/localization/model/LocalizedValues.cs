using System;
using Engine;

namespace QuenbyCore.Localization.ObjectModel;

/// <summary>The contents of a file with localized values.</summary>
[Serializable]
public struct LocalizedValues(LocalizedValue[]? values)
{
    [Serialized] private LocalizedValue[]? values = values;

    public readonly LocalizedValue[]? Values => values;
}
