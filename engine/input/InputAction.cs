using System;
using System.Collections.Generic;

namespace Engine;

/// <summary>Something that the player can do, whatever control is bound to it.</summary>
public sealed class InputAction
{
    private readonly List<InputBinding> bindings = [];

    internal InputAction(ActionSet set, string name)
    {
        Set = set;
        Name = name;
    }

    public ActionSet Set { get; }
    public string Name { get; }

    /// <summary>In the order in which they were added.</summary>
    public IReadOnlyList<InputBinding> Bindings => bindings;

    /// <summary>0 to 1: the largest of its controls.</summary>
    public float Value => throw new NotImplementedException();

    public bool IsHeld => throw new NotImplementedException();

    /// <summary>True in the one frame of the press, if the set was enabled when devices were polled and still is.</summary>
    public bool WasPressed => throw new NotImplementedException();

    public bool WasReleased => throw new NotImplementedException();

    /// <summary>What kind of control worked it last.</summary>
    public BindingSourceType LastInputType { get; private set; }

    public BindingListenOptions ListenOptions { get; set; } = new();
    public bool IsListening { get; private set; }

    public void AddDefault(DeviceControl control) => AddDefault(new DeviceBinding(control));
    public void AddDefault(Key key) => AddDefault(new KeyBinding(key));
    public void AddDefault(MouseControl control) => AddDefault(new MouseBinding(control));

    /// <summary>Binds it, and makes it one of those to which a reset returns.</summary>
    public void AddDefault(InputBinding binding) => throw new NotImplementedException();

    public void Add(InputBinding binding) => throw new NotImplementedException();
    public void Remove(InputBinding binding) => throw new NotImplementedException();
    public void ResetBindings() => throw new NotImplementedException();

    /// <summary>Takes the next controls that the player presses as bindings, until stopped.</summary>
    public void Listen() => throw new NotImplementedException();

    public void StopListening() => throw new NotImplementedException();
}
