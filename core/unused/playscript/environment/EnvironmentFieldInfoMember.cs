/*
 * Lets expressions read a field through reflection, without arguments. The constructor drops the
 * target of a static field, which belongs to no object.
 */
using System;
using System.Reflection;

namespace QuenbyCore.PlayScript;

/// <summary>A .NET field that is read at each evaluation.</summary>
public sealed class EnvironmentFieldInfoMember(string name, string origin, string? description, FieldInfo info, object? target)
    : EnvironmentMemberInfoMember(name, origin, description, info.IsStatic ? null : target)
{
    public override MemberInfo MemberInfo => info;
    public override Type InternalReturnType => info.FieldType;
    public override PlayScriptParameterList? Parameters => null;

    public override PlayScriptValue Invoke(PlayScriptParameterValueList? parameters)
    {
        ExpectNoArguments(parameters, nameof(FieldInfo));
        // For an instance field, GetValue throws if Target is null; for a static field it ignores
        // the target.
        return new PlayScriptValue(info.GetValue(Target));
    }
}
