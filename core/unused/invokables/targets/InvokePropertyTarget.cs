/*
 * Resolves the stored invokable to a member name through GetName, then reads or writes that member
 * on the target. Get and Set check the state first and the declared access second.
 */
using System;
using QuenbyCore.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Refers to a property or field of an object, and reads and writes it.</summary>
[Serializable]
public class InvokePropertyTarget<T> : InvokeTarget
{
    public T? Get()
    {
        AssertState();
        InvokableAttribute.AssertAccess(target!.GetType(), invokable, VariableAccess.Read);
        return target.GetValue<T>(GetName()!);
    }

    public void Set(T? value)
    {
        AssertState();
        InvokableAttribute.AssertAccess(target!.GetType(), invokable, VariableAccess.Write);
        SetInternal(value);
    }

    /// <summary>
    /// Set calls this after both checks, so an override only has to convert the value.
    /// </summary>
    protected virtual void SetInternal(T? value) => target!.SetValue(GetName()!, value);

    protected override string? FindName(Type type, string invokable) => InvokableAttribute.GetPropertyName(type, invokable);
}
