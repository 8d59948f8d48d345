using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Actions that belong together and are switched on and off together.</summary>
public class ActionSet
{
    private readonly List<InputAction> actions = [];

    /// <summary>A disabled set answers nothing.</summary>
    public bool IsEnabled { get; set; } = true;

    /// <summary>In the order of their making.</summary>
    public IReadOnlyList<InputAction> Actions => actions;

    /// <summary>What kind of control worked any of its actions last.</summary>
    public BindingSourceType LastInputType { get; set; }

    public InputAction? Find(string name) => actions.Find(action => action.Name == name);

    public void Reset()
    {
        foreach (var action in actions) action.ResetBindings();
    }

    /// <summary>All bindings in one text.</summary>
    public string Save() => throw new NotImplementedException();

    /// <summary>Takes saved bindings over; a broken text is refused as a whole and changes nothing.</summary>
    public bool Load(string text) => throw new NotImplementedException();

    protected InputAction CreateAction(string name)
    {
        var action = new InputAction(this, name);
        actions.Add(action);
        return action;
    }
}
