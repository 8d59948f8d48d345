using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>A group of actions that are enabled and disabled together. Exists for the whole run of the game.</summary>
public class ActionSet
{
    private readonly List<InputAction> actions = [];

    public ActionSet() => InputDevices.Add(this);

    /// <summary>Whether the set is enabled. The actions of a disabled set always appear as released.</summary>
    public bool IsEnabled { get; set; } = true;

    /// <summary>The actions in the order of their creation.</summary>
    public IReadOnlyList<InputAction> Actions => actions;

    /// <summary>The type of the control that last triggered any of the set's actions.</summary>
    public BindingSourceType LastInputType { get; set; }

    public InputAction? Find(string name) => actions.Find(action => action.Name == name);

    /// <summary>Restores the default bindings.</summary>
    public void Reset()
    {
        foreach (var action in actions) action.ResetBindings();
    }

    /// <summary>Returns all bindings as text.</summary>
    public string Save() => SavedBindings.Write(this);

    /// <summary>Replaces the bindings by saved ones. Invalid text is logged and changes nothing; the method then returns false.</summary>
    public bool Load(string text) => SavedBindings.Read(this, text);

    protected InputAction CreateAction(string name)
    {
        if (name.AsSpan().IndexOfAny(':', '\n') >= 0 || Find(name) is not null)
            throw new ArgumentException($"The action name \"{name}\" is already used or contains a colon or line break.", nameof(name));
        var action = new InputAction(this, name);
        actions.Add(action);
        return action;
    }

    internal void Read()
    {
        foreach (var action in actions) action.Read();
    }
}
