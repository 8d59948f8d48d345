using System;
using System.Text;
using Engine;

namespace QuenbyCore.Utility;

/// <summary>Names an invokable of one object in authored data.</summary>
[Serializable]
public abstract class InvokeTarget : IErrorCheck
{
    public EngineObject? target;
    public string invokable = "";

    public override string ToString() =>
        $"{(string.IsNullOrEmpty(invokable) ? "NULL" : invokable)} of {(target.Exists() ? target.Name : "NULL")}";

    public virtual StringBuilder? ErrorCheck(StringBuilder? builder) =>
        builder.AddToBuilderNotNull(target, "Target").AddToBuilderNotNullOrEmpty(invokable, "Invokable");

    /// <summary>The own name of the member behind the invokable.</summary>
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
