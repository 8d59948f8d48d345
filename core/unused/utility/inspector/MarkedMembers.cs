/*
 * Supplies the reflection search behind the button and condition attributes: they fetch a type's
 * members with Reach and pass them to Find.
 */
using System;
using System.Collections.Generic;
using System.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Finds members together with the attributes declared on them.</summary>
internal static class MarkedMembers
{
    /// <summary>
    /// Reflection doesn't return private members of base classes; FlattenHierarchy adds just their
    /// public and protected static ones.
    /// </summary>
    public const BindingFlags Reach =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    public static ReadOnlyArray<(TAttribute, TMember)> Find<TAttribute, TMember>(TMember[] members) where TAttribute : Attribute
        where TMember : MemberInfo
    {
        var found = new List<(TAttribute, TMember)>();
        // Two attributes on one member give two pairs.
        foreach (var member in members)
            foreach (var attribute in member.GetCustomAttributes<TAttribute>(false)) found.Add((attribute, member));
        return new ReadOnlyArray<(TAttribute, TMember)>([.. found]);
    }
}
