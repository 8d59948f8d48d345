/*
 * Appends each change to a list that a test can compare in order, one for the enabled state and
 * one for the appearance, or throws before it records anything while IsBroken is set.
 */
using System;
using System.Collections.Generic;
using QuenbyCore.Identifiable;

namespace Vimbrel.Tests.Kit;

/// <summary>A receiver that records its activations.</summary>
public sealed class Lamp : ActivatableStateBehaviour
{
    public readonly List<bool> Reactions = [];
    public readonly List<bool> Shown = [];

    /// <summary>Whether the lamp throws an exception when its state changes.</summary>
    public bool IsBroken { get; set; }

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
        if (IsBroken) throw new InvalidOperationException("This is a test exception.");
        // The new state isn't an argument of this callback, so it is read from the inherited
        // field.
        Reactions.Add(isEnabled);
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
        if (IsBroken) throw new InvalidOperationException("This is a test exception.");
        Shown.Add(enabled);
    }
}
