using System;
using System.Globalization;
using Engine;
using QuenbyCore.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Refers to a property of any enum type. An assigned value of another enum type is converted by its number.</summary>
[Serializable]
public sealed class InvokeEnumPropertyTarget : InvokePropertyTarget<Enum>
{
    public Type? EnumType => target.Exists() ? InvokableAttribute.GetEnumType(target.GetType(), invokable) : null;

    protected override void SetInternal(Enum? value) =>
        target!.SetValue(GetName()!, Enum.ToObject(EnumType!, Convert.ToInt64(value, CultureInfo.InvariantCulture)));
}
