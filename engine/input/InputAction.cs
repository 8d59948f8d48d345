using System.Collections.Generic;

namespace Engine;

/// <summary>Something that the player can do, whatever control is bound to it.</summary>
public sealed class InputAction
{
    private readonly List<InputBinding> bindings = [];
    private readonly List<InputBinding> defaults = [];
    private float value;
    private bool isHeld;
    private bool wentDown;
    private bool wentUp;
    private bool wasEnabled;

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
    public float Value => Set.IsEnabled ? value : 0f;

    public bool IsHeld => Set.IsEnabled && isHeld;

    /// <summary>
    /// True in the one frame of the press, if the set was enabled when devices were polled and still is. So a menu that is
    /// switched off and on within a frame keeps the press, and the press that closes it never reaches the game.
    /// </summary>
    public bool WasPressed => wentDown && wasEnabled && Set.IsEnabled;

    public bool WasReleased => wentUp && wasEnabled && Set.IsEnabled;

    /// <summary>What kind of control worked it last.</summary>
    public BindingSourceType LastInputType { get; private set; }

    public BindingListenOptions ListenOptions { get; set; } = new();
    public bool IsListening => ReferenceEquals(BindingListener.Current, this);

    public void AddDefault(DeviceControl control) => AddDefault(new DeviceBinding(control));
    public void AddDefault(Key key) => AddDefault(new KeyBinding(key));
    public void AddDefault(MouseControl control) => AddDefault(new MouseBinding(control));

    /// <summary>Binds it, and makes it one of those to which a reset returns.</summary>
    public void AddDefault(InputBinding binding)
    {
        if (!defaults.Contains(binding)) defaults.Add(binding);
        Add(binding);
    }

    public void Add(InputBinding binding)
    {
        if (!bindings.Contains(binding)) bindings.Add(binding);
    }

    /// <summary>Puts the binding before all others, where prompts look first.</summary>
    public void AddFirst(InputBinding binding)
    {
        bindings.Remove(binding);
        bindings.Insert(0, binding);
    }

    public void Remove(InputBinding binding) => bindings.Remove(binding);

    /// <summary>Whether a reset would bring the binding back.</summary>
    public bool IsDefault(InputBinding binding) => defaults.Contains(binding);

    public void ResetBindings() => SetBindings(defaults);

    /// <summary>Takes the next controls that the player presses as bindings, until stopped. Only one action listens at a time.</summary>
    public void Listen() => BindingListener.Current = this;

    public void StopListening()
    {
        if (IsListening) BindingListener.Current = null;
    }

    /// <summary>Leaves a control to another binding. Of "either Ctrl key" the other side remains.</summary>
    internal void GiveUp(InputBinding taken)
    {
        for (var i = bindings.Count - 1; i >= 0; i--)
        {
            if (bindings[i].Without(taken) is { } rest) bindings[i] = rest;
            else bindings.RemoveAt(i);
        }
    }

    internal void SetBindings(List<InputBinding> newBindings)
    {
        bindings.Clear();
        bindings.AddRange(newBindings);
    }

    /// <summary>Phase 1: all controls are in.</summary>
    internal void Read()
    {
        var reading = new ActionReading();
        foreach (var binding in bindings) binding.Read(ref reading);
        var wasHeld = isHeld;
        value = reading.Value;
        isHeld = reading.IsHeld;
        wentDown = reading.WentDown && !reading.IsSteady;
        wentUp = !reading.IsSteady && (reading.WentUp || (wasHeld && !isHeld));
        wasEnabled = Set.IsEnabled;
        if (!wasEnabled || reading.Source == BindingSourceType.None) return;
        LastInputType = Set.LastInputType = reading.Source;
    }
}
