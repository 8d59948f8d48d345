using System;
using System.Collections.Generic;
using System.Reflection;

namespace QuenbyCore.PlayScript;

/// <summary>The names that an expression can use. Several members can share a name; the one whose parameters match best is used.</summary>
public sealed class Environment
{
    public const BindingFlags VALID_BINDINGS =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    public Dictionary<string, HashSet<IEnvironmentMember>> IdentifierToGroup { get; } = [];

    /// <summary>Adds the mathematical functions and constants.</summary>
    public bool AddCommon() => AddNamespace("Math");

    public bool AddNamespace(string @namespace) => AddNamespace(EnvironmentNamespace.GetNamespace(@namespace));

    /// <summary>Adds all members of a namespace and its sub-namespaces under their short names.</summary>
    public bool AddNamespace(EnvironmentNamespace environmentNamespace)
    {
        var any = Add(environmentNamespace.Members);
        foreach (var branch in environmentNamespace.Subnamespaces.Values) any |= AddNamespace(branch);
        return any;
    }

    /// <summary>Adds a member, unless an equal one already exists.</summary>
    public bool Add(IEnvironmentMember member)
    {
        GetCreateGroup(member.Name).Add(member);
        return true;
    }

    public bool Add(IEnumerable<IEnvironmentMember> members)
    {
        var any = false;
        foreach (var member in members) any |= Add(member);
        return any;
    }

    /// <summary>Returns false if the member's type isn't supported in expressions.</summary>
    public bool Add(string identifier, string? description, MemberInfo memberInfo, object? target = null) =>
        IsValidEnvironmentMember(memberInfo)
        && Add(EnvironmentMemberInfoMember.Create(identifier, $"Added member {memberInfo.Name} ({memberInfo.DeclaringType?.Name})",
            description, memberInfo, target));

    /// <summary>Adds all members of an object that expressions support, all of them under the given name.</summary>
    public bool Add(string identifier, string? description, object target, string? newName = null)
    {
        var any = false;
        foreach (var member in target.GetType().GetMembers(VALID_BINDINGS)) any |= Add(newName ?? identifier, description, member, target);
        return any;
    }

    public bool AddPublicMembers(Type type) =>
        AddMembers(type, null, BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly);

    public bool AddPublicMembers(object obj) =>
        AddMembers(obj.GetType(), obj, BindingFlags.Public | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly);

    public bool AddMembers(Type type, object? target, BindingFlags bindingFlags)
    {
        var origin = $"Added {(target is null ? "type" : "object")} ({type.Name})";
        var any = false;
        foreach (var member in type.GetMembers(bindingFlags))
            if (IsValidEnvironmentMember(member)) any |= Add(EnvironmentMemberInfoMember.Create(member.Name, origin, "", member, target));
        return any;
    }

    /// <summary>Returns whether expressions can read or call a .NET member.</summary>
    public static bool IsValidEnvironmentMember(MemberInfo memberInfo) => memberInfo switch
    {
        // Properties with index parameters can't be read by name alone.
        PropertyInfo property =>
            property.GetGetMethod() is not null && property.GetIndexParameters().Length == 0
                && PlayScriptValueTypeUtility.IsAssignableFrom(property.PropertyType),
        MethodInfo method =>
            !method.IsSpecialName && !method.ContainsGenericParameters && PlayScriptValueTypeUtility.IsAssignableFrom(method.ReturnType)
            && Array.TrueForAll(method.GetParameters(), static parameter =>
                PlayScriptValueTypeUtility.IsAssignableTo(parameter.ParameterType)),
        FieldInfo field => PlayScriptValueTypeUtility.IsAssignableFrom(field.FieldType),
        _ => false,
    };

    public HashSet<IEnvironmentMember>? Getgroup(string identifier) => IdentifierToGroup.GetValueOrDefault(identifier);

    public HashSet<IEnvironmentMember> GetCreateGroup(string identifier)
    {
        if (!IdentifierToGroup.TryGetValue(identifier, out var group)) IdentifierToGroup.Add(identifier, group = []);
        return group;
    }

    /// <summary>Returns the type of a member's value for arguments of the given types.</summary>
    public PlayScriptValueType GetType(string identifier, PlayScriptParameterList? parameters) => Find(identifier, parameters).ReturnType;

    public PlayScriptValue Invoke(string identifier, PlayScriptParameterValueList? parameters) =>
        Find(identifier, parameters).Invoke(parameters);

    /// <summary>Returns the member that needs the fewest argument conversions. Throws if two are equally good.</summary>
    public IEnvironmentMember GetMatch(string identifier, HashSet<IEnvironmentMember> group, PlayScriptParameterList? parameters)
    {
        var best = int.MaxValue;
        IEnvironmentMember? chosen = null;
        var isAmbiguous = false;
        foreach (var member in group)
        {
            if (member.GetDistance(parameters) is not { } distance || distance > best) continue;
            isAmbiguous = distance == best;
            if (isAmbiguous) continue;
            best = distance;
            chosen = member;
        }

        if (chosen is null) throw new MissingOverloadException(this, identifier, parameters);
        return isAmbiguous ? throw new AmbiguityException(this, identifier, parameters) : chosen;
    }

    private IEnvironmentMember Find(string identifier, PlayScriptParameterList? parameters) =>
        GetMatch(identifier, Getgroup(identifier) ?? throw new MissingIdentifierException(this, identifier), parameters);
}
