using System;
using System.Collections.Generic;
using System.Reflection;

namespace QuenbyCore.Utility;

/// <summary>Lets tools show a button for a method next to its component.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class InspectorButtonAttribute(string? description = null, string? name = null, PlayTime bindings = PlayTime.Default)
    : Attribute
{
    private static readonly Dictionary<Type, ReadOnlyArray<(InspectorButtonAttribute Attribute, MethodInfo Method)>> Known = [];
    private (MethodInfo Method, ButtonContent Content)? latest;

    public string? Name { get; set; } = name;
    public string? Description { get; set; } = description;
    public PlayTime Bindings { get; set; } = bindings;
    public InspectorButtonConditionAttribute[]? Conditions { get; set; }

    public bool IsEnabled => true;
    public bool IsBindingActive => true;
    public bool IsValid => true;

    /// <summary>Returns the button's caption, which defaults to the method's name, and tooltip.</summary>
    public ButtonContent GetButtonContent(MethodInfo method)
    {
        if (latest is { } known && known.Method == method) return known.Content;
        var content = new ButtonContent(
            string.IsNullOrEmpty(Name) ? method.Name : Name,
            string.IsNullOrEmpty(Description) ? $"{method.DeclaringType!.Name}.{method.Name}" : Description);
        latest = (method, content);
        return content;
    }

    /// <summary>Returns the marked methods of a type, with one entry per button; cached.</summary>
    public static ReadOnlyArray<(InspectorButtonAttribute Attribute, MethodInfo Method)> GetInspectorButtonMethods(Type type)
    {
        if (!Known.TryGetValue(type, out var found))
            Known.Add(type, found = MarkedMembers.Find<InspectorButtonAttribute, MethodInfo>(type.GetMethods(MarkedMembers.Reach)));
        return found;
    }

    public sealed record ButtonContent(string Caption, string Tooltip);
}
