using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using QuenbyCore.Reflection;

namespace QuenbyCore.Utility;

/// <summary>
/// Marks a member that content files refer to by a display name, and finds such members. Only public instance members are supported. Each
/// enumeration of a returned sequence searches the type again.
/// </summary>
public abstract class InvokableAttribute(string name, string? description = null) : Attribute
{
    private const BindingFlags Candidates = BindingFlags.Public | BindingFlags.Instance;

    /// <summary>Previous search results, cached because expressions look up members in every frame.</summary>
    private static readonly Dictionary<(Type, string?), VariableInfo> Known = [];

    public string Name { get; } = name;
    public string? Description { get; } = description;

    public static MethodInfo[] GetMethods(Type type) => type.GetMethods(Candidates);
    public static PropertyInfo[] GetProperties(Type type) => type.GetProperties(Candidates);
    public static FieldInfo[] GetFields(Type type) => type.GetFields(Candidates);

    public static IEnumerable<(MethodInfo Method, InvokableMethodAttribute Attribute)> GetMethodAttributes(Type type)
    {
        foreach (var method in GetMethods(type))
            if (method.GetCustomAttribute<InvokableMethodAttribute>() is { } attribute && IsValid(attribute))
                yield return (method, attribute);
    }

    public static IEnumerable<InvokableMethodAttribute> GetInvokableMethods(Type type) =>
        GetMethodAttributes(type).Select(static found => found.Attribute);

    /// <summary>
    /// Returns the invokable properties that fit the given type. The mask determines whether they must be readable, writable or both. A
    /// property is omitted if it lacks an accessor that its attribute declares.
    /// </summary>
    public static IEnumerable<(PropertyInfo Property, InvokableVariableAttribute Attribute)> GetProperties(Type type, Type? variableType,
        VariableAccess accessMask = VariableAccess.None)
    {
        foreach (var property in GetProperties(type))
        {
            if (property.GetCustomAttribute<InvokableVariableAttribute>() is not { } attribute
                || !Fits(attribute, property.PropertyType, variableType, accessMask))
                continue;
            if (CanAccess(property, accessMask) && CanAccess(property, attribute.Access)) yield return (property, attribute);
        }
    }

    public static IEnumerable<(FieldInfo Field, InvokableVariableAttribute Attribute)> GetFields(Type type, Type? variableType,
        VariableAccess accessMask = VariableAccess.None)
    {
        foreach (var field in GetFields(type))
            if (field.GetCustomAttribute<InvokableVariableAttribute>() is { } attribute
                && Fits(attribute, field.FieldType, variableType, accessMask))
                yield return (field, attribute);
    }

    /// <summary>Returns all invokable variables, properties first.</summary>
    public static IEnumerable<VariableInfo> GetVariableAttributes(Type type, Type? variableType = null,
        VariableAccess accessMask = VariableAccess.None)
    {
        foreach (var (property, attribute) in GetProperties(type, variableType, accessMask))
            yield return new VariableInfo(property, attribute, property.PropertyType);
        foreach (var (field, attribute) in GetFields(type, variableType, accessMask))
            yield return new VariableInfo(field, attribute, field.FieldType);
    }

    public static IEnumerable<InvokableVariableAttribute> GetInvokables(Type type, Type? variableType = null,
        VariableAccess accessMask = VariableAccess.None)
    {
        RequireType(type);
        foreach (var variable in GetVariableAttributes(type, variableType, accessMask)) yield return variable.Attribute;
    }

    public static InvokableVariableAttribute GetInvokable(Type type, string? invokable) => FindVariable(type, invokable).Attribute;

    public static void AssertAccess(Type type, string? invokable, VariableAccess access)
    {
        if ((access & ~GetInvokable(type, invokable).Access) != 0) throw new InvokableVariableAccessException(type, invokable, access);
    }

    /// <summary>Returns the actual name of the member with the given display name.</summary>
    public static string GetPropertyName(Type type, string? invokable) => FindNamedVariable(type, invokable).MemberInfo.Name;

    /// <summary>Returns the declared type of the member with the given display name.</summary>
    public static Type GetEnumType(Type type, string? invokable) => FindNamedVariable(type, invokable).VariableType;

    /// <summary>Returns whether a member's type can be converted to the given type (for reading) and back (for writing).</summary>
    public static bool IsTypeValid(Type type, Type typeToMatch, VariableAccess accessMask)
    {
        if (accessMask.CanRead() && !typeToMatch.IsAssignableFrom(type) && !CanImplicitlyConvert(type, typeToMatch)) return false;
        return !accessMask.CanWrite() || type.IsAssignableFrom(typeToMatch) || CanImplicitlyConvert(typeToMatch, type)
            || IsEnumMatch(type, typeToMatch);
    }

    public static bool IsEnumMatch(Type type, Type typeToMatch) => typeToMatch == typeof(Enum) && type.IsEnum;
    public static bool CanImplicitlyConvert(Type originType, Type destinationType) => Conversion.CanConvert(originType, destinationType);

    public static bool CanAccess(PropertyInfo property, VariableAccess accessMask) =>
        (!accessMask.CanRead() || property.GetMethod is not null) && (!accessMask.CanWrite() || property.SetMethod is not null);

    public static bool IsValid(InvokableAttribute? attribute) => !string.IsNullOrEmpty(attribute?.Name);
    public static bool HasInvokables(Type type) => GetVariableAttributes(type).Any() || GetMethodAttributes(type).Any();

    private static bool Fits(InvokableVariableAttribute attribute, Type memberType, Type? variableType, VariableAccess accessMask) =>
        IsValid(attribute) && (attribute.Access & accessMask) == accessMask
            && (variableType is null || IsTypeValid(memberType, variableType, accessMask));

    private static VariableInfo FindNamedVariable(Type type, string? invokable)
    {
        RequireType(type);
        return string.IsNullOrEmpty(invokable) ? throw new ArgumentException("Invokable may not be empty", nameof(invokable))
            : FindVariable(type, invokable);
    }

    private static VariableInfo FindVariable(Type type, string? invokable)
    {
        RequireType(type);
        if (Known.TryGetValue((type, invokable), out var known)) return known;
        foreach (var variable in GetVariableAttributes(type))
        {
            if (variable.Attribute.Name != invokable) continue;
            Known.Add((type, invokable), variable);
            return variable;
        }

        throw new InvokableNotFoundException(invokable, type);
    }

    private static void RequireType(Type? type)
    {
        if (type is null) throw new ArgumentException("Type may not be null", nameof(type));
    }

    /// <summary>An invokable variable: the member, its attribute and its declared type.</summary>
    public readonly record struct VariableInfo(MemberInfo MemberInfo, InvokableVariableAttribute Attribute, Type VariableType);
}
