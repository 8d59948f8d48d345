using System;

namespace QuenbyCore.Reflection;

/// <summary>The key of a cached accessor: member name, declaring type, delegate type and kind of access.</summary>
public readonly struct MethodKey : IEquatable<MethodKey>
{
    public readonly string name;
    public readonly int hashCode;
    private readonly Type declaringType;
    private readonly Type delegateType;
    private readonly MemberType? memberType;

    /// <summary>
    /// Without <paramref name="memberType"/>, the key refers to a precompiled accessor, which supports methods, getters and setters.
    /// </summary>
    public MethodKey(string methodName, Type declaringType, Type delegateType, MemberType? memberType = null)
    {
        name = methodName;
        hashCode = unchecked((methodName.Length + 17) * (declaringType.GetHashCode() + 92821) * (delegateType.GetHashCode() + 17));
        this.declaringType = declaringType;
        this.delegateType = delegateType;
        this.memberType = memberType;
    }

    public bool Equals(MethodKey other) =>
        hashCode == other.hashCode && declaringType == other.declaringType && delegateType == other.delegateType
            && memberType == other.memberType && name == other.name;

    public override bool Equals(object? other) => other is MethodKey key && Equals(key);
    public override int GetHashCode() => hashCode;
    public override string ToString() => $"{name} ({hashCode})";
}
