using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using QuenbyCore.Utility;
using Xunit;

namespace Vimbrel.Content.Tests;

/// <summary>
/// Two games in one process, as two tests are, must know nothing of each other. So whatever a class keeps in static fields, its
/// static constructor hands to <see cref="CleanStart"/>, which makes it forget.
/// </summary>
public sealed class StaticStateTests
{
    private const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly MethodInfo Register = typeof(CleanStart).GetMethod(nameof(CleanStart.Register))!;

    /// <summary>They are as before when the outermost call has returned.</summary>
    private static readonly string[] NumbersOfRunningCalls = ["depth", "isCutOff"];

    [Fact]
    public void Every_static_field_that_changes_is_forgotten_by_a_clean_start()
    {
        var forgotten = new HashSet<FieldInfo>();
        var changing = new List<FieldInfo>();
        foreach (var type in typeof(SaveManager).Assembly.GetTypes())
        {
            if (type.ContainsGenericParameters || type.IsDefined(typeof(CompilerGeneratedAttribute))) continue;
            changing.AddRange(type.GetFields(Statics).Where(Changes));
            if (type.TypeInitializer is not { } start) continue;
            var members = Instructions.MembersIn(start);
            if (!members.Contains(Register)) continue;
            foreach (var called in members.OfType<MethodBase>()) Follow(called, type, forgotten, []);
        }

        var unknown = changing.Where(field => !forgotten.Contains(field)).Select(static field => $"{field.DeclaringType}.{field.Name}");
        Assert.Equal("", string.Join(", ", unknown));
    }

    /// <summary>Values that are set anew, and events, which keep their listeners.</summary>
    private static bool Changes(FieldInfo field) => !field.IsLiteral && !NumbersOfRunningCalls.Contains(field.Name)
        && (!field.IsInitOnly || HoldsListeners(field.FieldType));

    private static bool HoldsListeners(Type type) =>
        type.BaseType is { IsGenericType: true } kind && kind.GetGenericTypeDefinition() == typeof(SafeEvent<,>);

    /// <summary>Notes the fields that a method and whatever it calls in its own class deal with.</summary>
    private static void Follow(MethodBase method, Type owner, HashSet<FieldInfo> fields, HashSet<MethodBase> seen)
    {
        if (method.DeclaringType != owner && method.DeclaringType?.DeclaringType != owner || !seen.Add(method)) return;
        foreach (var member in Instructions.MembersIn(method))
        {
            if (member is FieldInfo field) fields.Add(field);
            else if (member is MethodBase called) Follow(called, owner, fields, seen);
        }
    }
}
