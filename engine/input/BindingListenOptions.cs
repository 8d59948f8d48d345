using System;

namespace Engine;

/// <summary>What counts while an action listens for a new binding, and who hears about it.</summary>
public sealed class BindingListenOptions
{
    public bool IncludeControllers { get; set; } = true;
    public bool IncludeUnknownControllers { get; set; }

    /// <summary>Also buttons beyond the sticks, D-pad, triggers, bumpers and face buttons.</summary>
    public bool IncludeNonStandardControls { get; set; } = true;

    public bool IncludeMouseButtons { get; set; }
    public bool IncludeMouseScrollWheel { get; set; }
    public bool IncludeKeys { get; set; } = true;

    /// <summary>Shift, Control and the like can be bound by themselves.</summary>
    public bool IncludeModifiersAsFirstClassKeys { get; set; }

    /// <summary>0 is no limit.</summary>
    public uint MaxAllowedBindings { get; set; }

    public uint MaxAllowedBindingsPerType { get; set; }
    public bool AllowDuplicateBindingsPerSet { get; set; }

    /// <summary>Takes the control from the set's other actions.</summary>
    public bool UnsetDuplicateBindingsOnSet { get; set; }

    public bool RejectRedundantBindings { get; set; }

    /// <summary>A control was pressed: the owner may refuse it, and may remove bindings.</summary>
    public Func<InputAction, InputBinding, bool>? OnBindingFound { get; set; }

    public Action<InputAction, InputBinding>? OnBindingAdded { get; set; }
    public Action<InputAction, InputBinding, BindingRejection>? OnBindingRejected { get; set; }
}
