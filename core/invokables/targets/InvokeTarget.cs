using System;
using System.Text;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Refers to an invokable member of an object in content files.</summary>
[Serializable]
public abstract class InvokeTarget : IErrorCheck
{
    public EngineObject? target;
    public string invokable = "";

    public override string ToString() =>
        $"{(string.IsNullOrEmpty(invokable) ? "NULL" : invokable)} of {(target.Exists() ? target.Name : "NULL")}";

    public virtual StringBuilder? ErrorCheck(StringBuilder? builder) =>
        builder.AddToBuilderNotNull(target, "Target").AddToBuilderNotNullOrEmpty(invokable, "Invokable");

    /// <summary>Returns the name that the member has in the code, which can differ from its display name.</summary>
    public string? GetName()
    {
        AssertState();
        var name = FindName(target!.GetType(), invokable);
        if (string.IsNullOrEmpty(name)) EngineLog.Error($"Could not get name for {invokable}");
        return name;
    }

    protected virtual void AssertState()
    {
        if (!target.Exists()) throw new InvalidOperationException("Target is not set");
        if (string.IsNullOrEmpty(invokable)) throw new InvalidOperationException("Invokable is not set");
    }

    protected abstract string? FindName(Type type, string invokable);
}
