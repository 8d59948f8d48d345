/*
 * Binds a name in expressions to a reflected .NET member and its target object. Create picks the
 * subclass for the kind of member; the subclass supplies the .NET type, from which ReturnType is
 * derived, and does the actual read or call in Invoke. Subclasses for members without parameters
 * can reject arguments with ExpectNoArguments.
 */
using System;
using System.Reflection;

namespace QuenbyCore.PlayScript;

/// <summary>A .NET field, property or method that expressions can use.</summary>
public abstract class EnvironmentMemberInfoMember(string name, string origin, string? description, object? target)
    : EnvironmentMember(name, origin, description)
{
    /// <summary>Null for static members.</summary>
    public object? Target { get; } = target;
    public override PlayScriptValueType ReturnType => PlayScriptValueTypeUtility.GetAssignerType(InternalReturnType);
    public MemberTypes MemberType => MemberInfo.MemberType;
    public abstract MemberInfo MemberInfo { get; }
    public abstract Type InternalReturnType { get; }

    /// <summary>
    /// The name is passed separately, so a member can have another name in expressions than in
    /// .NET. Events, constructors and nested types end in the exception.
    /// </summary>
    public static EnvironmentMemberInfoMember Create(string name, string origin, string? description, MemberInfo memberInfo,
        object? target) => memberInfo switch
    {
        PropertyInfo property => new EnvironmentPropertyInfoMember(name, origin, description, property, target),
        MethodInfo method => new EnvironmentMethodInfoMember(name, origin, description, method, target),
        FieldInfo field => new EnvironmentFieldInfoMember(name, origin, description, field, target),
        _ => throw new NotSupportedException($"Member Type {memberInfo.MemberType} is not supported"),
    };

    /// <summary>Throws if arguments are given, because fields and properties can only be read.</summary>
    protected static void ExpectNoArguments(PlayScriptParameterValueList? parameters, string kind)
    {
        if (PlayScriptParameterList.GetParameterCount(parameters) > 0) throw new ArgumentException($"Expected zero arguments for {kind}");
    }
}
