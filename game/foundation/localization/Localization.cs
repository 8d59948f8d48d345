/*
 * Wraps an id string, so that names, enum values and numbers can be passed as one type and
 * converted back to a string implicitly.
 */
using System;
using System.Globalization;
using Engine;

/// <summary>A reference to a text by its id.</summary>
[Serializable]
public struct Localization(string? id)
{
    /// <summary>
    /// Null in a default struct, which skips the constructor; ToString and IsNullOrEmpty allow for
    /// that.
    /// </summary>
    [Serialized] private string? id = id ?? "";

    public Localization(LocalizationID id) : this(id.ToString())
    {
    }

    public Localization(int id) : this(id.ToString(CultureInfo.InvariantCulture))
    {
    }

    public readonly bool IsNullOrEmpty => string.IsNullOrEmpty(id);

    public static implicit operator Localization(LocalizationID id) => new(id);
    public static implicit operator Localization(string? id) => new(id);
    public static implicit operator string(Localization localization) => localization.ToString();

    public override readonly string ToString() => id ?? "";
}
