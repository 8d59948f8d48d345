using System;
using System.Globalization;
using Engine;
using QuenbyCore.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Accepts any enum type. Values of other enums are converted by their number.</summary>
[Serializable]
public sealed class InvokeEnumPropertyTarget : InvokePropertyTarget<Enum>
{
    public Type? EnumType => target.Exists() ? InvokableAttribute.GetEnumType(target.GetType(), invokable) : null;

    protected override void SetInternal(Enum? value) =>
        target!.SetValue(GetName()!, Enum.ToObject(EnumType!, Convert.ToInt64(value, CultureInfo.InvariantCulture)));
}
