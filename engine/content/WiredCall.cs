using System;
using System.Reflection;

namespace Engine;

/// <summary>One call that a scene makes when something happens: an operation of a component or scene object,
/// with at most one fixed argument.</summary>
[Serializable]
public sealed class WiredCall
{
    private const BindingFlags Public = BindingFlags.Instance | BindingFlags.Public;

    /// <summary>A component, or a scene object for its active flag.</summary>
    public EngineObject? target;

    /// <summary>A public method with no or one argument, or a property that can be set.</summary>
    public string operation = "";

    /// <summary>Which of the following fields is handed over.</summary>
    public WiredArgument argument;

    public bool truth;
    public int integer;
    public float number;
    public string text = "";
    public EngineObject? reference;

    private bool isResolved;
    private MethodInfo? method;
    private object?[]? arguments;

    /// <summary>Does nothing when the target is gone. What the operation throws reaches the caller.</summary>
    internal void Invoke()
    {
        if (!target.Exists()) return;
        if (!isResolved)
        {
            isResolved = true;
            method = Resolve(target.GetType());
            if (method is null)
                EngineLog.Error($"{target.GetType().Name} has no public operation \"{operation}\" that takes {Describe()}.", target);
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

    private string Describe() => argument == WiredArgument.None ? "no argument" : $"an argument of the kind {argument}";
}
