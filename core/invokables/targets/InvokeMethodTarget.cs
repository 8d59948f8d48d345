using System;
using QuenbyCore.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Refers to a method of an object and calls it.</summary>
[Serializable]
public sealed class InvokeMethodTarget : InvokeTarget
{
    public void Invoke()
    {
        var name = GetName();
        ArgumentException.ThrowIfNullOrEmpty(name);
        target!.InvokeVoid(name);
    }

    protected override string? FindName(Type type, string invokable) => InvokableMethodAttribute.GetMethodName(type, invokable);
}
