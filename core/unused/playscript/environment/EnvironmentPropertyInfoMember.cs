/*
 * Lets expressions read a .NET property through reflection, without a target object if its getter
 * is static.
 */
using System;
using System.Reflection;

namespace QuenbyCore.PlayScript;

/// <summary>A .NET property that is read at each evaluation.</summary>
public sealed class EnvironmentPropertyInfoMember(string name, string origin, string? description, PropertyInfo property, object? target)
    : EnvironmentMemberInfoMember(name, origin, description, property.GetMethod is { IsStatic: true } ? null : target)
{
    public override MemberInfo MemberInfo => property;
    public override Type InternalReturnType => property.PropertyType;
    public override PlayScriptParameterList? Parameters => null;

    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters)
    {
        ExpectNoArguments(parameters, nameof(PropertyInfo));
        // DoNotWrapExceptions passes an exception from the getter on as it is, not inside a
        // TargetInvocationException.
        return new PlayScriptValue(property.GetValue(Target, BindingFlags.DoNotWrapExceptions, null, null, null));
    }
}
