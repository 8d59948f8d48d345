using System;

namespace QuenbyCore.Reflection;

/// <summary>Marks a public static method as the accessor of a member, so that the member is never searched for.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DelegateLinkerAttribute(string methodName, Type rawDelegateType, Type declaringType) : Attribute
{
    /// <summary>The types of the constructor's parameters, for tools that write the attribute.</summary>
    public static readonly Type[] ConstructorSignature = [typeof(string), typeof(Type), typeof(Type)];

    public string MethodName { get; } = methodName;
    public Type RawDelegateType { get; } = rawDelegateType;
    public Type DeclaringType { get; } = declaringType;
}
