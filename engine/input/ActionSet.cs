using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Actions that belong together and are switched on and off together. Lives as long as the game.</summary>
public class ActionSet
{
    private readonly List<InputAction> actions = [];

    public ActionSet() => InputDevices.Add(this);

    /// <summary>A disabled set answers nothing.</summary>
    public bool IsEnabled { get; set; } = true;

    /// <summary>In the order of their making.</summary>
    public IReadOnlyList<InputAction> Actions => actions;

    /// <summary>What kind of control worked any of its actions last.</summary>
    public BindingSourceType LastInputType { get; set; }

    public InputAction? Find(string name) => actions.Find(action => action.Name == name);

    /// <summary>Returns to the default bindings.</summary>
    public void Reset()
    {
        foreach (var action in actions) action.ResetBindings();
    }

    /// <summary>All bindings in one text.</summary>
    public string Save() => SavedBindings.Write(this);

    /// <summary>Takes saved bindings over; a broken text is refused as a whole, logged, and changes nothing.</summary>
    public bool Load(string text) => SavedBindings.Read(this, text);

    protected InputAction CreateAction(string name)
    {
        if (name.AsSpan().IndexOfAny(':', '\n') >= 0 || Find(name) is not null)
            throw new ArgumentException($"An action cannot be named \"{name}\" here.", nameof(name));
        var action = new InputAction(this, name);
        actions.Add(action);
        return action;
    }

    internal void Read()
    {
        foreach (var action in actions) action.Read();
    }
}
