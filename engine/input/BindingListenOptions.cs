using System;

namespace Engine;

/// <summary>Settings for an action that waits for a new binding: which controls are accepted, and callbacks for the result.</summary>
public sealed class BindingListenOptions
{
    public bool IncludeControllers { get; set; } = true;
    public bool IncludeUnknownControllers { get; set; }

    /// <summary>Whether all buttons of a gamepad are accepted, not only the sticks, D-pad, triggers, bumpers and face buttons.</summary>
    public bool IncludeNonStandardControls { get; set; } = true;

    public bool IncludeMouseButtons { get; set; }
    public bool IncludeMouseScrollWheel { get; set; }
    public bool IncludeKeys { get; set; } = true;

    /// <summary>Whether modifier keys such as Shift and Control are accepted on their own.</summary>
    public bool IncludeModifiersAsFirstClassKeys { get; set; }

    /// <summary>Maximum number of bindings of the action; 0 means no limit.</summary>
    public uint MaxAllowedBindings { get; set; }

    public uint MaxAllowedBindingsPerType { get; set; }
    public bool AllowDuplicateBindingsPerSet { get; set; }

    /// <summary>Whether a newly bound control is removed from all other actions of the set.</summary>
    public bool UnsetDuplicateBindingsOnSet { get; set; }

    public bool RejectRedundantBindings { get; set; }

    /// <summary>Called when a control was pressed. Can return false to reject the binding, and can remove existing bindings.</summary>
    public Func<InputAction, InputBinding, bool>? OnBindingFound { get; set; }

    public Action<InputAction, InputBinding>? OnBindingAdded { get; set; }
    public Action<InputAction, InputBinding, BindingRejection>? OnBindingRejected { get; set; }
}
