using System;
using System.Reflection;

namespace Engine;

/// <summary>Calls operations by name, as clip events and developer tools do.</summary>
internal static class NamedCalls
{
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
        for (var at = componentType; at != typeof(Component); at = at.BaseType!)
        {
            foreach (var method in at.GetMethods(
                BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                if (method.Name != name || method.IsGenericMethod) continue;
                var parameters = method.GetParameters();
                if (parameters.Length == 0 || (parameters.Length == 1 && canGive(parameters[0].ParameterType))) return method;
            }
        }

        return null;
    }
}
