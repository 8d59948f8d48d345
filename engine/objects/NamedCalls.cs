using System;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;

namespace Engine;

/// <summary>Calls methods of components by name. Used by clip events and developer tools.</summary>
internal static class NamedCalls
{
    private static readonly Dictionary<Type, ILookup<string, MethodInfo>> Methods = [];

    /// <summary>Calls the method on all components of an object that have it. Returns false if there are none.</summary>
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

    /// <summary>
    /// Finds a method with the given name that has no parameter, or one for which the caller can provide an argument. Includes private and
    /// inherited methods.
    /// </summary>
    public static MethodInfo? Find(Type componentType, string name, Predicate<Type> canGive)
    {
        foreach (var method in MethodsOf(componentType)[name])
        {
            var parameters = method.GetParameters();
            if (parameters.Length == 0 || (parameters.Length == 1 && canGive(parameters[0].ParameterType))) return method;
        }

        return null;
    }

    /// <summary>
    /// Returns a component type's methods by name, own ones before inherited ones. Cached, because clip events search all components.
    /// </summary>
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
