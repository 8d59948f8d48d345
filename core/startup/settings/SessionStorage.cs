/*
 * Keeps settings in one static dictionary, so values set through one instance are visible through
 * the others and saving has nothing to do. The key index is stored in the same dictionary, so
 * clearing it removes values and index together.
 */
using System.Collections.Generic;
using Engine;

namespace QuenbyCore.Persistence;

/// <summary>Settings that last until the program ends, shared by all instances.</summary>
public sealed class SessionStorage : Storage
{
    private static readonly Dictionary<string, string> Values = [];
    private static SessionStorage? instance;

    /// <summary>
    /// Only the contents are cleared; the instance stays valid for those who hold it.
    /// </summary>
    static SessionStorage() => CleanStart.Register(Values.Clear);

    public static SessionStorage Instance => instance ??= new SessionStorage();

    protected override bool SetStringInternal(string key, string value)
    {
        Values[key] = value;
        return true;
    }

    protected override bool SaveInternal() => true;

    protected override bool DeleteAllInternal()
    {
        Values.Clear();
        return true;
    }

    protected override bool TryDeleteKeyInternal(string key)
    {
        // An absent key also counts as deleted, so the base class goes on to clean the index.
        Values.Remove(key);
        return true;
    }

    protected override bool HasKeyInternal(string key) => Values.ContainsKey(key);
    protected override bool TryGetStringInternal(string key, out string? value) => Values.TryGetValue(key, out value);
}
