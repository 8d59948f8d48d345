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
/// Tests run several games in one process, so each class must register a method at <see cref="CleanStart"/> that resets its static fields.
/// </summary>
public sealed class StaticStateTests
{
    private const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly MethodInfo Register = typeof(CleanStart).GetMethod(nameof(CleanStart.Register))!;

    /// <summary>
    /// Fields that this test ignores. They count nested calls, and have their initial value again when the outermost call returns.
    /// </summary>
    private static readonly string[] NumbersOfRunningCalls = ["depth", "isCutOff"];

    [Fact]
    public void Every_static_field_is_reset_between_two_games()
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

    /// <summary>Whether a static field can change: it can be assigned, or it is an event that stores its handlers.</summary>
    private static bool Changes(FieldInfo field) => !field.IsLiteral && !NumbersOfRunningCalls.Contains(field.Name)
        && (!field.IsInitOnly || HoldsListeners(field.FieldType));

    private static bool HoldsListeners(Type type) =>
        type.BaseType is { IsGenericType: true } kind && kind.GetGenericTypeDefinition() == typeof(SafeEvent<,>);

    /// <summary>Collects the fields that a method uses, either directly or through other methods of the same class.</summary>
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
