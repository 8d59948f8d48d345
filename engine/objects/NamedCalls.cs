using System;
using System.Reflection;

namespace Engine;

/// <summary>Calls operations by name, as clip events and developer tools do.</summary>
internal static class NamedCalls
{
    public static bool Call(SceneObject target, string operation, object? argument)
    {
        var called = false;
        for (var i = 0; i < target.Components.Count; i++)
        {
            var component = target.Components[i];
            if (component.IsDestroyed) continue;
            var method = component.GetType().GetMethod(operation, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
            if (method is null) continue;
            called = true;
            try
            {
                method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, method.GetParameters().Length == 0 ? null : [argument], null);
            }
            catch (Exception error)
            {
                EngineLog.Exception(error, component);
            }
        }

        return called;
    }
}
