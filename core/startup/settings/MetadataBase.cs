using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Typed values by case-insensitive key, serialized as text.</summary>
[Serializable]
public abstract partial class MetadataBase : IFieldCallbacks
{
    private Dictionary<string, Data>? lookup;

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
                // A damaged entry is skipped; the others are used.
            }
        }
    }

    public bool ContainsKey(string key) => Lookup.ContainsKey(key);
    public bool HasKey([NotNullWhen(true)] string? key) => key is not null && ContainsKey(key);

    /// <summary>Returns false if the entry doesn't exist or its text doesn't match its type.</summary>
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
            // A damaged type name can cause many kinds of exceptions, so all of them are caught.
            return false;
        }
    }

    public bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value)
    {
        value = TryGetValue(key, out var found) && found is T typed ? typed : default;
        return value is not null && found is T;
    }

    public object? GetValue(string key) => Lookup.TryGetValue(key, out var data) ? data.ToObject() : null;

    /// <summary>Throws if the entry has another type.</summary>
    public T? GetValue<T>(string key) => GetValue(key) is { } value ? (T)value : default;

    /// <summary>Returns whether the other metadata contains all these entries with equal values. Text comparison ignores case.</summary>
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
