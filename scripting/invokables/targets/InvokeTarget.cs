/*
 * Turns an authored invokable name into the own name of a member of the target's runtime type.
 * GetName checks the state and calls the abstract GetNameCached. A subclass passes its dictionary
 * on to the overload that takes a cache, which asks the subclass's GetNameInternal on a miss.
 */
using System;
using System.Collections.Generic;
using System.Text;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Names an invokable of one object in authored data. Names are looked up once for each type.</summary>
[Serializable]
public abstract class InvokeTarget : IErrorCheck
{
    public EngineObject? target;
    public string invokable = "";

    public override string ToString() => $"{(string.IsNullOrEmpty(invokable) ? "NULL" : invokable)} of {(target.Exists() ? target.Name : "NULL")}";

    public virtual StringBuilder? ErrorCheck(StringBuilder? builder) =>
        builder.AddToBuilderNotNull(target, "Target").AddToBuilderNotNullOrEmpty(invokable, "Invokable");

    /// <summary>The own name of the member behind the invokable.</summary>
    public string? GetName()
    {
        AssertState();
        return GetNameCached(target!.GetType(), invokable);
    }

    protected virtual void AssertState()
    {
        if (!target.Exists()) throw new InvalidOperationException("Target is not set");
        if (string.IsNullOrEmpty(invokable)) throw new InvalidOperationException("Invokable is not set");
    }

    protected abstract string? GetNameCached(Type type, string invokable);
    protected abstract string? GetNameInternal(Type type, string invokable);

    protected string? GetNameCached(Type type, string invokable, Dictionary<(Type, string), string> cache)
    {
        // The type belongs to the key because two classes can use the same invokable for different
        // members.
        if (cache.TryGetValue((type, invokable), out var known)) return known;
        var name = GetNameInternal(type, invokable);
        // A failure is logged but not stored, so the next call searches and logs again.
        if (string.IsNullOrEmpty(name)) EngineLog.Error($"Could not get name for {invokable}");
        else cache.Add((type, invokable), name);
        return name;
    }
}
