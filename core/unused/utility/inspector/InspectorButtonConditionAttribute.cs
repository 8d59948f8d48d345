/*
 * Ties a member to the name of a deciding member and finds such marks by reflection, caching the
 * result for each type. Nothing is evaluated here: the caller must read the named member and apply
 * Invert.
 */
using System;
using System.Collections.Generic;
using System.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Names a member whose value determines whether tools show the buttons of <see cref="InspectorButtonAttribute"/>.</summary>
[AttributeUsage(AttributeTargets.All, AllowMultiple = true)]
public sealed class InspectorButtonConditionAttribute(string methodName, bool invert = false) : Attribute
{
    private static readonly Dictionary<Type, ReadOnlyArray<(InspectorButtonConditionAttribute Attribute, MemberInfo Member)>> Known = [];

    public string MethodName { get; } = methodName;
    public bool Invert { get; } = invert;

    /// <summary>
    /// A member with several conditions yields one entry for each of them.
    /// </summary>
    public static ReadOnlyArray<(InspectorButtonConditionAttribute Attribute, MemberInfo Member)> GetInspectorButtonConditions(Type type)
    {
        if (!Known.TryGetValue(type, out var found))
            Known.Add(type,
                found = MarkedMembers.Find<InspectorButtonConditionAttribute, MemberInfo>(type.GetMembers(MarkedMembers.Reach)));
        return found;
    }
}
