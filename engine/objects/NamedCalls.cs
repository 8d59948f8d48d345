using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace Engine;

/// <summary>Calls operations by name, as clip events and developer tools do.</summary>
internal static class NamedCalls
{
    private static readonly Dictionary<Type, ILookup<string, MethodInfo>> Methods = [];

    /// <summary>Runs the operation on every component of an object that has it; false when none has.</summary>
    public static bool Call(SceneObject target, string operation, object? argument)
    {
        var called = false;
        var components = target.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i].IsDestroyed || Find(components[i].GetType(), operation, Takes) is not { } method) continue;
            called = true;
            Guard.Call(components[i], component =>
                method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, method.GetParameters().Length == 0
                    ? null : [argument], null));
        }

        return called;

        bool Takes(Type type) => argument is null ? !type.IsValueType : type.IsInstanceOfType(argument);
    }

    /// <summary>The method of this name that takes nothing, or one argument that the caller can give; private ones and
    /// those of base classes count, too.</summary>
    public static MethodInfo? Find(Type componentType, string name, Predicate<Type> canGive)
    {
        foreach (var method in MethodsOf(componentType)[name])
        {
            var parameters = method.GetParameters();
            if (parameters.Length == 0 || (parameters.Length == 1 && canGive(parameters[0].ParameterType))) return method;
        }

        return null;
    }

    /// <summary>Its own ones first. Each new event of a clip asks all components that hear it.</summary>
    private static ILookup<string, MethodInfo> MethodsOf(Type componentType)
    {
        if (Methods.TryGetValue(componentType, out var known)) return known;
        var found = new List<MethodInfo>();
        for (var at = componentType; at != typeof(Component); at = at.BaseType!)
            found.AddRange(at.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                .Where(static method => !method.IsGenericMethod));
        return Methods[componentType] = found.ToLookup(static method => method.Name);
    }
}
