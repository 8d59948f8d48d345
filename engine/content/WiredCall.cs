using System;
using System.Reflection;

namespace Engine;

/// <summary>
/// A method call that is configured in a scene, for example for a button click: a method of a component or scene object, with at most one
/// fixed argument.
/// </summary>
[Serializable]
public sealed class WiredCall
{
    private const BindingFlags Public = BindingFlags.Instance | BindingFlags.Public;

    /// <summary>The component whose method is called. Can also be a scene object, for example to activate it.</summary>
    public EngineObject? target;

    /// <summary>The name of a public method with at most one parameter, or of a writable property.</summary>
    public string operation = "";

    /// <summary>The field that contains the argument, for example <see cref="integer"/>.</summary>
    public WiredArgument argument;

    public bool truth;
    public int integer;
    public float number;
    public string text = "";
    public EngineObject? reference;

    private bool isResolved;
    private MethodInfo? method;
    private object?[]? arguments;

    /// <summary>Calls the method, unless the target has been destroyed. Exceptions are passed on to the caller.</summary>
    internal void Invoke()
    {
        if (!target.Exists()) return;
        if (!isResolved)
        {
            isResolved = true;
            method = Resolve(target.GetType());
            if (method is null)
                EngineLog.Error(
                    $"{target.GetType().Name} has no public method or property \"{operation}\" that takes {Describe()}.", target);
        }

        method?.Invoke(target, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    private MethodInfo? Resolve(Type type)
    {
        foreach (var candidate in type.GetMember(operation, MemberTypes.Method | MemberTypes.Property, Public))
        {
            var found = candidate is PropertyInfo property ? property.GetSetMethod() : (MethodInfo)candidate;
            if (found is null || found.ContainsGenericParameters) continue;
            var parameters = found.GetParameters();
            if (argument == WiredArgument.None)
            {
                if (parameters.Length == 0) return found;
            }
            else if (parameters.Length == 1 && TryConvert(parameters[0].ParameterType, out var value))
            {
                arguments = [value];
                return found;
            }
        }

        return null;
    }

    private bool TryConvert(Type type, out object? value)
    {
        value = argument switch
        {
            WiredArgument.Truth => truth,
            WiredArgument.Integer => type.IsEnum ? Enum.ToObject(type, integer) : integer,
            WiredArgument.Number => number,
            WiredArgument.Text => text,
            _ => reference,
        };
        return value is null ? typeof(EngineObject).IsAssignableFrom(type) : type.IsInstanceOfType(value);
    }

    private string Describe() => argument == WiredArgument.None ? "no argument" : $"an argument of type {argument}";
}
