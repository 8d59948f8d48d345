using System;
using System.Collections.Generic;
using QuenbyCore.Identifiable;

namespace Vimbrel.Tests.Kit;

/// <summary>An activation receiver that notes what happens to it.</summary>
public sealed class Lamp : ActivatableStateBehaviour
{
    public readonly List<bool> Reactions = [];
    public readonly List<bool> Shown = [];

    /// <summary>Breaks when it is told anything.</summary>
    public bool IsBroken { get; set; }

    public override void HandleEnabledChanged(ErrorLessStateBehaviour? sender, float animationDelay)
    {
        if (IsBroken) throw new InvalidOperationException("The lamp is broken.");
        Reactions.Add(isEnabled);
    }

    public override void HandleAppearanceChanged(ErrorLessStateBehaviour? sender, bool enabled)
    {
        if (IsBroken) throw new InvalidOperationException("The lamp is broken.");
        Shown.Add(enabled);
    }
}
