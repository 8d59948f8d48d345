using System;
using System.Collections.Generic;

/// <summary>Finds a text id by its name.</summary>
public static class LocalizationIdUtility
{
    /// <summary>All text ids by name. Upper and lower case matter.</summary>
    public static readonly IReadOnlyDictionary<string, LocalizationID> MAP = Build();

    private static Dictionary<string, LocalizationID> Build()
    {
        var map = new Dictionary<string, LocalizationID>(StringComparer.Ordinal);
        foreach (var id in Enum.GetValues<LocalizationID>()) map.Add(id.ToString(), id);
        return map;
    }
}
