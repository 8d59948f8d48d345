using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Tests that a world doesn't use the building methods of another world, and that the kit doesn't use those of any world. The developer of
/// a room then finds all methods in two places: the kit and the room's own world. Only <see cref="Game"/> uses all worlds.
/// </summary>
public sealed class WorldsApartTests
{
    private const BindingFlags Everything =
        BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    [Fact]
    public void Code_of_each_game_world_is_independent_of_the_other_worlds()
    {
        var strangers = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var type in typeof(Game).Assembly.GetTypes())
        {
            var user = Outermost(type);
            if (user == typeof(Game)) continue;
            foreach (var method in type.GetMethods(Everything).Concat<MethodBase>(type.GetConstructors(Everything)))
                foreach (var used in Instructions.MembersIn(method).SelectMany(TypesOf).Select(Outermost))
                    if (WorldOf(used) is { } world && world != WorldOf(user)) strangers.Add($"{user} uses {used}");
        }

        Assert.Equal("", string.Join("\n", strangers));
    }

    /// <summary>
    /// Returns the namespace of the world to which a type belongs, or null for types of the kit, other assemblies and the compiler.
    /// </summary>
    private static string? WorldOf(Type type) =>
        type.Namespace?.StartsWith(typeof(Game).Namespace + ".", StringComparison.Ordinal) == true ? type.Namespace : null;

    private static Type Outermost(Type type)
    {
        while (type.DeclaringType is { } outer) type = outer;
        return type;
    }

    private static IEnumerable<Type> TypesOf(MemberInfo member)
    {
        if (member is Type type) return type.IsGenericType ? [type, .. type.GetGenericArguments()] : [type];
        IEnumerable<Type> given = member is MethodInfo { IsGenericMethod: true } verb ? verb.GetGenericArguments() : [];
        return member.DeclaringType is { } owner ? [.. TypesOf(owner), .. given] : given;
    }
}
