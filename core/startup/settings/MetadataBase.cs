using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Typed values by key, whatever the key's case, stored as texts in an asset.</summary>
[Serializable]
public abstract partial class MetadataBase : IFieldCallbacks
{
    private Dictionary<string, Data>? lookup;

    /// <summary>The entries as they are stored.</summary>
    public Dictionary<string, Data> Lookup => lookup ??= new(StringComparer.OrdinalIgnoreCase);

    protected abstract Storage Storage { get; }

    public virtual void BeforeWriting()
    {
        if (lookup is null) return;
        Storage.DeleteAll();
        foreach (var (key, data) in lookup) Storage.SetString(key, data.ToString());
    }

    public virtual void AfterReading()
    {
        lookup = null;
        foreach (var key in Storage.GetKeys())
        {
            if (key.Length == 0) continue;
            try
            {
                Lookup[key] = Data.FromString(Storage.GetString(key) ?? "");
            }
            catch (FormatException)
            {
                // One damaged entry is left out; the others count.
            }
        }
    }

    public bool ContainsKey(string key) => Lookup.ContainsKey(key);
    public bool HasKey([NotNullWhen(true)] string? key) => key is not null && ContainsKey(key);

    /// <summary>False when there is no such entry or its text does not fit its type.</summary>
    public bool TryGetValue(string key, [NotNullWhen(true)] out object? value)
    {
        value = null;
        if (!Lookup.TryGetValue(key, out var data)) return false;
        try
        {
            value = data.ToObject();
            return value is not null;
        }
        catch (Exception)
        {
            // A damaged name of a type can fail in many ways.
            return false;
        }
    }

    public bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value)
    {
        value = TryGetValue(key, out var found) && found is T typed ? typed : default;
        return value is not null && found is T;
    }

    public object? GetValue(string key) => Lookup.TryGetValue(key, out var data) ? data.ToObject() : null;

    /// <summary>An entry of another type is an error of the caller.</summary>
    public T? GetValue<T>(string key) => GetValue(key) is { } value ? (T)value : default;

    /// <summary>Whether the other holds all these entries with equal values; texts are compared in any case.</summary>
    public bool IsSubSetOf(MetadataBase other)
    {
        foreach (var key in Lookup.Keys)
        {
            if (!other.TryGetValue(key, out var theirs) || !TryGetValue(key, out var ours)) return false;
            var isEqual = ours is string text && theirs is string otherText
                ? text.Equals(otherText, StringComparison.InvariantCultureIgnoreCase) : ours.Equals(theirs);
            if (!isEqual) return false;
        }

        return true;
    }

    public override string ToString()
    {
        var text = new StringBuilder().AppendLine();
        foreach (var key in Lookup.Keys)
        {
            TryGetValue(key, out var value);
            text.AppendLine($" {key}: {value}");
        }

        return text.ToString();
    }
}
