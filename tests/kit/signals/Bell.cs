/*
 * Stores the text of each ping's parameter and then calls an optional hook, which therefore
 * already finds the new entry; saving and loading do nothing, so the recorded pings survive both.
 */
using System;
using System.Collections.Generic;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Tests.Kit;

/// <summary>A receiver that records its pings.</summary>
public sealed class Bell : PingableStateBehaviour
{
    public readonly List<string> Rings = [];
    public Action? WhenRung { get; set; }

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        Rings.Add(parameter.ToString());
        WhenRung?.Invoke();
    }

    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
