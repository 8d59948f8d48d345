using System.Collections.Generic;

namespace Engine;

/// <summary>An action of the player, such as a jump, independent of its controls.</summary>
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

    /// <summary>The current bindings in the order in which they were added.</summary>
    public IReadOnlyList<InputBinding> Bindings => bindings;

    /// <summary>The highest value of all bound controls, 0 to 1.</summary>
    public float Value => Set.IsEnabled ? value : 0f;

    public bool IsHeld => Set.IsEnabled && isHeld;

    /// <summary>
    /// Whether the action was pressed in this frame. Its action set must be enabled now, and must have been enabled when the devices were
    /// polled. A press that closes a menu therefore doesn't also trigger an action in the game. If a menu is disabled and enabled again
    /// within a frame, no press is lost.
    /// </summary>
    public bool WasPressed => wentDown && wasEnabled && Set.IsEnabled;

    public bool WasReleased => wentUp && wasEnabled && Set.IsEnabled;

    /// <summary>The type of the control that last triggered the action.</summary>
    public BindingSourceType LastInputType { get; private set; }

    public BindingListenOptions ListenOptions { get; set; } = new();
    public bool IsListening => ReferenceEquals(BindingListener.Current, this);

    public void AddDefault(DeviceControl control) => AddDefault(new DeviceBinding(control));
    public void AddDefault(Key key) => AddDefault(new KeyBinding(key));
    public void AddDefault(MouseControl control) => AddDefault(new MouseBinding(control));

    /// <summary>Adds a binding and makes it one of the default bindings.</summary>
    public void AddDefault(InputBinding binding)
    {
        if (!defaults.Contains(binding)) defaults.Add(binding);
        Add(binding);
    }

    public void Add(InputBinding binding)
    {
        if (!bindings.Contains(binding)) bindings.Add(binding);
    }

    /// <summary>Adds a binding in front of all others. Input prompts show the first suitable binding.</summary>
    public void AddFirst(InputBinding binding)
    {
        bindings.Remove(binding);
        bindings.Insert(0, binding);
    }

    public void Remove(InputBinding binding) => bindings.Remove(binding);

    public bool IsDefault(InputBinding binding) => defaults.Contains(binding);

    public void ResetBindings() => SetBindings(defaults);

    /// <summary>
    /// Binds the next controls that the player presses, until listening is stopped. Only one action can listen at a time.
    /// </summary>
    public void Listen() => BindingListener.Current = this;

    public void StopListening()
    {
        if (IsListening) BindingListener.Current = null;
    }

    /// <summary>
    /// Removes a control from this action, because the player has just bound it to another action. For example, if both Ctrl keys triggered
    /// this action and one of them is taken, the other one remains.
    /// </summary>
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

    /// <summary>Updates the action's state from its controls. Called each frame after all devices have been polled.</summary>
    internal void Read()
    {
        var reading = new ActionReading();
        foreach (var binding in bindings) binding.Read(ref reading);
        // On-screen controls keep their functions when the player assigns other gamepad buttons, because he can't reassign them.
        if (InputDevices.TouchDevice is { } touch)
            foreach (var binding in defaults)
                if (binding is DeviceBinding device) touch.Read(device.Control, ref reading);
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
