using System;

namespace QuenbyCore.Reflection;

/// <summary>Marks a public static method as the precompiled accessor of a member, which avoids reflection.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DelegateLinkerAttribute(string methodName, Type rawDelegateType, Type declaringType) : Attribute
{
    /// <summary>The attribute's constructor parameters, for tools that generate code.</summary>
    public static readonly Type[] ConstructorSignature = [typeof(string), typeof(Type), typeof(Type)];

    public string MethodName { get; } = methodName;
    public Type RawDelegateType { get; } = rawDelegateType;
    public Type DeclaringType { get; } = declaringType;
}
